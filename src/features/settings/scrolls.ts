/*
 * Shows the agreement and the privacy text as scrolling lists of page images. Both dialogs share
 * one layout and differ in title and image path.
 */
import { Picture } from '../../engine/picture';
import { agreementImg, privateImg } from '../../game/paths';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { list } from '../../widgets/list';

/**
 * Numbers 1 to 12, passed unchanged to the path functions, so each of the two texts needs twelve
 * images.
 */
const pages = Array.from({ length: 12 }, (_, at) => at + 1);

class Page extends Picture {
  constructor() {
    super();
    this.setSize(600, 300);
  }
}

const scroll = (node: string, title: string) =>
  dialog(node, { title }, { sv_pages: list(Page, { width: 608, height: 900 }) });

export class QVSettingAgreement extends view(
  'UI_SettingAgreement',
  scroll('QVSettingAgreement', 'setting_32'),
) {
  override refresh(): void {
    this.ui.sv_pages.show(pages, (cell, page) => {
      cell.path = agreementImg(page);
    });
  }
}

export class QVSettingPrivate extends view('UI_SettingPrivate', scroll('QVSettingPrivate', 'setting_33')) {
  override refresh(): void {
    this.ui.sv_pages.show(pages, (cell, page) => {
      cell.path = privateImg(page);
    });
  }
}
