import { BrowserEditor } from './browserEditor';
import { setEditor } from './editBox';
import { frameLoop } from './frameLoop';
import { watchCanvases } from './lostCanvases';
import { pictures } from './pictures';
import { requestRedraw } from './redraw';
import { report } from './report';
import { designHeight, designWidth, stage } from './stage';
import { time } from './time';
import type { TouchPhase } from './touch';
import { WebScreen } from './webScreen';

/** In ms; half a frame at 60 fps. */
const frameBudget = 8;

/** In pixels per stage unit; more isn't visibly sharper. */
const maxResolution = 2;

/** The area without notch and address bar. An on-screen keyboard doesn't resize it. */
const viewportSize = (frame: HTMLElement): { width: number; height: number } => ({
  width: frame.clientWidth,
  height: frame.clientHeight,
});

/**
 * Starts the frame loop. Returns a function that adds the canvas to `frame`: while nothing is on it, it would only
 * cost the browser time.
 */
export async function openStage(frame: HTMLElement): Promise<() => void> {
  const { width, height } = viewportSize(frame);
  // A phone in landscape is about to be turned, so choose the resolution for portrait.
  const isTurned = width > height && navigator.maxTouchPoints > 0;
  const [across, along] = isTurned ? [height, width] : [width, height];
  const canvasWidth = Math.min(across, (along * designWidth) / designHeight);
  // Whole pixels: half a column would stay bright beside dialogs.
  const pixels = Math.floor(canvasWidth * devicePixelRatio);
  pictures.resolution = Math.min(maxResolution, Math.max(1, pixels / designWidth));
  const screen = new WebScreen();
  await screen.open();
  stage.setScreen(screen);
  stage.frameBudget = frameBudget;

  const { canvas } = screen;
  const fitStage = () => {
    const { width, height } = viewportSize(frame);
    if (width === 0 || height === 0) return;
    stage.fit(width, height);
    const scale = Math.min(width / stage.width, height / stage.height);
    canvas.style.width = `${stage.width * scale}px`;
    canvas.style.height = `${stage.height * scale}px`;
    requestRedraw();
  };
  new ResizeObserver(fitStage).observe(frame);
  fitStage();

  watchCanvases(canvas);
  listen(canvas);
  setEditor(new BrowserEditor(canvas));
  play();
  return () => frame.prepend(canvas);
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
  // Keep a history entry, so that the browser's back button asks before it leaves the game.
  history.pushState(null, '');
  addEventListener('popstate', () => {
    history.pushState(null, '');
    stage.back();
  });
}

/** In seconds. Timers may fire this late; a longer gap means that the device was suspended. */
const maxOversleep = 0.25;

/** Longest delay that `setTimeout` supports, in ms. */
const maxTimeout = 2 ** 31 - 1;

/**
 * The frame loop: runs every frame while something moves, otherwise sleeps until the next timer. Stops while
 * the page is hidden.
 */
function play(): void {
  let last = performance.now();
  let isAsleep = true;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const wake = () => {
    if (!isAsleep || document.hidden) return;
    clearTimeout(timer);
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
    time.sleptFor = () => Math.min((performance.now() - since) / 1000, seconds + maxOversleep);
    timer = setTimeout(wake, Math.min(seconds * 1000, maxTimeout));
  };

  time.device = Date.now;
  time.steady = () => performance.now();
  frameLoop.wake = wake;
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden) wake();
    else if (isAsleep) {
      clearTimeout(timer);
      time.wake();
    }
  });
  wake();
}
