/*
 * Draws the portrait, three figures and description of one beauty. The parameters come in two
 * shapes: `data` from a message carries the sender's figures, while a bare `id` takes the initial
 * ones from the template. Name, picture and description come from the reader's own template in
 * both cases, so a message needs to carry no more than the id and the figures.
 */
import { GameData } from '../../core/services';
import { beautyBody } from '../../game/paths';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, label, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import type { BeautyShare } from './content';
import { belowStage, stage } from './stage';

declare module '../../core/ports' {
  interface ScreenParams {
    /** A beauty from a message, or one with initial values. */
    UI_ShareBeauty: { data: Pick<BeautyShare, 'id' | 'intimacy' | 'charm' | 'child'> } | { id: number };
  }
}

const fact = { gap: 10 };

const layout = dialog(
  'QVUIShareBeauty',
  { title: 'share_18', gap: 14, ...belowStage },
  {
    ...stage({ view: 'scene/outdoor/day', viewTop: -90, size: [470, 700], centerX: 0, frame: 4 }),
    lab_name: label('name', '', { maxWidth: 560 }),
    lab_facts: label('heading', 'share_16'),
    node_facts: row(
      {
        img_facts: skin('inset', fillParent),
        node_intimacy: row(
          { lab_intimacyName: label('note', 'share_13'), lab_intimacy: label('number') },
          fact,
        ),
        node_charm: row({ lab_charmName: label('note', 'share_14'), lab_charm: label('number') }, fact),
        node_child: row({ lab_childName: label('note', 'share_15'), lab_child: label('number') }, fact),
      },
      { padding: [28, 12], gap: 36 },
    ),
    lab_intro: label('heading', 'share_17'),
    node_words: column({ lab_description: label('body', '', { width: 580, lines: 0 }) }, {}),
  },
);

/** A beauty shown in the chat. */
export class QVShareBeauty extends view('UI_ShareBeauty', layout) {
  override refresh(): void {
    const { ui, params } = this;
    // The presence of the key `data` tells the two shapes apart and also narrows the type for the
    // compiler.
    const id = 'data' in params ? params.data.id : params.id;
    const template = GameData.BeautyProxy.getBeautyTemplate(id);
    // An id without a template leaves the view undrawn, since name, picture and initial figures
    // all depend on it.
    if (!template) return;
    // A beauty opened by id has no sender, so intimacy and charm are the template's starting
    // values and the number of children is 0.
    const { intimacy, charm, child } =
      'data' in params
        ? params.data
        : { intimacy: template.beauty_intimacy, charm: template.beauty_charm, child: 0 };
    ui.img_figure.path = beautyBody(template.icon);
    ui.lab_name.text = template.name;
    ui.lab_intimacy.text = String(intimacy);
    ui.lab_charm.text = String(charm);
    ui.lab_child.text = String(child);
    ui.lab_description.text = template.description;
  }
}
