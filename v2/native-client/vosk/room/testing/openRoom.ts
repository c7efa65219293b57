/*
 * Sets up a room that tests can play: the app's own `Room` and `VoskNativeRoom` run against a fake
 * table and a gateway that answers at once. Requests go through `answer`, which writes them down,
 * refuses them or replies. News goes the other way in `pass`, from the table to the room and then
 * into a drawn frame. Vitest's fake timers must be on before `pass` or `settle` is called.
 */
import { vi } from 'vitest';
import { frames, SceneNode, type Texture } from '../../../../../engine/index';
import { bubble } from '../../../../../engine/node/events';
import type { Fields } from '../../../../src/primitives';
import type { AuthorityFish } from '../../../../src/records/authority';
import type { VoskSourceId } from '../../../../src/vosk/products';
import { weaponLevels } from '../../../../src/vosk/weapons';
import { FakeVoskTable } from '../../../../client/keel/vosk/testing/FakeVoskTable';
import type { NativeRoomOptions } from '../../../room/native-room';
import { Room } from '../../../room/Room';
import type { VoskClip } from '../../art';
import type { VoskRoomArt } from '../../art/room/VoskRoomArt';
import { STAGE } from '../../art/stage';
import { blankArt } from '../../hud/testing/hand';
import type { VoskBattle } from '../VoskBattle';
import { VoskNativeRoom } from '../VoskNativeRoom';

const SEA = { destroyed: true, width: 1920, height: 1080 } as Texture;

/**
 * It has a length but no tracks, so it takes time and shows nothing.
 */
export const clip = (seconds = 1): VoskClip => ({ duration: seconds, speed: 1, tracks: [] });

/** Art that can't be seen, of a game that has only what every room needs. */
export function plainArt(sourceId: VoskSourceId, more: Partial<VoskRoomArt> = {}): VoskRoomArt {
  const weapon = { base: blankArt(), barrel: blankArt(), bullet: blankArt(), net: blankArt() };
  // `more` comes last and replaces whole fields: a map of effects given there stands in place of
  // the empty one.
  return {
    sourceId,
    gaps: [],
    background: SEA,
    buttons: new Map(),
    weapons: new Map(weaponLevels(sourceId).map((level) => [level, weapon])),
    effects: new Map(),
    fish: () => ({ swim: clip(), hit: clip(0.5) }),
    ...more,
  } as unknown as VoskRoomArt;
}

/** A room of the app before a table whose authority is the test. Time passes only with `pass`. */
export class PlayedRoom {
  readonly table: FakeVoskTable;
  readonly room: Room;
  /**
   * Set when `Room` calls the factory it is given below; `battle` can't be read before that.
   */
  private family!: VoskNativeRoom;
  readonly root = new SceneNode('root');
  /** What the room has asked for. */
  readonly asked: { method: string; body: Fields }[] = [];
  /** What a method is refused with. */
  readonly refusals: Record<string, string> = {};
  /** What the app has heard. */
  readonly told: string[] = [];
  readonly gateway;

  constructor(sourceId: VoskSourceId, art: Partial<VoskRoomArt> = {}) {
    this.table = new FakeVoskTable(sourceId);
    const { room, gateway } = this.table;
    // Field initialisers run before this body, so `answer` exists already although it stands
    // further down. As an arrow function it keeps `this` when called through the gateway.
    this.gateway = { scope: undefined as typeof room.scope | undefined, request: this.answer };
    const options = {
      root: this.root,
      gateway: this.gateway,
      room: gateway.selected,
      // The prefix tells a closing apart from a status text, as both land in `told`.
      closed: (reason: string) => void this.told.push(`closed ${reason}`),
      status: (words: string) => void this.told.push(words),
      openRules: () => {},
    };
    this.room = new Room(options as unknown as NativeRoomOptions, (room) => {
      return (this.family = new VoskNativeRoom(room, plainArt(sourceId, art)));
    });
  }

  private readonly answer = async (method: string, body: Fields = {}): Promise<unknown> => {
    // Written down before the refusal is looked up, so `count` and `last` include refused
    // requests. A refused leave or enter also stops short of changing the scope.
    this.asked.push({ method, body });
    const refusal = this.refusals[method];
    if (refusal) throw new Error(refusal);
    if (method === 'room.leave') this.gateway.scope = undefined;
    if (method !== 'room.enter') return {};
    const { adapter, room, gateway } = this.table;
    this.gateway.scope = room.scope;
    gateway.room = room.next(0);
    return { vosk: adapter.init(gateway.room) };
  };

  get battle(): VoskBattle {
    return this.family.battle!;
  }

  /** A fish in the middle of the pond, where others have been for a while. */
  addFish(symbolId: number, x: number, y: number, fields: Partial<AuthorityFish> = {}): AuthorityFish {
    // `fields` is spread last, so a position in it wins over `x` and `y`.
    return this.table.addFish(symbolId, { position: { x, y }, ...fields });
  }

  /** Time passes at the table; the room hears of it and draws. */
  pass(ms = 50): void {
    // The clock goes first, then the table's packets, then the drawing, so the frame already shows
    // what happened in this step. However long the time, there is one frame: `pass(1000)` is not
    // twenty times `pass()`.
    vi.advanceTimersByTime(ms);
    for (const packet of this.table.receive(ms)) this.room.receive(packet);
    frames.run(performance.now());
  }

  touch(type: 'down' | 'move' | 'up', x: number, y: number): void {
    const { scene, touch } = this.battle.layers;
    // Callers count y upwards and the layers downwards, so on a stage 1080 high a y of 100 becomes
    // 980.
    const at = scene.toStage({ x, y: STAGE.height - y });
    bubble(touch, type, { ...at, pointerId: 1 });
  }

  /** Lets answers arrive. */
  async settle(): Promise<void> {
    // No time is added, but promises that are ready get their turn.
    await vi.advanceTimersByTimeAsync(0);
  }

  last(method: string): Fields | undefined {
    return this.asked.findLast((each) => each.method === method)?.body;
  }

  count(method: string): number {
    return this.asked.filter((each) => each.method === method).length;
  }
}

/**
 * The room has already entered when the test gets it. To have `room.enter` refused, make a
 * `PlayedRoom` and fill `refusals` before entering.
 */
export async function enterRoom(sourceId: VoskSourceId, art?: Partial<VoskRoomArt>): Promise<PlayedRoom> {
  const played = new PlayedRoom(sourceId, art);
  await played.room.enter();
  return played;
}
