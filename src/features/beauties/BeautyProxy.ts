/*
 * Owns the records of the player's beauties and decides when a new one is introduced. Snapshots
 * from the server update the records, while `GetNewBeauty` adds a provisional record at once and
 * asks for a fresh snapshot. A beauty who first turns up in a later snapshot counts as not
 * introduced until that event, or the return to the main scene, brings her in. Introductions
 * without a story wait in a list that moves on whenever a view closes; those with a story go
 * through the scene queue.
 */
import type { AppEvents, Arrival } from '../../core/events';
import { hub, on } from '../../core/hub';
import { addTextKind } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { AttributeType } from '../../game/attributes';
import type { BeautyData } from '../../net/protocol/messages';
import { sceneQueue } from '../../ui/sceneQueue';
import { BeautyInfo } from './BeautyInfo';
import { beautyBonusOf, newBeauty } from './rules';
import { type BeautyTemplate, beautyTemplates } from './tables';

declare module '../../core/services' {
  interface Services {
    BeautyProxy: BeautyProxy;
  }
}

interface Card {
  id: number;
  /** Whether she is the player's first beauty. */
  isFrist: boolean;
  /**
   * Set only on the card of the last id in a batch, so that it doesn't run after each
   * introduction.
   */
  backHandler: Arrival['next'];
}

addTextKind('beauty', (id) => beautyTemplates.get(Number(id))?.name);

/** The player's beauties, and the introductions of new ones. */
export class BeautyProxy extends Service {
  /** In order of arrival. */
  readonly beautyInfos = new Map<number, BeautyInfo>();
  /** Marked as new in the list. */
  newBeauty: number[] = [];
  /** Beauties that have arrived, but haven't been introduced. */
  private readonly notIntroduced = new Set<number>();
  /**
   * Keeps the beauties of the first snapshot from counting as new arrivals.
   */
  private isLoaded = false;
  /**
   * Set by `getNewBeauty` and used up by the next snapshot, which then reports a changed number
   * instead of a plain load.
   */
  private hasGained = false;
  /** Pending introductions. */
  private cards: Card[] = [];

  override readonly initialRequests = { C2S_BEAUTY_GET_DATA: {} };
  protected override on = on({
    S2C_BEAUTY_GET_DATA: ({ code, beauty_list }) => code === 0 && this.takeAll(beauty_list),
    GetNewBeauty: (ids, how) => this.getNewBeauty(ids, how),
    OnViewClosed: () => this.showNewBeauty(),
    // The event for a new beauty may have been lost with a reply.
    BackToMainScene: () => this.notIntroduced.size > 0 && this.getNewBeauty([...this.notIntroduced]),
  });

  /**
   * Plugs the beauties into other services, which call these functions later and so get the
   * current state.
   */
  override start(): void {
    GameData.HeroProxy.bonuses.beauty = (heroID, kind) => this.beautyBonusFor(heroID, kind);
    GameData.FeatureUnlockProxy.progress.beauty = () => this.beautyInfos.size;
    GameData.ChapterProxy.spoils.hasBeauty = (id) => this.hasMet(id);
    GameData.ItemProxy.receivers.beauties = {
      exist: () => this.beautyInfos.size > 0,
      take: ({ gains }) => {
        for (const { target, gain, amount } of gains) {
          const beauty = this.getBeauty(target);
          if (beauty && gain === 'intimacy') this.addIntimacy(beauty, amount);
          if (beauty && gain === 'beautyCharm') beauty.charm += amount;
        }
        // Sent once after the loop, however many gains an item had.
        hub.send('BeautyChange');
      },
      reload: () => this.requestInfos(),
    };
  }

  requestInfos(): void {
    this.refetch({ isQuiet: true });
  }

  /**
   * Known beauties are updated in place, so references to their records stay valid.
   */
  private takeAll(beauties: readonly BeautyData[]): void {
    for (const data of beauties) {
      const known = this.getBeauty(data.id);
      if (known) known.take(data);
      else this.beautyInfos.set(data.id, new BeautyInfo(data));
      if (!known && this.isLoaded) this.notIntroduced.add(data.id);
    }
    this.isLoaded = true;
    // The flag is cleared before the events go out. If a listener gains another beauty meanwhile,
    // her flag survives for the next snapshot.
    const { hasGained } = this;
    this.hasGained = false;
    hub.send(hasGained ? 'BeautyNumChange' : 'BeautyInit');
    hub.send('BeautyChange');
  }

  getBeauty(id: number): BeautyInfo | undefined {
    return this.beautyInfos.get(id);
  }

  getBeautyTemplate(id: number): BeautyTemplate | undefined {
    return beautyTemplates.get(id);
  }

  /** False until she has been introduced. */
  hasMet(id: number): boolean {
    return this.beautyInfos.has(id) && !this.notIntroduced.has(id);
  }

  getTotalIntimacy(): number {
    return [...this.beautyInfos.values()].reduce((sum, { intimacy }) => sum + intimacy, 0);
  }

  /**
   * Gives undefined if no beauty belongs to the hero or the player doesn't own her.
   */
  private beautyBonusFor(heroID: number, kind: AttributeType) {
    const [template] = beautyTemplates.with('hero_id', heroID);
    const beauty = template && this.getBeauty(template.beauty_id);
    return beauty && beautyBonusOf(beauty.id, beauty.skills, kind);
  }

  /** Reports newly opened skills, since they strengthen her hero. */
  addIntimacy(beauty: BeautyInfo, amount: number): void {
    const isOpen = (level: number) => level > 0;
    // The setter of `intimacy` may open skills by itself, so the open ones are counted before and
    // after. If the count goes from 1 to 2, the event is sent; more intimacy alone doesn't send
    // it.
    const before = beauty.skills.filter(isOpen).length;
    beauty.intimacy += amount;
    if (beauty.skills.filter(isOpen).length > before) hub.send('BeautySkillUp');
  }

  /**
   * Adds new beauties and introduces them one by one. Those with a story wait until the player is at home.
   * `next` runs after the last introduction.
   */
  getNewBeauty(
    ids: number | readonly number[],
    { next, isSilent = false }: AppEvents['GetNewBeauty'][1] = {},
  ): void {
    // True if nobody has been introduced yet: with no beauties it compares 0 with 0, with one
    // waiting 1 with 1. It must be read before the loop below changes both sizes.
    const isFirst = this.beautyInfos.size === this.notIntroduced.size;
    const arrived = [ids].flat().filter((id) => id !== 0 && !this.hasMet(id));
    if (arrived.length === 0) {
      // Nothing will be shown, but `next` still has to run, or whatever waits for it would stop
      // here.
      next?.(() => {});
      return;
    }
    for (const id of arrived) {
      this.notIntroduced.delete(id);
      this.newBeauty.push(id);
      // A provisional record, so that she can be used at once. The snapshot requested below
      // overwrites its values.
      if (!this.getBeauty(id)) this.beautyInfos.set(id, new BeautyInfo(newBeauty(id)));
    }
    this.hasGained = true;
    this.requestInfos();
    if (isSilent) return;
    for (const id of arrived) {
      const { drama_group: dramaGroup } = this.getBeautyTemplate(id)!;
      if (dramaGroup) this.queueStory(id, dramaGroup);
      else {
        const isFrist = isFirst && id === arrived[0];
        this.cards.push({ id, isFrist, backHandler: id === arrived.at(-1) ? next : undefined });
      }
    }
    this.showNewBeauty();
  }

  /** Shows the next introduction, unless one is open. */
  private showNewBeauty(): void {
    // Also called when a view closes, so closing one introduction brings up the next. The check
    // keeps two from being open together.
    if (this.cards.length === 0 || ports.isOpen('UI_BeautyUnlock')) return;
    ports.open('UI_BeautyUnlock', this.cards.shift()!);
  }

  private queueStory(id: number, dramaGroup: number): void {
    // The entry in the queue ends as soon as the introduction opens after the story, not when the
    // player closes it.
    const play = () =>
      new Promise<void>((end) => {
        const introduce = () => {
          ports.open('UI_BeautyUnlock', { id });
          end();
        };
        ports.open('UI_GameDrama', { dramaGroup, backHandler: introduce });
      });
    sceneQueue.add('arrival', play, this.scope, () => GameData.MainProxy.isHome);
  }
}
