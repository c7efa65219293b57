/*
 * Plays the show of a catch in which one fish takes others with it. `show` checks the news, awards
 * the first part and removes that fish at once, and holds the rest of the win back from the shown
 * balance. It then passes a `ScopeCatch` to the lion, the bear or the whale ball, which time the
 * stages and call `finish` last. `finish` waits a second, lets the balance catch up and brings up
 * the medal.
 */
import { SceneNode } from '../../../../../engine/index';
import { CORVO_CRIES, corvoCatchSound } from '../../../../src/mirror-corvo/catch-look';
import type { FishWin, ScopeNews } from '../../../../src/mirror-corvo/messages';
import { clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import type { CorvoPond } from '../CorvoPond';
import type { Awards } from '../awards/Awards';
import { CountingAmount } from '../awards/CountingAmount';
import type { Shoal } from '../fish/Shoal';
import type { Seats } from '../seats/Seats';
import { isSoundScope } from './check-scope';
import type { ScopeCatch, Victim } from './scope-catch';
import { flyWhaleBall } from './whale';

const LION = 200;
const BEAR = 201;
const HOP_SECONDS = 0.6;
/**
 * Multiplied by u * (1 - u), which peaks at a quarter, so a leap rises 100 at its middle.
 */
const HOP_HEIGHT = 400;
const PLAIN_HOPS: readonly Point[] = [
  { x: 240, y: 340 },
  { x: 500, y: 140 },
  { x: 800, y: 290 },
];
const MEDAL_AFTER_SECONDS = 1;

/** Fish that take others with them: the lion at one blow, the bear in three leaps, the whale one by one. */
export class ScopeShows {
  constructor(
    private readonly pond: CorvoPond,
    private readonly shoal: Shoal,
    private readonly seats: Seats,
    private readonly awards: Awards,
  ) {}

  show(
    fishId: string,
    scope: ScopeNews,
    at: Point,
    win: { seat: number; units: number; extra: number },
    parts: readonly FishWin[],
  ): void {
    const { pond, shoal, awards, seats } = this;
    const { seat, units, extra } = win;
    const player = seats.all.get(seat);
    // Past this check `parts[0]` is the great fish and the parts add up to `units`; the code below
    // relies on both.
    if (!player || !isSoundScope(fishId, scope, units, parts)) return;
    const { symbolId } = scope;
    // Compares the seat object, not its number, so a player who takes the same place during the
    // show doesn't get the former one's coins or medal.
    const isSeated = () => seats.all.get(seat) === player;
    const victims = parts.slice(1).map((part) => this.victim(part));
    const stages = (scope.stages ?? []).map(({ center }, stage) => ({
      center: pond.view.point(center),
      victims: victims.filter((victim) => victim.stage === stage),
    }));

    awards.score(at, seat, parts[0]!.winPoint);
    awards.coins(at, seat, symbolId);
    if (pond.isOwn(seat)) pond.sounds.play(corvoCatchSound(pond.art.symbols.get(symbolId)?.coinLevel ?? 4));
    shoal.remove(fishId);
    pond.sounds.play(CORVO_CRIES[symbolId]!);

    const present = (group: readonly Victim[], otherwise?: Point) => {
      // The filter also does the work: it presents every victim of the group, and the number of
      // those seen decides whether one sound plays for them all.
      const shown = group.filter((victim) => this.present(victim, isSeated() ? seat : undefined, otherwise));
      if (shown.length > 0 && pond.isOwn(seat)) pond.sounds.play(49);
    };
    // The first part is shown at once, so of a win of 25 with a first part of 5, 20 is held back.
    const tell = seats.hold(seat, units - parts[0]!.winPoint);
    const finish = () => {
      // With stages, the victims have been presented one stage at a time before this.
      if (stages.length === 0) present(victims);
      pond.shows.after(MEDAL_AFTER_SECONDS, () => {
        tell();
        if (isSeated()) this.medal(seat, symbolId, units, extra);
      });
    };
    const caught = { at, victims, stages, present, finish };
    if (symbolId === LION) this.lion(caught);
    else {
      pond.effect('death', { at, clip: 'big_blowout', scale: 0.3 });
      if (symbolId === BEAR) this.bear(caught);
      else flyWhaleBall(pond, caught);
    }
  }

  /** It stays where it is until its turn comes. */
  private victim({ fishID: id, fishType: symbol, winPoint: units, stage }: FishWin): Victim {
    const actor = this.shoal.actors.get(id);
    if (actor) actor.isHeld = true;
    return { id, symbol, units, stage, actor, center: this.shoal.trace(id)?.center };
  }

  /** Whether there was anything to be seen. The winner may have gone. */
  private present({ id, symbol, units, actor, center }: Victim, seat: number | undefined, otherwise?: Point): boolean {
    // The live position comes first, then the one from the start of the catch, then the center of
    // the stage.
    const at = actor?.center ?? center ?? otherwise;
    if (at && seat !== undefined) {
      this.pond.effect('death', { at, clip: 'small_blowout', scale: 0.7 });
      this.awards.score(at, seat, units);
      this.awards.coins(at, seat, symbol, false);
    }
    // Done without a winner too, so that a held fish doesn't stay behind. Another actor that now
    // has the same id is left alone.
    if (actor && this.shoal.actors.get(id) === actor) this.shoal.remove(id);
    return at !== undefined && seat !== undefined;
  }

  private lion({ at, stages: [stage], present, finish }: ScopeCatch): void {
    this.pond.effect('lion', { at, clip: 'animation' });
    if (stage) present(stage.victims, stage.center);
    finish();
  }

  private bear({ at, stages, present, finish }: ScopeCatch): void {
    const { pond } = this;
    const targets = stages.length > 0 ? stages.map(({ center }) => center) : PLAIN_HOPS;
    // One point longer than `targets`: leap i goes from `path[i]` to `path[i + 1]`.
    const path = [at, ...targets];
    pond.effect('bear', {
      at,
      clip: 'bear_Bomb',
      loop: true,
      seconds: HOP_SECONDS * targets.length,
      place(age) {
        // The minimum keeps the last leap in force when the age reaches the full time. At age 0.9
        // the second leap is half done: hop 1, u 0.5, 100 above the straight line.
        const hop = Math.min(targets.length - 1, Math.floor(age / HOP_SECONDS));
        const u = clamped((age - hop * HOP_SECONDS) / HOP_SECONDS);
        const [from, to] = [path[hop]!, path[hop + 1]!];
        return { x: from.x + (to.x - from.x) * u, y: from.y + (to.y - from.y) * u - HOP_HEIGHT * u * (1 - u) };
      },
    });
    targets.forEach((target, i) => {
      pond.shows.after(HOP_SECONDS * (i + 1), () => {
        pond.effect('death', { at: target, clip: 'bear_blowout' });
        const stage = stages[i];
        if (stage) present(stage.victims, stage.center);
      });
    });
    // One leap's time after the last landing: three targets land at 0.6, 1.2 and 1.8 seconds, and
    // this follows at 2.4.
    pond.shows.after(HOP_SECONDS * (targets.length + 1), finish);
  }

  private medal(seat: number, symbol: number, units: number, extra: number): void {
    const { pond, awards } = this;
    // The slot stays reserved until the group's show ends and calls `release`.
    const slot = awards.slots.reserve(seat, 'medalE');
    const { visual } = pond.effect('medalE', {
      at: slot.position(),
      clip: `symbol${symbol}`,
      place: () => ({ x: slot.position().x, y: slot.position().y - 15 }),
    });
    const group = pond.layers.effects.add(new SceneNode('scope-medal'));
    const amount = new CountingAmount(group, pond, units, extra, { room: 190 });
    const { number, stamp } = amount;
    number.node.at(0, 75);
    stamp?.node.at(0, 65);
    pond.shows.after(0.3, () => pond.sounds.play(45));
    pond.shows.add(group, {
      seconds: visual.duration(visual.current),
      // The number grows from 0.45 to 1.15 seconds, counts from 1.35 to 1.85 and fades from 2.35
      // to 2.85. The stamp, if there is one, appears at 1.05 and reaches full size at 1.35.
      draw: (age) => {
        const { x, y } = slot.position();
        group.at(x, y);
        number.node.scale(clamped((age - 0.45) / 0.7));
        number.node.alpha = clamped((2.85 - age) / 0.5);
        amount.count((age - 1.35) / 0.5);
        if (!stamp) return;
        stamp.node.visible = age >= 1.05 && age < 2.85;
        stamp.node.scale(Math.min(1, 0.8 + (age - 1.05) / 1.5));
      },
      ended: slot.release,
    });
  }
}
