/*
 * Runs a hosted game page and the client's end of it in one process, without a browser. `enter`
 * asks the gateway for a room, puts a bare document in place and mounts the host, whose frame
 * hands over a message port; `connect` then opens the page and joins both through that port. From
 * there, tests read fish and money from the page's own objects and act through the same messages
 * that the page would send. A test file has to call `useHostedPage` first, for the clock and for
 * the cleaning up after each test.
 */
import { createCanvas } from '@napi-rs/canvas';
import { afterEach, beforeEach, vi } from 'vitest';
import type { Point } from '../../engine/index';
import { Vec2, type Node } from '../../hosted/engine';
import { gameScripts } from '../../hosted/engine/module-loader';
import { receiveVosk } from '../../v2/client/bridges/vosk/envelopes';
import { takePageMessage } from '../../v2/client/bridges/vosk/page-messages';
import { vosk, type VoskRoom } from '../../v2/client/bridges/vosk/room';
import { VoskHost } from '../../v2/client/hosts/VoskHost';
import type { KeelGameGateway } from '../../v2/client/keel/KeelGameGateway';
import { state } from '../../v2/client/main';
import { bindCalls } from '../../v2/client/main/calls';
import type { TolmoGame } from '../../v2/client/vosk-tolmo-adapter/games';
import { FishBook } from '../../v2/client/vosk-tolmo-adapter/renderer/fish/FishBook';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import type { HallRoom } from '../../v2/src/records/hall';
import type { RoomPacket } from '../../v2/src/records/room-packet';
import { radiusOf } from '../../v2/src/vosk/lockable';
import { FishManager } from '../../vosk/game/sea/FishManager';
import { PlayerInfoUI } from '../../vosk/game/seats/PlayerInfoUI';
import { HostedPage } from '../../vosk/game/testing/HostedPage';
import { screen } from './screen';
import type { Swimmer, View } from './views';

/** From the game's own screen to the stage's. */
export const SCALE = 2 / 3;

/**
 * The game's y grows upwards and the stage's downwards, so y is turned round after scaling: (960,
 * 540) becomes (640, 360), and (0, 0) becomes (0, 720).
 */
export function onScreen(node: Node): Point {
  const { x, y } = node.toWorld(new Vec2(0, 0));
  return { x: x * SCALE, y: 720 - y * SCALE };
}

/** As little of a document as a page without pictures asks for. */
function element(): object {
  const nothing = {
    style: {},
    sandbox: { add() {} },
    append() {},
    remove() {},
    setAttribute() {},
    addEventListener() {},
  };
  // A real canvas underneath, so that code which asks for a drawing context gets one.
  return Object.assign(createCanvas(1, 1), nothing);
}

/**
 * Has to run before the host is mounted and the page opened, as both find these globals by name.
 */
function openWindow(): void {
  const page = {
    createElement: element,
    getElementById: element,
    body: element(),
    fonts: { add() {} },
    addEventListener() {},
  };
  const globals = {
    document: page,
    window: new EventTarget(),
    location: new URL('http://localhost/'),
    HTMLCanvasElement: class {},
  };
  const size = { innerWidth: 1280, innerHeight: 720, devicePixelRatio: 1 };
  for (const [name, value] of Object.entries({ ...globals, ...size })) vi.stubGlobal(name, value);
  // Changed in place, since the importers share this one object. `unstubAllGlobals` doesn't set it
  // back.
  Object.assign(screen, { width: 1280, height: 720 });
}

/** Lets a test file play on the hosted engine, in virtual time. A process has one engine, for one page. */
export function useHostedPage(): void {
  // The clock starts at the same moment in each test and moves only when the test moves it.
  beforeEach(() => void vi.useFakeTimers({ now: 1_700_000_000_000 }));
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });
}

/** A room of 14003, 38001 or 38002 as the web client shows it: the game's own page, and the client's end of it. */
export class PageRoom implements View {
  private page!: HostedPage;
  protected init!: VoskRoom['init'];
  readonly failures: unknown[] = [];
  /** The authority's names of fish, by the page's numbers. */
  private readonly names = new Map<number, string>();

  /** `startsAfterMs`: so long the game's scripts are on their way. */
  constructor(private readonly startsAfterMs: number) {}

  /**
   * An arrow function, so that it can be handed over as a listener without losing `this`.
   */
  readonly follow = ({ event, body }: RoomPacket): void => {
    if (event === 'vosk.authority') receiveVosk(body);
  };

  private readonly fail = (error: unknown) => void this.failures.push(error);

  async enter(gateway: KeelGameGateway, { productId, roomTypeId }: HallRoom): Promise<void> {
    const reply = await gateway.request('room.enter', { productId, roomTypeId });
    const { vosk: init } = reply as unknown as { vosk: VoskRoom['init'] };
    const scope = gateway.scope!;
    this.init = init;
    openWindow();
    Object.assign(state, { route: { ...scope }, screen: 'battle', seq: 0 });
    bindCalls({ rpc: gateway.request.bind(gateway), fail: this.fail });
    const frame = element() as { contentWindow?: object };
    // Takes the port out of the transfer list; the message and the origin don't matter here.
    frame.contentWindow = { postMessage: (_: unknown, __: string, [port]: MessagePort[]) => this.connect(port!) };
    // Only the next `createElement` gets this frame, and later calls make plain elements again.
    // Nothing may create an element between here and the mount.
    vi.spyOn(document, 'createElement').mockReturnValueOnce(frame as never);
    // This timeout runs on virtual time, too: it ends only once the test has moved the clock that
    // far.
    gameScripts.push(() => new Promise((done) => void setTimeout(done, this.startsAfterMs)));
    // The callback reads `room`, which is declared only below, so no message may come in while
    // `mount` itself still runs.
    const host = VoskHost.mount(element() as HTMLElement, init, (message) => takePageMessage(room, message));
    const room: VoskRoom = {
      scope,
      isCurrent: () => true,
      host,
      init,
      isFiring: false,
      propUses: new Map(),
      propSequence: 0,
    };
    // Set before the wait, because `equip` and `use` reach the room through it.
    vosk.room = room;
    await host.ready;
  }

  /** Between the client's port and the page's. */
  private connect(port: MessagePort): void {
    // `page` exists only from here on, so nothing may ask for it before the frame has got its
    // port.
    this.page = this.open();
    port.onmessage = ({ data }) => this.page.say(data);
    const { told } = this.page;
    // Posts what the page tells to the client instead of keeping it in the list. The 0 only
    // satisfies the return type of `push`.
    told.push = (message) => (port.postMessage(message), 0);
  }

  /**
   * Listens in as the page keeps each fish's recipe, the one place where its number and the
   * authority's name meet. The original method is taken before the spy replaces it, or the call
   * would run in circles.
   */
  protected open(): HostedPage {
    const { names } = this;
    const { keepRecipe } = FishBook.prototype;
    vi.spyOn(FishBook.prototype, 'keepRecipe').mockImplementation(function (this: FishBook, number, recipe) {
      names.set(number, recipe.fish.id);
      keepRecipe.call(this, number, recipe);
    });
    return new HostedPage(this.init.gameType as TolmoGame);
  }

  fish(): Swimmer[] {
    return FishManager.getInstance().all.map(({ node, fishID, type }) => ({
      id: this.names.get(fishID)!,
      radius: SCALE * radiusOf(this.init.gameType, type),
      ...onScreen(node),
    }));
  }

  /**
   * Undefined once the fish is no longer among those that the page shows.
   */
  place(id: string): Point | undefined {
    return this.fish().find((fish) => fish.id === id);
  }

  /** As if he had pressed "+" until he has that cannon. */
  equip(weaponLevel: number): void {
    // Both ends have to learn of it: the message tells the client, the next call changes the
    // cannon on the page.
    takePageMessage(vosk.room!, { type: 'vosk.intent.weapon', weaponLevel });
    PlayerInfoUI.getInstance().switchWeapon(this.init.ownSeat, weaponLevel);
  }

  /** As if he had taken it out of his backpack. */
  use(itemId: string): void {
    // The item's id serves as the operation's id as well, so using the same item twice sends the
    // same operation.
    const message = { type: 'vosk.intent.inventory', op: 'use', requestId: 1, itemId, operationId: itemId };
    takePageMessage(vosk.room!, message);
  }

  /** What stands on the player's plate. */
  units(): number {
    // The plate holds text such as "1,234.5": the commas go first, as `Number` would give NaN, and
    // rounding removes what floating point leaves over.
    const { string } = PlayerInfoUI.getInstance().seat(this.init.ownSeat)['balance'];
    return Math.round(Number(string.replaceAll(',', '')) * AMOUNT_SCALE);
  }
}
