/*
 * Gives officers a room whose corners are large buttons: edit the alliance's details, handle
 * applications, hand over the lead, or disband. `refresh` asks `ClanProxy` whether the player may
 * lead and shows or hides the lower half accordingly. Details and applications open directly,
 * while `transfer` loads the members first and `dissolve` asks twice before it acts.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { fillParent, type Place } from '../../widgets/part';
import { tapArea } from '../../widgets/tapArea';
import { closeAllianceScreens } from './ClanProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanManager: object;
  }
}

/** A corner of the room with a caption. The whole corner is the button. */
const corner = (name: string, phrase: string, where: Place) =>
  tapArea(
    { top: 0, bottom: 0, width: 344, ...where },
    {
      [`img_${name}`]: picture(`scene/clan/office/${name}`, { left: 0, top: 0 }),
      [`node_${name}`]: row(
        {
          [`img_${name}Plate`]: skin('plateSmall', fillParent),
          [`lab_${name}`]: label('button', phrase, { maxWidth: 200 }),
        },
        { centerX: 0, bottom: 24, height: 52, padding: [52, 0] },
      ),
    },
  );

/**
 * Each corner is 344 wide, so a left and a right one fill the room's 688 exactly. The sill stands
 * in for the chief's half when that is hidden, giving the room a lower edge.
 */
const layout = popup('QVClanManager', {
  node_room: column(
    {
      node_wall: group(
        {
          img_wall: picture('scene/clan/office', { left: 0, top: 0 }),
          btn_info: corner('info', 'clan_77_button', { left: 0 }),
          btn_applications: corner('applications', 'clan_78_button', { right: 0 }),
          node_title: group(
            {
              img_title: skin('plate', fillParent),
              lab_title: label('title', 'clan_76_title', { centerX: 0, centerY: 0, maxWidth: 330 }),
            },
            { centerX: 0, top: -34, width: 440, height: 76 },
          ),
          btn_close: pictureButton('skin/close', { right: -4, top: -30 }),
        },
        { width: 688, height: 486 },
      ),
      node_sill: group(
        { img_sill: skin('namePlate', { ...fillParent, top: -6 }) },
        { width: 700, height: 20 },
      ),
      node_chief: group(
        {
          img_floor: picture('scene/clan/officeFloor', { left: 0, top: 0 }),
          btn_transfer: corner('transfer', 'clan_79_button', { left: 0 }),
          btn_disband: corner('disband', 'clan_80_button', { right: 0 }),
        },
        { width: 688, height: 430 },
      ),
    },
    { gap: 0, centerX: 0, centerY: 10 },
  ),
});

/** The officers' room. The lower half is for the chief only. */
export class QVClanManager extends view('UI_QVClanManager', layout) {
  /**
   * The right to lead can pass to someone else while the room is open, so `refresh` must run again
   * on a change of the alliance.
   */
  protected override readonly changesWith = ['ClanChange'] as const;

  protected override taps = this.onTaps({
    btn_info: () => ports.open('UI_QVClanSetInfo'),
    btn_applications: () => ports.open('UI_QVClanApply'),
    btn_transfer: () => void this.transfer(),
    btn_disband: () => void this.dissolve(),
  });

  override refresh(): void {
    const isChief = GameData.ClanProxy.may('lead');
    // Exactly one of these two parts is active at a time.
    this.ui.node_chief.active = isChief;
    this.ui.node_sill.active = !isChief;
  }

  private async transfer(): Promise<void> {
    // The screen for choosing a new chief is opened only after the members have been requested,
    // and not at all if the result is falsy.
    if (await this.whileValid(GameData.ClanProxy.requestMembers())) ports.open('UI_QVClanChangeMaster');
  }

  /**
   * Each step is a gate: declining either question or a falsy result from `dissolve` returns early
   * and leaves the screens as they are. The request goes out only after both confirmations.
   */
  private async dissolve(): Promise<void> {
    if (!(await ports.alert('clan_118', { cancel: true, note: 'clan_119' }))) return;
    if (!(await ports.alert('clan_120', { cancel: true }))) return;
    if (!(await GameData.ClanManageProxy.dissolve())) return;
    // This has to follow a successful `dissolve`. `QVClanEnter` opens the alliance's main screen
    // whenever `clanID` is not 0, so opening it earlier would lead the player straight back.
    ports.open('UI_QVClanEnter');
    closeAllianceScreens();
  }
}
