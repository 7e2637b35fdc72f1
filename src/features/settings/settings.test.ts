/*
 * Tests the settings dialogs by tapping them in a test world, with the login service replaced by a
 * mock. Storage is fresh for each test, and the configuration is put back afterwards, so no test
 * sees the choices of another. The checks look at the visible texts, the stored values and the
 * calls that reached the login.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../test/world';
import { language } from '../../core/language';
import { GameData, Service } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { MemoryStore, storage } from '../../core/storage';
import { screens } from '../../ui/screens';
import type { QVSettingAccount } from './QVSettingAccount';
import type { QVSettingCDKey } from './QVSettingCDKey';
import type { QVSettingLanguage } from './QVSettingLanguage';
import type { QVSettingSoundeffects } from './QVSettingSoundeffects';

/**
 * Kept outside the class so that the tests can count the calls; they are cleared after each test.
 */
const login = { back2Login: vi.fn(), bindAccount: vi.fn(), switchLoginType: vi.fn() };
class LoginProxy extends Service {
  loginType = 8;
  home = { serverName: 'Rain Hall' };
  back2Login = login.back2Login;
  bindAccount = login.bindAccount;
  switchLoginType = login.switchLoginType;
}

let world: TestWorld;
/**
 * Copied before any test runs, because the tests change the shared configuration directly.
 */
const settings = { ...GameConfig };

beforeEach(async () => {
  storage.store = new MemoryStore();
  GameConfig.EnableAccountLogin = true;
  world = await TestWorld.enter({ also: [{ LoginProxy }] });
});
afterEach(() => {
  vi.clearAllMocks();
  Object.assign(GameConfig, settings);
  world.end();
});

/**
 * The caller names the view type, and nothing checks that it belongs to the id. The step gives the
 * screen time to appear.
 */
async function show<T>(id: Parameters<typeof screens.get>[0]): Promise<T> {
  const view = await screens.open(id as 'UI_Setting');
  await world.step(0.5);
  return view as T;
}

it('redeems a gift code once', async () => {
  const dialog = await show<QVSettingCDKey>('UI_CDKey');
  const redeem = async (code: string) => {
    dialog.ui.editbox.type(code);
    await world.tap(dialog.ui.confirmBtn);
    await world.step(0.5);
  };
  await redeem('nothing');
  expect(world.texts).toContain('The gift code is not valid.');
  await redeem('WELCOME');
  expect(world.texts).toEqual(expect.arrayContaining(['Receive Rewards', '500', '10']));
  screens.close('UI_ActivityGetReward');
  await world.step(1);
  // Small letters and a leading space still make the same code, so this has to count as a second
  // attempt at WELCOME.
  await redeem(' welcome');
  expect(world.texts).toContain('You have received this gift already.');

  // A higher VIP level is announced first, on top of everything.
  await redeem('TEA10');
  await world.step(1.5);
  // The rewards are held back until this tap closes the announcement; afterwards only the reward
  // screen may be open.
  await world.tap(screens.get('UI_VIPLevelUp')!.wrapper);
  await world.step(1);
  expect((['UI_VIPLevelUp', 'UI_ActivityGetReward'] as const).map((id) => screens.isOpen(id))).toEqual([
    false,
    true,
  ]);
});

it('saves the language, and returns to the login', async () => {
  let dialog = await show<QVSettingLanguage>('UI_SettingLanguage');
  expect(world.texts).toEqual(expect.arrayContaining(['中文', 'English', 'لغة عربية']));
  // Applies the language that is already selected: it stays en_US, and the login must not be
  // called.
  await world.tap(dialog.ui.btn_apply);
  await world.step(1);
  expect([language.locale, login.back2Login.mock.calls.length]).toEqual(['en_US', 0]);

  dialog = await show<QVSettingLanguage>('UI_SettingLanguage');
  // The third option is Arabic, so the locale in use and the stored one both become ar_SD, with a
  // single return to the login.
  await world.tap(dialog.ui.node_languages.options[2]!);
  await world.tap(dialog.ui.btn_apply);
  expect([language.locale, storage.ofDevice.get('LangKey', ''), login.back2Login.mock.calls.length]).toEqual([
    'ar_SD',
    'ar_SD',
    1,
  ]);
});

it('keeps music and sounds turned off', async () => {
  const dialog = await show<QVSettingSoundeffects>('UI_SettingSoundeffects');
  // One tap turns the music off, two taps bring the sounds back on. The music must stay off while
  // the sounds change.
  await world.tap(dialog.ui.toggle_music);
  await world.tap(dialog.ui.toggle_sound);
  await world.tap(dialog.ui.toggle_sound);
  expect([storage.ofDevice.get('MUSIC_OPEN', true), storage.ofDevice.get('SOUND_OPEN', true)]).toEqual([
    false,
    true,
  ]);
  expect([GameData.SoundProxy.isMusicOpen, dialog.ui.toggle_music.isOn]).toEqual([false, false]);
});

it.each([
  { where: 'a browser', isNative: false, loginType: 8, entries: ['Switch Account'] },
  {
    where: 'an app',
    isNative: true,
    loginType: 8,
    entries: ['Bind Facebook', 'Bind Google Play', 'Switch Account'],
  },
  { where: 'an app', isNative: true, loginType: 6, entries: ['Facebook is bound', 'Switch Account'] },
  { where: 'an app', isNative: true, loginType: 9, entries: ['Switch Account'] },
])('shows the account options for login type $loginType in $where', async (each) => {
  // Device and login type are set before the dialog opens, since it works out its entries from
  // them.
  GameConfig.isNative = each.isNative;
  Object.assign(GameData.LoginProxy, { loginType: each.loginType });
  const { ui } = await show<QVSettingAccount>('UI_SettingAccount');
  const entries = [ui.btn_facebook, ui.btn_googleplay, ui.btn_switch].filter((node) => node.active);
  expect(entries.map(({ caption }) => caption.text)).toEqual(each.entries);

  // The first of three entries offers to bind Facebook; the first of two says that it is bound
  // already. A single entry is the switch, which is tapped next anyway.
  if (entries.length > 1) await world.tap(entries[0]!);
  await world.tap(ui.btn_switch);
  await world.step(0.5);
  // Only the case with three entries may start a linking, with login type 6. The bound one leads
  // to no call.
  expect(login.bindAccount.mock.calls).toEqual(each.entries.length === 3 ? [[6]] : []);
  // Switching opens the choice of platforms in an app, and returns to the login in a browser.
  expect(screens.isOpen('UI_SettingSwitchAccount')).toBe(each.isNative);
  expect(login.back2Login.mock.calls.length > 0).toBe(!each.isNative);
});
