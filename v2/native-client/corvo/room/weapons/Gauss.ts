import type { GaussNews, GaussRow } from '../../../../src/mirror-corvo/messages';
import { MIRROR_CORVO_GAUSS_SYMBOL } from '../../../../src/mirror-corvo/source';
import { GAUSS_CONTRACT, type CorvoGaussNews, type CorvoWager } from '../../../../src/mirror-corvo/room-state';
import { clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import { CorvoModelProjection } from '../../model/CorvoModelProjection';
import type { CorvoPond } from '../CorvoPond';
import { GAUSS_FORT, type Seats } from '../seats/Seats';
import type { Show } from '../stage/Shows';
import { bow } from '../stage/motion';
import type { WeaponMedals } from './WeaponMedals';

const FLIGHT_SECONDS = 0.85;
const AMOUNT = /^(?:0|[1-9]\d{0,18})$/;
const UPRIGHT = { right: { x: 1, y: 0, z: 0 }, up: { x: 0, y: 1, z: 0 }, forward: { x: 0, y: 0, z: 1 } };

export interface WeaponRules {
  /** The seat bets what the weapon was won with. */
  bind(seat: number, wager: CorvoWager): void;
  /** The own player's fire stops. */
  stop(): void;
  /** The cannon of the seat's own bet comes back. */
  restoreFort(seat: number): void;
}

/** The gauss cannon: free shots, won with a fish. */
export class Gauss {
  private readonly flights = new Map<number, Show>();
  /** What these grants brought before is unknown: their wins are told one by one. */
  private readonly uncounted = new Map<number, string>();

  constructor(
    private readonly pond: CorvoPond,
    private readonly seats: Seats,
    private readonly medals: WeaponMedals,
    private readonly rules: WeaponRules,
  ) {}

  /** It is on its way to the cannon, or its sum is told: nothing can be fired meanwhile. */
  get isChanging(): boolean {
    const { ownSeat } = this.pond;
    return this.flights.has(ownSeat) || this.medals.isFinishing(ownSeat);
  }

  isUncounted(seat: number, { grantId }: Pick<CorvoGaussNews, 'grantId'>): boolean {
    return this.uncounted.get(seat) === grantId;
  }

  /** Shows a grant, or a refill of one, whose news never came. `forget` is told of the wins that its medal holds already. */
  restore(row: GaussRow, forget: (news: CorvoGaussNews) => void): void {
    const { location: seat, contract, grantId } = row;
    const owner = this.pond.facts.player(seat);
    if (!owner || !this.seats.all.has(seat) || contract !== GAUSS_CONTRACT || !grantId) return;
    this.rules.bind(seat, row);
    this.seats.setFort(seat, GAUSS_FORT);
    if (this.medals.counts(seat, grantId)) return;
    const events = (this.pond.facts.state?.events ?? []).filter(
      ({ kind, sessionId, gauss }) => kind === 'impact' && sessionId === owner.sessionId && gauss?.grantId === grantId,
    );
    const first = events.find(
      ({ captured, gauss }) => captured && gauss?.phase === 'grant' && gauss.triggerCount === 0,
    );
    const amount = earned(first?.reward, row);
    if (amount === undefined) {
      this.uncounted.set(seat, grantId);
      return;
    }
    for (const { gauss } of events) if (gauss && gauss.phase !== 'finish') forget({ ...gauss, contract });
    this.medals.credit(seat, grantId, amount);
    this.medals.show(seat, true);
  }

  /** `from`: where the fish was, if that is known. */
  grant(seat: number, news: GaussNews, from: Point | undefined): void {
    const { pond, seats } = this;
    const player = seats.all.get(seat);
    if (!player) return;
    this.cancelFlight(seat);
    if (pond.isOwn(seat)) this.rules.stop();
    this.rules.bind(seat, news);
    if (pond.isOwn(seat) && isFirstOfThirty(news)) {
      pond.effect('gaussBanner', {
        at: { x: 805, y: 170 },
        clip: 'message_203',
        scale: 0.82,
        layer: pond.layers.notices,
      });
    }
    pond.sounds.play(player.type === GAUSS_FORT ? 34 : 27);
    const model = pond.art.models.get(MIRROR_CORVO_GAUSS_SYMBOL.id);
    if (!from || !model) return this.arm(seat);

    const visual = new CorvoModelProjection(model);
    const { scale } = pond.art.symbols.get(MIRROR_CORVO_GAUSS_SYMBOL.id)!;
    const to = seats.spotOf(seat);
    pond.layers.effects.add(visual.node);
    const flight = pond.shows.add(visual.node, {
      seconds: FLIGHT_SECONDS,
      draw: (age) => {
        const t = clamped((age - 0.15) / 0.6);
        const { x, y } = bow(from, to, t);
        const size = age < 0.15 ? 1 + age / 0.15 : 2 - 0.5 * t;
        visual.draw({ position: { x, y: 540 - y, z: 0 }, ...UPRIGHT }, { scale: scale * size, seconds: age });
      },
      ended: () => this.arm(seat),
    });
    this.flights.set(seat, flight);
  }

  /** The cannon changes. */
  private arm(seat: number): void {
    const { pond, seats } = this;
    this.flights.delete(seat);
    const player = seats.all.get(seat);
    if (!player) return;
    if (player.type !== GAUSS_FORT) {
      const change = pond.effect('gaussFortChange', { at: seats.spotOf(seat), clip: 'idle', seconds: 0.7 });
      if (!pond.view.isBottom(seat)) change.node.scaleY = -1;
    }
    seats.setFort(seat, GAUSS_FORT);
    seats.turn(seat, 0);
    this.medals.show(seat);
  }

  /** A win of the grant. False where it has to be told by itself. */
  credit(seat: number, news: GaussNews, units: number): boolean {
    if (news.phase === 'grant' && news.triggerCount === 0 && units > 0) this.uncounted.delete(seat);
    if (this.isUncounted(seat, news)) return false;
    this.medals.credit(seat, news.grantId, units);
    if (news.phase !== 'grant' && !this.flights.has(seat)) this.medals.show(seat);
    return true;
  }

  finish(seat: number, { grantId }: GaussNews): void {
    if (this.pond.isOwn(seat)) this.rules.stop();
    this.cancelFlight(seat);
    this.medals.finish(seat, grantId, () => this.rules.restoreFort(seat));
  }

  forget(seat: number): void {
    this.cancelFlight(seat);
    this.uncounted.delete(seat);
  }

  private cancelFlight(seat: number): void {
    this.flights.get(seat)?.cancel();
    this.flights.delete(seat);
  }
}

const isFirstOfThirty = ({ extraBetMode, baseFreeCount, addedFreeCount, triggerCount }: GaussNews): boolean =>
  extraBetMode === 1 && baseFreeCount === 30 && addedFreeCount === 30 && triggerCount === 0;

/** What a grant has brought so far: the fish that it came with, and what is gone of its budget. */
function earned(first: string | undefined, { totalBudget, budgetRemaining }: GaussRow): number | undefined {
  if (![first, totalBudget, budgetRemaining].every((amount) => AMOUNT.test(amount ?? ''))) return undefined;
  const spent = BigInt(totalBudget) - BigInt(budgetRemaining);
  const amount = Number(BigInt(first!) + spent);
  return spent >= 0n && Number.isSafeInteger(amount) ? amount : undefined;
}
