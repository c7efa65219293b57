/*
 * Joins the player's hand, the shoal and the game's lock rules. The hand holds the chosen fish and
 * the pressed point; this class answers its questions about where a fish is and which comes next,
 * through `sea`. Scenes feed the selection, taps go through `choose`, and `tick` runs once a frame
 * to give the cannon its point and to move or remove the mark.
 */
import type { Point } from '../../../../../engine/index';
import * as hands from '../../../../src/hand/hand';
import { fishKey, type FishIdentity } from '../../../../src/vosk/page/fish-key';
import type { VoskLockSelection } from '../../../../src/vosk/page/lock-selection';
import type { VoskScene } from '../../../../src/vosk/records';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskFishActor } from '../fish/FishActor';
import type { AutoFire } from '../joins';
import type { VoskPond } from '../VoskPond';
import type { LockRules } from './lock-rules';

/** What the player may fire at, and the mark on the fish that he follows. Points are the pond's. */
export class Aim {
  autoFire: AutoFire | undefined;
  private marked: VoskFishActor | undefined;
  private markedAt = 0;

  private readonly sea: hands.Sea = {
    place: (quarry) => {
      const { shoal, hand, time } = this.room;
      const fish = this.canLock ? shoal.find(quarry as FishIdentity) : undefined;
      const now = time.now();
      // Only a plain `false` gives the fish up. Without automatic fire, or with one that has no
      // `reaches`, the fish is kept; a player who fires by hand is not held to that reach.
      const isLeft = fish && hand.isAutomatic && this.autoFire?.reaches?.(fish, now) === false;
      return fish && !isLeft ? this.rules.aimAt(fish, now) : undefined;
    },
    next: () => {
      const fish = this.room.isInGame ? undefined : this.autoFire?.next?.(this.room.time.now());
      return fish ? [quarryOf(fish)] : [];
    },
  };

  constructor(
    private readonly room: VoskPond,
    readonly rules: LockRules,
    /** Knows the fish that no shot can be locked on, as far as that is known. */
    readonly selection: VoskLockSelection,
  ) {}

  /**
   * Fish missing from the scene are pruned from the selection, so what it knows doesn't pile up as
   * fish come and go.
   */
  install({ fish }: VoskScene): void {
    const present = new Set<string>();
    for (const row of fish) {
      present.add(fishKey(row));
      this.selection.observe(row, row.vosk);
    }
    this.selection.prune((key) => present.has(key));
  }

  private get canLock(): boolean {
    const { weapon, isInGame } = this.room;
    return !weapon.isRange && !(this.rules.restsInFeatures && isInGame);
  }

  /** The player touches a point of the pond. With the lock on, he means the fish there. */
  choose(tap: Point): void {
    const { hand, shoal, time } = this.room;
    const fish = hand.isLocking && this.canLock ? this.rules.pick(shoal.actors.values(), tap, time.now()) : undefined;
    // A tap that hits no fish, or comes while locking is impossible, passes undefined on to the
    // hand.
    hands.choose(hand, fish && quarryOf(fish));
  }

  unlock(): void {
    hands.forget(this.room.hand);
    this.marked = undefined;
    this.room.layers.lockMark.visible = false;
  }

  get locked(): FishIdentity | undefined {
    return this.room.hand.fish as FishIdentity | undefined;
  }

  get target(): VoskFishActor | undefined {
    return this.locked && this.room.shoal.find(this.locked);
  }

  /** What the player wants to fire at now. */
  wanted(now: number): hands.Aim | undefined {
    const { hand, isInGame } = this.room;
    // In a bonus game, a hand that seeks by itself must not do so: it aims only while pressed, at
    // the locked fish if that can be placed and otherwise at the touched point.
    if (!isInGame || !hand.rules.automaticSeeks) return hands.aim(hand, this.sea, now);
    // There the player plays himself.
    return hands.isPressing(hand, now) ? (hands.follow(hand, this.sea, now) ?? { at: hand.point }) : undefined;
  }

  /** Where the cannon turns to; nothing while it rests. */
  tick(now: number): Point | undefined {
    const wanted = this.wanted(now);
    const followed = hands.follow(this.room.hand, this.sea, now);
    const fish = this.target;
    if (fish) this.showMark(fish, now);
    else this.unlock();
    // With `turnsCannon` the cannon keeps following the locked fish even while nothing is being
    // fired.
    return wanted?.at ?? (this.rules.turnsCannon ? followed?.at : undefined);
  }

  private showMark(fish: VoskFishActor, now: number): void {
    const { rules, room } = this;
    const { lockMark: mark } = room.layers;
    const clip = room.art.effects.get('lock-target');
    if (fish !== this.marked) {
      this.marked = fish;
      // Zero makes the age equal to the room's clock, so the mark's animation runs on when the
      // fish changes. For a change at 5000 the age is 0 with `restartsMark` and 5000 without.
      this.markedAt = rules.restartsMark ? now : 0;
    }
    if (!clip) return;
    mark.visible = true;
    const age = now - this.markedAt;
    const { scale, alpha } = rules.markLook(fish, age);
    mark.at(fish.node.x, fish.node.y).scale(scale).alpha = alpha;
    drawClip(mark, clip, age, true);
  }
}

const quarryOf = ({ source: { id, generation, vosk } }: VoskFishActor): hands.Quarry => ({
  id,
  generation,
  kind: vosk.fishType,
});
