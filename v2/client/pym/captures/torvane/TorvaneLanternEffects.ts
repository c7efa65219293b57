/*
 * Turns lantern awards into running shows. play takes an award whose bubbles add up to its reward,
 * recognises repeats by event id, works out the resting places and hands a purple or an ordinary
 * lantern to the shared list of jobs. tick passes the time on to that list, and clear ends the
 * shows, stops their sounds and forgets the events seen. The counters are shared with the
 * lanterns, which add to them as they play.
 */
import type { SceneNode } from '../../../../../engine/index';
import { RecentMap } from '../../../../src/projection/recent';
import type { Award } from '../../../battle-base/award';
import type { BattlePart } from '../../../battle-base/part';
import { dragonData } from '../../art';
import { HeldSounds } from '../../staging/HeldSounds';
import { Shows } from '../../staging/Shows';
import { nextMedalSlot, type MedalSlot } from '../medals/medal-place';
import { bubblePlans, lanternContract } from './lantern-contract';
import { lanternPoints } from './lantern-points';
import { lanternRow } from './lantern-row';
import { LanternStage } from './LanternStage';
import { OrdinaryLantern } from './OrdinaryLantern';
import { PurpleLantern } from './PurpleLantern';

const MOST = 8;
const REMEMBERED = 1024;
const MOST_SOUNDS = 64;
/** Strength of other players' lanterns. */
const OTHERS = { purple: 0.7, ordinary: 0.5 } as const;

/** The lantern fish of 7004: its reward comes as bubbles that add up before the player's eyes. */
export class TorvaneLanternEffects implements BattlePart {
  private readonly seen = new RecentMap<string, true>(REMEMBERED);
  private readonly sounds = new HeldSounds(MOST_SOUNDS);
  /**
   * The callbacks read counts and covered when they are called, not here. That matters because
   * counts is set up further down and is still undefined at this point.
   */
  private readonly jobs = new Shows<OrdinaryLantern | PurpleLantern>(
    MOST,
    () => void (this.counts.resourceFailures += 1),
    ({ stage }) => stage.award.own && this.covered(),
  );
  private readonly counts = {
    normal: 0,
    normalMedals: 0,
    purple: 0,
    bubbles: 0,
    upgrades: 0,
    collected: 0,
    duplicates: 0,
    invalid: 0,
    resourceFailures: 0,
  };

  constructor(
    /** As the player sees it. */
    private readonly layer: SceneNode,
    /** Something lies over the sea: the player's own lanterns wait. */
    private readonly covered: () => boolean = () => false,
  ) {}

  /** True when it shows the lantern, or has shown it already. */
  play(award: Award): boolean {
    const { counts } = this;
    const contract = lanternContract(award.capture);
    if (!contract) {
      counts.invalid += 1;
      return false;
    }
    // Present for certain: lanternContract found the lantern inside this same result.
    const { eventId } = award.capture.payout.sourceSpecialResult!;
    if (this.seen.has(eventId)) {
      counts.duplicates += 1;
      return true;
    }
    this.seen.set(eventId, true);
    this.jobs.makeRoom();
    const tables = dragonData();
    const config = lanternRow(tables);
    if (!config) return false;
    const layoutOf = (id: number) =>
      tables.BigLanternUpgradePoints?.find((row) => row.id === id)?.points as readonly number[] | undefined;
    // One place for each bubble, in the order of bubblePlans, which is how PurpleLantern looks
    // them up.
    const places = lanternPoints(config, layoutOf, contract, eventId);
    const purple = contract.flagPurple;
    const stage = new LanternStage(this.layer, award, config, this.sounds, purple ? OTHERS.purple : OTHERS.ordinary);
    try {
      this.jobs.add(
        purple
          ? new PurpleLantern(stage, contract, places, counts)
          : new OrdinaryLantern(stage, bubblePlans(contract), places, (job) => this.freeSlot(job), counts),
      );
    } catch (error) {
      // A lantern whose constructor throws has not reached the jobs, so its stage has to be
      // disposed of here before the error goes on.
      stage.dispose();
      throw error;
    }
    counts[purple ? 'purple' : 'normal'] += 1;
    // Puts the first picture in place at the award's own time instead of leaving it to the next
    // frame.
    this.tick(award.now);
    return true;
  }

  tick(now: number): void {
    this.jobs.tick(now);
  }

  clear(): void {
    this.jobs.clear();
    this.sounds.stop();
    // After this, an event that was shown before can be played again.
    this.seen.clear();
  }

  evidence() {
    return { ...this.counts };
  }

  private freeSlot({ stage }: OrdinaryLantern): MedalSlot {
    const { x, y } = stage.seat;
    const taken = [...this.jobs].flatMap((job) => {
      // Purple lanterns, and ordinary ones that have no slot yet, take up no place.
      if (!(job instanceof OrdinaryLantern) || job.medalSlot === undefined) return [];
      const { seat } = job.stage;
      // Seats are compared by coordinates, so medals of another seat don't push this one aside.
      return seat.x === x && seat.y === y ? [job.medalSlot] : [];
    });
    return nextMedalSlot(taken);
  }
}
