/*
 * Shows strikes whose hits appear once an explosion is over. It picks the fish to show, notes the
 * strike for coins and welfare, reserves its envelopes and hands the rest to the lifecycle. The
 * lifecycle then calls back to ensure the fish, to run the payout and to release them. The
 * strike's id ties the coin trace, the welfare trace and the envelopes together.
 */
import { fail, requireValue } from '../../../../src/primitives';
import type { FishScript } from '../../hosted/game';
import { reserveWdEnvelopeDisplays, type EnvelopeRunner } from '../../syncs/red-envelope/displays';
import { caughtEnvelopes, ENVELOPE_COST, plansEnvelopes } from '../features/envelopes';
import { makeUntouchable } from '../fish/death-ownership';
import type { FishBook } from '../fish/FishBook';
import { removeFish, scriptOf } from '../fish/hosted-lists';
import type { SpecialTargets } from '../fish/SpecialTargets';
import { showEvidence } from '../room/diagnostics';
import type { HostedRoom } from '../room/HostedRoom';
import { OnDemand } from '../room/OnDemand';
import type { HitRow, RangePayload } from '../TolmoRenderer';
import { installTolmoRangeImpactLifecycle, type RangeLifecycle } from './range-lifecycle';
import { RangeCoins } from './RangeCoins';
import type { Welfare } from './welfare';

/** The strikes of 38002: the game lets something explode, and only then shows what was hit. */
export class RangeImpacts {
  /** What the red envelopes hold that a strike has caught. They open when it is over. */
  private readonly envelopes = new Map<number, EnvelopeRunner>();
  private readonly coins: OnDemand<RangeCoins>;
  private readonly lifecycle: OnDemand<RangeLifecycle<HitRow>>;

  constructor(
    private readonly room: HostedRoom,
    private readonly book: FishBook,
    private readonly targets: SpecialTargets,
    private readonly welfare: Welfare,
    private readonly prepare: () => void,
    private readonly explode: (payload: RangePayload) => void,
  ) {
    // Both are made at first use, so a room without strikes keeps its coin handler and main
    // unwrapped.
    this.coins = new OnDemand(room.undos, () => new RangeCoins(room, welfare));
    this.lifecycle = new OnDemand(room.undos, () => this.install());
  }

  /** Whether the fish is needed until an explosion is over. */
  protects(localId: number): boolean {
    // Asks without making the lifecycle: before the first strike no fish is protected.
    return this.lifecycle.ifMade?.protects(localId) ?? false;
  }

  show(payload: RangePayload, hits: readonly HitRow[]): void {
    const { room } = this;
    const { id, s: seat, wt: weaponLevel, w: total, bp: basePoint } = payload;
    requireValue(room.isRange(weaponLevel) && weaponLevel <= 8, 'VOSK_RANGE_WEAPON');
    // Reserving envelopes again would take away those that are being shown.
    if (this.lifecycle.ifMade?.knows(id)) return;
    // Comes after the check for a known id, so a repeated strike has no effect at all.
    this.prepare();
    const carriers = hits.filter((hit) => this.isShown(hit));
    const coins = this.coins.get();
    const lifecycle = this.lifecycle.get();
    // The traces and envelopes must be in place before the lifecycle begins, since its callbacks
    // look them up by id.
    coins.trace(payload, carriers);
    this.welfare.trace({ id, seat, hits, total, basePoint });
    this.reserveEnvelopes(payload, hits);
    const told = { ...payload, hs: rowsOf(payload, carriers) };
    // The explosion gets the filtered rows, so it names no fish that is not a carrier.
    lifecycle.begin(id, carriers, () => this.explode(told));
  }

  private reserveEnvelopes({ id, s: seat, wt }: RangePayload, hits: readonly HitRow[]): void {
    const { room } = this;
    if (!plansEnvelopes(room, seat)) return;
    // A strike has one weapon, so the cost is the same for every envelope it caught.
    const cost = room.costOf(wt, ENVELOPE_COST);
    const plans = caughtEnvelopes(hits, () => cost);
    if (plans.length > 0) this.envelopes.set(id, reserveWdEnvelopeDisplays(room.main.redEnvelopeUI, plans));
  }

  /** Fish that have left and come to no harm are left out. */
  private isShown({ localId, captured, reward, source }: HitRow): boolean {
    // A hit with a source is kept even when its fish is gone. Not captured, reward 0, no source
    // and no script is what drops a row.
    return captured || reward > 0 || Boolean(source ?? scriptOf(this.room.fishManager, localId));
  }

  private install(): RangeLifecycle<HitRow> {
    const { room, envelopes } = this;
    const coins = this.coins.get();
    const lifecycle = installTolmoRangeImpactLifecycle<HitRow>(room.main, {
      ensure: (hits) => hits.forEach((hit) => this.ensure(hit)),
      release: (hits) => hits.forEach((hit) => this.release(hit)),
      observe(phase, id) {
        // Coins count for this strike from its callback until its finish.
        if (phase === 'callback') coins.begin(id);
        if (phase !== 'finish') return;
        coins.end(id);
        // The runner is kept until the finish, so the callback can still find it.
        envelopes.delete(id);
      },
      aroundCallback(id, invoke) {
        const run = envelopes.get(id);
        // The runner encloses the callback, so the envelopes the game opens in it can take their
        // reserved contents.
        return run ? run(invoke) : invoke();
      },
    });
    showEvidence(room, '__voskRangeDiagnostics', () => {
      const { originalCoinCalls, rangeCoinCalls, recent } = coins;
      // The list is copied, so a reader holds a snapshot that later coins don't change.
      return { ...lifecycle.evidence(), originalCoinCalls, rangeCoinCalls, recent: structuredClone(recent) };
    });
    return lifecycle;
  }

  private ensure({ localId, fish, captured }: HitRow): void {
    const script = scriptOf(this.room.fishManager, localId) ?? this.restore(localId, fish);
    // A live fish that is merely hurt can still be hit by other shots; one that is dying or has
    // left cannot.
    if (captured || !this.book.isLive(localId)) makeUntouchable(script);
    if (!captured) return;
    // A captured fish is marked dead and stopped now, so that it waits in its place for the
    // explosion.
    script.setFishDead?.();
    script.setFreezeStopMove?.();
  }

  private restore(localId: number, told: HitRow['fish']): FishScript {
    // What came with the hit goes before what the book remembers; with neither, the strike can't
    // be shown.
    const fish = told ?? this.book.recipe(localId)?.fish ?? fail('VOSK_IMPACT_FISH_RECIPE_REQUIRED');
    this.targets.restore([{ localId, fish }]);
    const script = scriptOf(this.room.fishManager, localId);
    return script?.fishID === localId ? script : fail('VOSK_IMPACT_FISH_RESTORE');
  }

  private release({ localId, captured }: HitRow): void {
    // A captured fish is left to its death. One that a strike still needs, or that the authority
    // still has, must stay too.
    if (captured || this.protects(localId) || this.book.isLive(localId)) return;
    removeFish(this.room.fishManager, localId);
  }
}

/** Each row says what its fish paid, for those that die at once. */
function rowsOf({ hs }: RangePayload, carriers: readonly HitRow[]): RangePayload['hs'] {
  // With rows for fish 5 and 6 and a carrier 5 that paid 200, the result is the row of 5 alone,
  // with voskImmediateReward 200.
  const rewards = new Map(carriers.map(({ localId, reward }) => [localId, reward]));
  return hs.filter(({ id }) => rewards.has(id)).map((row) => ({ ...row, voskImmediateReward: rewards.get(row.id) }));
}
