import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { MiracleType } from '../../game/miracleTypes';
import { vipLimits } from '../../game/vip';
import { type Miracle, miracles } from './tables';

declare module '../../core/services' {
  interface Services {
    MiracleProxy: MiracleProxy;
  }
}

/** Decides whether a miracle multiplies a gain. Their number per day is limited. */
export class MiracleProxy extends Service {
  /** Number of today's miracles. */
  private readonly times = new Map<MiracleType, number>();

  override readonly initialRequests = { C2S_MIRACLE_GET_DATA: {} };
  protected override on = on({
    S2C_MIRACLE_GET_DATA: ({ data }) => {
      for (const { type, trigger_times } of data) this.times.set(type as MiracleType, trigger_times);
    },
    NEW_DAY_COME: () => {
      this.times.clear();
      // Taps from before midnight that are sent now count for the new day.
      this.refetch({ isQuiet: true });
    },
  });

  requestMiracleData(): void {
    this.refetch();
  }

  getConfig(type: MiracleType): Miracle | undefined {
    return miracles.get(type);
  }

  getConfigs(): Miracle[] {
    return [...miracles.all];
  }

  getTimes(type: MiracleType): number {
    return this.times.get(type) ?? 0;
  }

  getLimit(vipLevel = GameData.UserProxy.userInfo.vipLevel): number {
    return vipLimits.miracles(vipLevel);
  }

  /** Returns whether a miracle happens. The first one of the day for a hero always does. */
  causeMiracle(type: MiracleType, isSilent = false): boolean {
    const times = this.getTimes(type);
    if (times >= this.getLimit()) return false;
    const isSure = type === MiracleType.Hero && times === 0;
    const chance = (this.getConfig(type)?.probability ?? 0) / 10_000;
    if (!isSure && Math.random() > chance) return false;
    this.times.set(type, times + 1);
    if (!isSilent) ports.open('UI_Miracle', { type });
    return true;
  }
}
