import { both, cream, gold, gradient, line, path } from '../../kit';
import type { Family, Picture } from '../../picture';

/** Texts by picture name and language. */
const news: Record<string, Record<string, string>> = {
  gzjl_zs: { zh: '喜得千金', en: 'A daughter is born!', ar: 'رزقت ببنت!' },
  wzjl_zs: { zh: '喜得贵子', en: 'A son is born!', ar: 'رزقت بولد!' },
  adult: { zh: '金榜题名', en: 'All Grown Up!', ar: 'بلوغ سن الرشد!' },
};

function ribbon(word: string): Picture {
  const silk = gradient('#E9634A', '#9C261F');
  return {
    width: 640,
    height: 146,
    svg:
      both(
        path('M2 54L92 34V112L2 130L34 92Z', '#8C2320') +
          path('M92 112L62 116V100Z', '#4E1513') +
          line('M2 54L34 92L2 130', gold.base, 4),
        320,
      ) +
      silk.defs +
      path('M60 26Q320 -10 580 26V106Q320 70 60 106Z', silk.fill) +
      line('M60 26Q320 -10 580 26M60 106Q320 70 580 106', gold.light, 4.5) +
      line('M68 37Q320 2 572 37M68 95Q320 59 572 95', gold.base, 1.8, 'opacity=".8"'),
    words: [
      { text: word, x: 320, y: 49, size: 50, color: cream, outline: '#5A1714', face: 'title', width: 450 },
    ],
  };
}

export const families: Family[] = [
  {
    name: 'news of the family',
    paths: /^image\/(zh|en|ar)\/(?:child|language2?\.plist)\/(gzjl_zs|wzjl_zs|adult)$/,
    draw: ([, folder = '', name = '']) => ribbon(news[name]?.[folder] ?? ''),
    samples: [
      'en/language.plist/gzjl_zs',
      'en/language.plist/wzjl_zs',
      'zh/child/adult',
      'ar/child/adult',
    ].map((name) => `image/${name}`),
  },
];
