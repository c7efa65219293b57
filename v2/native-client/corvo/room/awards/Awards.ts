/*
 * Turns a win into things that are drawn for a limited time. Coins, amounts and medals each hang a
 * node into a layer and give the shows a function that sets its look from its age in seconds, with
 * an end callback that frees what was held. Amounts on screen are remembered so that new ones keep
 * clear of them, and medals reserve a slot beside the cannon. Where an amount carries a stamp for
 * its multiple, the number counts up while a roll runs alongside.
 */
import { SceneNode } from '../../../../../engine/index';
import { clearOfAmounts } from '../../../../src/mirror-corvo/catch-look';
import { bounceOut, clamped, elasticOut } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import { burstSeconds, corvoCoinBurst } from '../../particles/coin-burst';
import type { CorvoPond } from '../CorvoPond';
import type { Seats } from '../seats/Seats';
import { onLine } from '../stage/motion';
import { CountingAmount } from './CountingAmount';
import { MedalRolls } from './MedalRolls';
import { MedalSlots } from './MedalSlots';

/** How a fish's medal stands beside the cannon. Times are seconds. */
interface MedalPlan {
  /**
   * Lifts the skeleton above its slot. The number and stamp stay at the slot's own height and are
   * placed by `scoreY` and `stampY`.
   */
  readonly above: number;
  readonly scoreY: number;
  readonly sound: number;
  /** The multiple comes, the amount counts, the multiple is stamped beside it. */
  readonly appear: number;
  /**
   * From this age the stamp stands at its second place, beside the number.
   */
  readonly replay: number;
  readonly swell: number;
  readonly stampY: number;
  size(age: number): number;
  alpha(age: number): number;
  stampAlpha(age: number): number;
}

/**
 * Pairs of age and size, with ages rising. The number jumps past its size to 1.8, settles near 1,
 * swells to 1.3 and is gone at 2.38. It leaves by shrinking, which is why its `alpha` can stay 1.
 */
const SMALL_SIZE = [
  ...([
    [0.2, 0],
    [0.33, 1.8],
    [0.5, 0.9],
    [0.57, 1],
    [1, 1.08],
  ] as const),
  ...([
    [1.5, 1],
    [2, 1.08],
    [2.23, 1.3],
    [2.38, 0],
  ] as const),
] as const;

const MEDALS = {
  medalB: {
    above: 10,
    scoreY: 60,
    sound: 42,
    appear: 1.25,
    replay: 2.25,
    swell: 1.7,
    stampY: 30,
    // Full size is due at 1.55, just when the count begins: `appear` 1.25 plus `ROLL_AFTER` 0.3.
    size: (age) => elasticOut((age - 1.05) / 0.5),
    alpha: (age) => 1 - clamped((age - 2.95) / 0.15),
    stampAlpha: (age) => 1 - clamped((age - 2.95) / 0.15),
  },
  medalD: {
    above: 0,
    scoreY: 5,
    sound: 44,
    appear: 0.2,
    replay: 1,
    swell: 0.55,
    stampY: -35,
    size: (age) => onLine(SMALL_SIZE, age),
    alpha: () => 1,
    stampAlpha: (age) => 1 - clamped((age - 2.23) / 0.15),
  },
} as const satisfies Readonly<Record<string, MedalPlan>>;

/**
 * The keys serve as skeleton names too, so a new medal needs a skeleton of the same name.
 */
export type FishMedal = keyof typeof MEDALS;

const ROLL_AFTER = 0.3;
const SOUND_AFTER_SECONDS = 0.3;
const SCORE_SECONDS = 1.45;
const SCORE_SIZE = { width: 145, height: 36 };

/**
 * Half a sine wave: 1 before and after, 1.8 in the middle. From 0.6 over 0.4 seconds, the peak
 * lies at 0.8.
 */
const swelling = (age: number, from: number, seconds: number) =>
  1 + 0.8 * Math.sin(Math.PI * clamped((age - from) / seconds));

/** What everybody sees of a win: coins, amounts over the fish, medals beside the cannon. */
export class Awards {
  readonly slots: MedalSlots;
  readonly rolls: MedalRolls;
  /** Where amounts are shown now. */
  private readonly scores = new Set<Point>();

  constructor(
    private readonly pond: CorvoPond,
    private readonly seats: Seats,
  ) {
    this.slots = new MedalSlots(pond.view);
    this.rolls = new MedalRolls(pond);
  }

  /** Rains coins that fly to the player, or fade. Gives the seconds until they start to fly. */
  coins(from: Point, seat: number, symbol: number, flies = true): number {
    const { pond, seats } = this;
    // A symbol without a coin level of its own falls back to level 0.
    const level = pond.art.coins.levels.get(pond.art.symbols.get(symbol)?.coinLevel ?? 0);
    const player = seats.all.get(seat);
    if (!level || !player) return 0;
    const node = pond.layers.coins.add(new SceneNode('coins'));
    const { x, y } = seats.plateOf(seat).credit;
    const to = flies && !level.fadeOut ? { x, y } : undefined;
    pond.shows.add(node, {
      seconds: burstSeconds(level),
      draw: corvoCoinBurst(node, pond.art.coins.tracks, level, from, to, pond.alphaOf(seat)),
      ended: () => {
        // The seat may be empty or taken anew when the coins land. Comparing the player object,
        // not just the seat, keeps them from being collected for somebody else.
        if (!to || !pond.isOwn(seat) || seats.all.get(seat) !== player) return;
        seats.collect(seat);
        pond.sounds.play(35);
      },
    });
    return level.firstMoveTiming + level.secondMoveTiming;
  }

  /** An amount over the place where it was won. */
  score(at: Point, seat: number, units: number, extra = 0): void {
    const { pond } = this;
    const { fonts } = pond.art.scope;
    const node = pond.layers.effects.add(new SceneNode('score'));
    const font = pond.isOwn(seat) ? fonts.ownNumber : fonts.peerNumber;
    const amount = new CountingAmount(node, pond, units, extra, { room: 180, font });
    const { number, stamp } = amount;
    // Brought into sight first, then moved clear of the amounts still shown. The set finds `place`
    // by identity, so the same object has to be deleted at the end.
    const place = clearOfAmounts(this.inSight(at, number.node), [...this.scores], SCORE_SIZE, -1);
    const { x, y } = place;
    this.scores.add(place);
    const roll = stamp && this.rolls.begin(0.6);
    pond.shows.add(node, {
      seconds: SCORE_SECONDS,
      draw: (age) => {
        node.at(x, y + floating(age));
        number.node.alpha = 1 - clamped((age - 1.2) / 0.25);
        if (!stamp) return;
        roll?.draw(age);
        amount.count((age - 0.6) / 0.5);
        number.node.scale(swelling(age, 0.6, 0.4));
        // The stamp moves in two steps. At 0.6 it is at -26.8 with scale 2 and alpha 100/255; at
        // 0.8 it reaches 0 with scale 5 and has vanished into the number.
        const [rise, leap] = [clamped((age - 0.5) / 0.1), clamped((age - 0.6) / 0.2)];
        stamp.node.at(0, -40 + 13.2 * rise + 26.8 * leap);
        stamp.node.scale(age < 0.5 ? elasticOut(age / 0.5) : 1 + rise + 3 * leap);
        stamp.node.alpha = 1 - (155 / 255) * rise - (100 / 255) * leap;
      },
      ended: () => {
        this.scores.delete(place);
        roll?.stop();
      },
    });
  }

  /** Moves an amount that would lie beside the screen. */
  private inSight({ x, y }: Point, node: SceneNode): Point {
    const { offsetX, offsetY } = this.pond.fit;
    const box = node.drawingBounds();
    // The strip of `offset` around the plane still counts as visible, but an amount beyond it is
    // moved back into the plane itself. With a box from -50 to 50 and an offset of 40, x = 20
    // stays, while x = 0 starts at -50 and moves to 50.
    const within = (at: number, start: number, length: number, size: number, offset: number) => {
      const isOut = at + start < -offset || at + start + length > size + offset;
      return isOut ? Math.min(size - start - length, Math.max(-start, at)) : at;
    };
    return { x: within(x, box.x, box.width, 960, offsetX), y: within(y, box.y, box.height, 540, offsetY) };
  }

  /** A fish's own medal. */
  medal(name: FishMedal, seat: number, units: number, extra: number, clip: string): void {
    const { pond } = this;
    // Asked before a slot is reserved, since only the end of the show releases one.
    if (!this.seats.all.has(seat)) return;
    const plan: MedalPlan = MEDALS[name];
    const slot = this.slots.reserve(seat, name);
    const { visual } = pond.effect(name, {
      at: slot.position(),
      clip,
      place: () => ({ x: slot.position().x, y: slot.position().y - plan.above }),
    });
    const group = pond.layers.effects.add(new SceneNode('medal'));
    const amount = new CountingAmount(group, pond, units, extra, { room: 180 });
    const { number, stamp } = amount;
    number.node.at(0, plan.scoreY);
    const rollAt = plan.appear + ROLL_AFTER;
    const roll = stamp && this.rolls.begin(rollAt);
    pond.shows.after(SOUND_AFTER_SECONDS, () => pond.sounds.play(plan.sound));
    pond.shows.add(group, {
      seconds: visual.duration(visual.current),
      draw: (age) => {
        const { x, y } = slot.position();
        group.at(x, y);
        number.node.scale(plan.size(age) * (stamp ? swelling(age, plan.swell, 0.3) : 1));
        number.node.alpha = plan.alpha(age);
        if (!stamp) return;
        roll?.draw(age);
        amount.count((age - rollAt) / 0.5);
        const { node } = stamp;
        node.visible = age >= plan.appear;
        // In its first stay the stamp slides 40 towards the number and fades. For `medalB` that
        // takes from 1.55 to 1.85, after which it stays unseen until 2.25.
        if (age < plan.replay) {
          node
            .at(0, plan.stampY + 40 * elasticOut((age - rollAt) / 0.3))
            .scale(0.8 + 0.2 * clamped((age - plan.appear) / 0.3));
          node.alpha = 1 - clamped((age - rollAt - 0.15) / 0.15);
          return;
        }
        // Measured at each draw, because counting changes the number's width and swelling its
        // scale.
        const { width } = number.node.drawingBounds();
        node.at((width * number.node.scaleX) / 2, plan.scoreY - 23).scale(0.6 * elasticOut((age - plan.replay) / 0.5));
        node.rotation = 30;
        node.alpha = plan.stampAlpha(age);
      },
      ended: () => {
        roll?.stop();
        slot.release();
      },
    });
  }
}

/** It falls in, rests, and rises out of sight. */
function floating(age: number): number {
  // The pieces must meet where they change over: both give -30 at 0.1, and 0 at 0.5 and 1.2. At
  // 1.45, the end of the show, the amount is back at -30.
  if (age < 0.1) return -300 * age;
  if (age < 0.5) return -30 * (1 - bounceOut((age - 0.1) / 0.4));
  return age < 1.2 ? 0 : -120 * (age - 1.2);
}
