/*
 * Plays a finished hammer bonus in two overlapping parts. First a crab shows its death clip, and
 * at a certain moment of it the hammer appears in the same place, moves over the owner's cannon
 * and strikes the targets in turn. All times are laid out in advance as jobs, so nothing waits for
 * an earlier step to report its end. Each strike shows a dying fish, an impact and its reward, and
 * the sum is collected after the last one.
 */
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import {
  MIRROR7011_HAMMER_DELAYS,
  mirror7011HammerTargets,
  type Mirror7011HammerTarget,
} from '../../../../src/mirror7011/specials/hammer';
import type { Mirror7011SpecialChange } from '../../../../src/mirror7011/specials/Mirror7011SpecialModel';
import { m7011AimWorld, type M7011Model } from '../../../../src/packages/model';
import { fail } from '../../../../src/primitives';
import { M7011BattleEmitters, M7011EmbeddedParticles, type M7011FeatureReward } from '../../art';
import type { Dying } from '../catches/Dying';
import type { M7011Part } from '../M7011Part';
import { clipMs, type M7011Table } from '../M7011Table';
import type { Impacts } from '../sea/Impacts';
import { placeOf } from './place-of';
import { playEvents, type Prop, type Props } from './Props';
import type { RewardMaker } from './rewards';

const SOUNDS = { rises: 2302, strikes: 2303, lastButOne: 2304 };
const RISE = { after: 100, height: 80, ms: 1000 };
const STRIKE_MS = 1000;
const OTHERS_ALPHA = 127;

/** A crab calls a hammer, which strikes fish after fish. */
export class Hammer implements M7011Part {
  private readonly crabLights: M7011EmbeddedParticles;
  private readonly lights: M7011EmbeddedParticles;
  /**
   * Keyed by whether the result is critical.
   */
  private readonly impactOf: ReadonlyMap<boolean, M7011BattleEmitters>;

  constructor(
    private readonly table: M7011Table,
    private readonly props: Props,
    private readonly dying: Dying,
    private readonly impacts: Impacts,
    private readonly rewardOf: RewardMaker,
  ) {
    const { art, depth } = table;
    this.crabLights = new M7011EmbeddedParticles(art.symbol104Embedded, depth);
    this.lights = new M7011EmbeddedParticles(art.hammerEmbedded, depth);
    this.impactOf = new Map(
      Array.from(art.hammerImpact, ([isCritical, set]) => [
        isCritical,
        new M7011BattleEmitters(set, { duration: STRIKE_MS }, depth),
      ]),
    );
  }

  special({ value }: Mirror7011SpecialChange): void {
    if (value.kind === 'hammer' && value.phase === 'ended') this.callHammer(value);
  }

  private clip(name: string): M7011Model {
    return this.table.art.features.get(name) ?? fail(`M7011_ART_FEATURE_CLIP:${name}`);
  }

  private callHammer(special: Mirror7011Special): void {
    const { table, props } = this;
    const targets = mirror7011HammerTargets(special);
    const reward = this.rewardOf(special);
    const isOwn = special.ownerSeat === table.ownSeat;
    // Without a place in the result the crab stands at the first target, so the list must not be
    // empty then.
    const start = placeOf(special.sourceResult.position) ?? targets[0]!.position;
    const dead = this.clip(special.criticalMultiplier > 1 ? 'deadCritical' : 'dead');
    const crab = props.add(dead, start);
    this.light(crab, this.crabLights, false);
    const length = playEvents(table, dead, 0, (event, id) => {
      if (event === 'soundEvent' && isOwn) table.sounds.effect(id);
    });
    table.job(length, () => props.remove(crab));
    // The clip itself may say when the hammer is created; otherwise it comes when the crab's clip
    // is over. The crab is removed at its own time, whether or not the hammer is still at work.
    const call = dead.clip?.events.find(({ name }) => name === 'createHammer')?.at ?? length;
    table.job(call, () => this.swing(special, targets, reward, start));
  }

  private swing(
    special: Mirror7011Special,
    targets: readonly Mirror7011HammerTarget[],
    reward: M7011FeatureReward,
    start: Mirror7011HammerTarget['position'],
  ): void {
    const { table, props } = this;
    const { job, sounds } = table;
    const isOwn = special.ownerSeat === table.ownSeat;
    const ending = special.criticalMultiplier > 1 ? 'Critical' : '';
    // Only the first two clips have a critical variant; the exit is the same for both.
    const [get, fire, out] = [
      this.clip(`Hammer_Get${ending}`),
      this.clip(`Hammer_Fire${ending}`),
      this.clip('Hammer_Out'),
    ];
    const hammer = props.add(get, start);
    this.light(hammer, this.lights, true);
    const hear = (event: string, id: number) => {
      if (event === 'soundEvent' && isOwn) sounds.effect(id);
    };
    if (isOwn) sounds.effect(SOUNDS.rises);
    const fort = table.fort(special.ownerSeat)!;
    // The move starts at the clip's own event, or after 100 if it has none. It ends 80 above the
    // cannon.
    const rises = get.clip?.events.find(({ name }) => name === 'startMove')?.at ?? RISE.after;
    job(rises, () => hammer.move({ ...fort, y: fort.y + RISE.height }, RISE.ms));
    // A running time, counted from the start of the swing. If the first clip lasts 2000, the
    // second starts at 2100; with delays of 300 and 200 the strikes fall at 2400 and 2600.
    let at = playEvents(table, get, 0, hear) + RISE.after;
    job(at, () => hammer.play(fire));
    playEvents(table, fire, at, hear);
    targets.forEach((target, i) => {
      // The delays add up, each counted from the strike before. A target beyond the list of delays
      // is struck together with the one before it.
      at += MIRROR7011_HAMMER_DELAYS[i] ?? 0;
      job(at, () => this.strike(special, target, i, targets, reward));
    });
    // After the loop this is the time of the last strike, so the hammer leaves at that very
    // moment.
    job(at, () => hammer.play(out));
    job(at + clipMs(out), () => props.remove(hammer));
    // An index that is missing or outside the list gives the last target.
    const bagAt = targets[Number(special.sourceResult.bagTargetIndex)] ?? targets.at(-1)!;
    // The last fish gets its full STRIKE_MS before the reward is collected.
    job(at + STRIKE_MS, () => reward.collect(bagAt.position));
  }

  private strike(
    { criticalMultiplier, ownerSeat, sourceResult }: Mirror7011Special,
    { symbolId, position, rotationY, reward: units, odds }: Mirror7011HammerTarget,
    i: number,
    targets: readonly Mirror7011HammerTarget[],
    reward: M7011FeatureReward,
  ): void {
    const { table, dying, impacts } = this;
    const { art, sounds } = table;
    const isOwn = ownerSeat === table.ownSeat;
    const isCritical = criticalMultiplier > 1;
    dying.strike(symbolId, position, rotationY, STRIKE_MS);
    const impact = this.impactOf.get(isCritical);
    // Impacts of other players' hammers get their own alpha, while the player's own keep the
    // default.
    if (impact) impacts.add(impact.burst(position, 0, isOwn ? undefined : OTHERS_ALPHA));
    // The first target's symbol decides the coins and score for every strike, whatever fish is
    // hit. If the art lacks either, the burst is left out.
    const first = targets[0]!.symbolId;
    const [coins, score] = [art.hammerCoins[first], art.hammerScores[first]];
    // The burst is anchored at the fish's lock point, turned with the fish, or at its position if
    // it has none.
    const lock = art.aimGeometry.get(symbolId)?.lock;
    const anchor = lock ? m7011AimWorld(position, lock, rotationY) : position;
    if (coins && score) reward.burst(coins, score, odds, position, units, anchor);
    // The bag appears only in a critical result, at the one target that the result names.
    if (isCritical && i === sourceResult.bagTargetIndex) reward.showBag(position);
    // With four targets 3, 2, 1 and 0 are left: the first two sound as strikes, the third as
    // lastButOne, and the last has no sound from here.
    const left = targets.length - 1 - i;
    if (isOwn && left > 0) sounds.effect(left === 1 ? SOUNDS.lastButOne : SOUNDS.strikes);
  }

  private light(prop: Prop, set: M7011EmbeddedParticles, isHammer: boolean): void {
    const { table } = this;
    const { art, layers } = table;
    const lights = set.attach(layers.effect);
    prop.draws.push((frame, age, place) => {
      // The actor's own bones come first. Only the hammer has a second source, for paths that its
      // actor doesn't know.
      const rigid = (path: string) => (isHammer ? art.hammerRigid?.attachment(prop.clip, age, path) : undefined);
      const bones = (path: string) => prop.actor.attachment(age, path) ?? rigid(path);
      lights.draw(art.camera, frame, age, place, prop.yaw, prop.clip, bones, table.extras);
    });
    prop.ends.push(() => lights.dispose());
  }

  /**
   * Frees the shared sets; what was attached for a single prop ends with that prop.
   */
  dispose(): void {
    for (const set of [this.crabLights, this.lights, ...this.impactOf.values()]) set.dispose();
  }
}
