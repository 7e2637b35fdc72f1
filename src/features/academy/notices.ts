/*
 * Defines the academy's message dialogs, which close on a tap anywhere. Those that only tell some
 * news come from one factory and differ in id, node name, text and picture. The end of a study has
 * its own layout, because it also shows the time spent and the experience gained, both read from
 * ImperialAcademyProxy when the dialog starts.
 */
import { formatDuration } from '../../core/clock';
import { GameData } from '../../core/services';
import { dialog } from '../../ui/frames';
import type { UIID } from '../../ui/registry';
import { view } from '../../ui/view';
import { group, label, picture, row, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ImperialAcademyEnd: object;
    UI_ImperialAcademyBattleWin: object;
    UI_ImperialAcademyBattleLose: object;
  }
}

/** Creates a dialog with a picture and a text. A tap anywhere closes it. */
function news<K extends UIID>(id: K, node: string, words: string, image: string) {
  // Built once per call, outside the class, so each news screen has a layout of its own with the
  // picture above the words.
  const layout = dialog(
    node,
    { title: 'imperialacademy_24', closes: false, width: 600 },
    {
      node_picture: group(
        {
          img_light: halo({ size: 420, centerX: 0, centerY: 0 }),
          img_picture: picture(image, { centerX: 0, centerY: 0 }),
        },
        { width: 400, height: 280 },
      ),
      lab_words: label('story', words, { width: 500, lines: 0 }),
    },
  );
  // Returns a class, not an instance. The id is passed on with its literal type K, which ties each
  // exported class to its own entry among the screens.
  return class News extends view(id, layout) {
    override start(): void {
      this.closeOnAnyTap();
    }
  };
}

/**
 * Shown when the player wins a duel for a seat.
 */
export const QVImperialAcademyBattleWin = news(
  'UI_ImperialAcademyBattleWin',
  'QVUIImperialAcademyBattleWin',
  'imperialacademy_44',
  'scene/quarrel/seat',
);
/**
 * Shown when the player loses such a duel, and so gets no seat.
 */
export const QVImperialAcademyBattleLose = news(
  'UI_ImperialAcademyBattleLose',
  'QVUIImperialAcademyBattleLose',
  'imperialacademy_43',
  'scene/deal/tea',
);
export const QVImperialAcademyCreateSucc = news(
  'UI_ImperialAcademyCreateSucc',
  'QVUIImperialAcademyCreateSucc',
  'imperialacademy_23',
  'scene/campus/1',
);

/**
 * Separate from the layouts of news because of node_gain, the row that holds the two results.
 */
const endLayout = dialog(
  'QVUIImperialAcademyEnd',
  { title: 'imperialacademy_24', closes: false, width: 620 },
  {
    node_picture: group(
      {
        img_light: halo({ size: 460, centerX: 0, centerY: 0 }),
        img_window: picture('scene/campus/3', { centerX: 0, centerY: 0 }),
      },
      { width: 400, height: 250 },
    ),
    lab_words: label('story', 'imperialacademy_38', { width: 520, lines: 0 }),
    node_gain: row(
      {
        img_gain: skin('inset', fillParent),
        img_clock: picture('icon/clock', { size: [32, 32], tint: 0x7a5a40 }),
        lab_time: label('number'),
        img_exp: picture('scene/library/merit', { size: [48, 48] }),
        lab_exp: label('number'),
      },
      { gap: 14, padding: [30, 14] },
    ),
  },
);

/** Duration and result of a study. */
export class QVImperialAcademyEnd extends view('UI_ImperialAcademyEnd', endLayout) {
  override start(): void {
    // The result comes from the proxy and not from parameters, so study has to be filled in before
    // this screen opens. The labels are set once here and do not follow later changes.
    const { duration, exp } = GameData.ImperialAcademyProxy.study;
    this.closeOnAnyTap();
    this.ui.lab_time.text = formatDuration(duration);
    this.ui.lab_exp.say('common_5', [exp]);
  }
}
