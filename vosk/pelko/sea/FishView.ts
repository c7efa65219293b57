import type { Node } from '../../../hosted/engine';
import { addNode } from '../../../hosted/kit/nodes';
import type { FishId, FishView as HostedView } from '../../../v2/client/vosk-pelko-adapter/hosted/fish';
import type { Point } from '../../../v2/src/records/geometry';
import { PELKO_BOSS } from '../../../v2/src/vosk/pelko-art/fish';
import { addArt } from '../art';
import { HEIGHT, WIDTH, type Stage } from '../room/Stage';
import { Fish, type FishRow } from './Fish';

/** Where fish can still be aimed at. */
const EDGE = 40;
/** From the dragon's warning until he has the pond for himself. */
const FEAR_MS = 10_000;
/** Degrees by which the mark turns in a millisecond. */
const MARK_TURN = 0.09;

/** All fish, and the mark on the one that the player has locked. */
export class FishView implements HostedView {
  _aryFishData: Fish[] = [];
  readonly node: Node;
  readonly _fishAimContainer: Node;
  readonly _aimLockNode: Node;
  /** The page around the game says that no shot can be locked on the fish. */
  onRefused: (id: FishId) => void = () => {};
  private frozenSince: number | undefined;
  private fearsUntil = 0;
  private swumAt = Date.now();

  constructor(private readonly stage: Stage) {
    this.node = stage.pond;
    this._fishAimContainer = addNode(stage.effects, 'aim');
    this._aimLockNode = addArt(this._fishAimContainer, 'mark.lock');
    this._aimLockNode.active = false;
  }

  add(row: FishRow): void {
    if (this.getFishById(row.id)) return;
    this.swim();
    const fish = new Fish(this.stage, row);
    // Ice holds what was there as it came.
    if (this.frozenSince !== undefined && row.createTime < this.frozenSince) fish.freeze(true);
    this._aryFishData.push(fish);
  }

  /** Since when the sea is frozen, by the authority's clock; nothing for water. */
  freeze(since: number | undefined): void {
    this.swim();
    this.frozenSince = since;
    for (const fish of this._aryFishData) fish.freeze(since !== undefined && fish.createTime < since);
  }

  /** The dragon is announced, or has come: whoever leaves now makes way for him. */
  fear(): void {
    this.fearsUntil = Date.now() + FEAR_MS;
  }

  /** Once a frame, before anything moves: who has swum away is gone. */
  updateFish(): void {
    for (const fish of this._aryFishData.slice()) {
      if (fish.fishType === PELKO_BOSS) fish.keepUpright();
      else if (fish.fishFlockUnit.isAway) this.removeFishById(fish.id);
    }
    const locked = this._aryFishData.find(({ fishAimLock }) => fishAimLock);
    this._aimLockNode.active = locked !== undefined;
    if (!locked) return;
    this._aimLockNode.angle = (performance.now() * MARK_TURN) % 360;
    if (locked.fishType !== PELKO_BOSS) this._aimLockNode.setPosition(locked.seenAt.x, locked.seenAt.y);
  }

  /**
   * Fish swim by the clock, as the authority has them: frames of a hidden page don't come, and those of a slow one count less
   * than they last. So whatever changes the shoal has it swim up to then.
   */
  swim(now = Date.now()): void {
    const seconds = (now - this.swumAt) / 1000;
    this.swumAt = now;
    for (const fish of this._aryFishData) fish.move(seconds);
  }

  renderFish(seconds: number): void {
    this.swim();
    for (const fish of this._aryFishData) {
      if (!fish.isHit) continue;
      fish.countHitAni -= seconds;
      if (fish.countHitAni <= 0) this.hitFishAniComplete(fish);
    }
  }

  removeFishById(id: FishId): void {
    const index = this._aryFishData.findIndex((fish) => String(fish.id) === String(id));
    if (index < 0) return;
    const [fish] = this._aryFishData.splice(index, 1);
    fish!.leave(Date.now() < this.fearsUntil);
  }

  getFishById(id: FishId): Fish | undefined {
    return this._aryFishData.find((fish) => String(fish.id) === String(id));
  }

  hitFishAniComplete({ id }: { readonly id: FishId }): void {
    this.getFishById(id)?.calm();
  }

  lock(id: FishId | undefined): void {
    for (const fish of this._aryFishData) fish.fishAimLock = id !== undefined && String(fish.id) === String(id);
  }

  removeFishAimLockByLockId(id: FishId): void {
    const fish = this.getFishById(id);
    if (fish) fish.fishAimLock = false;
    this.onRefused(id);
  }

  /** On the screen, while the fish is to be seen. */
  placeOf(fish: Fish): Point | undefined {
    const { x, y } = fish.seenAt;
    const isIn = Math.abs(x) < WIDTH / 2 - EDGE && Math.abs(y) < HEIGHT / 2 - EDGE;
    return isIn && !fish.isDead ? { x, y } : undefined;
  }

  /** The one under a point of the screen whose middle is nearest to it. */
  at(point: Point): Fish | undefined {
    const reach = (fish: Fish) => {
      const { x, y } = fish.seenAt;
      return Math.hypot(x - point.x, y - point.y) / (fish.fishType === PELKO_BOSS ? 300 : fish.radius + 20);
    };
    return this._aryFishData
      .filter((fish) => this.placeOf(fish) && reach(fish) < 1)
      .sort((one, other) => reach(one) - reach(other))[0];
  }

  cleanTable(): void {
    for (const fish of this._aryFishData.splice(0)) fish.fishMesh.destroy();
  }
}
