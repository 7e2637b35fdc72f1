import { formatDuration } from '../../../core/clock';
import { on } from '../../../core/hub';
import { formatRewardResourceNum } from '../../../core/numbers';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import {
  call,
  fade,
  moveBy,
  parallel,
  quadIn,
  quadOut,
  run,
  sequence,
  to,
  wait,
} from '../../../engine/motion';
import type { Node } from '../../../engine/node';
import { pictures } from '../../../engine/pictures';
import { time } from '../../../engine/time';
import type { ItemInfo } from '../../../game/items';
import { imgFilePath, itemAndResourceIcon } from '../../../game/paths';
import { itemBox } from '../../../parts/itemBox';
import { QVUserData } from '../../../parts/QVUserData';
import { floating, footer } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { column, group, label, picture, row, skin } from '../../../widgets/build';
import { type Button, type ButtonKind, button, pictureButton } from '../../../widgets/button';
import { fillParent, type Part } from '../../../widgets/part';
import { use } from '../../../widgets/piece';
import { progress } from '../../../widgets/progress';
import { affairOrder } from './rules';
import type { Petition } from './tables';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_Affair: object;
  }
}

/** Wraps the text of the answer; the reward has its own line below. */
const answer = (kind: ButtonKind): Part<Button> => ({
  make: (found) => {
    const node = button('', { kind, width: 330, height: 190, sound: 'none' }).make(found);
    node.caption.fit = { width: 282, lines: 0 };
    return node;
  },
});

const base = floating('QVUIAffair', {
  img_court: picture('scene/court', { top: 104, centerX: 0 }),
  img_affair: picture('', { top: 104, centerX: 0 }),
  img_visitors: picture('', { top: 104, centerX: 0 }),
  node_user: use(QVUserData, { top: 0, centerX: 0 }),
  node_title: group(
    {
      img_plate: skin('plate', fillParent),
      lab_title: label('title', 'affair_6', { centerX: 0, centerY: 0, width: 320 }),
    },
    { width: 420, height: 76, top: 112, centerX: 0 },
  ),
  btn_close: pictureButton('skin/close', { right: 18, top: 140 }),
  node_question: column(
    {
      img_paper: skin('strip', fillParent),
      lab_question: label('story', '', { width: 608, lines: 0, align: 'start' }),
    },
    { width: 692, padding: [42, 30], bottom: 344, centerX: 0 },
  ),
  node_answers: row(
    { btn_answer1: answer('primary'), btn_answer2: answer('secondary') },
    { gap: 20, bottom: 136, centerX: 0 },
  ),
  node_empty: column(
    {
      img_paper2: skin('strip', fillParent),
      lab_empty: label('heading', 'affair_8', { width: 600, lines: 2 }),
      node_order: row(
        {
          box_order: itemBox(),
          node_call: column(
            {
              lab_call: label('body', 'affair_10', { width: 440, lines: 2, align: 'start' }),
              lab_orders: label('note', '', { width: 440, align: 'start' }),
            },
            { gap: 8 },
          ),
        },
        { gap: 24 },
      ),
      btn_use: button('affair_7', { width: 280 }),
    },
    { width: 692, padding: [42, 32], gap: 16, bottom: 136, centerX: 0, hidden: true },
  ),
  node_footer: footer({
    lab_times: label('numberOnLacquer', '', { left: 28, top: 18, align: 'start' }),
    lab_next: label('noteOnLacquer', '', { left: 28, bottom: 18, align: 'start' }),
    lab_merit: label('noteOnLacquer', 'affair_9', { right: 28, top: 20, width: 260, align: 'end' }),
    bar_exp: progress({ width: 260, right: 28, bottom: 20 }),
    lab_exp: label('overPicture', '', { right: 28, bottom: 19, width: 260 }),
  }),
});
const layout = { ...base, isOpaque: true };

const visitorsOf = ({ dialogue_id, visitors }: Petition): string => `visitors/${dialogue_id}/${visitors}`;

const fadeTime = 0.2;
/** In seconds, for which a reward is shown before the next petitioner enters. */
const rewardTime = 1.1;
/** Distance that petitioners walk while they fade in and out. */
const walkDistance = 150;

export class QVAffair extends view('UI_Affair', layout) {
  /** True from an answer until the next petitioner enters. */
  private isBusy = false;
  /** Shows the reward of the last answer, after the petitioner has left. */
  private reward: (() => void) | undefined;

  protected override changesWith = ['S2C_SYNC_NUM'] as const;

  protected override on = on({
    S2C_AFFAIRS_COLLECT: ({ code }) => {
      if (code !== 0) this.reward = undefined;
    },
    // The server may not have received the answer.
    ConnectClosed: () => {
      this.reward = undefined;
    },
    S2C_AFFAIRS_GET_DATA: () => this.callNext(),
    AffairsChange: () => this.callNext(),
  });
  protected override taps = this.onTaps({
    btn_answer1: () => this.answer(0),
    btn_answer2: () => this.answer(1),
    btn_use: () => {
      if (GameData.ItemProxy.getItemCount(affairOrder) === 0) ports.toast('affair_4');
      else ports.open('UI_BatchUse', { id: affairOrder });
    },
  });

  /** Parts that fade together with the petitioner. */
  private get scenery() {
    const { img_affair, node_question, node_answers } = this.ui;
    return [img_affair, node_question, node_answers];
  }

  override start(): void {
    time.every(1, () => this.tick(), this.scope);
  }

  private tick(): void {
    const { AffairProxy } = GameData;
    this.ui.lab_next.active = AffairProxy.untilNext > 0;
    this.ui.lab_next.say('affair_5', { time: formatDuration(AffairProxy.untilNext) });
    if (!this.isBusy && this.ui.node_empty.active === AffairProxy.times > 0) this.callNext();
  }

  private answer(which: 0 | 1): void {
    if (this.isBusy) return;
    this.isBusy = true;
    const { AffairProxy } = GameData;
    const { btn_answer1, btn_answer2 } = this.ui;
    const gain = AffairProxy.rewards[which];
    this.reward = () => ports.flyItems([gain], which === 0 ? btn_answer1 : btn_answer2);
    AffairProxy.answer(which === 0);
    this.showMerit();
  }

  /** Lets the petitioner leave, shows the reward, then lets the next one enter. */
  private callNext(): void {
    this.isBusy = true;
    const { petition } = GameData.AffairProxy;
    // Preloads the picture, so that the next petitioner is visible at once.
    if (petition) void pictures.loadAll([visitorsOf(petition)]);
    const { reward, scenery } = this;
    const { img_visitors } = this.ui;
    this.reward = undefined;
    const fadeAll = (parts: readonly Node[], opacity: number) =>
      parallel(...parts.map((part) => fade(part, fadeTime, opacity)));
    const leave = call(() => {
      for (const part of scenery) part.active = false;
      reward?.();
    });
    const walkOut = sequence(
      moveBy(img_visitors, 0.12, 0, 26, quadOut),
      moveBy(img_visitors, 0.12, 0, -26, quadIn),
      parallel(moveBy(img_visitors, 0.5, -walkDistance, 0, quadIn), fade(img_visitors, 0.5, 0)),
    );
    const next = call(() => {
      this.isBusy = false;
      img_visitors.x = walkDistance;
      this.refresh();
    });
    run(
      this.scope,
      fadeAll(scenery, 0),
      leave,
      reward ? parallel(walkOut, wait(rewardTime)) : fade(img_visitors, fadeTime, 0),
      next,
      parallel(fadeAll([...scenery, img_visitors], 255), to(img_visitors, 0.3, { x: 0 }, quadOut)),
    );
  }

  private showMerit(): void {
    const { exp } = GameData.UserProxy.userInfo;
    const all = GameData.LevelProxy.getCurLvConfig().exp;
    this.ui.bar_exp.show(exp, all);
    this.ui.lab_exp.text = `${exp}/${all}`;
  }

  override refresh(): void {
    const { ui } = this;
    const { AffairProxy, ItemProxy } = GameData;
    const { times, limit: max, petition } = AffairProxy;
    ui.node_user.refreshUI('normal');
    ui.lab_times.say('affair_1', { times, max });
    this.showMerit();
    if (this.isBusy) return;
    const hasPetitioner = times > 0 && petition !== undefined;
    for (const part of [...this.scenery, ui.img_visitors]) part.active = hasPetitioner;
    ui.node_empty.active = !hasPetitioner;
    if (hasPetitioner) {
      const { question, answer1, answer2, back_icon } = petition;
      const [first, second] = AffairProxy.rewards;
      ui.img_affair.path = imgFilePath(`vamdo/affair/${back_icon}`);
      ui.img_visitors.path = visitorsOf(petition);
      ui.lab_question.markup = question;
      ui.btn_answer1.say('affair_11', answerText(answer1, first));
      ui.btn_answer2.say('affair_11', answerText(answer2, second));
    } else {
      const cnt = ItemProxy.getItemCount(affairOrder);
      ui.box_order.setItem({ id: affairOrder, amount: cnt }, { hidesNumber: true, opensDetail: true });
      ui.lab_orders.say('affair_3', { cnt });
      ui.btn_use.isReady = cnt > 0;
    }
  }
}

const answerText = (desc: string, { id, amount }: ItemInfo) => ({
  desc,
  0: itemAndResourceIcon(id),
  1: formatRewardResourceNum(amount),
});
