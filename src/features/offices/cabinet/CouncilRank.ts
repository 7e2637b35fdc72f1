import { phrase } from '../../../core/phrases';
import { GameData } from '../../../core/services';
import type { NeigePlayerData } from '../../../net/protocol/messages';
import { HeroFace } from '../../../parts/HeroFace';
import { playerFigure } from '../../../parts/PlayerFigure';
import { column, cutout, group, label, picture, row, skin } from '../../../widgets/build';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { several } from '../../../widgets/several';
import type { CabinetEventStatusInfo } from './CabinetProxy';
import { kindSumName } from './looks';
import { maxHeroes } from './rules';
import { rewardOf } from './tables';

const placeLayout = group(
  {
    img_place: skin('cell-1', fillParent),
    img_nobody: picture('icon/person', { size: [56, 56], tint: 0xd9c49a, centerX: 0, centerY: 0 }),
  },
  { width: 96, height: 96 },
);
/** An empty slot for a hero. */
class FreePlace extends piece(placeLayout) {}

const layout = group(
  {
    img_rank: picture('', fillParent),
    node_member: cutout(
      { MemberBody: playerFigure('small', { width: 158, centerX: 0, top: 14 }) },
      { left: 8, top: 8, bottom: 10, width: 150, shape: { radius: 12 } },
    ),
    node_rank: row(
      { img_plate: skin('namePlate', fillParent), lab_rank: label('plate', '', { maxWidth: 116 }) },
      { left: 8, width: 150, bottom: 8, height: 36, along: 'center' },
    ),
    lab_name: label('item', '', { left: 172, top: 14, width: 250, align: 'start' }),
    lab_total: label('note', '', { left: 172, top: 48, width: 300, align: 'start' }),
    node_reward: column(
      { lab_rewards: label('note', 'maintask_3'), lab_reward: label('item', '', { maxWidth: 200 }) },
      { right: 18, top: 14, across: 'end' },
    ),
    node_places: several(FreePlace, { count: maxHeroes, gap: 5, left: 168, bottom: 14 }),
    list_hero: list(HeroFace, { rows: 1, gap: 5, left: 168, right: 12, bottom: 12, height: 100 }),
  },
  { width: 688, height: 196 },
);

const grounds = ['1ming', '2ming', '3ming'];

export class CouncilRank extends piece(layout) {
  show({ event, event_id }: CabinetEventStatusInfo, player: NeigePlayerData, at: number): void {
    const { ui } = this;
    const { rank, name, head_id: memberId, total_attr, hero_brief } = player;
    const reward = rewardOf(event_id, rank);
    ui.img_rank.path = `image/vamdo/cabinet/cabinet.plist/${grounds[at] ?? 'qitamingci'}`;
    ui.MemberBody.show({ memberId, lv: 1, isOffered: true });
    ui.lab_rank.say('cabinet_56', [rank]);
    ui.lab_name.text = name;
    ui.lab_total.say('cabinet_28', [phrase(kindSumName(event.attribute_type)), total_attr]);
    ui.node_reward.active = reward !== undefined;
    ui.lab_reward.say('cabinet_70', [reward?.number ?? 0]);
    ui.list_hero.show(hero_brief, (cell, { hero_id: heroID, peerage_lv: peerageLv }) =>
      cell.show({ heroID, peerageLv, template: GameData.HeroProxy.getHeroTemplate(heroID) }),
    );
  }
}
