import { GameConfig } from './settings';

/** Bits that tell where the client runs. */
export const DeviceType = { Desktop: 1, Android: 2, IOS: 4, Native: 8, Browser: 16 } as const;

/** The bits that hold here: a browser on a Mac is `Browser | Desktop`. */
export function deviceType(agent = globalThis.navigator?.userAgent ?? ''): number {
  const system = /Android/.test(agent)
    ? DeviceType.Android
    : /iPhone|iPad|iPod/.test(agent)
      ? DeviceType.IOS
      : /Windows|Macintosh/.test(agent)
        ? DeviceType.Desktop
        : 0;
  return system | (GameConfig.isNative ? DeviceType.Native : DeviceType.Browser);
}

export const isDevice = (type: keyof typeof DeviceType): boolean => (deviceType() & DeviceType[type]) !== 0;

export const isWindowsBrowser = (agent = globalThis.navigator?.userAgent ?? ''): boolean =>
  !GameConfig.isNative && /Windows/.test(agent);
