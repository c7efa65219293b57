import type { Point, SceneNode } from '../../../../../engine/index';
import { fishKey, type FishIdentity } from '../../../../src/vosk/page/fish-key';
import type { VoskLockSelection } from '../../../../src/vosk/page/lock-selection';
import type { VoskScene } from '../../../../src/vosk/records';
import type { VoskClip } from '../../art';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskFishActor } from '../fish/FishActor';
import type { Shoal } from '../fish/Shoal';
import type { AutoFire } from '../joins';
import type { LockRules } from './lock-rules';

/** Where the player's next shot goes: to his finger, or to the fish that he has locked. */
export class Aim {
  /** A point of the pond. */
  point: Point = { x: 960, y: 540 };
  /** The player's finger holds the trigger. */
  isHeld = false;
  /** Taps choose a fish to fire at. */
  lockMode = false;
  locked: FishIdentity | undefined;
  private marked: VoskFishActor | undefined;
  private markedAt = 0;

  constructor(
    private readonly shoal: Shoal,
    readonly rules: LockRules,
    /** Knows the fish that no shot can be locked on, as far as that is known. */
    readonly selection: VoskLockSelection,
    private readonly mark: SceneNode,
    private readonly markClip: VoskClip | undefined,
  ) {}

  install({ fish }: VoskScene): void {
    const present = new Set<string>();
    for (const row of fish) {
      present.add(fishKey(row));
      this.selection.observe(row, row.vosk);
    }
    this.selection.prune((key) => present.has(key));
  }

  /** Locks the fish at a point of the pond, if there is one. */
  selectTarget(tap: Point, now: number): void {
    const fish = this.rules.pick(this.shoal.actors.values(), tap, now);
    if (fish) this.locked = fish.source;
    else if (!this.rules.keepsOnMiss) this.locked = undefined;
  }

  unlock(): void {
    this.locked = this.marked = undefined;
    this.mark.visible = false;
  }

  get target(): VoskFishActor | undefined {
    return this.locked && this.shoal.find(this.locked);
  }

  /** Follows the locked fish. */
  tick(now: number, autoFire: AutoFire, isInGame: boolean): void {
    const held = this.rules.restsInFeatures && isInGame ? undefined : this.target;
    const kept = held && this.rules.aimAt(held, now) ? held : undefined;
    const fish = autoFire.target ? autoFire.target(kept, now) : kept;
    const point = fish && this.rules.aimAt(fish, now);
    if (!fish || !point) return this.unlock();
    this.locked = fish.source;
    this.point = point;
    this.showMark(fish, now);
  }

  private showMark(fish: VoskFishActor, now: number): void {
    const { mark, markClip, rules } = this;
    if (fish !== this.marked) {
      this.marked = fish;
      this.markedAt = rules.restartsMark ? now : 0;
    }
    if (!markClip) return;
    mark.visible = true;
    const age = now - this.markedAt;
    const { scale, alpha } = rules.markLook(fish, age);
    mark.at(fish.node.x, fish.node.y).scale(scale).alpha = alpha;
    drawClip(mark, markClip, age, true);
  }
}
