import { feature } from '../../feature';
import type { Person } from '../../people';
import type { World } from '../../world';

/** Returns a listener that broadcasts a deed to all players on the same server. */
const call =
  (phrase: string) =>
  ({ name, serverId }: Person, _: number, { online }: World): void => {
    const horn = { prefab_content: phrase, content_params: [{ param_type: 0, param_value: name }] };
    for (const { person, push } of online) if (person.serverId === serverId) push('S2C_SYNC_HORN', horn);
  };

export default feature({
  onDeeds: {
    admirals: call('notice_3'),
    demonQueens: call('notice_4'),
    fleets: call('notice_5'),
  },
});
