import './setup';
import { writeFileSync } from 'node:fs';
import { bundles } from '../server/data';
import { GameServer } from '../server/game';
import { Gate } from '../server/gate';
import type { Player } from '../server/player';
import { World } from '../server/world';
import { pictureOf } from '../src/art';
import { ask } from '../src/core/ask';
import { clock } from '../src/core/clock';
import { hub } from '../src/core/hub';
import { type LocaleID, language } from '../src/core/language';
import { setPhrases } from '../src/core/phrases';
import { createServices, initialRequests, provide, resetServices } from '../src/core/services';
import { GameConfig } from '../src/core/settings';
import { setTables } from '../src/core/table';
import { waits } from '../src/core/waits';
import { Label } from '../src/engine/label';
import type { Node } from '../src/engine/node';
import { pictures } from '../src/engine/pictures';
import { Scope } from '../src/engine/scope';
import { stage } from '../src/engine/stage';
import { time } from '../src/engine/time';
import { nodeAt } from '../src/engine/touch';
import { features } from '../src/features';
import { link } from '../src/net/link';
import { login } from '../src/net/login';
import { Protocol } from '../src/net/protocol/codec';
import { startNet } from '../src/net/start';
import { screens } from '../src/ui/screens';
import { CanvasScreen } from './canvasScreen';
import { flushTasks, Mailbox } from './mailbox';
import { pipeTo } from './pipe';

const frame = 1 / 60;
const start = Date.UTC(2026, 4, 12, 4);

const tables = bundles.tables();
const phrases = bundles.phrases();
const messages = bundles.messages();

interface Options {
  /** Screens and services beside the game's own, or in the place of those with the same name. */
  also?: Record<string, unknown>[];
  locale?: LocaleID;
  /** Draws real pictures, so that `picture` shows something. */
  draws?: boolean;
  /** A new player is led; in other tests he finds his way alone. */
  hasLessons?: boolean;
  /** What the player has on the server. */
  player?: (player: Player) => void;
}

/** What new players have is another matter; most tests are about what can be done with it. */
function makeRich(player: Player): void {
  for (const [id, amount] of [
    ['money', 500_000],
    ['rice', 200_000],
    ['soldier', 200_000],
    ['emoney', 3000],
  ] as const) {
    player.give({ id, amount: amount - player.count(id) });
  }
}

/** The whole client with its server, in one process and on one clock that the test moves. */
export class TestWorld {
  readonly server: GameServer;
  readonly gate: Gate;
  isGateOpen = true;
  /** How many calls the gate is about to answer. */
  private gateCalls = 0;
  readonly scope = new Scope();
  player!: Player;
  private screen: CanvasScreen | undefined;
  private readonly mailbox = new Mailbox();
  /** Ends with the page. */
  private readonly page = new Scope();

  private static open: TestWorld | undefined;

  private constructor(private readonly options: Options) {
    // A test that failed halfway has left its world behind.
    TestWorld.open?.end();
    TestWorld.open = this;
    time.setWall(start);
    const serverClock = {
      now: () => time.wall,
      after: (seconds: number, run: () => void) => time.after(seconds, run, this.scope),
    };
    this.server = new GameServer(new World(serverClock), new Protocol(messages));
    this.gate = new Gate(this.server);
  }

  /** A player in the game. */
  static async enter(options: Options = {}): Promise<TestWorld> {
    const world = await TestWorld.begin(options);
    world.server.invite(1);
    world.player = world.server.playerOf(1, 1)!;
    if (!options.hasLessons) makeRich(world.player);
    options.player?.(world.player);
    await world.join();
    return world;
  }

  /** Nobody yet, before the gate: the client logs in by itself. */
  static async arrive(options: Options = {}): Promise<TestWorld> {
    const world = await TestWorld.begin(options);
    const { fetch } = globalThis;
    globalThis.fetch = async (address) => {
      const { pathname, searchParams } = new URL(String(address), 'http://localhost');
      if (!world.isGateOpen) throw new Error('nobody answers');
      world.gateCalls++;
      const reply = await world.gate.answer(pathname, Object.fromEntries(searchParams));
      // The reply is read before the next frame.
      setImmediate(() => world.gateCalls--);
      return Response.json(reply);
    };
    world.scope.add(() => {
      globalThis.fetch = fetch;
    });
    return world;
  }

  private static async begin(options: Options): Promise<TestWorld> {
    setTables(tables);
    GameConfig.guideFlag = options.hasLessons ? 1 : 0;
    const world = new TestWorld(options);
    setPhrases(phrases);
    pictures.paints = options.draws ?? false;
    pictures.setSource(pictureOf);
    if (options.draws) {
      world.screen = new CanvasScreen();
      await world.screen.ready;
    }
    world.load();
    return world;
  }

  /** What the page does when it comes. */
  private load(): void {
    const { also = [] } = this.options;
    stage.setScreen(this.screen);
    language.choose(this.options.locale ?? 'en_US');
    this.page.renew();
    const takeBack = provide(...features);
    this.page.add(provide(...also));
    this.page.add(takeBack);
    const loginPorts = { ...login };
    this.page.add(() => Object.assign(login, loginPorts));
    screens.provide(...features);
    screens.provide(...also);
    createServices();
    startNet(messages, pipeTo(this.server, this.mailbox.post));
  }

  /** Connects as the login does, and again when the link is lost. */
  private async join(): Promise<void> {
    const greet = () => {
      const { Uid, Rid, Ts, Token } = this.server.invite(1);
      link.send('C2S_AUTH', { uid: Uid, rid: Rid, ts: Ts, token: Token, serv_id: 1 });
    };
    hub.on('S2C_CONNECTED', greet, this.page);
    login.retry = () => link.connect('test');
    hub.on('S2C_AUTH', ({ serv_ts, offset }) => clock.set(serv_ts, offset / 3_600_000), this.page);
    let hasEntered = false;
    const enter = () => {
      clock.enterGame();
      if (hasEntered) hub.send('EnterGameForHasRole');
      else for (const question of initialRequests()) void ask(...question, { isQuiet: true });
      hasEntered = true;
    };
    hub.on('S2C_ENTER_GAME', enter, this.page);
    link.connect('test');
    await this.step(0.5);
  }

  /** The player reloads the page. The server and what the device keeps go on. */
  async reload(): Promise<void> {
    this.leave();
    this.load();
    if (this.player) await this.join();
  }

  /** The page is gone. */
  private leave(): void {
    link.close();
    screens.clear();
    stage.root.destroyChildren();
    stage.step(0);
    resetServices(true);
    this.page.end();
    waits.clear();
    clock.reset();
  }

  /** Lets so many seconds pass, frame by frame, with awaited code running in between. */
  async step(seconds = frame): Promise<void> {
    for (let passed = 0; passed < seconds - frame / 2; passed += frame) {
      await this.mailbox.open();
      stage.step(frame);
      do await flushTasks();
      while (this.gateCalls > 0);
      if (pictures.isLoading) await pictures.idle();
    }
  }

  /** So many seconds pass at once, here and there. */
  jump(seconds: number): void {
    const { world } = this.server;
    world.moveClock(seconds);
    world.pushAll('S2C_AUTH', world.calendar);
  }

  /** Touches a node as a finger would: what lies above it gets the touch. */
  async tap(target: Node): Promise<void> {
    const { x, y, width, height } = target.worldBox;
    const at = { x: x + width / 2, y: y + height / 2 };
    const hit = nodeAt(stage.root, at);
    if (!hit || hit === screens.currentScene || ![...target.tree(), ...target.ancestors()].includes(hit)) {
      throw new Error(`${target.name} is covered by ${hit?.name ?? 'nothing that can be touched'}`);
    }
    stage.touch(0, 'start', at);
    await this.step(0.05);
    stage.touch(0, 'end', at);
    await this.step(0.05);
  }

  /** All texts that can be seen, in reading order of the tree. */
  get texts(): string[] {
    const visible = (node: Node): Node[] =>
      node.active && node.visible && node.opacity > 0 ? [node, ...node.children.flatMap(visible)] : [];
    return visible(stage.root).flatMap((node) => (node instanceof Label && node.text ? [node.text] : []));
  }

  /** Writes what the player sees to a PNG file. */
  async picture(file: string): Promise<void> {
    if (!this.screen) throw new Error('this world was made without pictures');
    await this.step();
    writeFileSync(file, this.screen.png());
  }

  /** Ends everything, so that the next test begins anew. */
  end(): void {
    TestWorld.open = undefined;
    this.leave();
    this.scope.end();
    time.clear();
    stage.setScreen(undefined);
    language.choose('zh_CN');
  }
}
