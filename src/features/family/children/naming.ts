/*
 * Two dialogs that send a name for a child to a proxy, built from the same picture, name row and
 * buttons. The first serves ChildProxy alone and opens with a random suggestion. The second serves
 * minors and adults through the proxy that owner selects, opens with the current name and shows a
 * price. Both confirm in the same way: they wait for the request, and only a truthy result brings
 * the toast and closes the dialog.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { childBabyBody, itemAndResourceIcon } from '../../../game/paths';
import { buttons, dialog } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { clip, group, label, picture, row, space } from '../../../widgets/build';
import { button, pictureButton } from '../../../widgets/button';
import { input } from '../../../widgets/input';
import { childSettings } from '../rules';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_ChildSetName: { child_id: number };
    UI_ChildRename: { child_id: number; is_adult?: number };
  }
}

const maxLength = 18;

/**
 * Both dialogs spread these parts. The window starts hidden and only QVChildRename turns it on, so
 * the first naming shows the study picture as it is.
 */
const study = {
  // Not mirrored: the child must stay in the window.
  node_scene: group(
    {
      img_study: picture('scene/naming', { centerX: 0, top: 0 }),
      node_window: clip(
        { img_child: picture('', { size: [290, 466], centerX: 0, top: 12 }) },
        { left: 271, top: 27, width: 274, height: 274, shape: { radius: 137 }, hidden: true },
      ),
    },
    { width: 620, height: 420, centerX: 0, top: 46, upright: true },
  ),
  node_study: space(390),
  node_name: row(
    {
      input_name: input('rename_2', { width: 500, maxLength: maxLength }),
      btn_random: pictureButton('skin/sideIcon', { sign: 'dice' }),
    },
    { gap: 16 },
  ),
};
const answers = {
  node_buttons: buttons({
    btn_cancel: button('child_43', { kind: 'secondary', width: 230 }),
    btn_ok: button('child_42', { width: 330 }),
  }),
};

const firstLayout = dialog('QVChildSetName', { title: 'child_41' }, { ...study, ...answers });
/**
 * The shared parts are two objects, so that the price can go between the name row and the buttons.
 */
const changeLayout = dialog(
  'QVChildRename',
  { title: 'child_62' },
  { ...study, lab_cost: label('body', '', { width: 600, lines: 0 }), ...answers },
);

/** Gives a child its first name, and suggests one. */
export class QVChildSetName extends view('UI_ChildSetName', firstLayout) {
  protected override taps = this.onTaps({
    btn_random: () => this.suggestName(),
    btn_cancel: () => this.close(),
    btn_ok: () => void this.confirm(),
  });

  override start(): void {
    // The field is filled from the start, so a player who confirms at once sends the suggestion.
    this.suggestName();
  }

  private suggestName(): void {
    // This replaces whatever the player has typed.
    this.ui.input_name.text = GameData.ChildProxy.generateRandomName(this.params.child_id);
  }

  private async confirm(): Promise<void> {
    const { child_id: id } = this.params;
    // After a falsy result the dialog is left alone, with the typed name still in the field.
    if (!(await this.whileValid(GameData.ChildProxy.requestRename(id, this.ui.input_name.text)))) return;
    ports.toast('child_61');
    this.close();
  }
}

/** Renames a minor or adult child, for a price. */
export class QVChildRename extends view('UI_ChildRename', changeLayout) {
  protected override taps = this.onTaps({
    btn_random: () => {
      // Names come from ChildProxy for adults too; only the lookup and the request go through
      // owner.
      this.ui.input_name.text = GameData.ChildProxy.generateRandomName(this.params.child_id);
    },
    btn_cancel: () => this.close(),
    btn_ok: () => void this.confirm(),
  });

  private get owner() {
    // An is_adult that is absent or 0 selects the minors. Everything that reads or renames the
    // child must use this getter, or it would look up the id among the wrong children.
    return this.params.is_adult ? GameData.MarriageProxy : GameData.ChildProxy;
  }

  override refresh(): void {
    const { ui } = this;
    const { id, amount } = childSettings.renamePrice;
    // A child that is not found is drawn as a baby.
    const body = this.owner.getChildInfo(this.params.child_id)?.getBody() ?? childBabyBody;
    // The path of the body decides, not the age: any child whose body is the baby picture gets the
    // plain study, and the window stays hidden.
    const isBaby = body === childBabyBody;
    ui.img_study.path = isBaby ? 'scene/naming' : 'scene/naming/window';
    ui.node_window.active = !isBaby;
    ui.img_child.path = body;
    ui.lab_cost.say('child_22', [itemAndResourceIcon(id), amount]);
  }

  override start(): void {
    // Unlike the first naming, this one offers the present name for editing, or an empty field if
    // the child is not found.
    this.ui.input_name.text = this.owner.getChildInfo(this.params.child_id)?.name ?? '';
  }

  private async confirm(): Promise<void> {
    const { child_id: id } = this.params;
    if (!(await this.whileValid(this.owner.requestRename(id, this.ui.input_name.text)))) return;
    ports.toast('child_60');
    this.close();
  }
}
