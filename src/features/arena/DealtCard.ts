import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { imgFilePath } from '../../game/paths';
import { group, label, picture } from '../../widgets/build';
import { flipCard } from '../../widgets/flipCard';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';

export interface CardContent {
  book_exp: number;
  skill_exp: number;
  id: number;
  number: number;
}

/** Returns the picture, name and amount for a card's content. */
export function faceOf({ book_exp, skill_exp, id, number }: CardContent) {
  const frame = (name: string) => imgFilePath(`vamdo/yamen/yamen_2.plist/${name}`);
  if (skill_exp > 0) return { icon: frame('18_jnjy'), name: phrase('yamen_66'), num: skill_exp };
  if (book_exp > 0) return { icon: frame('17_sjjy'), name: phrase('yamen_67'), num: book_exp };
  return { icon: frame('106012_czl'), name: GameData.ItemProxy.getItemName(id), num: number };
}

const layout = group(
  {
    node_flip: flipCard(
      {
        img_face: picture('scene/deal/face', fillParent),
        img_icon: picture('', { size: [124, 124], centerX: 0, top: 50 }),
        lab_num: label('number', '', { centerX: 0, bottom: 22 }),
      },
      { ...fillParent, back: 'scene/deal/back' },
    ),
  },
  { width: 200, height: 268 },
);

/** One of six cards, dealt face down. */
export class DealtCard extends piece(layout) {
  setContent(content: CardContent, isOurs = false): void {
    const { icon, num } = faceOf(content);
    this.ui.img_face.path = `scene/deal/${isOurs ? 'ours' : 'face'}`;
    this.ui.img_icon.path = icon;
    this.ui.lab_num.say('common_5', [num]);
  }
}
