/** The home servers in the gate's list. They all share one world. */
export const servers = [
  { ServId: 1, names: { en: 'Rain Hall', zh: '听雨堂', ar: 'قاعة المطر' }, Status: 2, Sort: 1 },
  { ServId: 2, names: { en: 'Star Tower', zh: '摘星楼', ar: 'برج النجوم' }, Status: 3, Sort: 2 },
  { ServId: 3, names: { en: 'Goose Pass', zh: '雁回关', ar: 'ممر الإوز' }, Status: 1, Sort: 3 },
  { ServId: 4, names: { en: 'Lotus Quay', zh: '荷风渡', ar: 'مرسى اللوتس' }, Status: 3, Sort: 4 },
  { ServId: 5, names: { en: 'Cedar Gate', zh: '青松门', ar: 'بوابة الأرز' }, Status: 0, Sort: 5 },
  { ServId: 6, names: { en: 'Moon Bridge', zh: '明月桥', ar: 'جسر القمر' }, Status: 0, Sort: 6 },
] as const;
