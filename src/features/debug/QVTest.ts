import { language } from '../../core/language';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { int, raw, table } from '../../core/table';
import { checkWord } from '../../core/words';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';
import { scroll } from '../../widgets/scroll';
import { tabs } from '../../widgets/tabs';
import { awards, bookLevels, fights, greetings, heroLevels, numbersIn, ownLevels } from './batches';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVTest: object;
  }
}

const items = table('cfg_item', { item_id: int });
const childNames = table('cfg_random_child_name', { first_name: raw, final_name: raw, lan: raw, sex: int });

const wide = { width: 640 };
const half = { width: 310 };
const title = (key: string) => label('heading', key, wide);
const field = (hint: string) => input(hint, { ...half, maxLength: 200 });
const actionButton = (key: string) => button(key, { small: true, width: 160 });

const layout = fullScreen(
  'UItest',
  { title: 'debug_1' },
  {
    list_controls: scroll(
      {
        node_role: row({ lab_1: label('note', 'debug_2'), lab_rid: input('', half) }, { gap: 12 }),
        node_server: row({ lab_2: label('note', 'debug_3'), lab_server: input('', half) }, { gap: 12 }),
        lab_3: label('note', 'debug_4'),
        lab_item: input('', { ...wide, maxLength: 100_000 }),
        lab_notice: label('note', 'debug_5', { ...wide, lines: 0 }),
        lab_heroLv: title('debug_6'),
        tab_heroLv: tabs(['debug_10', 'debug_11'], { ...wide, height: 56 }),
        node_heroLv: row({ input_heroLv: field('debug_16'), input_heroLvId: field('debug_17') }, { gap: 20 }),
        btn_heroLv: actionButton('debug_19'),
        lab_heroBook: title('debug_7'),
        tab_heroBook: tabs(['debug_10', 'debug_11'], { ...wide, height: 56 }),
        node_heroBook: row(
          { input_heroBook: field('debug_18'), input_heroBookId: field('debug_17') },
          { gap: 20 },
        ),
        btn_heroBook: actionButton('debug_19'),
        lab_player: title('debug_8'),
        node_player: row(
          { input_player: field('debug_16'), btn_player: actionButton('debug_19') },
          { gap: 20 },
        ),
        lab_beauty: title('debug_9'),
        tab_beauty: tabs(['debug_12', 'debug_13'], { ...wide, height: 56 }),
        tab_beautyType: tabs(['debug_14', 'debug_15'], { ...wide, height: 56 }),
        node_beauty: row(
          { input_beautyValue: field('debug_16'), input_beautyID: field('debug_17') },
          { gap: 20 },
        ),
        btn_beauty: actionButton('debug_20'),
        node_greeting: row(
          { input_greeting: field('debug_21'), btn_greeting: actionButton('debug_20') },
          { gap: 20 },
        ),
        lab_chapter: label('note', 'debug_22', { ...wide, lines: 0 }),
        node_chapter: row(
          { input_checkPoint: field('debug_25'), input_node: field('debug_26') },
          { gap: 20 },
        ),
        btn_chapter: actionButton('debug_23'),
        btn_child_check: button('debug_24', { small: true, width: 640 }),
      },
      { top: 120, bottom: 0, left: 0, right: 0, gap: 14, padding: 20 },
    ),
  },
);

/** Raises the court quickly, with the requests that a player would send one by one. */
export class QVTest extends view('UI_QVTest', layout) {
  protected override taps = this.onTaps({
    btn_heroLv: () => this.run(heroLevels(this.heroes('heroLv'), this.number('input_heroLv'))),
    btn_heroBook: () => {
      const [book = 0, count = 0] = numbersIn(this.ui.input_heroBook.text);
      this.run(bookLevels(this.heroes('heroBook'), book, count));
    },
    btn_player: () => this.run(ownLevels(this.number('input_player'))),
    btn_beauty: () => {
      const kind = this.ui.tab_beautyType.selected === 0 ? 'intimacy' : 'charm';
      this.run(awards(this.beauties(), kind, this.number('input_beautyValue')));
    },
    btn_greeting: () => this.run(greetings(this.beauties(), this.number('input_greeting'))),
    btn_chapter: () => {
      const sent = fights(this.number('input_checkPoint'), this.number('input_node'));
      if (typeof sent === 'string') ports.toast(sent);
      else this.run(sent);
    },
    btn_child_check: () => checkNames(),
  });

  override start(): void {
    const { userInfo } = GameData.UserProxy;
    this.ui.lab_rid.text = String(userInfo.roleID);
    this.ui.lab_server.text = String(userInfo.serverID);
    this.ui.lab_item.text = items.all.map(({ item_id }) => `${item_id}_999999999,`).join('');
  }

  private number(
    field:
      | 'input_heroLv'
      | 'input_player'
      | 'input_beautyValue'
      | 'input_greeting'
      | 'input_checkPoint'
      | 'input_node',
  ): number {
    return numbersIn(this.ui[field].text)[0] ?? 0;
  }

  private heroes(section: 'heroLv' | 'heroBook'): number[] {
    const isAll = this.ui[`tab_${section}`].selected === 0;
    return isAll
      ? GameData.HeroProxy.heroInfos.map(({ heroID }) => heroID)
      : numbersIn(this.ui[`input_${section}Id`].text);
  }

  private beauties(): number[] {
    const isAll = this.ui.tab_beauty.selected === 0;
    return isAll ? [...GameData.BeautyProxy.beautyInfos.keys()] : numbersIn(this.ui.input_beautyID.text);
  }

  /** Refetches the state after the last reply. */
  private async run(sent: readonly Promise<unknown>[]): Promise<void> {
    await Promise.all(sent);
    const { UserProxy, ItemProxy, HeroProxy, BeautyProxy, ChapterProxy } = GameData;
    for (const service of [UserProxy, ItemProxy, HeroProxy, BeautyProxy]) service.requestInfos();
    ChapterProxy.requestChapterInfo();
  }
}

/** Prints the possible names of children that have outer spaces or contain a forbidden word. */
function checkNames(): void {
  const names = childNames.with('lan', language.code);
  for (const sex of [0, 1]) {
    const ofSex = names.filter((name) => name.sex === sex);
    for (const { first_name } of ofSex) {
      for (const { final_name } of ofSex) {
        const name = first_name + final_name;
        if (name !== name.trim()) console.info(name, '前后有空格');
        if (checkWord(name)) console.info(name, '存在敏感词');
      }
    }
  }
  console.info('检测完成');
}
