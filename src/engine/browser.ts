import 'pixi.js/events';
import 'pixi.js/filters';
import 'pixi.js/unsafe-eval';
import { type Container, EventSystem, extensions, Ticker, WebGLRenderer } from 'pixi.js';
import { BrowserEditor } from './browserEditor';
import { setEditor } from './editBox';
import { frameLoop } from './frameLoop';
import { pictures } from './pictures';
import { requestRedraw } from './redraw';
import { report } from './report';
import { onSkeletons } from './skeleton';
import { designHeight, designWidth, type Screen, stage } from './stage';
import { time } from './time';
import type { TouchPhase } from './touch';

// Touches are found by the stage itself.
extensions.remove(EventSystem);
// PixiJS tidies up behind the frames that are drawn, not in a loop of its own.
Ticker.system.autoStart = false;
Ticker.system.stop();

/** Half a frame, in milliseconds. */
const frameShare = 8;

/** Sharper than this costs more than the eye gains. */
const mostPixels = 2;

class WebScreen implements Screen {
  constructor(private readonly renderer: WebGLRenderer) {}

  draw(root: Container): void {
    this.renderer.render(root);
    Ticker.system.update();
  }

  resize(width: number, height: number): void {
    this.renderer.resize(width, height, pictures.resolution);
  }
}

/** The part of the window that nothing covers: no notch, no address bar, no keyboard. */
const room = (frame: HTMLElement): { width: number; height: number } => ({
  width: frame.clientWidth,
  height: frame.clientHeight,
});

/** Shows the stage in this element and plays it until the page is closed. */
export async function showStage(frame: HTMLElement): Promise<void> {
  const renderer = new WebGLRenderer();
  const { width, height } = room(frame);
  // A phone that lies on its side is going to be turned.
  const isTurned = width > height && navigator.maxTouchPoints > 0;
  const [across, along] = isTurned ? [height, width] : [width, height];
  const canvasWidth = Math.min(across, (along * designWidth) / designHeight);
  pictures.resolution = Math.min(mostPixels, Math.max(1, (canvasWidth * devicePixelRatio) / designWidth));
  await renderer.init({
    width: designWidth,
    height: designHeight,
    resolution: pictures.resolution,
    backgroundAlpha: 0,
    skipExtensionImports: true,
  });
  // Pipes that come later than the renderer have to be put in by hand.
  onSkeletons(({ SpinePipe }) => Object.assign(renderer.renderPipes, { spine: new SpinePipe(renderer) }));
  const { canvas } = renderer;
  frame.prepend(canvas);
  canvas.addEventListener('webglcontextrestored', () => {
    // PixiJS itself forgets what only the first sixteen places for textures held.
    renderer.resetState();
    requestRedraw();
  });
  stage.setScreen(new WebScreen(renderer));
  stage.frameBudget = frameShare;

  const fitStage = () => {
    const { width, height } = room(frame);
    if (width === 0 || height === 0) return;
    stage.fit(width, height);
    const scale = Math.min(width / stage.width, height / stage.height);
    canvas.style.width = `${stage.width * scale}px`;
    canvas.style.height = `${stage.height * scale}px`;
    requestRedraw();
  };
  new ResizeObserver(fitStage).observe(frame);
  fitStage();

  listen(canvas);
  setEditor(new BrowserEditor(canvas));
  play();
}

function listen(canvas: HTMLCanvasElement): void {
  const at = (event: MouseEvent) => {
    const { left, top, width, height } = canvas.getBoundingClientRect();
    return {
      x: ((event.clientX - left) / width) * stage.width,
      y: (1 - (event.clientY - top) / height) * stage.height,
    };
  };
  const touch = (phase: TouchPhase) => (event: PointerEvent) =>
    stage.touch(event.pointerId, phase, at(event), event.timeStamp / 1000);
  const start = touch('start');
  canvas.style.touchAction = 'none';
  canvas.addEventListener('pointerdown', (event) => {
    if (event.button !== 0) return;
    canvas.setPointerCapture(event.pointerId);
    start(event);
  });
  canvas.addEventListener('pointermove', touch('move'));
  canvas.addEventListener('pointerup', touch('end'));
  canvas.addEventListener('pointercancel', touch('cancel'));
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());
  canvas.addEventListener(
    'wheel',
    (event) => {
      event.preventDefault();
      stage.wheel(at(event), event.deltaX, event.deltaY);
    },
    { passive: false },
  );
  addEventListener('error', ({ error }) => error && report(error, 'page'));
  addEventListener('unhandledrejection', ({ reason }) => report(reason, 'page'));
  addEventListener('keyup', (event) => {
    if (event.key === 'Escape') stage.back();
  });
  // The browser's own way back leads through the game, not out of it.
  history.pushState(null, '');
  addEventListener('popstate', () => {
    history.pushState(null, '');
    stage.back();
  });
}

/** The longest that a sleep may have overslept, in seconds: what a halted device missed doesn't count. */
const oversleeping = 0.25;

/** Milliseconds; no browser waits longer than that. */
const longestBell = 2 ** 31 - 1;

/** Steps the stage, frame by frame while something moves, else when something is due. A hidden page rests. */
function play(): void {
  let last = performance.now();
  let isAsleep = true;
  let bell: ReturnType<typeof setTimeout> | undefined;

  const wake = () => {
    if (!isAsleep || document.hidden) return;
    clearTimeout(bell);
    isAsleep = false;
    time.wake();
    last = performance.now();
    requestAnimationFrame(frame);
  };
  const frame = (now: number) => {
    stage.step(Math.max(0, now - last) / 1000);
    last = now;
    const { secondsToNextFrame } = stage;
    if (document.hidden) isAsleep = true;
    else if (secondsToNextFrame === 0) requestAnimationFrame(frame);
    else sleep(secondsToNextFrame);
  };
  const sleep = (seconds: number) => {
    const since = performance.now();
    isAsleep = true;
    time.sleptFor = () => Math.min((performance.now() - since) / 1000, seconds + oversleeping);
    bell = setTimeout(wake, Math.min(seconds * 1000, longestBell));
  };

  time.device = Date.now;
  time.steady = () => performance.now();
  frameLoop.wake = wake;
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden) wake();
    else if (isAsleep) {
      clearTimeout(bell);
      time.wake();
    }
  });
  wake();
}
