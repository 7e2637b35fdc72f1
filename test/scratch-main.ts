// @ts-nocheck
import { pictureOf } from '../src/art';
import { setPhrases } from '../src/core/phrases';
import { ports } from '../src/core/ports';
import { provide, Service, GameData, wakeServices } from '../src/core/services';
import { setTables } from '../src/core/table';
import { showStage } from '../src/engine/browser';
import { loadFonts, watchFonts } from '../src/engine/fonts';
import { pictures } from '../src/engine/pictures';
import { stage } from '../src/engine/stage';
import { screens } from '../src/ui/screens';
import { language } from '../src/core/language';

const counts = { calls: 0 };
// Wraps the prototype before the stage is shown, so contexts created later are counted too.
// `apply` keeps the context as `this`.
for (const proto of [WebGL2RenderingContext.prototype]) for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced']) {
  const f = proto[name]; proto[name] = function (...a) { counts.calls++; return f.apply(this, a); };
}
window.counts = counts; window.stage = stage; window.GameData = GameData; window.screens = screens; window.pictures = pictures; window.ports = ports;
class LoginProxy extends Service { isNewRole = false; serverOpenDay = 30 }
/**
 * `eager` runs these modules now, so their exports are ready for `provide` below. The last pattern
 * keeps tests out.
 */
const main = import.meta.glob(['../src/main/*.ts', '../src/heroes/*.ts', '../src/player/*.ts', '../src/parts/*.ts', '../src/ui/feedback/*.ts', '!../src/**/*.test.ts'], { eager: true });
const load = async (name) => (await fetch(`/data/${name}.json`)).json();
setPhrases(await load('phrases'));
// The page's `l` parameter chooses the language, as in `?l=zh_CN`; without it, English is used.
language.choose(new URL(location.href).searchParams.get('l') ?? 'en_US');
pictures.use(pictureOf);
await loadFonts('登录 Login'); watchFonts();
const modules = [...Object.values(main)];
// Wrapped in an object, the class has the shape of a module with one export, like the others in
// this call.
provide(...modules, { LoginProxy }); screens.provide(...modules);
// Tables may be absent: a failed load gives an empty set. Phrases have no such fallback, and their
// failure ends the script.
setTables(await load('tables').catch(() => ({})));
await showStage(document.getElementById('stage'));
wakeServices();
const u = GameData.UserProxy.userInfo; Object.assign(u, { name: 'Wen Zhaoyi', lv: 6, vipLevel: 3, member_id: 1001, money: 1250000, soldier: 318000, rice: 964000, emoney: 8420 });
// Taken just before the scene opens, so loading isn't included in times measured from here.
window.t0 = performance.now();
ports.open('UI_MAINSCENE');
window.ready = true;
