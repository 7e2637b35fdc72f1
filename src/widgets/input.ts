import type { TextValues } from '../core/phrases';
import { EditBox, type EditRules } from '../engine/editBox';
import { Picture } from '../engine/picture';
import { fillParent, type Part, type Place, part } from './part';
import { styleOf } from './roles';
import { TextLabel } from './textLabel';

interface InputOptions extends Place, EditRules {
  /** Returns the values of the hint's phrase. */
  values?: () => TextValues;
}

/** A text field that shows a hint while it is empty. */
export const input = (hint: string, { lines = 1, values, ...options }: InputOptions = {}): Part<EditBox> =>
  part(() => {
    const placeholder = new TextLabel('note');
    placeholder.say(hint, values?.());
    const field = new EditBox(styleOf('body'), placeholder, { padding: [18, 14], lines, ...options });
    field.add(new Picture('skin/field'), 0).pin(fillParent);
    return field.setSize(400, lines * 34 + 30);
  }, options);
