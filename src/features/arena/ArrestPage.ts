/*
 * Looks up a player by the id typed in and shows a poster with their figure and strength, from
 * which the player can start a challenge. The page begins with a question mark in place of the
 * poster, and `search` swaps the two depending on the result. A successful search fills in the
 * facts and ties the challenge button to the player found.
 */
import { language } from '../../core/language';
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { playerLvIcon } from '../../game/paths';
import { playerFigure } from '../../parts/PlayerFigure';
import { column, group, label, picture, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';

/**
 * Shared by the text lines beside the poster, so they have one width and all start at the same
 * edge.
 */
const fact = { width: 264, align: 'start' } as const;

const layout = group(
  {
    lab_search: label('item', 'yamen_146', { left: 0, top: 22, align: 'start', maxWidth: 150 }),
    input_id: input('yamen_147', { left: 156, top: 6, width: 300 }),
    btn_search: button('yamen_148', { kind: 'secondary', small: true, right: 0, top: 10, width: 156 }),
    img_wanted: picture('scene/grudges/wanted', { centerX: 0, top: 104 }),
    node_found: group(
      {
        img_poster: picture('scene/grudges/poster', { left: 0, top: 0 }),
        MemberBody: playerFigure('large', { width: 146, left: 77, top: 22 }),
        node_facts: column(
          {
            lab_found: label('name', '', fact),
            node_lv: row(
              {
                img_lv: picture('', { size: [56, 56] }),
                lab_foundLv: label('item', '', { width: 200, align: 'start' }),
              },
              { gap: 8 },
            ),
            lab_foundPower: label('body', '', fact),
            lab_heroes: label('body', '', fact),
            lab_foundScore: label('body', '', fact),
            lab_rank: label('body', '', fact),
            btn_challenge: button('yamen_125', { width: 264 }),
          },
          { right: 0, top: 24, gap: 14, across: 'start' },
        ),
      },
      { left: 0, right: 0, top: 92, height: 480, hidden: true },
    ),
    lab_double: label('note', 'yamen_105', { centerX: 0, bottom: 24, width: 600 }),
  },
  fillParent,
);

/** Finds any player by id, to send a hero there. */
export class ArrestPage extends piece(layout) {
  constructor() {
    // `super` has to run first, because it builds the `ui` that the next line changes.
    super();
    // Arabic question marks are mirrored.
    this.ui.img_wanted.isFlipped = language.isRtl;
  }

  protected override taps = this.onTaps({ btn_search: () => void this.search() });

  private async search(): Promise<void> {
    const { ui } = this;
    // The text goes to the proxy as typed; this page doesn't check that it is an id. `undefined`
    // means that nobody was found.
    const prey = await this.whileValid(GameData.GrudgeProxy.findPrey(ui.input_id.text));
    // Exactly one of the two is visible after a search. A failed search therefore also hides the
    // poster of an earlier find.
    ui.node_found.active = prey !== undefined;
    ui.img_wanted.active = prey === undefined;
    // The labels keep the previous player's values here, which doesn't show because their group is
    // hidden.
    if (!prey) return;
    const { rid, name, lv, combat, hero_count, scores, rank, member_id, title_id } = prey;
    ui.MemberBody.show({ memberId: member_id, lv, titleId: title_id });
    ui.lab_found.text = name;
    ui.img_lv.path = playerLvIcon(lv);
    ui.lab_foundLv.text = GameData.LevelProxy.getLvConfig(lv).lv_name;
    ui.lab_foundPower.say('yamen_90', { num: formatResourceNum(combat) });
    ui.lab_heroes.say('yamen_35', { num: hero_count });
    ui.lab_foundScore.say('yamen_36', { num: scores });
    // Ranks count from 0, so rank 0 is shown as 1. A negative rank means no place and gets its own
    // phrase.
    if (rank < 0) ui.lab_rank.say('yamen_100');
    else ui.lab_rank.say('yamen_37', { num: rank + 1 });
    // Assigned anew by each successful search, so the button always challenges the player now on
    // the poster. Whether a fight is going on is checked at the tap, since that can change after
    // the search.
    ui.btn_challenge.onTap = () => {
      if (GameData.YaMenProxy.isFighting) ports.toast('yamen_89');
      else ports.open('UI_YaMenZdList', { type: 0, player_data: { rid, name } });
    };
  }
}
