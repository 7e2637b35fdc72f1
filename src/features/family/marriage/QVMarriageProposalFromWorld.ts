/*
 * Shows a grown child of the player beside a row of candidates, and leads from a candidate to the
 * choice of the marriage's cost. Starting the screen requests the list; the two blind date
 * messages then redraw it and let the cells appear in turn. Each redraw reads the child from
 * MarriageProxy again, so the screen keeps no copy of the candidates that could go stale. The time
 * of the last refresh, which the child holds, decides whether the footer counts down to the next
 * one.
 */
import { on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { Pill } from '../../../parts/QVUserData';
import { footer, fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { clip, column, group, label, picture, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { countdown } from '../../../widgets/countdown';
import { halo } from '../../../widgets/halo';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import { appearStaggered } from '../../../widgets/several';
import { MarriagePartnerType, Sex } from '../rules';
import type { ChildAdultPartnerInfo } from './adults';
import { introduce } from './introduce';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_MarriageProposalFromWorld: { child_id: number };
  }
}

const line = { maxWidth: 220 };

/**
 * The portrait ends at 46 + 315 = 361, so the lines start just below it at 364. With their height
 * of 200 they end at 564, which leaves the rest of the 630 to the button.
 */
const candidate = group(
  {
    img_scroll: picture('', { centerX: 0, top: 0 }),
    img_body: picture('', { size: [196, 315], centerX: 0, top: 46 }),
    node_lines: column(
      {
        lab_name: label('heading', '', line),
        lab_father: label('body', '', { ...line, lines: 2, height: 56 }),
        lab_identity: label('body', '', line),
        lab_attribute: label('body', '', line),
      },
      { centerX: 0, top: 364, height: 200, gap: 2, along: 'center' },
    ),
    btn_accept: button('marriage_5', { small: true, width: 220, centerX: 0, bottom: 6 }),
  },
  { width: 304, height: 630 },
);

/** The portrait of a candidate. */
class CandidateCell extends piece(candidate) {
  show(who: ChildAdultPartnerInfo): void {
    this.ui.img_scroll.path = `scene/match/${who.sex === Sex.Boy ? 'boy' : 'girl'}`;
    this.ui.img_body.path = who.getBody();
    introduce(this.ui, who);
  }
}

const own = { maxWidth: 320 };

const layout = fullScreen(
  'QVMarriageProposalFromWorld',
  { title: 'marriage_40' },
  {
    node_stage: clip(
      {
        img_gallery: picture('scene/match', { centerX: 0, bottom: 0 }),
        img_light: halo({ size: 460, centerX: -192, bottom: 0, opacity: 120 }),
        img_adult: picture('', { size: [261, 420], centerX: -192, bottom: 18 }),
      },
      { left: 0, right: 0, top: 104, bottom: 112 },
    ),
    list_candidates: list(CandidateCell, {
      rows: 1,
      gap: 20,
      padding: 20,
      left: 0,
      right: 0,
      top: 110,
      bottom: 530,
    }),
    lab_none: label('captionOverPicture', 'marriage_43', { centerX: 0, top: 400 }),
    node_adult: column(
      {
        img_letter: skin('strip', fillParent),
        lab_name: label('name', '', own),
        lab_father: label('body', '', own),
        lab_identity: label('body', '', own),
        lab_attribute: label('item', '', own),
      },
      { right: 20, bottom: 234, width: 360, padding: [20, 14] },
    ),
    node_actions: footer({
      lab_countdown: countdown('noteOnLacquer', {
        phrase: 'marriage_6',
        left: 24,
        top: 14,
        align: 'start',
        maxWidth: 400,
      }),
      node_emoney: use(Pill, { left: 28, bottom: 10 }),
      btn_refresh: button('marriage_42', { kind: 'secondary', right: 20, top: 20, width: 240 }),
    }),
  },
);

/** Lists the candidates for a child. */
export class QVMarriageProposalFromWorld extends view('UI_MarriageProposalFromWorld', layout) {
  protected override changesWith = ['ChildChange', 'ItemChange'] as const;

  /**
   * The `on` after the equals sign is the imported function, not this field. Both messages take
   * the same path, because a first list and a refreshed one are drawn alike.
   */
  protected override on = on({
    S2C_MARRIAGE_BLIND_DATE_LIST: () => this.showPortraits(),
    S2C_MARRIAGE_BLIND_DATE_REFRESH: () => this.showPortraits(),
  });

  protected override taps = this.onTaps({
    // Nothing waits for the result here. The new portraits are drawn when the refresh message
    // reaches the handler above.
    btn_refresh: () => void GameData.MarriageProxy.requestRefreshProposalListFromWorld(this.params.child_id),
  });

  protected override onLoad(): void {
    super.onLoad();
    // `willRefreshProposalFromWorld` turns true through the passing of time, without a message
    // that would cause a redraw. The end of the countdown has to signal it instead.
    this.ui.lab_countdown.onEnd = this.changed;
  }

  override start(): void {
    GameData.MarriageProxy.requestProposalListFromWorld(this.params.child_id);
  }

  /** Shows the portraits one after the other. */
  private showPortraits(): void {
    // The redraw comes first because it fills the list; started earlier, the animation would run
    // on the cells of the previous candidates.
    this.refresh();
    appearStaggered(this.ui.list_candidates.cells);
  }

  override refresh(): void {
    const { ui } = this;
    const adult = GameData.MarriageProxy.getChildInfo(this.params.child_id);
    // Without data for the child, the screen stays as it is.
    if (!adult) return;
    const candidates = adult.proposalFromWorlds;
    ui.img_adult.path = adult.getBody();
    introduce(ui, adult);
    ui.list_candidates.active = candidates.length > 0;
    ui.lab_none.active = candidates.length === 0;
    ui.list_candidates.show(candidates, (cell, partnerInfo) => {
      cell.show(partnerInfo);
      // The handler holds the candidate of this cell, so it is set again with each redraw. A
      // handler from an earlier list would offer the wrong person.
      cell.ui.btn_accept.onTap = () =>
        ports.open('UI_MarriageCostSelection', {
          child_id: adult.child_id,
          partnerInfo,
          partnerType: MarriagePartnerType.World,
        });
    });
    // The countdown shows only while the period is still running. For a list loaded at 1000 and a
    // period of 600, it is visible at 1599 and hidden at 1600, since the end itself already counts
    // as over.
    ui.lab_countdown.active = !adult.willRefreshProposalFromWorld;
    ui.lab_countdown.show(adult.nextCandidatesAt);
    ui.node_emoney.show('emoney', GameData.UserProxy.userInfo.emoney);
  }
}
