import { clock } from '../../../core/clock';
import { hub, on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData, Service } from '../../../core/services';
import { storage } from '../../../core/storage';
import { versionKey } from '../AppProxy';
import { shell } from '../shell';
import { type AppFolder, currentManifest, download, fetchManifest } from './download';
import { compareVersions, type Manifest } from './manifest';

declare module '../../../core/services' {
  interface Services {
    HotUpdateProxy: HotUpdateProxy;
  }
}

/** Stored as plain text, since the app reads them before it starts the client. */
const keys = { state: 'HotUpdateState', paths: 'HotUpdateSearchPaths', version: versionKey };

const isInterrupted = () => storage.store.getItem(keys.state) === 'on_update';
const setState = (state: 'on_update' | 'update_finish') => storage.write(keys.state, state);

/** Shows the message, then restarts the client. */
async function alertAndRestart(phrase: string): Promise<never> {
  await ports.alert(phrase);
  return shell.restart();
}

/** Updates the client inside an app. */
export class HotUpdateProxy extends Service {
  /** Average since the start of the download, in bytes per ms. */
  updateSpeed = 0;

  protected override on = on({ S2C_NOTIFY_UPDATE: () => void alertAndRestart('hotupdate_9') });

  private check: Promise<void> | undefined;

  /** Resolves if the client is up to date; otherwise it restarts. */
  checkUpdate(): Promise<void> {
    this.check ??= this.updateIfOutdated().finally(() => {
      this.check = undefined;
    });
    return this.check;
  }

  private async updateIfOutdated(): Promise<void> {
    const { folder } = shell;
    const present = folder && (await currentManifest(folder).catch((error) => console.error(error)));
    if (folder && present) {
      GameData.AppProxy.localVersion = present.version;
      const next = await fetchManifest(present.remoteManifestUrl).catch((error) => {
        console.error(error);
        return alertAndRestart('hotupdate_4');
      });
      if (compareVersions(present.version, next.version) < 0) await this.update(folder, present, next);
    }
    // With a full storage, the client would restart forever.
    if (isInterrupted() && setState('update_finish')) await shell.restart();
  }

  private async update(folder: AppFolder, present: Manifest, next: Manifest): Promise<never> {
    await ports.alert('hotupdate_3', { values: [next.version, present.version] });
    const begin = clock.now();
    const reportProgress = (bytes = 0, allBytes = 0, files = 0, allFiles = 0, name = '') => {
      const passed = clock.now() - begin;
      if (passed > 0) this.updateSpeed = bytes / passed;
      hub.send('HotUpdateProgress', bytes, allBytes, files, allFiles, name, this.updateSpeed);
    };
    reportProgress();
    setState('on_update');
    GameData.StatisticProxy.track('3009', 'begin_hotupdate');
    try {
      this.install(folder, next, await download(folder, present, next, reportProgress));
    } catch (error) {
      console.error(error);
      return alertAndRestart('hotupdate_4');
    }
    setState('update_finish');
    GameData.StatisticProxy.track('3009', 'finish_hotupdate');
    return alertAndRestart('hotupdate_2');
  }

  /** Searches the new files before all older ones. Throws if the app couldn't find them after a restart. */
  private install(folder: AppFolder, { version, searchPaths }: Manifest, home: string): void {
    const places = [home, ...searchPaths.map((path) => `${home}/${path}`)];
    const paths = [...new Set([...places.reverse(), ...folder.searchPaths])];
    storage.store.setItem(keys.paths, JSON.stringify(paths));
    folder.searchPaths = paths;
    storage.write(keys.version, version);
  }
}
