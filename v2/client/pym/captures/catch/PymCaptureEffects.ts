/*
 * Turns an award into a dying body and a burst of coins, and counts what couldn't be shown. `play`
 * takes an award once, ends the body unless the fish survives, then plans the coins and either
 * springs them or holds them until the view is free. Deaths, coins and critical scores share one
 * `CatchStage` and move on with `tick`. `remember` has to see a fish before it goes, so that a
 * late capture can still find its place.
 */
import { dragonSymbol } from '../../../../src/numeric/source-packs';
import { RecentMap } from '../../../../src/projection/recent';
import { originalCoinPlans } from '../../../../src/pym/capture/coin-plans';
import { packRow } from '../../../../src/pym/capture/dispatch';
import { ROLLING_BOSSES } from '../../../../src/pym/capture/rolling-bosses';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { Award } from '../../../battle-base/award';
import type { BattleFish } from '../../../battle-base/fish';
import type { BattlePart } from '../../../battle-base/part';
import { pymGame } from '../../games';
import { CatchStage, type CatchLayers, type CatchPort } from './CatchStage';
import { CriticalScores } from './CriticalScores';
import { FishDeaths } from './FishDeaths';
import { FlyingCoins } from './FlyingCoins';

const REMEMBERED = 2048;

/** The end of a caught fish: its body dies, and its coins fly into the winner's purse. It decides nothing about money. */
export class PymCaptureEffects implements BattlePart {
  private readonly stage: CatchStage;
  private readonly deaths: FishDeaths;
  private readonly coins: FlyingCoins;
  private readonly criticals: CriticalScores;
  private readonly seen = new RecentMap<string, true>(REMEMBERED);

  constructor(layers: CatchLayers, port?: Partial<CatchPort>) {
    const stage = new CatchStage(layers, port);
    this.stage = stage;
    this.deaths = new FishDeaths(stage);
    this.coins = new FlyingCoins(stage);
    this.criticals = new CriticalScores(stage);
  }

  get active() {
    const { dying, poses } = this.deaths;
    return { deaths: dying.size, ...this.coins.active, remembered: poses.size };
  }

  /** Answers when the last coin arrives, in milliseconds from now; 0 where none springs at once. */
  play(award: Award): number {
    const { capture, pack, type, own, now, operationId, seatPoint, waitForView } = award;
    const { stage } = this;
    const key = `${operationId}:${capture.fishId}`;
    if (this.seen.has(key)) {
      stage.counts.duplicates += 1;
      return 0;
    }
    // Noted before anything is drawn or planned, so an award that ends early for want of coin
    // plans still counts as a duplicate the next time.
    this.seen.set(key, true);
    if (!capture.survives) this.endBody(award);

    const plans = stage.resource(() => originalCoinPlans(pack, stage.port.data(), capture, type)) ?? [];
    if (plans.length === 0) {
      if (capture.reward > 0) stage.counts.missingCoinPlans += 1;
      return 0;
    }
    // The seat point is copied, so the burst doesn't follow later changes to the award's own
    // point.
    const coins = { key, pack, capture, seat: { ...seatPoint }, own, plans };
    if (waitForView) {
      this.coins.hold(coins, now);
      return 0;
    }
    const last = this.coins.spring(coins, now);
    // `advance` and not `tick`: the new coins are brought up to `now` at once, while held bursts
    // go on waiting for the next tick.
    this.coins.advance(now);
    return last;
  }

  playOriginalCriticalScore(award: Award): number | undefined {
    return this.criticals.show(award);
  }

  playDragonDeath(award: Award): boolean {
    return ROLLING_BOSSES.has(award.capture.species) && this.beginDeath(award);
  }

  /** The fish dies on the spot, where the pack lets its kind do so. */
  playDeath(award: Award): boolean {
    // Two conditions must hold: the pack allows deaths and the symbol's `dieType` is 1; and either
    // the pack has deaths for all, or `fadeoutTime` is above 0. A missing `Symbol` row gives NaN,
    // which isn't above 0 and so counts as no fade.
    const { deaths } = pymGame(award.pack).fish;
    const tables = this.stage.port.data();
    const symbol = speciesSymbol(award.capture.species);
    const dies = deaths !== 'none' && packRow(tables, 'SymbolStrategy', symbol)?.dieType === 1;
    const fades = deaths === 'all' || Number(packRow(tables, 'Symbol', symbol)?.fadeoutTime) > 0;
    return dies && fades && this.beginDeath(award);
  }

  remember(fish: BattleFish, now: number): void {
    this.deaths.poses.remember(fish, now);
  }

  tick(now: number): void {
    this.deaths.tick(now);
    this.coins.tick(now);
    this.criticals.playing.tick(now);
  }

  /**
   * Forgets the keys of played awards as well, so an award shown before can be played again
   * afterwards.
   */
  clear(): void {
    this.deaths.clear();
    this.coins.clear();
    this.criticals.playing.clear();
    this.stage.silence();
    this.seen.clear();
  }

  evidence() {
    return { ...this.stage.counts, deathLabelIssues: this.deaths.labelIssues, active: this.active };
  }

  private endBody(award: Award): void {
    // Weapon fish turn into their weapon: they leave no body.
    const { weapons } = pymGame(award.pack).fish;
    if (weapons && dragonSymbol(award.capture.species)?.kind === 'weapon') this.deaths.skip(award);
    else this.deaths.begin(award);
  }

  /**
   * Makes no exception for weapon fish, unlike `endBody`. A survivor keeps its body, and the
   * caller gets false.
   */
  private beginDeath(award: Award): boolean {
    if (award.capture.survives) return false;
    this.deaths.begin(award);
    return true;
  }
}
