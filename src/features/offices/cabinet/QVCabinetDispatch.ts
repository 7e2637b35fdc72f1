import { on } from '../../../core/hub';
import { formatResourceNum } from '../../../core/numbers';
import { phrase } from '../../../core/phrases';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { play } from '../../../engine/clips';
import { price, priceTone } from '../../../parts/cost';
import { HeroFace } from '../../../parts/HeroFace';
import type { HeroRowLook } from '../../../parts/HeroRow';
import { heroPicker } from '../../../parts/heroPicker';
import { group, label, picture, row, skin } from '../../../widgets/build';
import { button, pictureButton } from '../../../widgets/button';
import { appear } from '../../../widgets/clips';
import { counter } from '../../../widgets/counter';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import type { HeroInfo } from '../../heroes/HeroInfo';
import { kindName } from './looks';
import { maxHeroes } from './rules';
import { matters, seatCost } from './tables';

const windowLayout = group(
  {
    img_free: picture('icon/person', { size: [68, 68], tint: 0x9c6a3c, centerX: 0, bottom: 16 }),
    face_hero: use(HeroFace, { centerX: 0, bottom: 4 }),
    btn_remove: pictureButton('scene/voyage/leave', { right: -16, top: 0 }),
  },
  { width: 100, height: 128 },
);

class BargeWindow extends piece(windowLayout) {}

const picker = heroPicker('UI_CabinetDispatch', {
  node: 'QVCabinetDispatch',
  title: 'cabinet_47',
  height: 402,
  above: {
    node_barge: group(
      {
        img_quay: picture('scene/voyage/quay', { centerX: 0, top: -22 }),
        list_chosen: list(BargeWindow, {
          columns: maxHeroes,
          gap: 12,
          centerX: 0,
          top: 122,
          width: 600,
          height: 128,
        }),
      },
      { width: 608, height: 322 },
    ),
    node_sum: group(
      {
        img_belt: skin('namePlate', fillParent),
        lab_needs: label('noteOnLacquer', '', { left: 32, centerY: 0, maxWidth: 330, align: 'start' }),
        lab_total: counter('numberOnLacquer', {
          format: (sum) => phrase('cabinet_49', [formatResourceNum(sum)]),
          right: 32,
          centerY: 0,
          maxWidth: 320,
          align: 'end',
        }),
      },
      { width: 704, height: 72 },
    ),
    lab_heroes: label('heading', 'cabinet_69'),
  },
  below: {
    node_confirm: row(
      {
        node_cost: row(
          { img_cost: skin('inset', fillParent), lab_cost: label('number') },
          { padding: [28, 10] },
        ),
        btn_confirm: button('cabinet_29', { width: 280 }),
      },
      { gap: 16 },
    ),
    lab_tip: label('note', 'cabinet_32', { width: 600, lines: 2 }),
  },
});

export class QVCabinetDispatch extends picker {
  protected override changesWith = ['ItemChange'] as const;
  protected override on = on({ S2C_NEIGE_DISPATCH: () => this.close() });
  protected override taps = this.onTaps({
    btn_confirm: () => {
      const { event_id, pos } = this.params;
      if (this.chosen.length === 0) ports.toast('cabinet_61');
      else void GameData.CabinetProxy.requestDispatchHero(event_id, pos, this.chosen);
    },
  });

  private get kind(): number {
    return matters.get(this.params.event_id)?.attribute_type ?? 0;
  }

  protected override sorted(): HeroInfo[] {
    return GameData.CabinetProxy.candidatesFor(this.kind);
  }

  protected override look(hero: HeroInfo): HeroRowLook {
    const { CabinetProxy } = GameData;
    const worth = formatResourceNum(CabinetProxy.getHeroAttribute(hero, this.kind));
    const isAway = CabinetProxy.hasDispatched(hero.heroID);
    const isChosen = this.chosen.includes(hero.heroID);
    return {
      level: ['cabinet_27', [hero.heroLv]],
      values: [['cabinet_28', [phrase(kindName(this.kind)), worth]]],
      ...(isAway ? { stamp: 'cabinet_30' } : isChosen ? { stamp: 'cabinet_31' } : { send: 'cabinet_48' }),
    };
  }

  protected override choose(heroID: number): void {
    const before = this.chosen.length;
    this.toggle(heroID, maxHeroes, 'cabinet_62');
    if (this.chosen.length > before) play(this.ui.list_chosen.cellAt(before)!.ui.face_hero, appear);
  }

  override refresh(): void {
    super.refresh();
    const { ui, kind } = this;
    const { CabinetProxy, HeroProxy } = GameData;
    const heroes = this.chosen.flatMap((id) => HeroProxy.getHero(id) ?? []);
    const cost = seatCost(matters.get(this.params.event_id)?.event_type ?? 0);
    ui.lab_cost.runs = price(cost, true);
    ui.lab_cost.color = priceTone(cost);
    ui.lab_needs.say('cabinet_25', [phrase(kindName(kind))]);
    ui.lab_total.show(heroes.reduce((sum, hero) => sum + CabinetProxy.getHeroAttribute(hero, kind), 0));
    ui.list_chosen.show(
      Array.from({ length: maxHeroes }, (_, at) => heroes[at]),
      (cell, hero) => {
        const { img_free, face_hero, btn_remove } = cell.ui;
        img_free.active = !hero;
        face_hero.active = hero !== undefined;
        btn_remove.active = hero !== undefined;
        if (!hero) return;
        face_hero.show(hero);
        btn_remove.onTap = () => this.choose(hero.heroID);
      },
    );
  }
}
