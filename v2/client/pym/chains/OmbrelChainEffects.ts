import type { SceneNode } from '../../../../engine/index';
import { RecentMap } from '../../../src/projection/recent';
import type { Point } from '../../../src/records/geometry';
import type { PymCapture } from '../../../src/records/pym-capture';
import type { ShakeCue } from '../scene/shake/PymBackgroundShake';
import type { ChainCounts, ChainScene } from './chain-scene';
import { ChainStage, type ChainOwner } from './ChainStage';
import { FirecrackerChain } from './FirecrackerChain';
import { ombrelChainPlans, type OmbrelChainPlan } from './ombrelChainPlans';
import { SwimmerChain } from './SwimmerChain';

const REMEMBERED = 1024;
const MOST_WAITING = 64;

interface Waiting {
  readonly plan: OmbrelChainPlan;
  readonly owner: ChainOwner;
}

interface Live extends Waiting {
  readonly stage: ChainStage;
  readonly scene: ChainScene;
  readonly at: number;
}

/**
 * The chains of 7003, one at a time: a caught firecracker, lightning fish or bubble fish takes other fish with it. All of
 * it is won already; this only shows it.
 */
export class OmbrelChainEffects {
  private readonly seen = new RecentMap<string, true>(REMEMBERED);
  private waiting: Waiting[] = [];
  private live: Live | undefined;
  private readonly counts: ChainCounts = {
    shown: 0,
    queued: 0,
    overflow: 0,
    targets: 0,
    liveTargets: 0,
    total: 0,
    explosions: 0,
    criticals: 0,
    criticalUnsupported: 0,
    kinds: { 105: 0, 106: 0, 107: 0 },
  };

  constructor(
    private readonly parent: SceneNode,
    /** Something lies over the battle: the next chain waits for it. */
    private readonly obscured: () => boolean = () => false,
    private readonly shake: ShakeCue = () => {},
  ) {}

  /** Queues the chains of one impact. `seat` is the shooter's cannon in the world, `muzzle` where his shots leave it. */
  play(
    captures: readonly PymCapture[],
    seat: Point,
    isSelf = true,
    worldToLayer: (point: Point) => Point = (point) => point,
    muzzle: () => Point = () => seat,
  ): void {
    const owner: ChainOwner = { own: isSelf, cannon: { ...seat }, shown: worldToLayer, muzzle };
    for (const plan of ombrelChainPlans(captures)) {
      const id = plan.eventId ?? `legacy:${plan.source.fishId}`;
      if (this.seen.has(id)) continue;
      this.seen.set(id, true);
      this.waiting.push({ plan, owner });
      if (this.waiting.length <= MOST_WAITING) continue;
      this.counts.overflow += 1;
      // The latest of another player goes; without one the latest of all.
      const least = this.waiting.findLastIndex((each) => !each.owner.own);
      this.waiting.splice(least, 1);
    }
  }

  tick(now: number): void {
    const next = this.live || this.obscured() ? undefined : this.takeNext();
    if (next) this.live = this.start(next, now);
    const { live } = this;
    if (!live) return;
    const { stage, scene, at } = live;
    const ms = Math.max(0, now - at);
    try {
      scene.tick(ms);
      stage.tick(ms, scene.end);
    } finally {
      // A scene that fails in every frame ends in time too, and lets the next one play.
      if (ms >= scene.end) this.end();
    }
  }

  /** The player's own chains go first: behind all others he would see them minutes after he has won them. */
  private takeNext(): Waiting | undefined {
    const own = this.waiting.findIndex(({ owner }) => owner.own);
    return this.waiting.splice(Math.max(0, own), 1)[0];
  }

  private start({ plan, owner }: Waiting, now: number): Live {
    const stage = new ChainStage(this.parent, shownPlan(plan, owner.shown), owner, this.shake, now);
    try {
      stage.copyTargets();
      const { kind, targets, total } = plan;
      const { counts } = this;
      counts.shown += 1;
      counts.targets += stage.copies.list.length;
      counts.liveTargets += targets.filter(({ worldFishId }) => worldFishId).length;
      counts.total += total;
      counts.kinds[kind]! += 1;
      const scene = kind === 105 ? new FirecrackerChain(stage, counts) : new SwimmerChain(stage, kind, counts);
      return { plan, owner, stage, scene, at: now };
    } catch (error) {
      stage.dispose();
      throw error;
    }
  }

  private end(): void {
    const { live } = this;
    this.live = undefined;
    live?.scene.dispose?.();
    live?.stage.dispose();
  }

  clear(): void {
    this.end();
    this.waiting = [];
    this.seen.clear();
  }

  evidence(): ChainCounts {
    return { ...this.counts, queued: this.waiting.length };
  }
}

function shownPlan(plan: OmbrelChainPlan, shown: (point: Point) => Point): OmbrelChainPlan {
  const place = <Placed extends Point>(each: Placed): Placed => ({ ...each, ...shown(each) });
  const groups = plan.groups?.map((group) => group.map(place));
  return { ...plan, source: place(plan.source), targets: groups?.flat() ?? plan.targets.map(place), groups };
}
