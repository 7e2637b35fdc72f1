import { GameData } from '../../core/services';
import { loginSteps } from '../../parts/entrances';
import { dialog } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { type List, list } from '../../widgets/list';
import type { Notice } from './NoticeProxy';
import { NoticeRow } from './NoticeRow';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_SysNotice: object;
    UI_Notice: { callback?: () => void };
  }
}

const notices = (height: number) =>
  list(NoticeRow, { measured: true, gap: 12, width: 600, height, empty: 'notice_empty' });

/** At most one notice is expanded; `open` is its index, or -1. */
function showNotices(rows: List<NoticeRow>, content: readonly Notice[], open = 0): void {
  rows.show(content, (row, notice, at) =>
    row.show(notice, at === open, () => showNotices(rows, content, at === open ? -1 : at)),
  );
}

const gateLayout = dialog(
  'QVUISystemNotice',
  { title: 'notice_1' },
  { list_notice: notices(340), btn_ok: button('notice_2', { width: 260 }) },
);

/** Notices of the gate, shown before the login. */
export class QVSystemNotice extends view('UI_SysNotice', gateLayout) {
  protected override taps = this.onTaps({ btn_ok: () => this.close() });

  override refresh(): void {
    showNotices(this.ui.list_notice, GameData.NoticeProxy.sysNotice);
  }
}

const boardLayout = dialog(
  'QVUINotice',
  { title: 'notice_1', centerY: -130 },
  { img_crier: picture('notice/crier', { centerX: 0, top: -304, z: -1 }), list_notice: notices(480) },
);

/** Notices of the game, shown to returning players. */
export class QVNotice extends view('UI_Notice', boardLayout) {
  override refresh(): void {
    showNotices(this.ui.list_notice, GameData.NoticeProxy.board);
  }

  protected override onDestroy(): void {
    super.onDestroy();
    this.params.callback?.();
  }
}

loginSteps.push({
  order: 1,
  run: () =>
    new Promise<void>((callback) => {
      void screens.open('UI_Notice', { callback }).then((board) => board ?? callback());
    }),
});
