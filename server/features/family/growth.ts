import type { Attributes } from '../../../src/game/attributes';
import type { Random } from '../../random';

const talentChances = [46, 28, 15, 8, 3];
/** A child passes the exam as well as it is gifted, or somewhat better. */
const examLuck = [60, 28, 12];

const drawn = (random: Random, chances: readonly number[]): number =>
  random.weighted(chances.map((weight, at) => ({ weight, at })))!.at;

/** From 1 to 5. The fonder its parents are of each other, the more often a child is gifted. */
export function drawTalent(random: Random, intimacy: number): number {
  const favour = Math.min(1, intimacy / 2000);
  return (
    1 +
    drawn(
      random,
      talentChances.map((chance, at) => chance * (1 + favour * at)),
    )
  );
}

/** From 1 to 7. */
export const drawIdentity = (random: Random, talent: number): number => talent + drawn(random, examLuck);

const attributes = (draw: () => number): Attributes => ({
  force: draw(),
  intelligence: draw(),
  politics: draw(),
  charm: draw(),
});

interface Upbringing {
  talent: number;
  /** Of its mother. */
  intimacy: number;
  /** What the grades of the beauties add, in ten thousandths. */
  bonus: number;
}

/** What a child gains with a level. */
export function drawGrowth(random: Random, { talent, intimacy, bonus }: Upbringing): Attributes {
  const care = (1 + Math.sqrt(intimacy) / 10) * (1 + bonus / 10_000);
  return attributes(() => Math.floor(random.int(5, 10) * talent * care));
}

/** What a grown child of one of the others has become, by the rank of the house. */
export const drawUpbringing = (random: Random, identity: number, lv: number): Attributes =>
  attributes(() => Math.floor(identity * (30 + 12 * lv ** 2) * (0.7 + 0.6 * random.next())));
