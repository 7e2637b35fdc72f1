import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { RefillingCount } from '../../core/refillingCount';
import { GameData, Service } from '../../core/services';
import { FeatureUnlockID } from '../../game/featureIds';
import { itemInfo } from '../../game/items';
import { vipLimits } from '../../game/vip';
import type { GreetingResult } from '../../net/protocol/messages';
import { pay } from '../../parts/cost';
import type { UIID } from '../../ui/registry';
import { callPrice } from './rules';
import { GreetingType, greetings } from './tables';

declare module '../../core/services' {
  interface Services {
    GreetingProxy: GreetingProxy;
  }
}

const stayingPower = 106015;
/** Where greetings are begun and shown. */
const scenes: readonly UIID[] = ['UI_BeautyList', 'UI_Beauty', 'UI_BeautyGreeting'];

/** Greets the beauties: whom chance will, for stamina, or one of them, for gems. */
export class GreetingProxy extends Service {
  readonly stamina = new RefillingCount(() => ({
    cap: vipLimits.greetingStamina(GameData.UserProxy.userInfo.vipLevel),
    period: greetings.get(GreetingType.Random)?.recover_time ?? 0,
  }));
  /** Children who are on their way while their mother is still being greeted. */
  private conceived: { child: number; mother: number }[] = [];

  protected override on = on({
    S2C_BEAUTY_GET_DATA: ({ code, stamina, last_stamina_calc_time }) => {
      if (code !== 0) return;
      this.stamina.state = { value: stamina, since: last_stamina_calc_time };
      GameData.ReminderProxy.changeValue('Beauty');
    },
    // There may be more stamina now.
    VipChange: () => this.reload(),
    OnViewClosed: (id) => scenes.includes(id) && this.handOver(),
  });

  override start(): void {
    const { FeatureUnlockProxy, ItemProxy, ReminderProxy } = GameData;
    ReminderProxy.registerCommand('Beauty', () =>
      FeatureUnlockProxy.hasUnlocked(FeatureUnlockID.Beauty) ? this.stamina.value : 0,
    );
    ItemProxy.special.set(stayingPower, { limit: () => 1, use: () => void this.recover() });
  }

  private readonly reload = () => GameData.BeautyProxy.requestInfos();

  /** Greets one beauty, or in one go as often as there is stamina. Gives who was greeted. */
  async greet(isQuick: boolean): Promise<readonly GreetingResult[] | undefined> {
    if (this.stamina.value === 0) {
      if (!isQuick) void this.requestAddStamina(false);
      return undefined;
    }
    const times = isQuick ? this.stamina.value : 1;
    this.stamina.spend(times);
    const request = { times, conception: !isQuick };
    const reply = await ask('C2S_BEAUTY_RANDOM_GREETING', request, { reload: this.reload });
    if (!reply) return undefined;
    this.reload();
    this.expect(reply.child_id, reply.result[0]?.beauty_id);
    return reply.result;
  }

  /** Calls on one beauty. */
  async requestExactGreeting(id: number): Promise<void> {
    const beauty = GameData.BeautyProxy.getBeauty(id);
    const { item_id = 0 } = greetings.get(GreetingType.Exact) ?? {};
    if (!beauty || !(await pay(itemInfo(item_id, callPrice(beauty.intimacy)), 'beauty_27'))) return;
    const reply = await ask('C2S_BEAUTY_EXACT_GREETING', { beauty_id: id }, { reload: this.reload });
    if (!reply) return;
    this.reload();
    ports.open('UI_BeautyGreeting', { type: 'exact', id });
    this.expect(reply.child_id, id);
  }

  /** Restores the stamina with an item, after a question unless all are greeted at once. */
  async requestAddStamina(isQuick: boolean): Promise<void> {
    const item = itemInfo(stayingPower, 1);
    if (isQuick || (await pay(item, 'beauty_26'))) void GameData.ItemProxy.requestUseItem(stayingPower);
  }

  private async recover(): Promise<void> {
    await ask('C2S_BEAUTY_RECOVER_STAMINA', {});
    this.reload();
  }

  private expect(child: number, mother = 0): void {
    if (child) this.conceived.push({ child, mother });
    if (!scenes.some((id) => ports.isOpen(id))) this.handOver();
  }

  /** The greeting is over: the children are told of who comes. */
  private handOver(): void {
    if (this.conceived.length === 0 || ports.isOpen('UI_BeautyGreeting')) return;
    const { conceived } = this;
    this.conceived = [];
    for (const { child, mother } of conceived) hub.send('ChildConceived', child, mother);
  }
}
