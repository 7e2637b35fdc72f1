import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { call, fade, type Motion, type MotionHandle, moveBy, run, sequence, wait } from '../../engine/motion';
import type { Picture } from '../../engine/picture';
import type { UserYamen } from '../../net/protocol/messages';
import { footer, scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { type Progress, progress } from '../../widgets/progress';
import type { TextLabel } from '../../widgets/textLabel';
import { Duelist } from './Duelist';
import type { Fight } from './YaMenProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    /** The enemy, and its index among the candidates. */
    UI_YaMenBattle: { hero_data: UserYamen['enemy_ready_hero'][number] & { index: number } };
  }
}

const layout = scene('QVYaMenBattle', {
  // Not mirrored: our side is always on the left.
  node_battlefield: group(
    {
      img_hall: picture('scene/yamen/duel', { centerX: 0, centerY: 0 }),
      node_enemy: use(Duelist, { centerX: 96, centerY: 104 }),
      node_my: use(Duelist, { centerX: -170, bottom: -130 }),
      lab_enemyDamage: label('damage', '', { x: 110, y: 0, hidden: true }),
      lab_myDamage: label('damage', '', { x: -150, y: -240, hidden: true }),
      my_red: picture('scene/yamen/flashMy', { ...fillParent, hidden: true }),
      enemy_red: picture('scene/yamen/flashMy', { ...fillParent, hidden: true }),
    },
    { ...fillParent, upright: true },
  ),
  node_enemyState: group(
    {
      img_header: skin('bar', fillParent),
      lab_enemyName: label('title', '', { left: 24, top: 12, align: 'start', maxWidth: 300 }),
      node_enemyStrength: row(
        { lab_enemyLv: label('noteOnLacquer'), lab_enemyQual: label('noteOnLacquer') },
        { right: 24, top: 20, gap: 20 },
      ),
      bar_enemy: progress({ kind: 'foe', left: 24, right: 24, top: 66, numbers: true }),
    },
    { left: 0, right: 0, top: 0, height: 112 },
  ),
  node_myState: footer({
    lab_myName: label('title', '', { left: 24, top: 14, align: 'start', maxWidth: 240 }),
    node_myStrength: row(
      { lab_myLv: label('noteOnLacquer'), lab_myQual: label('noteOnLacquer') },
      { right: 188, top: 22, gap: 16 },
    ),
    bar_my: progress({ kind: 'ours', left: 24, right: 188, bottom: 18, numbers: true }),
    btn_skip: button('chapter_14', { kind: 'quiet', right: 24, bottom: 18, width: 144 }),
  }),
});

/** A duelist with the nodes that show his state. */
interface Side {
  readonly duelist: Duelist;
  readonly bar: Progress;
  readonly damage: TextLabel;
  readonly red: Picture;
  readonly heroID: number;
  readonly full: number;
  /** Tracked locally, so that new records don't move the bars. */
  health: number;
}

const barSeconds = 0.5;
const sizes = { ours: 1.1, theirs: 0.8 };

/** Replays a duel that the server has decided. */
export class QVYaMenBattle extends view('UI_YaMenBattle', layout) {
  private sides!: { ours: Side; theirs: Side };
  private result: Fight | undefined;
  private replay: MotionHandle | undefined;
  protected override taps = this.onTaps({ btn_skip: () => this.skip() });

  override start(): void {
    const { ui } = this;
    const { YaMenProxy, HeroProxy } = GameData;
    const { hero_data: enemy } = this.params;
    const { hero_hp = 0, hero_base_hp = 0 } = YaMenProxy.record ?? {};
    const own = YaMenProxy.fighter;
    const side = (duelist: Duelist, bar: Progress, damage: TextLabel, red: Picture) => ({
      duelist,
      bar,
      damage,
      red,
    });
    this.sides = {
      ours: {
        ...side(ui.node_my, ui.bar_my, ui.lab_myDamage, ui.my_red),
        heroID: own?.heroID ?? 0,
        health: hero_hp,
        full: hero_base_hp,
      },
      theirs: {
        ...side(ui.node_enemy, ui.bar_enemy, ui.lab_enemyDamage, ui.enemy_red),
        heroID: enemy.hero_id,
        health: enemy.hp,
        full: enemy.hp,
      },
    };
    for (const name of ['ours', 'theirs'] as const) {
      const { duelist, bar, heroID, health, full } = this.sides[name];
      duelist.meet(heroID, sizes[name], name === 'ours');
      bar.show(health, full);
    }
    ui.lab_myName.text = own?.template?.name ?? '';
    ui.lab_myLv.say('item_18', { lv: own?.heroLv ?? 0 });
    ui.lab_myQual.say('yamen_40', { num: own?.getHeroAptitude() ?? 0 });
    ui.lab_enemyName.text = HeroProxy.getHeroTemplate(enemy.hero_id)?.name ?? '';
    ui.lab_enemyLv.say('item_18', { lv: enemy.lv });
    ui.lab_enemyQual.say('yamen_40', { num: enemy.atk });
    void this.fight();
  }

  private async fight(): Promise<void> {
    this.result = await this.whileValid(GameData.YaMenProxy.fight(this.params.hero_data.index));
    if (!this.result) {
      this.close();
      return;
    }
    const { hits, isOursFirst } = this.result;
    const { ours, theirs } = this.sides;
    const steps = hits.map((hit, at) => {
      const isOurs = (at % 2 === 0) === isOursFirst;
      return isOurs ? this.exchange(ours, theirs, hit) : this.exchange(theirs, ours, hit);
    });
    this.replay = run(
      this.scope,
      ...steps,
      call(() => this.showResult()),
    );
  }

  /** Animates a hit. */
  private exchange(striker: Side, struck: Side, { atk, is_crit }: Fight['hits'][number]): Motion {
    const { SoundProxy, YaMenProxy } = GameData;
    return sequence(
      call(() => {
        striker.duelist.strike(YaMenProxy.shoutOf(striker.heroID), is_crit);
        if (!is_crit) return;
        SoundProxy.playSound(audioID.attack_cirt1, this.scope);
        const { red } = striker;
        red.active = true;
        red.opacity = 0;
        run(red.scope, fade(red, 0.2, 255), fade(red, 0.5, 0));
      }),
      wait(is_crit ? 2 : 1.5),
      call(() => {
        striker.duelist.hideBubbles();
        struck.duelist.showHit(YaMenProxy.hitShout, is_crit);
        SoundProxy.playSound(audioID.fight_effect_1, this.scope);
        this.hurt(struck, atk);
      }),
      wait(1),
      call(() => {
        striker.duelist.resetSize();
        struck.duelist.hideBubbles();
      }),
    );
  }

  private hurt(side: Side, damage: number): void {
    const { damage: number } = side;
    const { x, y } = number;
    const back = call(() => {
      number.active = false;
      number.setPosition(x, y);
    });
    number.text = String(-damage);
    number.active = true;
    run(number.scope, moveBy(number, 0.95, 0, 150), back);
    side.health = Math.max(0, side.health - damage);
    side.bar.show(side.health, side.full, barSeconds);
  }

  private skip(): void {
    if (!this.result || !this.replay) return;
    const { ours, theirs } = this.sides;
    const loser = this.result.isWon ? theirs : ours;
    this.ui.btn_skip.active = false;
    this.replay.stop();
    loser.health = 0;
    loser.bar.show(0, loser.full, barSeconds);
    this.showResult();
  }

  private showResult(): void {
    const { isWon = false, spoils } = this.result ?? {};
    const { YaMenProxy, SoundProxy } = GameData;
    this.replay = undefined;
    this.ui.btn_skip.active = false;
    SoundProxy.playSound(isWon ? audioID.fight_success : audioID.fight_fail, this.scope);
    ports.open('UI_YaMenToast', {
      isWin: isWon,
      battleType: YaMenProxy.record?.fight_type ?? 0,
      winCount: YaMenProxy.victories,
      spoils,
      backHandler: () => this.close(),
    });
  }
}
