import { GameConfig } from '../core/settings';
import type { Node } from '../engine/node';
import { time } from '../engine/time';

/** Morse code for trail7, trail8, vex5 and vex6. */
const commands: Record<string, () => void> = {
  '- .-. .- .. .-.. --...': () => {
    GameConfig.guideFlag = 0;
  },
  '- .-. .- .. .-.. ---..': () => {
    GameConfig.guideFlag = 1;
  },
  '...- . -..- .....': () => {
    GameConfig.debugMode = false;
  },
  '...- . -..- -....': () => {
    GameConfig.debugMode = true;
  },
};

const longTap = 0.2;
const letterPause = 0.5;
const wordPause = 3;

/** Lets developers switch the tutorial and the debug controls by tapping Morse code on a scene. */
export function enableTapCode(scene: Node): void {
  let code = '';
  let since = 0;
  let cancel = () => {};
  const read = () => {
    commands[code]?.();
    code = '';
  };
  scene.onTouch = ({ phase }) => {
    const passed = time.now - since;
    if (phase === 'start' && code && passed >= letterPause) code += ' ';
    if (phase === 'end') {
      code += passed > longTap ? '-' : '.';
      cancel();
      cancel = time.after(wordPause, read, scene.scope);
    }
    since = time.now;
  };
}
