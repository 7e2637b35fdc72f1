/*
 * Runs both kinds of greeting and keeps the stamina that random ones use up. Stamina is spent
 * locally before the request, and a reload of the beauties then brings the server's values, which
 * arrive here through the same reply that `BeautyProxy` reads. A child from a greeting isn't
 * reported at once but collected, and `ChildConceived` goes out when no greeting screen stands in
 * the way.
 */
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

const staminaItem = 106015;
/** Screens that start or show greetings. */
const scenes: readonly UIID[] = ['UI_BeautyList', 'UI_Beauty', 'UI_BeautyGreeting'];

/** Greetings: of random beauties for stamina, and of a chosen one for gems. */
export class GreetingProxy extends Service {
  /**
   * The limits come from a function because the cap depends on the VIP level, which can change
   * during play.
   */
  readonly stamina = new RefillingCount(() => ({
    cap: vipLimits.greetingStamina(GameData.UserProxy.userInfo.vipLevel),
    period: greetings.get(GreetingType.Random)?.recover_time ?? 0,
  }));
  /** New children, announced when the greeting has closed. */
  private conceived: { child: number; mother: number }[] = [];

  protected override on = on({
    S2C_BEAUTY_GET_DATA: ({ code, stamina, last_stamina_calc_time }) => {
      if (code !== 0) return;
      this.stamina.state = { value: stamina, since: last_stamina_calc_time };
      GameData.ReminderProxy.changeValue('Beauty');
    },
    // A higher VIP level raises the stamina's limit.
    VipChange: () => this.reload(),
    OnViewClosed: (id) => scenes.includes(id) && this.announceChildren(),
  });

  override start(): void {
    const { FeatureUnlockProxy, ItemProxy, ReminderProxy } = GameData;
    ReminderProxy.registerCommand('Beauty', () =>
      FeatureUnlockProxy.hasUnlocked(FeatureUnlockID.Beauty) ? this.stamina.value : 0,
    );
    // Using the item from the bag and from `requestAddStamina` both go through the item service,
    // which is given `recover` here. One use takes one item at most.
    ItemProxy.special.set(staminaItem, { limit: () => 1, use: () => void this.recover() });
  }

  private readonly reload = () => GameData.BeautyProxy.requestInfos();

  /** Greets once, or as often as the stamina allows. Returns who was greeted. */
  async greet(isQuick: boolean): Promise<readonly GreetingResult[] | undefined> {
    // Without stamina a single greeting offers the item, while a quick one just ends.
    if (this.stamina.value === 0) {
      if (!isQuick) void this.requestAddStamina(false);
      return undefined;
    }
    const times = isQuick ? this.stamina.value : 1;
    // Spent before the reply, so a second tap can't use the same points. With 5 left, a quick
    // greeting asks for 5 and leaves 0.
    this.stamina.spend(times);
    // Only single greetings ask for conception, which is why the first result can be taken as the
    // mother below.
    const request = { times, conception: !isQuick };
    const reply = await ask('C2S_BEAUTY_RANDOM_GREETING', request, { reload: this.reload });
    if (!reply) return undefined;
    this.reload();
    this.addChild(reply.child_id, reply.result[0]?.beauty_id);
    return reply.result;
  }

  /** Greets a chosen beauty. */
  async requestExactGreeting(id: number): Promise<void> {
    const beauty = GameData.BeautyProxy.getBeauty(id);
    const { item_id = 0 } = greetings.get(GreetingType.Exact) ?? {};
    // The price depends on her current intimacy, and nothing is requested unless the payment goes
    // through.
    if (!beauty || !(await pay(itemInfo(item_id, callPrice(beauty.intimacy)), 'beauty_27'))) return;
    const reply = await ask('C2S_BEAUTY_EXACT_GREETING', { beauty_id: id }, { reload: this.reload });
    if (!reply) return;
    this.reload();
    // Must open before `addChild`, which would otherwise announce the child before the greeting is
    // seen if no other greeting screen is open.
    ports.open('UI_BeautyGreeting', { type: 'exact', id });
    this.addChild(reply.child_id, id);
  }

  get canAddStamina(): boolean {
    return GameData.ItemProxy.getItemCount(staminaItem) > 0;
  }

  /** Restores the stamina with an item. Asks first, except for quick greetings. */
  async requestAddStamina(isQuick: boolean): Promise<void> {
    const item = itemInfo(staminaItem, 1);
    if (isQuick || (await pay(item, 'beauty_26'))) void GameData.ItemProxy.requestUseItem(staminaItem);
  }

  private async recover(): Promise<void> {
    await ask('C2S_BEAUTY_RECOVER_STAMINA', {});
    this.reload();
  }

  /**
   * A child id of 0 means that there is none. The child waits while one of the `scenes` is open,
   * and closing one of them tries the announcement again.
   */
  private addChild(child: number, mother = 0): void {
    if (child) this.conceived.push({ child, mother });
    if (!scenes.some((id) => ports.isOpen(id))) this.announceChildren();
  }

  /** Announces new children, unless a greeting is still shown. */
  private announceChildren(): void {
    if (this.conceived.length === 0 || ports.isOpen('UI_BeautyGreeting')) return;
    // The list is emptied before the events go out, so a listener that closes a screen can't cause
    // the same children to be announced twice.
    const { conceived } = this;
    this.conceived = [];
    for (const { child, mother } of conceived) hub.send('ChildConceived', child, mother);
  }
}
