import { ask } from '../../../core/ask';
import { Batch } from '../../../core/batch';
import { pickRandom } from '../../../core/chance';
import { hub, on } from '../../../core/hub';
import { language } from '../../../core/language';
import { ports } from '../../../core/ports';
import { GameData, Service } from '../../../core/services';
import { sortBy } from '../../../core/sort';
import { type Attributes, attributeNames } from '../../../game/attributes';
import { type ItemInfo, itemInfo } from '../../../game/items';
import { vipLimits } from '../../../game/vip';
import type { ChildMinorData, ChildrenTrainResult } from '../../../net/protocol/messages';
import { canPay, pay } from '../../../parts/cost';
import { renameChild } from '../renameChild';
import {
  addExperience,
  childSettings,
  firstSeats,
  powerBottle,
  randomChildName,
  seatPrice,
  sumOf,
} from '../rules';
import { levelExp, seats } from '../tables';
import { ChildInfo } from './ChildInfo';

declare module '../../../core/events' {
  interface AppEvents {
    /** A minor or adult child has changed. */
    ChildChange: [];
  }
}

declare module '../../../core/services' {
  interface Services {
    ChildProxy: ChildProxy;
  }
}

const colors = ['#80daff', '#fb80ff'];

/** The children who haven't passed their exam yet. */
export class ChildProxy extends Service {
  readonly childInfoDic = new Map<number, ChildInfo>();
  ownSeatNum = firstSeats;
  /** Ids of newborn children that haven't been presented yet. */
  private newborn: number[] = [];
  private readonly lessons = new Batch(this.scope, {
    send: (times, childId: number) => this.teach([{ child_id: childId, times }], true),
    isEager: true,
    debounce: 0.3,
  });

  override readonly initialRequests = { C2S_CHILDREN_TRAIN_GET_DATA: {} };
  protected override on = on({
    ChildConceived: (id) => this.addChild(id),
    OnViewClosed: (id) => id === 'UI_ChildBirth' && this.presentNewborn(),
    S2C_CHILDREN_TRAIN_GET_DATA: ({ code, children_list, slot_num }) =>
      code === 0 && this.setChildInfos(children_list, slot_num),
    S2C_CHILDREN_GET_MINOR: ({ child }) => child && this.updateChild(child),
    S2C_CHILDREN_TRAIN_TRAIN: ({ code, result }) => code === 0 && this.learn(result),
    // The limit of their power may be higher now.
    VipChange: () => hub.send('ChildChange'),
  });

  override start(): void {
    const { ReminderProxy, FeatureUnlockProxy, UserProxy } = GameData;
    const changes = ['ChildInit', 'ChildNumChange', 'ChildChange'] as const;
    const count = (isMeant: (child: ChildInfo) => boolean, childId?: number) =>
      this.getChildInfos().filter((child) => isMeant(child) && (!childId || child.child_id === childId))
        .length;
    ReminderProxy.registerCommand(
      'ChildWillFoster',
      (one) => count(({ canFoster }) => canFoster, one?.child_id),
      changes,
    );
    ReminderProxy.registerCommand(
      'ChildWillExam',
      (one) => count(({ canExam }) => canExam, one?.child_id),
      changes,
    );
    ReminderProxy.registerCommand('ChildWillName', () => count(({ name }) => !name), changes);
    FeatureUnlockProxy.progress.baby = () =>
      this.childInfoDic.size + GameData.MarriageProxy.childInfoDic.size;
    UserProxy.strength.children = (kind) => this.getSumOfAttribute()[attributeNames[kind]];
  }

  readonly requestChildInfos = (): void => {
    this.refetch({ isQuiet: true });
  };

  private setChildInfos(children: readonly ChildMinorData[], seatCount: number): void {
    this.childInfoDic.clear();
    for (const child of children) this.childInfoDic.set(child.child_id, new ChildInfo(child));
    this.ownSeatNum = seatCount;
    hub.send('ChildInit');
  }

  /** Called when a beauty may have conceived; 0 if there is no child. */
  addChild(childId: number): void {
    if (childId) void this.requestChildInfo(childId);
  }

  private requestChildInfo(child_id: number): Promise<unknown> {
    return ask('C2S_CHILDREN_GET_MINOR', { child_id }, { isQuiet: true, reload: this.requestChildInfos });
  }

  private updateChild(data: ChildMinorData): void {
    const known = this.getChildInfo(data.child_id);
    if (known) {
      const { lev } = known;
      known.update(data);
      if (known.lev > lev) hub.send('ChildLvChange', known.child_id, lev, known.lev);
      hub.send('ChildChange');
      return;
    }
    this.childInfoDic.set(data.child_id, new ChildInfo(data));
    this.newborn.push(data.child_id);
    this.presentNewborn();
    hub.send('ChildNumChange');
  }

  /** Presents newborn children one after the other. */
  private presentNewborn(): void {
    if (ports.isOpen('UI_ChildBirth')) return;
    const child_id = this.newborn.shift();
    if (child_id) ports.open('UI_ChildBirth', { child_id });
  }

  /** Removes a child that has passed its exam. It returns as an adult. */
  leave(childId: number): void {
    if (this.childInfoDic.delete(childId)) hub.send('ChildChange');
  }

  getChildInfo(childId: number): ChildInfo | undefined {
    return this.childInfoDic.get(childId);
  }

  /** The eldest first, in the order of the seats. */
  getChildInfos(): ChildInfo[] {
    return sortBy(this.childInfoDic.values(), ({ birthday }) => birthday);
  }

  getChildInfoBySlotIndex(index: number): ChildInfo | undefined {
    return this.getChildInfos()[index];
  }

  getIndexByChildId(childId: number): number {
    return this.getChildInfos().findIndex(({ child_id }) => child_id === childId);
  }

  get maxSeatNum(): number {
    return seats.all.length;
  }

  get maxPower(): number {
    return this.getMaxPower();
  }

  getMaxPower(vipLevel = GameData.UserProxy.userInfo.vipLevel): number {
    return vipLimits.childPower(vipLevel);
  }

  getRequireExp(level: number): number {
    return levelExp.get(level)?.exp ?? 0;
  }

  getExpandCost(): ItemInfo | undefined {
    return seatPrice(this.ownSeatNum);
  }

  getSumOfAttribute(): Attributes {
    return sumOf([...this.childInfoDic.values()].map(({ base_attribute }) => base_attribute));
  }

  /** Returns the color of a name: blue for boys, pink for girls. */
  getSexColor(sex: number, prefix = '#'): string {
    return colors[sex === 0 ? 0 : 1]!.replace('#', prefix);
  }

  /** Returns the number of lessons that the server hasn't confirmed yet. */
  pendingLessons(childId: number): number {
    return this.lessons.pending(childId);
  }

  private teach(param: { child_id: number; times: number }[], isQuiet = false): Promise<unknown> {
    return ask('C2S_CHILDREN_TRAIN_TRAIN', { param }, { isQuiet, reload: this.requestChildInfos });
  }

  private learn(results: readonly ChildrenTrainResult[]): void {
    for (const { child_id, times, miracle_times } of results) {
      const child = this.getChildInfo(child_id);
      if (!child) continue;
      const { stamina } = child;
      // Lessons restart the refill, so only the server knows whether one was completed in time.
      const hasRefilled = stamina.value !== stamina.state.value;
      stamina.spend(times);
      child.addExp(childSettings.expPerFoster * (times + miracle_times));
      if (hasRefilled || child.willLevelUp) void this.requestChildInfo(child_id);
    }
    hub.send('ChildChange');
  }

  /** Whether the child needs more than the pending lessons. */
  private hasMoreToLearn(child: ChildInfo): boolean {
    const { lev } = addExperience(child, childSettings.expPerFoster * this.pendingLessons(child.child_id));
    return lev + Number(child.willLevelUp) < child.max_lev;
  }

  /** Gives a child lessons. Returns whether that was possible. */
  requestFoster(childId: number, times = 1): boolean {
    const child = this.getChildInfo(childId);
    if (!child) return false;
    if (child.lev >= levelExp.all.length) ports.toast('child_25');
    else if (!this.hasMoreToLearn(child)) return false;
    else if (child.power < times) ports.toast('child_23');
    else {
      this.lessons.add(times, childId);
      hub.send('ChildChange');
      return true;
    }
    return false;
  }

  /** Children who have a name and haven't reached their highest level. */
  get pupils(): ChildInfo[] {
    return this.getChildInfos().filter(({ name, canExam }) => name && !canExam);
  }

  /** Gives every child as many lessons as it has power for. Returns whether there were any. */
  requestQuickFoster(): boolean {
    const { pupils } = this;
    const awake = pupils.filter(({ power }) => power > 0);
    const learning = awake.filter((child) => this.hasMoreToLearn(child));
    if (pupils.length === 0) ports.toast('child_24');
    else if (awake.length === 0) ports.toast('child_23');
    else if (learning.length > 0) {
      void this.teach(learning.map(({ child_id, power }) => ({ child_id, times: power })));
    }
    return learning.length > 0;
  }

  async requestRecoverPower(childId: number): Promise<void> {
    const child = this.getChildInfo(childId);
    if (child && child.power <= 0) await this.recover([childId]);
  }

  async requestQuickRecover(): Promise<void> {
    const tired = this.pupils.filter(({ power }) => power <= 0);
    if (tired.length === 0) ports.toast('child_50');
    else if (canPay([itemInfo(powerBottle, 1)], 'child_51')) {
      await this.recover(tired.map(({ child_id }) => child_id));
    }
  }

  private async recover(ids: number[]): Promise<void> {
    if (!(await pay(itemInfo(powerBottle, ids.length), 'child_2'))) return;
    const reload = this.requestChildInfos;
    const reply = await ask('C2S_CHILDREN_TRAIN_RECOVER_STAMINA', { child_id: ids }, { reload });
    if (!reply) return;
    for (const id of ids)
      if (!reply.fail_list.includes(id)) this.getChildInfo(id)?.stamina.add(this.maxPower);
    ports.toast('child_52');
    hub.send('ChildChange');
  }

  async requestAddSeat(): Promise<void> {
    const price = this.getExpandCost();
    if (!price || !(await pay(price, 'child_1'))) return;
    if (!(await ask('C2S_CHILDREN_TRAIN_EXPAND', {}, { reload: this.requestChildInfos }))) return;
    this.ownSeatNum++;
    hub.send('ChildChange');
  }

  /** Whether a child of the player has this name. */
  isNameTaken(name: string): boolean {
    const others = [...this.childInfoDic.values(), ...GameData.MarriageProxy.childInfoDic.values()];
    return others.some((child) => child.name === name);
  }

  requestRename(childId: number, wish: string): Promise<boolean> {
    const generation = { child_type: 0, unchanged: 'child_55', reload: this.requestChildInfos };
    return renameChild(this.getChildInfo(childId), wish, generation);
  }

  /** Sends a child to its exam. The server then sends the adult. */
  async requestExam(childId: number): Promise<void> {
    const reload = () => {
      this.requestChildInfos();
      GameData.MarriageProxy.requestChildInfos();
    };
    if (await ask('C2S_CHILDREN_TRAIN_EXAM', { child_id: childId }, { reload })) this.leave(childId);
  }

  /**
   * Returns a random name for a minor or adult child in the player's language, if possible one that isn't
   * taken.
   */
  generateRandomName(childId: number): string {
    const child = this.getChildInfo(childId) ?? GameData.MarriageProxy.getChildInfo(childId);
    let name = '';
    for (let draw = 0; child && draw < 20 && (!name || this.isNameTaken(name)); draw++) {
      name = randomChildName(language.code, child.sex, (names) => pickRandom(names) ?? '');
    }
    return name;
  }
}
