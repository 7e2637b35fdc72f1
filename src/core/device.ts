import { GameConfig } from './settings';

/** Bit flags for the client's platform. */
export const DeviceType = { Desktop: 1, Android: 2, IOS: 4, Native: 8, Browser: 16 } as const;

/** The flags of this device, such as `Browser | Desktop` for a browser on a Mac. */
export function deviceType(
  agent = globalThis.navigator?.userAgent ?? '',
  touchPoints = globalThis.navigator?.maxTouchPoints ?? 0,
): number {
  // iPads identify as Macs, which have no touch screens.
  const isPad = /Macintosh/.test(agent) && touchPoints > 1;
  const system = /Android/.test(agent)
    ? DeviceType.Android
    : isPad || /iPhone|iPad|iPod/.test(agent)
      ? DeviceType.IOS
      : /Windows|Macintosh/.test(agent)
        ? DeviceType.Desktop
        : 0;
  return system | (GameConfig.isNative ? DeviceType.Native : DeviceType.Browser);
}

export const isDevice = (type: keyof typeof DeviceType): boolean => (deviceType() & DeviceType[type]) !== 0;

export const isWindowsBrowser = (): boolean =>
  !GameConfig.isNative && /Windows/.test(globalThis.navigator?.userAgent ?? '');
