/*
 * Lets the player change the area and the server, and shows a role from an earlier server. The
 * servers of an area are split into numbered groups of ten: one list picks a group, the other
 * shows its servers. LoginProxy holds the area, the servers and the chosen server, while the
 * dialog itself remembers only the open group. Each refresh fills both lists from that state.
 * Tapping a server chooses it at once, so the confirm button only closes the dialog and returns to
 * the login.
 */
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { GameConfig, type ServerArea } from '../../core/settings';
import type { ServerRow } from '../../net/gate';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { tabs } from '../../widgets/tabs';
import { areaNames, listedServers, recentServers } from './rules';

/**
 * The order matters: a tab's index is used to look up its area here, and refresh turns the area
 * back into an index.
 */
const areas: readonly ServerArea[] = ['America', 'Europe', 'Asia'];
/**
 * Keyed by the Status of a server. A status without an entry hides the state label.
 */
const states: Partial<Record<number, { phrase: string; color: string }>> = {
  1: { phrase: 'server_7', color: '#7A5A40' },
  2: { phrase: 'server_6', color: tones.good },
  3: { phrase: 'server_5', color: tones.bad },
  6: { phrase: 'server_7', color: '#7A5A40' },
};
const perGroup = 10;

const groupLayout = group(
  {
    img_ground: skin('tabTrack', fillParent),
    img_chosen: skin('tabActive', { left: 4, right: 4, top: 4, bottom: 4 }),
    txt_server_group: label('smallButton', '', { width: 150, centerX: 0, centerY: 0 }),
  },
  { width: 170, height: 64 },
);

class ServerGroup extends piece(groupLayout) {
  show(first: number, isChosen: boolean, choose: () => void): void {
    const { ui } = this;
    // The value of first counts from 1, so the second group gets 11 and reads 11-20. The last
    // group shows its full range even if it has fewer servers.
    ui.txt_server_group.say('login_6', [`${first}-${first + perGroup - 1}`]);
    ui.txt_server_group.color = isChosen ? tones.proudOnLacquer : '#6B4A30';
    ui.img_chosen.active = isChosen;
    this.tapSound = 'toggle';
    this.onTap = choose;
  }
}

const serverLayout = group(
  {
    img_ground: skin('row', fillParent),
    img_chosen: skin('rowOwn', fillParent),
    txt_name: label('item', '', { width: 218, left: 24, centerY: 0, align: 'start' }),
    txt_state: label('note', '', { width: 134, right: 16, centerY: 0, align: 'end' }),
    img_role: picture('icon/person', { size: [30, 30], tint: 0x8a2a24, right: 154, centerY: 0 }),
  },
  { width: 430, height: 76 },
);

class ServerCell extends piece(serverLayout) {
  show(server: ServerRow, area: ServerArea, isChosen: boolean, choose: () => void): void {
    const { ui } = this;
    const state = states[server.Status];
    ui.txt_name.say('server_17', { area: phrase(areaNames[area]), name: server.ServName });
    ui.txt_state.active = state !== undefined;
    if (state) {
      ui.txt_state.say(state.phrase);
      ui.txt_state.color = state.color;
    }
    ui.img_role.active = Boolean(server.LastLoginTime);
    ui.img_chosen.active = isChosen;
    this.onTap = choose;
  }
}

const layout = dialog(
  'QVUIServerList',
  { title: 'server_1' },
  {
    lab_select: label('body', '', { width: 560 }),
    tab_area: tabs(
      areas.map((area) => areaNames[area]),
      { width: 610 },
    ),
    node_lists: row(
      {
        list_groups: list(ServerGroup, { gap: 10, width: 170, height: 440 }),
        list_servers: list(ServerCell, { gap: 10, width: 430, height: 440, empty: 'server_16' }),
      },
      { gap: 12 },
    ),
    node_role: column(
      {
        node_who: row({ lab_role: label('body'), lab_combat: label('body') }, { gap: 32 }),
        lab_server: label('note'),
      },
      { gap: 4 },
    ),
    btn_confirm: button('server_15', { width: 260 }),
  },
);

export class QVUIServerList extends view('UI_SERVERLISTNEW', layout) {
  /**
   * Counts from 0. Undefined means that the next refresh opens the group of the chosen server;
   * after that the player's own pick is kept through later refreshes.
   */
  private group: number | undefined;

  protected override changesWith = ['ServerListChange'] as const;

  protected override taps = this.onTaps({
    btn_confirm: () => {
      this.close();
      GameData.LoginProxy.back2Login();
    },
  });

  protected override onLoad(): void {
    super.onLoad();
    const { tab_area: tabs } = this.ui;
    for (const [at, area] of areas.entries()) tabs.showTab(at, Boolean(GameConfig.areaGates[area]));
    tabs.active = areas.some((area) => GameConfig.areaGates[area]);
    tabs.onSelect = (at) => {
      // The new area has its own servers, so the open group is forgotten before changeArea can
      // cause a refresh.
      this.group = undefined;
      void GameData.LoginProxy.changeArea(areas[at]!);
    };
  }

  override refresh(): void {
    const { LoginProxy } = GameData;
    const { serverArea: area, serverID, serverInfo } = LoginProxy;
    const { ui } = this;
    const servers = listedServers(LoginProxy.servers, LoginProxy.isOldUser);
    const chosenAt = servers.findIndex(({ ServId }) => ServId === serverID);
    // A chosen server at index 23 gives floor(23 / 10) = 2, and the list then shows indexes 20 to
    // 29. If it isn't in the list, chosenAt is -1 and Math.max turns the result into group 0.
    this.group ??= Math.max(0, Math.floor(chosenAt / perGroup));
    const from = this.group * perGroup;

    ui.tab_area.select(areas.indexOf(area));
    ui.lab_select.say('server_17', { area: phrase(areaNames[area]), name: serverInfo?.ServName ?? '' });
    ui.lab_select.active = serverInfo !== undefined;
    this.showRole();
    // Rounding up gives a partly filled group its own entry: 23 servers make groups 0, 1 and 2.
    const groups = Array.from({ length: Math.ceil(servers.length / perGroup) }, (_, at) => at);
    ui.list_groups.active = groups.length > 0;
    ui.list_groups.show(groups, (cell, at) =>
      cell.show(at * perGroup + 1, at === this.group, () => {
        this.group = at;
        this.refresh();
      }),
    );
    ui.list_servers.show(servers.slice(from, from + perGroup), (cell, server) =>
      cell.show(server, area, server.ServId === serverID, () => LoginProxy.chooseServer(server.ServId)),
    );
  }

  /** Shows the role on the server before the last one, or on the only one. */
  private showRole(): void {
    const { LoginProxy } = GameData;
    // The default covers a single entry: one server gives that server, two give the second, and
    // none gives undefined, which hides the role and returns early.
    const [last, beforeLast = last] = recentServers(LoginProxy.servers);
    const { ui } = this;
    ui.node_role.active = Boolean(beforeLast?.RoleName);
    if (!beforeLast) return;
    const area = phrase(areaNames[LoginProxy.serverArea]);
    ui.lab_role.say('server_12', { name: beforeLast.RoleName ?? '' });
    ui.lab_combat.say('server_13', [beforeLast.Combat ?? 0]);
    ui.lab_server.say('server_14', [phrase('server_18', { area, name: beforeLast.ServName })]);
  }
}
