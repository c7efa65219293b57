import type { SceneNode } from '../../../../../engine/index';
import { RecentMap } from '../../../../src/projection/recent';
import type { Award } from '../../../battle-base/award';
import type { BattlePart } from '../../../battle-base/part';
import { dragonData } from '../../art';
import { Shows } from '../../staging/Shows';
import { nextMedalSlot, type MedalSlot } from '../medals/medal-place';
import { Cinematic } from './Cinematic';
import { cinematicPlan, dragonMedalPlan } from './cinematic-plans';
import { CinematicStage } from './CinematicStage';
import { DragonMedalShow, PassMedal } from './DragonMedalShow';

const MOST = 64;
const REMEMBERED = 1024;

export interface CinematicRoom {
  /** Something covers the won amounts. */
  rewardObscured(): boolean;
  /** Another presentation has the stage: a new critical shows its medal only, and the player's own wait for its end. */
  obscured(): boolean;
}

type Job = Cinematic | PassMedal | DragonMedalShow;

/** The celebrations of 7004's full-screen dragons. Only one movie plays at a time. */
export class TorvaneCinematics implements BattlePart {
  private readonly seen = new RecentMap<string, true>(REMEMBERED);
  private readonly counts = {
    movies: 0,
    firstMedals: 0,
    secondMedals: 0,
    passes: 0,
    duplicates: 0,
    rejected: 0,
    frameSounds: 0,
    overflow: 0,
    missingParts: 0,
  };
  private readonly jobs = new Shows<Job>(
    MOST,
    () => void (this.counts.missingParts += 1),
    // A plain medal knows itself when to wait.
    ({ kind, stage }) => kind !== 'normal' && stage.award.own && this.room.obscured(),
  );

  constructor(
    private readonly layer: SceneNode,
    private readonly room: CinematicRoom,
  ) {}

  /** The player's own movie is on. */
  get blocking(): boolean {
    return this.main?.stage.award.own === true;
  }

  /** The player's own movie hides the won amounts. */
  get obscuring(): boolean {
    return this.blocking;
  }

  get presenting(): boolean {
    return [...this.jobs].some(({ kind }) => kind !== 'normal');
  }

  /** The movie multiplies what the player has won. */
  get unseen(): number {
    const { stage } = this.main ?? {};
    return stage?.award.own ? stage.award.capture.reward : 0;
  }

  /** True when it shows the award, or has shown it already. */
  play(award: Award): boolean {
    const { awardKey, capture, now } = award;
    const key = capture.survives ? `${awardKey}:${capture.fishId}` : capture.fishId;
    if (this.seen.has(key)) {
      this.counts.duplicates += 1;
      return true;
    }
    const job = this.make(award, key);
    if (!job) {
      this.counts.rejected += 1;
      return false;
    }
    this.seen.set(key, true);
    this.counts.overflow += this.jobs.makeRoom((old) => old !== this.main);
    this.jobs.add(job);
    if (job.kind === 'pass') this.counts.passes += 1;
    if (job.kind === 'cinematic' && job.plays) this.counts.movies += 1;
    this.tick(now);
    return true;
  }

  tick(now: number): void {
    this.jobs.tick(now);
  }

  clear(): void {
    this.jobs.clear();
    this.seen.clear();
  }

  evidence() {
    return { ...this.counts, active: this.jobs.size };
  }

  /** The one whose movie plays. */
  private get main(): Cinematic | undefined {
    return [...this.jobs].find((job): job is Cinematic => job.kind === 'cinematic' && job.plays);
  }

  private make(award: Award, key: string): Job | undefined {
    const tables = dragonData();
    const critical = award.capture.payout.critical ? cinematicPlan(tables, award) : undefined;
    const normal = award.capture.payout.critical ? undefined : dragonMedalPlan(tables, award);
    if (!critical && !normal) return undefined;
    const stage = new CinematicStage(this.layer, award, key, this.counts);
    try {
      if (normal) {
        const freeSlot = (job: DragonMedalShow) => this.freeSlot(job);
        return new DragonMedalShow(stage, normal, { rewardObscured: this.room.rewardObscured, freeSlot });
      }
      const passes = this.main || this.room.obscured();
      return passes ? new PassMedal(stage, critical!.pass) : new Cinematic(stage, critical!);
    } catch {
      stage.dispose();
      return undefined;
    }
  }

  private freeSlot({ stage }: DragonMedalShow): MedalSlot {
    const { x, y } = stage.award.shownSeatPoint;
    const taken = [...this.jobs].flatMap((job) => {
      if (job.kind !== 'normal' || job.slot === undefined) return [];
      const seat = job.stage.award.shownSeatPoint;
      return seat.x === x && seat.y === y ? [job.slot] : [];
    });
    return nextMedalSlot(taken);
  }
}
