import { feature } from '../../feature';
import { Random } from '../../random';
import type { World } from '../../world';

export interface Alliance {
  id: number;
  name: string;
  lv: number;
  leader: number;
  members: number[];
}

declare module '../../world' {
  interface Shared {
    alliances: Map<number, Alliance>;
  }
}

declare module '../../people' {
  interface Person {
    /** 0 without an alliance. */
    allianceId: number;
  }
}

const names = [
  ...['听松阁', '九霄盟', '青山社', '云海楼', '长风营'],
  ...['Silver Pines', 'Night Watch', 'Red Lanterns', 'Quiet Storm'],
  ...['فرسان القمر', 'رياح الشرق', 'نجوم الصحراء'],
];

/** The alliances that the others have founded. */
function founded({ people }: World): Map<number, Alliance> {
  const random = new Random(11);
  const alliances = names.map((name, at): Alliance => {
    return { id: at + 1, name, lv: random.whole(1, 10), leader: 0, members: [] };
  });
  for (const { rid } of people.values()) {
    const alliance = random.pick(alliances);
    if (random.next() < 0.25 || alliance.members.length >= 15 + alliance.lv * 2) continue;
    alliance.members.push(rid);
    alliance.leader ||= rid;
  }
  return new Map(alliances.map((alliance) => [alliance.id, alliance]));
}

export default feature({
  profile({ allianceId }, { shared }) {
    const alliance = shared.alliances.get(allianceId);
    return { league_id: allianceId, league_name: alliance?.name ?? '' };
  },
  shared: (world) => ({ alliances: founded(world) }),
  person({ rid }, { shared }) {
    const own = [...shared.alliances.values()].find(({ members }) => members.includes(rid));
    return { allianceId: own?.id ?? 0 };
  },
});
