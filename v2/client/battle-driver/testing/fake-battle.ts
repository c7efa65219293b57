/*
 * Sets up the client around a battle driver under test, with a view that draws nothing.
 * Constructing a FakeBattle resets the shared client state, puts its scene into the driver and
 * binds calls that write failures, texts and requests into its own arrays. State, driver and calls
 * belong to their modules, so a new instance takes the place of the one before. The two builders
 * at the end make fish and snapshots that fit the room and player set here.
 */
import { vi } from 'vitest';
import { FishingPerspective } from '../../../../client/src/room/FishingPerspective';
import { SceneNode } from '../../../../engine/index';
import { pymViewportBounds } from '../../../src/combat/PymViewport';
import type { PymMode } from '../../../src/records/pym';
import type { ViewFish } from '../../../src/records/view-fish';
import type { Snapshot } from '../../battle-base/records';
import type { Battle } from '../../battle/Battle';
import { bindCalls, roomLifecycle, state } from '../../main';
import { forgetReceipts, receipt } from '../../main/room/receipts';
import { initialState } from '../../main/state';
import { driver, type Scene } from '../driver';
import type { Parts } from '../parts/roles';
import { updateMembers } from '../room/members';
import { clearBattle } from '../room/release';
import { stopFire } from '../stop-fire';

/** A battle without a picture, and a client around it that keeps what it was told. */
export class FakeBattle {
  readonly failures: unknown[] = [];
  readonly texts: string[] = [];
  readonly requests: { method: string; body: Record<string, unknown> }[] = [];
  /** What the authority answers. */
  answer: () => unknown = () => ({});
  readonly scene: Scene;

  constructor(pack: number, parts: Parts = {}) {
    // It has no art, and says so for each fish.
    vi.spyOn(console, 'error').mockImplementation(() => {});
    clearBattle();
    forgetReceipts();
    // Written into the existing object, because other modules hold a reference to that same
    // `state`.
    Object.assign(state, initialState(), {
      screen: 'battle',
      me: 'me',
      ws: { readyState: 1 },
      route: { roomId: 'room', sessionId: 'mine', epoch: 1 },
    });
    roomLifecycle.begin();
    const design = new SceneNode();
    this.scene = {
      design,
      view: new FakeView(pack) as unknown as Battle,
      actors: new SceneNode(),
      fx: new SceneNode(),
      sea: new SceneNode(),
      parts,
    };
    driver.scene = this.scene;
    bindCalls({
      fail: (error) => void this.failures.push(error),
      log: (text) => void this.texts.push(text),
      receipt,
      updateMembers,
      // The request is noted before `answer` runs, so it is kept even when `answer` throws; the
      // throw then reaches the caller as a rejected promise.
      rpc: async (method: string, body: unknown) => {
        this.requests.push({ method, body: body as Record<string, unknown> });
        return this.answer() as never;
      },
    });
    bindStopFire();
  }
}

/**
 * Lasts as long as the module: the first FakeBattle binds `stopFire` and later ones leave it
 * alone, unlike the constructor's calls, which are bound anew for each instance's arrays.
 */
let isBound = false;
function bindStopFire(): void {
  if (!isBound) bindCalls({ stopFire });
  isBound = true;
}

/**
 * Reaches the scene through a cast, so the compiler doesn't notice a Battle member that is absent
 * here; code that needs one fails only when it runs.
 */
class FakeView {
  pymMode: PymMode = 'normal';
  readonly field = new SceneNode();
  readonly leave = { node: new SceneNode() };
  readonly perspective = new FishingPerspective();
  readonly projectileWidth = 1280;
  readonly projectileBounds = pymViewportBounds(1280);
  readonly readyToFire = true;
  readonly aimed: unknown[] = [];
  constructor(readonly pymPack: number) {}
  setPymMode = (mode: PymMode) => (this.pymMode = mode);
  pymModeAllowed = () => true;
  muzzleOrigin = () => ({ x: 240, y: 660 });
  nativeState = () => ({ power: 1, powers: [1] });
  aim = (point: unknown) => this.aimed.push(point);
  launch = () => {};
  update = () => {};
  setModal = () => {};
  clear = () => {};
}

export const fishRecord = (id: string, species: string, more: Partial<ViewFish> = {}): ViewFish => ({
  id,
  species,
  generation: 1,
  pathKey: 'dragon7001_p101',
  bornAt: 0,
  position: { x: 600, y: 300 },
  next: { x: 603, y: 300 },
  ...more,
});

/**
 * The index in `members` becomes the seat, and seat 0 is the player whom the constructor put into
 * `state`. With `[{}, { balance: '0' }]` seat 0 is 'me' with 5000 and seat 1 is 'user1' with 0,
 * since given fields win.
 */
export const snapshotOf = (pack: number, fish: ViewFish[], members: object[] = [{}]): Snapshot => ({
  at: Date.now(),
  room: {
    roomId: 'room',
    epoch: 1,
    members: members.map((more, seat) => ({
      sessionId: seat ? `other${seat}` : 'mine',
      userId: seat ? `user${seat}` : 'me',
      seat,
      balance: '5000',
      ...more,
    })),
  },
  world: { gamePack: `dragon${pack}-v1`, background: 1 },
  fish,
  rules: { speed: 35 },
});
