import { getCharLength, sanitizeLine } from '../../../src/core/texts';
import { checkWord } from '../../../src/core/words';
import { faces } from '../../../src/features/player/tables';
import { itemNumber } from '../../../src/game/items';
import { feature } from '../../feature';
import { languageOf, suggestName } from '../../names';
import { isCounter, type Player } from '../../player';
import { codes, refuse } from '../../refusal';

const roleExists = 205;
const nameTaken = 2050;
const renameCard = 106010;
const maxNameLength = 18;

/** Validates and sets a free name. Chinese characters count double. */
function takeName(player: Player, wish: string): string {
  const name = sanitizeLine(wish);
  if (!name || getCharLength(name) > maxNameLength || name !== name.trim() || checkWord(name)) {
    refuse(codes.wrongAmount);
  }
  if (player.world.isNameTaken(name)) refuse(nameTaken);
  player.person.name = name;
  return name;
}

/** Figures offered for a new role. */
const offeredFaces = () => new Set(faces.with('type', 1).map(({ face_id }) => face_id));

export default feature({
  handlers: {
    C2S_ROLE_INFO(player) {
      const { uid, person, items, world } = player;
      return {
        uid,
        rid: person.rid,
        name: person.name,
        serv_id: person.serverId,
        lv: person.lv,
        vip_lv: person.vip,
        vip_exp: player.state.vip.exp,
        recharge_amount: player.state.topUps,
        ce: world.powerOf(person),
        member_id: person.memberId,
        title_id: person.titleId,
        guild_id: person.allianceId,
        guild_name: world.shared.alliances.get(person.allianceId)?.name ?? '',
        created_ts: person.createdAt,
        exp: player.count('exp'),
        res: Object.fromEntries(
          items.map(({ id, amount }) => [itemNumber(id), amount] as const).filter(([id]) => isCounter(id)),
        ),
      };
    },

    C2S_NEW_RANDOM_NAME({ person, world }, { lan }) {
      person.language = languageOf(lan);
      const names = Array.from({ length: 50 }, () => suggestName(world.random, lan));
      const isFree = (name: string) => !world.isNameTaken(name);
      const numbered = () => names.map((name) => `${name} ${world.random.int(2, 999)}`);
      return { name: names.find(isFree) ?? numbered().find(isFree) ?? '' };
    },

    C2S_SELECT_MEMBER(player, { member_id, name }) {
      if (player.person.memberId !== 0) refuse(roleExists);
      if (!offeredFaces().has(member_id)) refuse(codes.wrongAmount);
      takeName(player, name);
      player.person.memberId = member_id;
      player.world.people.set(player.rid, player.person);
      return {};
    },
    C2S_SELECT_PET: ({ person }) => ({ created_ts: person.createdAt }),

    C2S_SET_ROLE_NAME(player, { name }) {
      if (player.count(renameCard) === 0) refuse(codes.notEnough);
      const taken = takeName(player, name);
      player.pay({ id: renameCard, amount: 1 });
      return { name: taken };
    },
  },
});
