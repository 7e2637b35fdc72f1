import type { Attributes } from '../../../src/game/attributes';
import type { Random } from '../../random';

const talentChances = [46, 28, 15, 8, 3];
/** Chances that the exam result equals the child's talent, or is one or two ranks better. */
const examLuck = [60, 28, 12];

const draw = (random: Random, chances: readonly number[]): number =>
  random.weighted(chances.map((weight, at) => ({ weight, at })))!.at;

/** From 1 to 5. Higher intimacy makes talented children more likely. */
export function drawTalent(random: Random, intimacy: number): number {
  const factor = Math.min(1, intimacy / 2000);
  return (
    1 +
    draw(
      random,
      talentChances.map((chance, at) => chance * (1 + factor * at)),
    )
  );
}

/** From 1 to 7. */
export const drawIdentity = (random: Random, talent: number): number => talent + draw(random, examLuck);

const attributes = (draw: () => number): Attributes => ({
  force: draw(),
  intelligence: draw(),
  politics: draw(),
  charm: draw(),
});

interface Upbringing {
  talent: number;
  /** Of the mother. */
  intimacy: number;
  /** From the grades of the beauties, in ten thousandths. */
  bonus: number;
}

/** Returns the gains of one level. */
export function drawGrowth(random: Random, { talent, intimacy, bonus }: Upbringing): Attributes {
  const care = (1 + Math.sqrt(intimacy) / 10) * (1 + bonus / 10_000);
  return attributes(() => Math.floor(random.int(5, 10) * talent * care));
}

/** Returns the attributes of a bot's grown child. `lv` is the rank of the bot. */
export const drawUpbringing = (random: Random, identity: number, lv: number): Attributes =>
  attributes(() => Math.floor(identity * (30 + 12 * lv ** 2) * (0.7 + 0.6 * random.next())));
