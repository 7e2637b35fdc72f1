const tenThousand = 10_000;
const hundredMillion = 100_000_000;

const withPoint = (value: number): string => (Number.isInteger(value) ? `${value}.0` : String(value));

/** A short number: 12345 is 1.234万. It is cut, never rounded up. */
export function formatResourceNum(value: number): string {
  if (value >= hundredMillion) return `${withPoint(Math.floor(value / 100_000) / 1000)}亿`;
  if (value >= tenThousand) return `${withPoint(Math.floor(value / 10) / 1000)}万`;
  return String(value);
}

/** The same with four digits at most, for places with little room: 9999万. */
export const formatBriefly = (value: number): string =>
  formatResourceNum(value).replace(/^(\d+)\.(\d+)/, (_, whole: string, decimals: string) => {
    const kept = decimals.slice(0, Math.max(0, 4 - whole.length));
    return kept ? `${whole}.${kept}` : whole;
  });

/** The amount of a reward: short, and whole below 10,000. */
export const formatRewardResourceNum = (value: number): string =>
  formatResourceNum(value < tenThousand ? Math.floor(value) : value);

/** The amount of an item: in full up to a million. */
export function formatItemNum(value: number): string {
  if (value >= 100 * hundredMillion) return `${(Math.floor(value / 100_000) / 1000).toFixed(3)}亿`;
  if (value >= 100 * tenThousand) return `${(Math.floor(value / 10) / 1000).toFixed(3)}万`;
  return String(Math.floor(value));
}

/** The number that a short text stands for; 0 when it stands for none. */
export function analyseNumberFormat(text: string): number {
  const plain = text.replaceAll(',', '').trim();
  const unit = plain.endsWith('亿') ? hundredMillion : plain.endsWith('万') ? tenThousand : 1;
  const value = Number.parseFloat(plain) || 0;
  return unit === 1 ? value : Math.round(value * unit);
}

const romans: [number, string][] = [
  [1000, 'M'],
  [900, 'CM'],
  [500, 'D'],
  [400, 'CD'],
  [100, 'C'],
  [90, 'XC'],
  [50, 'L'],
  [40, 'XL'],
  [10, 'X'],
  [9, 'IX'],
  [5, 'V'],
  [4, 'IV'],
  [1, 'I'],
];

export function intToRome(value: number): string {
  let rest = value;
  let text = '';
  for (const [worth, letters] of romans) {
    text += letters.repeat(Math.floor(rest / worth));
    rest %= worth;
  }
  return text;
}

/** A price that grows by a rate such as 1.4 each time: worked out in whole numbers and rounded down once. */
export function grownPrice(price: number, rate: number, times: number): number {
  const decimals = String(rate).split('.')[1]?.length ?? 0;
  const scale = 10n ** BigInt(decimals);
  const factor = BigInt(Math.round(rate * 10 ** decimals));
  return Number((BigInt(price) * factor ** BigInt(times)) / scale ** BigInt(times));
}
