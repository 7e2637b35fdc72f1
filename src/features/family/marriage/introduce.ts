/*
 * Writes a person's details in the same wording and colour for the various views that show one.
 * The caller chooses the details by the labels it passes.
 */
import { formatRewardResourceNum } from '../../../core/numbers';
import { phrase } from '../../../core/phrases';
import { GameData } from '../../../core/services';
import type { TextLabel } from '../../../widgets/textLabel';
import type { ChildAdultInfo, ChildAdultPartnerInfo } from './adults';

interface Labels {
  lab_name: TextLabel;
  /**
   * Optional labels are matched by name: a layout that renames one still compiles, but the label
   * stays unfilled.
   */
  lab_father?: TextLabel;
  lab_identity?: TextLabel;
  lab_attribute?: TextLabel;
}

/** Fills the labels that exist with the details of a person. */
export function introduce(labels: Labels, person: ChildAdultInfo | ChildAdultPartnerInfo): void {
  // Only children of other players carry `parent_name`; for the player's own child, the player is
  // the father.
  const father = 'parent_name' in person ? person.parent_name : GameData.UserProxy.userInfo.name;
  const color = GameData.ChildProxy.getSexColor(person.sex);
  labels.lab_name.runs = [{ text: person.name || phrase('child_59'), color }];
  labels.lab_father?.say('marriage_2', [father]);
  labels.lab_identity?.say('marriage_3', [person.identityName]);
  labels.lab_attribute?.say('marriage_4', [formatRewardResourceNum(person.attributeValue)]);
}
