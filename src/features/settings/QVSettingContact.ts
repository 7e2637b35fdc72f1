/*
 * Shows how to get in touch, as a dialog of three fixed phrases; it has no taps and no state of
 * its own.
 */
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';

const width = 560;

const layout = dialog(
  'QVSettingContact',
  { title: 'setting_12_title' },
  {
    lab_heading: label('heading', 'setting_13', { width }),
    lab_invitation: label('body', 'setting_14', { width, lines: 0 }),
    txt_content: label('body', 'setting_16', { width, lines: 0 }),
  },
);

export class QVSettingContact extends view('UI_SettingContact', layout) {}
