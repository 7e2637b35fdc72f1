import '../../../test/setup';
import { createCanvas } from '@napi-rs/canvas';
import { describe, expect, test } from 'vitest';
import { Label } from '../label';
import { setTextDirection } from './direction';
import { breakLines } from './lines';
import { readMarkup } from './markup';
import { layOut, paint } from './painter';

describe('text', () => {
  test('parses tags, but never in inserted values', () => {
    const read = (text: string) =>
      readMarkup(
        text,
        (name) => ({ 0: '<color=#f00>Wen</c>', gold: '12', sign: '\u2068icon/sword\u2069' })[name],
      );
    expect(
      read("<color=ff0000>a<size=30>b</size></color><u>c</u><br/><img src='{sign}'/><size={gold}>d</size>"),
    ).toEqual([
      { text: 'a', color: '#ff0000' },
      { text: 'b', color: '#ff0000', size: 30 },
      { text: 'c', underline: true },
      { text: '\n' },
      { text: '', image: 'icon/sword' },
      { text: 'd', size: 12 },
    ]);
    expect(
      read('{0} <color=red>has</c> {gold} {other} <foo>x</foo> 1<2')
        .map((run) => run.text)
        .join('|'),
    ).toBe('<color=#f00>Wen</c>| |has| |12| |{other}| |<foo>|x|</foo>| 1<2');
  });

  test.each([
    ['ltr', '得到<color=#c00>黄金</c><size=30>两</size>', ['得到', '黄金 #cc0000', '两']],
    ['ltr', '<u>Take</u> <color=red>5</color>', ['Take', ' ', '5 #ff0000']],
    ['ltr', 'From <color=red>شيخ</c> to you', ['From ', 'شيخ #ff0000', ' to you']],
    ['rtl', 'ربح <color=#c00>Wen</c> ذهب', [' ذهب', 'Wen #cc0000', 'ربح ']],
    ['rtl', 'القوة +15%', ['+15%', 'القوة ']],
    ['rtl', 'القوة +18.7K', ['+18.7K', 'القوة ']],
    ['rtl', 'سيف × 3', ['× 3', 'سيف ']],
    ['rtl', 'المراكز 1-10', ['1-10', 'المراكز ']],
    ['rtl', 'الخبرة (12.3K/20M)', [')', '12.3K/20M', 'الخبرة (']],
    ['rtl', 'الخبرة (123/MAX)', [')', '123/MAX', 'الخبرة (']],
    ['rtl', '123/\u2068MAX\u2069', ['123/\u2068MAX\u2069']],
    ['rtl', 'حتى 2025/01/31 08:00', ['2025/01/31 08:00', 'حتى ']],
    ['rtl', 'قال \u2068Hello!\u2069', ['\u2069', 'Hello!', 'قال \u2068']],
    ['rtl', 'غلب<br/>\u2068Wen\u2069.', ['غلب', '\u2069.', 'Wen', '\u2068']],
    ['rtl', 'غلب \u2068Ann<br/>Wen\u2069 (6)', ['Ann', 'غلب \u2068', ')', '6', '\u2069 (', 'Wen']],
    ['rtl', '1. \u2068Wen\u2069', ['\u2069', 'Wen', '. \u2068', '1']],
    ['rtl', 'Ask \u2068شيخ\u2069!', ['Ask \u2068', 'شيخ', '\u2069!']],
    ['ltr', 'نعم!', ['نعم!']],
  ])('paints %s text in visual order: %s', (direction, text, painted) => {
    const pen = createCanvas(1, 1).getContext('2d') as unknown as CanvasRenderingContext2D;
    const written: string[] = [];
    pen.fillText = (piece) => written.push(pen.fillStyle === '#000000' ? piece : `${piece} ${pen.fillStyle}`);
    const style = { size: 24, line: 32, color: '#000', face: 'text' } as const;
    setTextDirection(direction === 'rtl');
    const images = () => undefined;
    const layout = layOut(readMarkup(text), style, {}, images);
    const place = { x: 0, y: 0, width: layout.width, resolution: 1, isMirrored: false };
    paint(pen, { layout, style, align: 'start', images, ...place });
    setTextDirection(false);
    expect(written).toEqual(painted);
  });

  test('is as large as its lines', () => {
    const style = { size: 24, line: 32, color: '#000', face: 'text' } as const;
    const label = new Label(style, '群臣议事');
    expect([label.width, label.height]).toEqual([96, 32]);
    label.fit = { width: 90 };
    expect(label.height).toBeCloseTo(30);
    label.fit = { width: 60, lines: 0 };
    expect([label.width, label.height]).toEqual([60, 64]);
    label.fit = { width: 60, lines: 2, mayBeCut: true };
    label.text = '群臣议事，天下太平，风调雨顺';
    expect(label.height).toBeCloseTo(54.4);
    label.fit = { lines: 0 };
    label.markup = 'a<size=60>B</size><br/>c';
    expect(label.height).toBe(68 + 32);
  });

  test.each([
    ['a little smaller', '100,000', { width: 84 }, ['100,000'], 0.97],
    ['then in two lines of full size', 'Gate of Peace', { width: 110, lines: 2 }, ['Gate of', 'Peace'], 1],
    [
      'smaller where these are too high',
      'Gate of Peace',
      { width: 110, lines: 2, height: 60 },
      ['Gate of', 'Peace'],
      0.85,
    ],
    ['without breaking words', 'Watchtowers', { width: 125, lines: 0 }, ['Watchtowers'], 0.85],
    ['then with shorter numbers', '+123.456K', { width: 90 }, ['+123.4K'], 1],
    ["never cuts the game's own text", 'ID: 10012345', { width: 50 }, ['ID: 10012345'], 0.35],
    ['halves short names', '海底失物处', { width: 100, lines: 2 }, ['海底失', '物处'], 1],
    ['cuts text by players', 'Good morning, all', { width: 100, mayBeCut: true }, ['Good m…'], 0.85],
    [
      'cuts long text by players',
      'Good morning, all'.repeat(999),
      { width: 100, mayBeCut: true },
      ['Good m…'],
      0.85,
    ],
  ])('fits the text: %s', (_, text, fit, seen, size) => {
    const style = { size: 24, line: 32, color: '#000', face: 'text' } as const;
    const { lines, scale } = layOut([{ text }], style, fit, () => undefined);
    expect(lines.map(({ pieces }) => pieces.map((piece) => piece.text).join(''))).toEqual(seen);
    expect(scale).toBeCloseTo(size);
  });

  test('stays as wide as its text with `hugs`, however often the maximum is set', () => {
    const label = new Label({ size: 24, line: 32, color: '#000', face: 'text' }, 'Hi');
    label.fit = { width: 200, hugs: true };
    const { width } = label;
    for (const most of [180, 180]) label.width = most;
    expect([width < 100, label.width]).toEqual([true, width]);
  });

  test.each([
    ['go to top-up', ['go to', 'top-up']],
    ['a well-known way', ['a well-', 'known way']],
    ['from 10-20', ['from', '10-20']],
    ["beat 韩铁衣's men", ['beat', "韩铁衣's men"]],
    ['想吃下一锅，明日来修', ['想吃下一锅，', '明日来修']],
    ['退也要退得好看要退得', ['退也要退得好', '看要退得']],
    ['想吃，下一锅明日来修路吧', ['想吃，下一锅明日', '来修路吧']],
  ])('leaves no short ending on a line of its own: %s', (text, lines) => {
    const measure = (_: unknown, piece: string) => piece.length;
    const broken = breakLines([{ text }], 9, measure);
    expect(broken.map(({ pieces }) => pieces.map((piece) => piece.text).join(''))).toEqual(lines);
  });
});
