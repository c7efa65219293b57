/*
 * Stands in for the hosted games' fish and their manager in tests. Fish go into one of two maps by
 * their option, and each map has its own getter and its own removal. What the game does to a fish
 * is written to its fate as text, in order, for tests to compare.
 */
import type { FishManager, FishOption, FishScript, TimerManager } from '../../hosted/game';
import { fakeNode } from './fake-node';

export class FakeFish implements FishScript {
  readonly fishID: number;
  readonly type: number;
  readonly node = fakeNode();
  level: number;
  isTouchable = true;
  /** What was done to it. */
  readonly fate: string[] = [];

  constructor(readonly option: FishOption) {
    this.fishID = option.fishID;
    this.type = option.fishType;
    this.level = option.level;
  }

  closeFishCollider() {
    this.isTouchable = false;
  }
  setUnAttack() {
    this.isTouchable = false;
  }
  setFishDead() {
    this.fate.push('dead');
  }
  playExplode() {
    this.fate.push('exploded');
  }
  resetFish() {
    // Writes down the level as it is at this moment, so a test can tell whether it was set before
    // the reset or after.
    this.fate.push(`reset at ${this.level}`);
  }
  setLevelUp(stage: number, _previous: number, next: number) {
    this.fate.push(`grown to ${stage} for ${next}`);
  }
}

/** Keeps fish of formations in a list of their own, as the hosted games do. */
export class FakeFishManager implements FishManager {
  readonly swimming = new Map<number, FakeFish>();
  readonly inFormation = new Map<number, FakeFish>();
  targetObjScript?: FishScript;

  constructor(private readonly timer: TimerManager) {}

  addFish(option: FishOption): FakeFish {
    const fish = new FakeFish(option);
    // An option with disableSpeed puts the fish in the formation map, where getFishScriptByID
    // won't find it. A second fish with the same id in the same map replaces the first.
    (option.disableSpeed ? this.inFormation : this.swimming).set(fish.fishID, fish);
    return fish;
  }
  removeFish(id: number) {
    this.swimming.delete(id);
  }
  removeFishComingFish(id: number) {
    this.inFormation.delete(id);
  }
  removeTotalFishs() {
    this.swimming.clear();
    this.inFormation.clear();
  }
  getFishScriptByID(id: number) {
    return this.swimming.get(id);
  }
  getFishComingFishScriptByID(id: number) {
    return this.inFormation.get(id);
  }
  setFishLockIcon(fish: FishScript | undefined) {
    this.targetObjScript = fish;
  }
  /** The title that comes before a formation. */
  playFishComingWave(done: () => void): void {
    // The title ends when the timer given to the constructor calls back, so whoever holds that
    // timer decides when the formation comes.
    this.timer.setTimeout(done, 3);
  }
  /** Fish that spin or explode are taken away later on. */
  hitFish(...parameters: unknown[]): void {
    void parameters;
  }
}
