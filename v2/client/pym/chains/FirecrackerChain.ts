/*
 * Plays three hops of one firecracker, each ending in an explosion that leaves a pile of coins.
 * The constructor settles the groups, their middles and all times, and either hands the ending to
 * a critical scene or plans the plain one: the total first, then the flight of the coins. Two
 * figures take turns, one on the ground and one in the air, and `jump` moves the second between
 * the moments that the timeline switches them. Each tick runs the timeline first, so that the
 * coins see a goal set in the same frame.
 */
import { between } from '../../../src/presentation/easing';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { Point } from '../../../src/records/geometry';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { dragonData, type PymArmatureActor } from '../art';
import { criticalRank } from '../captures/critical';
import {
  createOmbrelFirecrackerCritical,
  type FirecrackerCritical,
} from '../captures/ombrel/createOmbrelFirecrackerCritical';
import { TIMES_BLAST } from '../captures/ombrel/times-blast';
import { Timeline } from '../staging/Timeline';
import type { ChainCounts, ChainScene } from './chain-scene';
import type { ChainStage } from './ChainStage';
import { CoinPiles } from './CoinPiles';
import type { ChainFish } from './ombrelChainPlans';

const SKELETON = 'Bonus_Symbol_105';
const CLIP = 'newAnimation';
const SHAKE_EFFECT = 100;

const FIRST_JUMP = 800;
const JUMP_MS = 1000;
/** A jump, and 20 frames on the ground. */
const HOP = JUMP_MS + (20 / 30) * 1000;
const ROUNDS = [0, 1, 2] as const;
/**
 * The third explosion: 800 + 3 × 1666.67 = 5800 ms. The coins of a plain chain therefore leave at
 * 7400, and it ends at 9000.
 */
const EXPLODED = FIRST_JUMP + ROUNDS.length * HOP;
const SPIN_AT = EXPLODED + 1600;
const END = EXPLODED + 3200;
/**
 * Puts the total at 6600 ms, 800 ms before the coins fly.
 */
const TOTAL_BEFORE_END = 2400;
const AFTER_CRITICAL = 400;
const ARC = 90;

/** The firecracker jumps to three groups of fish and blows up each. */
export class FirecrackerChain implements ChainScene {
  readonly end: number;
  private readonly timeline = new Timeline();
  private readonly groups: readonly (readonly ChainFish[])[];
  private readonly places: readonly Point[];
  private readonly idle: PymArmatureActor;
  private readonly jumper: PymArmatureActor;
  private readonly coins: CoinPiles;
  private readonly critical: FirecrackerCritical | undefined;
  /**
   * Stays undefined in a plain chain until `SPIN_AT`, because the muzzle is read only then; the
   * piles stay where they are without it.
   */
  private coinsTo: Point | undefined;

  constructor(
    private readonly stage: ChainStage,
    private readonly counts: ChainCounts,
  ) {
    const { plan, origin } = stage;
    this.coins = new CoinPiles(stage);
    this.idle = stage.actor(SKELETON, 'FX_Idle', CLIP, origin);
    this.jumper = stage.actor(SKELETON, 'FX_Hit', CLIP, origin);
    this.jumper.node.visible = false;
    stage.sound(4007);
    const { groups, targets } = plan;
    // Groups of the plan count only if there are exactly three. Otherwise the targets are dealt
    // out in turn: 0, 3, 6 to the first round, 1, 4, 7 to the second.
    this.groups =
      groups?.length === ROUNDS.length
        ? groups
        : ROUNDS.map((round) => targets.filter((_, i) => i % ROUNDS.length === round));
    // A round without fish still takes place, at the spot where the firecracker was caught.
    // `schedule` and `makeCritical` read these places, so they must be set first.
    this.places = this.groups.map((group) => middleOf(group) ?? origin);
    for (const round of ROUNDS) this.schedule(round);
    this.critical = this.makeCritical();
    if (this.critical) {
      this.coinsTo = stage.owner.shown(plan.firecrackerCritical!.collectionPoint);
      this.end = this.critical.end + AFTER_CRITICAL;
      counts.criticals += 1;
    } else {
      this.end = END;
      // A critical rank that cannot be staged is counted, and the chain plays with the plain
      // ending.
      if (criticalRank(plan.source)) counts.criticalUnsupported += 1;
      this.timeline
        .at(END - TOTAL_BEFORE_END, () => {
          this.coins.sumUp();
          stage.total(plan.total, stage.at(640, 330));
        })
        .at(SPIN_AT, () => (this.coinsTo = stage.owner.shown(stage.owner.muzzle())));
    }
  }

  /**
   * Plans one hop: take-off, landing 1000 ms later, explosion 666.67 ms after that. The explosion
   * of one round falls on the take-off of the next, at 2466.67 and 4133.33 ms.
   */
  private schedule(round: number): void {
    const { stage, idle, jumper, timeline } = this;
    const start = FIRST_JUMP + round * HOP;
    const place = this.places[round]!;
    timeline
      .at(start, () => {
        stage.sound(4008);
        jumper.play(CLIP, 1);
        jumper.node.visible = true;
        idle.node.visible = false;
      })
      .at(start + JUMP_MS, () => {
        jumper.node.visible = false;
        idle.node.at(place.x, place.y).visible = true;
        idle.play(CLIP, 1);
      })
      .at(start + HOP, (late) => this.explode(round, start + HOP, start + HOP + late));
  }

  private explode(round: number, due: number, ms: number): void {
    const { stage, groups, counts } = this;
    const place = this.places[round]!;
    const group = groups[round]!;
    counts.explosions += 1;
    // The shake gets the time of the actual frame, while the burst and the coins count from the
    // due time, so a late frame does not prolong them.
    stage.shake(SHAKE_EFFECT, `explode:${round}`, ms);
    stage.actor(SKELETON, 'FX_Explode', CLIP, place);
    stage.sound(4009);
    stage.burst(place, due);
    // A reward given for the round goes before the sum of its fish, even when it is zero.
    const won = stage.plan.stageRewards?.[round] ?? group.reduce((sum, { reward }) => sum + reward, 0);
    this.coins.add(place, won, due, round);
    stage.copies.hide(group);
    // In earlier rounds the next take-off hides the idle figure; after the last one nothing else
    // would.
    if (round === ROUNDS.length - 1) this.idle.node.visible = false;
  }

  private makeCritical(): FirecrackerCritical | undefined {
    const { stage, places } = this;
    const { firecrackerCritical: placement, source, total } = stage.plan;
    const { multiple } = criticalRank(source) ?? {};
    if (!placement || !multiple) return undefined;
    const { multiplierPlace, collectionPoint } = placement;
    // The multiplier appears with the explosion of its own round: for place 1 that is 800 + 2 ×
    // 1666.67 = 4133.33 ms.
    return createOmbrelFirecrackerCritical({
      parent: stage.root,
      config: packRow(dragonData(), 'DragonBones', TIMES_BLAST) as unknown as PymDisplayRecord | undefined,
      appearanceAt: FIRST_JUMP + (multiplierPlace + 1) * HOP,
      from: places[multiplierPlace]!,
      spinAt: SPIN_AT,
      multiple,
      collection: stage.owner.shown(collectionPoint),
      cannon: stage.cannon,
      total,
      isSelf: stage.own,
      sound: (id) => stage.sound(id),
      shake: (at) => stage.shake(SHAKE_EFFECT, `critical:${at}`, at),
    });
  }

  tick(ms: number): void {
    this.timeline.run(ms);
    this.jump(ms);
    this.critical?.tick(ms);
    this.coins.tick(ms, this.critical?.collectAt ?? SPIN_AT, this.coinsTo);
  }

  /**
   * At 1300 ms the round is 0 and the share 0.5, so the jumper is halfway and 90 above the line.
   * Before the first jump the round is -1 and after the last it is 3: neither has a place, and
   * nothing moves.
   */
  private jump(ms: number): void {
    const round = Math.floor((ms - FIRST_JUMP) / HOP);
    const to = this.places[round];
    const share = (ms - FIRST_JUMP - round * HOP) / JUMP_MS;
    if (!to || share >= 1) return;
    const { x, y } = between(this.places[round - 1] ?? this.stage.origin, to, share);
    this.jumper.node.at(x, y - Math.sin(share * Math.PI) * ARC);
  }

  /**
   * The figures belong to the stage, which disposes of them itself.
   */
  dispose(): void {
    this.critical?.dispose();
    this.coins.dispose();
  }
}

function middleOf(group: readonly Point[]): Point | undefined {
  // An average over no fish would be NaN; the caller puts the origin in its place.
  if (group.length === 0) return undefined;
  const sum = group.reduce((all, { x, y }) => ({ x: all.x + x, y: all.y + y }), { x: 0, y: 0 });
  return { x: sum.x / group.length, y: sum.y / group.length };
}
