/*
 * Keeps one medal per seat: a skeleton with a painted sum beside it, both hidden at first.
 * `credit` makes the medal or adds to it, `show` opens it, and `finish` shows it if need be, holds
 * it for 1.1 seconds, calls back, closes it and removes it. `tick` has to run all the while, since
 * it moves the skeleton and scales the sum. The waits run on `pond.shows`, so `finish` checks
 * after each that its medal still stands.
 */
import type { VexaSpine38 } from '../../../kit/skeleton';
import { playClip, queueClip, type CorvoPond } from '../CorvoPond';
import { PaintedNumber } from '../hud/PaintedNumber';
import { corvoMoney } from '../money';
import type { Seats } from '../seats/Seats';

interface WeaponMedal {
  /** The grant that it counts for. */
  readonly id: string;
  readonly visual: VexaSpine38;
  readonly label: PaintedNumber;
  amount: number;
  isShown: boolean;
  /** Seconds of play at which it began to finish. */
  finishingSince: number | undefined;
}

const LABEL_SCALE = 0.5;

/** The amount swells once more before it goes. */
function pulse(age: number): number {
  // Starts and ends at `LABEL_SCALE`, so the sum doesn't jump: 0.5 at age 0, 0.9 at 0.3, down to
  // 0.45 at 0.5, back to 0.5 from 0.6 on.
  if (age < 0.3) return 0.5 + (0.4 * age) / 0.3;
  if (age < 0.5) return 0.9 - (0.45 * (age - 0.3)) / 0.2;
  return Math.min(0.5, 0.45 + (0.05 * (age - 0.5)) / 0.1);
}

/** Beside a cannon that was won stands what it has brought so far. */
export class WeaponMedals {
  private readonly medals = new Map<number, WeaponMedal>();

  constructor(
    private readonly pond: CorvoPond,
    private readonly seats: Seats,
  ) {}

  isFinishing(seat: number): boolean {
    return this.medals.get(seat)?.finishingSince !== undefined;
  }

  counts(seat: number, id: string): boolean {
    return this.medals.get(seat)?.id === id;
  }

  /** Adds a win of the grant. The medal isn't seen before `show`. */
  credit(seat: number, id: string, units: number): void {
    // Zero units pass: they make a medal that reads nothing won yet.
    if (!id || !this.seats.all.has(seat) || !Number.isSafeInteger(units) || units < 0) return;
    let medal = this.medals.get(seat);
    // A seat holds one medal, so another grant drops the old one with its sum, even while that one
    // is finishing.
    if (medal?.id !== id) {
      this.remove(seat);
      this.medals.set(seat, (medal = this.make(seat, id)));
    }
    // A win that would take the sum past the safe integers is left out; the sum before it stays.
    if (Number.isSafeInteger(medal.amount + units)) medal.amount += units;
    medal.label.show(corvoMoney(medal.amount));
  }

  private make(seat: number, id: string): WeaponMedal {
    const { pond } = this;
    const { x, y } = this.seats.spotOf(seat);
    // Towards the middle from either side: a seat at x 100 gets its medal at 164 and its sum at
    // 305, one at 800 gets them at 736 and 595.
    const inward = x < 480 ? 1 : -1;
    const isBottom = pond.view.isBottom(seat);
    const visual = pond.actor('medalG', pond.layers.effects);
    visual.node.at(x + 64 * inward, y + (isBottom ? 8.595 : -8.595)).scale(-inward, isBottom ? 1 : -1);
    const at = [x + 205 * inward, y + (isBottom ? -68 : 70)] as const;
    const label = new PaintedNumber(pond.layers.effects, pond.art.scope.fonts.ownNumber, 256, at);
    label.node.scale(LABEL_SCALE);
    visual.node.visible = label.node.visible = false;
    return { id, visual, label, amount: 0, isShown: false, finishingSince: undefined };
  }

  /** `isQuiet`: it had been there before the player came. */
  show(seat: number, isQuiet = false): void {
    const { pond } = this;
    const medal = this.medals.get(seat);
    if (!medal || medal.isShown) return;
    medal.isShown = true;
    const { visual, label } = medal;
    visual.node.visible = true;
    playClip(visual, ['open'], false, true);
    queueClip(visual, 'running', true);
    // The sum waits until the opening clip has run.
    pond.shows.after(visual.duration('open'), () => (label.node.visible = true));
    if (pond.isOwn(seat) && !isQuiet) pond.sounds.play(32);
  }

  /** Tells the sum, and goes. `done` runs in between, also where no medal stands. */
  finish(seat: number, id: string, done: () => void): void {
    const medal = this.medals.get(seat);
    if (medal?.id !== id) return done();
    if (medal.finishingSince !== undefined) return;
    // Taken from the clock that `tick` subtracts it from. Being set, it also turns a second
    // `finish` away.
    medal.finishingSince = this.pond.shows.now;
    this.show(seat);
    const { visual, label } = medal;
    // Compares the object, not the id: a medal made anew for the same grant isn't closed by the
    // old one's waits.
    const isCurrent = () => this.medals.get(seat) === medal;
    this.pond.shows.after(1.1, () => {
      if (!isCurrent()) return;
      done();
      label.node.visible = false;
      playClip(visual, ['close'], false, true);
      // `isFinishing` stays true until the closing clip has run, as the medal leaves the map only
      // then.
      this.pond.shows.after(visual.duration('close'), () => {
        if (isCurrent()) this.remove(seat);
      });
    });
  }

  remove(seat: number): void {
    const medal = this.medals.get(seat);
    if (!medal) return;
    this.medals.delete(seat);
    medal.visual.destroy();
    medal.label.node.destroy();
  }

  tick(seconds: number): void {
    for (const { visual, label, isShown, finishingSince } of this.medals.values()) {
      if (isShown) visual.tick(seconds);
      if (finishingSince !== undefined) label.node.scale(pulse(this.pond.shows.now - finishingSince));
    }
  }
}
