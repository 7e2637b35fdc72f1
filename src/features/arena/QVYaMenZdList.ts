/*
 * Lets the player pick a hero for one of three errands and sends that hero out. The `type` in the
 * screen's params selects the wording, the fee whose stock is displayed, and the request that is
 * made. Rows come from YaMenProxy, while requests go through GrudgeProxy. Once a request succeeds,
 * the picker gives way to the choice of opponents.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { GlobalYamenNotice } from '../../net/protocol/messages';
import type { HeroRowLook } from '../../parts/HeroRow';
import { heroPicker } from '../../parts/heroPicker';
import { label } from '../../widgets/build';
import type { HeroInfo } from '../heroes/HeroInfo';
import { type Foe, HuntType } from './GrudgeProxy';
import { Fee, feeOf } from './tables';

/** An arrest, revenge, or the answer to a notice. */
type HuntParams =
  | { type: 0; player_data: { rid: number; name: string } }
  | { type: 1; player_data: Foe }
  | { type: 2; player_data: GlobalYamenNotice };

declare module '../../core/ports' {
  interface ScreenParams {
    UI_YaMenZdList: HuntParams;
  }
}

/**
 * Keyed by `type` of the params, so a new kind of errand needs an entry here as well as a branch
 * in `send`.
 */
const faces = {
  0: { title: 'yamen_41', stock: 'yamen_43', fee: Fee.Warrant, send: 'yamen_41' },
  1: { title: 'yamen_57', stock: 'yamen_56', fee: Fee.Letter, send: 'yamen_59' },
  2: { title: 'yamen_57', stock: 'yamen_99', fee: Fee.Letter, send: 'yamen_116' },
} as const;

/** Chooses the hero to send. */
export class QVYaMenZdList extends heroPicker('UI_YaMenZdList', {
  node: 'QVYaMenZdList',
  title: 'yamen_57',
  figure: { picture: 'caller/clerk', rises: 242 },
  height: 648,
  empty: 'yamen_58',
  above: {
    lab_rule: label('heading', '', { maxWidth: 600, lines: 2 }),
    lab_stock: label('body'),
  },
  below: { lab_double: label('note', 'yamen_44', { maxWidth: 600 }) },
}) {
  private isSending = false;

  protected override sorted(): HeroInfo[] {
    return GameData.YaMenProxy.candidates;
  }

  /**
   * A hero who was already sent gets a stamp in place of the send caption, so a row has one or the
   * other.
   */
  protected override look(hero: HeroInfo): HeroRowLook {
    const hasGone = GameData.YaMenProxy.hasBeenSent(hero.heroID);
    return {
      level: ['yamen_92', { lv: hero.heroLv }],
      values: [
        ['yamen_91', { num: hero.getHeroAptitude() }],
        ['yamen_93', { attribute: hero.attribute }],
      ],
      ...(hasGone ? { stamp: 'yamen_149' } : { send: faces[this.params.type].send }),
    };
  }

  override refresh(): void {
    super.refresh();
    const { ui, params } = this;
    const { title, stock, fee } = faces[params.type];
    ui.lab_title.say(title);
    // Testing `params.type` directly narrows the union, which is what makes `player_data.name`
    // accessible here.
    if (params.type === 0) ui.lab_rule.say('yamen_42', { name: params.player_data.name });
    else ui.lab_rule.say('yamen_58');
    ui.lab_stock.say(stock, { num: GameData.ItemProxy.getItemCount(feeOf(fee).id) });
    ui.lab_double.active = params.type === 0;
  }

  /**
   * The flag is set before the first await, so a second tap during a pending request returns at
   * once. After a false result the picker stays open and another hero can be tried.
   */
  protected override async choose(heroID: number): Promise<void> {
    if (this.isSending) return;
    this.isSending = true;
    const hasGone = await this.whileValid(this.send(heroID));
    this.isSending = false;
    if (!hasGone) return;
    ports.close('UI_YaMenVisit');
    ports.open('UI_YaMenBattleSel');
    this.close();
  }

  private async send(heroID: number): Promise<boolean> {
    const { GrudgeProxy } = GameData;
    const { type, player_data } = this.params;
    if (type === 0) return GrudgeProxy.sendArrestHero(player_data.rid, heroID, HuntType.Arrest);
    if (type === 1) return GrudgeProxy.startRevengeHero(player_data, heroID);
    const hasGone = await GrudgeProxy.sendArrestHero(player_data.attack_rid, heroID, HuntType.Challenge);
    // Remembered only after success, so a refused challenge leaves no trace of the notice.
    if (hasGone) GrudgeProxy.rememberChallenge(player_data);
    return hasGone;
  }
}
