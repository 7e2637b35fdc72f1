/*
 * Tests purchases from the credit function up to the signed callbacks of both app stores. Freshly
 * generated keys stand in for those of the stores: the helpers sign with the private halves, and
 * the settings hold the public ones. A store purchase takes two steps, first an order that ties a
 * store's order id to a player and then a receipt with the same id. The later tests repeat, forge
 * and interrupt the second step to show that a purchase is credited once and saved before it is
 * confirmed.
 */
import { createHash, generateKeyPairSync, type KeyObject, sign } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { RequestName } from '../../../src/net/protocol/messages';
import { openWorld } from '../../play';
import { settings } from '../../settings';
import { Store } from '../../store';
import { credit, storeNameOf } from './purchases';

const hour = 3_600_000;
let hours = 0;
let opened: ReturnType<typeof openWorld>;
const newPlayer = (uid: number) => opened.game.world.newPlayer(uid, 1);
let player: ReturnType<typeof newPlayer>;

/**
 * A copy of the values, because the tests write to the settings object that the server reads.
 */
const shipped = { ...settings };
afterEach(() => Object.assign(settings, shipped));

const request = (name: RequestName, values: object) => opened.game.handle(player, name, values);

/**
 * Google Play receipts are checked with an RSA key, App Store transactions with one on the P-256
 * curve.
 */
const play = generateKeyPairSync('rsa', { modulusLength: 2048 });
const apple = generateKeyPairSync('ec', { namedCurve: 'P-256' });
const pem = (key: KeyObject) => key.export({ type: 'spki', format: 'pem' }).toString();

beforeEach(() => {
  hours = 0;
  // The clock reads hours at every call, so a test moves time by assigning that variable.
  opened = openWorld({ now: () => Date.UTC(2026, 4, 12) + hours * hour, after: () => () => {} });
  player = newPlayer(1);
  Object.assign(settings, {
    givesPurchases: false,
    googlePlayKey: pem(play.publicKey),
    appStoreKey: pem(apple.publicKey),
    appStoreBundle: 'court',
  });
});

const order = (storeId: string, product: number, rid = player.rid) => {
  const query = {
    package_type: '2',
    serv_id: '1',
    rid: String(rid),
    product_id: String(product),
    sdk_product_id: storeNameOf(product),
    pay_type: '1',
    amount: '6',
  };
  // The values are joined in the order in which the query lists them, so reordering its fields
  // changes the signature. The order id is added later and is not part of the signed text.
  const text = Object.values(query).join('') + settings.orderSalt;
  const signed = createHash('md5').update(text).digest('hex');
  return opened.gate.answer('/api/get_new_order', { ...query, order_id: storeId, sign: signed });
};

/**
 * The key can be replaced to produce a well-formed receipt with a wrong signature. The exact
 * string that is signed is also sent, since serializing it again could change its bytes.
 */
const sellOnPlay = (orderId: string, product: number, key = play.privateKey) => {
  const iapdata = JSON.stringify({ orderId, productId: storeNameOf(product), purchaseState: 0 });
  const signature = sign('sha1', Buffer.from(iapdata), key).toString('base64');
  return opened.gate.answer('/recharge/googleplay/callback', {
    iapdata,
    sign: signature,
    purchase_token: 'token',
  });
};

it('pays more gems for the first purchase, unlocks gifts for the total, and lets cards expire', () => {
  const gems = () => player.count('emoney');
  const before = gems();
  credit(player, 10001);
  expect(gems() - before).toBe(120_000);
  credit(player, 10001);
  // The second purchase adds only 60,000, the normal amount, after 120,000 for the first. The
  // price of 6 is counted both times, hence 12 below.
  expect(gems() - before).toBe(180_000);
  expect([player.person.vip, player.state.topUps]).toEqual([9, 12]);

  // Only 12 of the required 100 has been paid so far. Product 10004 lifts the total past the
  // threshold, and the repeated claim then fails because the gift is taken.
  expect(() => request('C2S_GET_TOTAL_RECHARGE_GIFT', { gift_lev: 100 })).toThrow('refused');
  credit(player, 10004);
  request('C2S_GET_TOTAL_RECHARGE_GIFT', { gift_lev: 100 });
  expect(player.state.beauties.has(910028)).toBe(true);
  expect(() => request('C2S_GET_TOTAL_RECHARGE_GIFT', { gift_lev: 100 })).toThrow('refused');

  request('C2S_FIRST_RECHARGE_GIFT', {});
  expect(player.state.heroes.has(900053)).toBe(true);
  expect(() => request('C2S_FIRST_RECHARGE_GIFT', {})).toThrow('refused');

  credit(player, 20001);
  const end = player.state.recharge.cards.get(20001)!;
  // The card's 30 days count from the last midnight of the game's day, which is at 16:00 UTC, and
  // not from the moment of purchase.
  expect(end).toBe(Date.UTC(2026, 4, 11, 16) + 30 * 24 * hour);
  request('C2S_ROLE_QUEST_GET_REWARD', { quest_id: 1100 });
  // One day beyond the card's 30, so the quest that depends on it can no longer be claimed.
  hours = 31 * 24;
  opened.game.world.beginDay(player);
  expect(() => request('C2S_ROLE_QUEST_GET_REWARD', { quest_id: 1100 })).toThrow('refused');
});

it('grants free products only if started with that option', () => {
  const buy = (product: number) => request('C2S_PRODUCT_BUY', { sdk_product_id: storeNameOf(product) });
  expect(() => buy(10001)).toThrow('refused');
  settings.givesPurchases = true;
  buy(10001);
  expect(player.state.topUps).toBe(6);
  buy(20001);
  // The card is still valid, so buying it again is refused, as is a product that does not exist.
  // The total stays at 6 + 28 = 34.
  expect(() => buy(20001)).toThrow('refused');
  expect(() => buy(1)).toThrow('refused');
  expect(player.state.topUps).toBe(34);
});

it('credits signed purchases once, and saves them before replying', async () => {
  // The order names a player other than the usual one, to show that the credit goes to the player
  // in the order.
  const away = newPlayer(2);
  await order('GPA.1', 10001, away.rid);
  expect(
    (await sellOnPlay('GPA.1', 10001, generateKeyPairSync('rsa', { modulusLength: 2048 }).privateKey)).code,
  ).toBe(1);
  expect(away.state.topUps).toBe(0);

  // A failed save must be answered with an error, so the store does not take the purchase as
  // delivered. The console is silenced only for this expected failure.
  opened.game.world.saved = () => Promise.reject(new Error('the disk is full'));
  const { error } = console;
  console.error = () => {};
  expect((await sellOnPlay('GPA.1', 10001)).code).toBe(1);
  console.error = error;
  opened.game.world.saved = async () => {};
  // Two callbacks for one receipt at the same time both succeed, yet the total is 6. Together with
  // the failed attempt above, three deliveries lead to one credit.
  const replies = await Promise.all([sellOnPlay('GPA.1', 10001), sellOnPlay('GPA.1', 10001)]);
  expect(replies).toEqual(Array(2).fill({ code: 0, message: '', data: { purchase_token: 'token' } }));
  expect([away.state.topUps, player.state.topUps]).toEqual([6, 0]);

  // The receipt decides which product is credited, not the order.
  await order('GPA.2', 10008);
  // The receipt names 10002, whose price of 30 is credited although the order was for 10008.
  await sellOnPlay('GPA.2', 10002);
  expect(player.state.topUps).toBe(30);
  settings.googlePlayKey = '';
  await order('GPA.3', 10002);
  expect((await sellOnPlay('GPA.3', 10002)).message).toBe('ErrSign');
});

it('accepts App Store transactions of this app only, whatever their length', async () => {
  const sell = (id: string, bundleId: string) => {
    const part = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
    const transaction = {
      transactionId: id,
      productId: storeNameOf(10003),
      bundleId,
      more: 'x'.repeat(20_000),
    };
    // A signed token consists of header, payload and signature, each in base64url and joined by
    // dots. The signature covers the first two parts with their dot.
    const text = `${part({ alg: 'ES256' })}.${part(transaction)}`;
    // ES256 tokens carry the two signature numbers as plain fixed-length bytes, whereas Node would
    // produce DER by default.
    const key = { key: apple.privateKey, dsaEncoding: 'ieee-p1363' } as const;
    const receipt = `${text}.${sign('sha256', Buffer.from(text), key).toString('base64url')}`;
    return opened.gate.answer('/recharge/iap/callback', { transaction_id: id, receipt });
  };
  await order('7', 10003);
  // The signature is valid here and only the bundle differs. The refusal does not use up the
  // order, so the same id succeeds next.
  expect((await sell('7', 'another')).message).toBe('ErrSign');
  expect((await sell('7', 'court')).data).toEqual({ transaction_id: '7' });
  expect(player.state.topUps).toBe(68);
});

it('confirms a purchase only after it would survive a killed server', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'world'));
  // Disables autosave, so that only awaited saves reach the disk.
  vi.spyOn(globalThis, 'setInterval').mockReturnValue({ unref() {} } as NodeJS.Timeout);
  const store = new Store(join(folder, 'world'));
  store.autosave(opened.game.world);
  await order('GPA.9', 10001);
  expect((await sellOnPlay('GPA.9', 10001)).code).toBe(0);
  // Reads back what is on the disk right after the reply, with no orderly shutdown in between.
  // Both the receipt and the credit must be there.
  const found = store.load()!;
  expect(found.shared.receipts).toEqual(new Set(['googleplay/GPA.9']));
  expect(found.players[0]!.state.topUps).toBe(6);
  rmSync(folder, { recursive: true });
});
