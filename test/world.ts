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
import { centerOf } from '../src/engine/geometry';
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
  /** Additional screens and services; they replace those with the same name. */
  also?: Record<string, unknown>[];
  locale?: LocaleID;
  /** Draws real pictures, which `picture` needs. */
  draws?: boolean;
  /** Shows the lessons for new players. */
  hasLessons?: boolean;
  /** Prepares the player's state on the server. */
  player?: (player: Player) => void;
}

/** Most tests need more resources than a new player has. */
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

/** Runs the client and its server in one process, with a clock that the test controls. */
export class TestWorld {
  readonly server: GameServer;
  readonly gate: Gate;
  isGateOpen = true;
  /** Pending requests to the gate. */
  private gateCalls = 0;
  readonly scope = new Scope();
  player!: Player;
  private screen: CanvasScreen | undefined;
  private readonly mailbox = new Mailbox();
  /** Ends when the page is left or reloaded. */
  private readonly page = new Scope();

  private static open: TestWorld | undefined;

  private constructor(private readonly options: Options) {
    // A failed test may not have ended its world.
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

  /** Starts in the game, with a player. */
  static async enter(options: Options = {}): Promise<TestWorld> {
    const world = await TestWorld.begin(options);
    world.player = world.server.world.newPlayer(1, 1);
    // As if the player had chosen a role.
    world.server.world.people.set(world.player.rid, world.player.person);
    if (!options.hasLessons) makeRich(world.player);
    options.player?.(world.player);
    await world.join();
    return world;
  }

  /** Starts before the login, without a player. */
  static async arrive(options: Options = {}): Promise<TestWorld> {
    const world = await TestWorld.begin(options);
    const { fetch } = globalThis;
    globalThis.fetch = async (address) => {
      const { pathname, searchParams } = new URL(String(address), 'http://localhost');
      if (!world.isGateOpen) throw new Error('The gate is closed');
      world.gateCalls++;
      const reply = await world.gate.answer(pathname, Object.fromEntries(searchParams));
      // The client reads the reply before the next frame.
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

  /** Does what the page does when it loads. */
  private load(): void {
    const { also = [] } = this.options;
    stage.setScreen(this.screen);
    language.choose(this.options.locale ?? 'en_US');
    this.page.renew();
    const removeFeatures = provide(...features);
    this.page.add(provide(...also));
    this.page.add(removeFeatures);
    const loginPorts = { ...login };
    this.page.add(() => Object.assign(login, loginPorts));
    screens.provide(...features);
    screens.provide(...also);
    createServices();
    startNet(messages, pipeTo(this.server, this.mailbox.post));
  }

  /** Logs in, also after the connection was lost. */
  private async join(): Promise<void> {
    const greet = () => {
      const { Uid, Rid, Ts, Token } = this.server.issueTicket(1);
      link.send('C2S_AUTH', { uid: Uid, rid: Rid, ts: Ts, token: Token, serv_id: 1 });
    };
    hub.on('S2C_CONNECTED', greet, this.page);
    login.retry = () => link.connect('test');
    hub.on('S2C_AUTH', ({ serv_ts, offset }) => clock.set(serv_ts, offset / 3_600_000), this.page);
    let hasEntered = false;
    const enter = () => {
      clock.enterGame();
      if (hasEntered) hub.send('EnterGameForHasRole');
      else for (const request of initialRequests()) void ask(...request, { isQuiet: true });
      hasEntered = true;
    };
    hub.on('S2C_ENTER_GAME', enter, this.page);
    link.connect('test');
    await this.step(0.5);
  }

  /** Simulates a reload of the page. The server and the device's storage stay as they are. */
  async reload(): Promise<void> {
    this.leave();
    this.load();
    if (this.player) await this.join();
  }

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

  /** Advances the time in seconds, frame by frame, and runs pending promise callbacks in between. */
  async step(seconds = frame, interval = frame): Promise<void> {
    for (let passed = 0; passed < seconds - interval / 2; passed += interval) {
      await this.mailbox.open();
      stage.step(interval);
      do await flushTasks();
      while (this.gateCalls > 0);
      if (pictures.isLoading) await pictures.idle();
    }
  }

  /** Skips a time in seconds on the server. The client follows in the next `step`. */
  jump(seconds: number): void {
    const { world } = this.server;
    world.moveClock(seconds);
    world.pushAll('S2C_AUTH', world.calendar);
  }

  /** Taps the center of a node. Throws an error if another node would get the touch. */
  async tap(target: Node): Promise<void> {
    const at = centerOf(target.worldBox);
    const hit = nodeAt(stage.root, at);
    if (!hit || hit === screens.currentScene || ![...target.tree(), ...target.ancestors()].includes(hit)) {
      throw new Error(`${target.name} is covered by ${hit?.name ?? 'nothing that can be touched'}`);
    }
    stage.touch(0, 'start', at);
    await this.step(0.05);
    stage.touch(0, 'end', at);
    await this.step(0.05);
  }

  /** All visible texts, in the order of the tree. */
  get texts(): string[] {
    const visible = (node: Node): Node[] =>
      node.active && node.visible && node.opacity > 0 ? [node, ...node.children.flatMap(visible)] : [];
    return visible(stage.root).flatMap((node) => (node instanceof Label && node.text ? [node.text] : []));
  }

  /** Saves a screenshot as a PNG file. */
  async picture(file: string): Promise<void> {
    if (!this.screen) throw new Error('picture needs the option draws');
    await this.step();
    writeFileSync(file, this.screen.png());
  }

  end(): void {
    TestWorld.open = undefined;
    this.leave();
    this.scope.end();
    time.clear();
    stage.setScreen(undefined);
    language.choose('zh_CN');
  }
}
