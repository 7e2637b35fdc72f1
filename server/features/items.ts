import { type ItemInfo, itemInfo, itemNumber } from '../../src/core/items';
import { feature } from '../feature';
import { isCounter } from '../player';

const beginnings: ItemInfo[] = [
  itemInfo('money', 500_000),
  itemInfo('rice', 200_000),
  itemInfo('soldier', 200_000),
  itemInfo('emoney', 3000),
  // One each of what lifts a hero to the second and the third rank.
  ...[102013, 102014, 102015, 102016, 102017, 102018].map((id) => itemInfo(id, 1)),
  ...[106001, 106002, 106003, 106004].map((id) => itemInfo(id, 20)),
  itemInfo(106010, 2),
];

export default feature({
  fresh(player) {
    player.give(...beginnings);
    return {};
  },
  handlers: {
    C2S_ROLE_ITEMS: ({ items }) => ({
      items: items
        .map(({ id, amount }) => ({ item_id: itemNumber(id), num: amount }))
        .filter(({ item_id }) => !isCounter(item_id)),
    }),
  },
});
