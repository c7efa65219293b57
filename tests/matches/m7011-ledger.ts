import { PAID_CANNONS } from '../../v2/src/mirror7011/weapons';
import type { Mirror7011BattleEvent, Mirror7011BattleSnapshot } from '../../v2/src/mirror7011/records';
import { START_UNITS } from './match';

/** The treasure bowls' games: they pay when they open, and no event tells of it. */
const FIRST_BOWL_SYMBOL = 300;

/** Adds up what presentations are told of every player's money, and holds it against his balance. */
export class M7011Ledger {
  private readonly units = new Map<string, number>();
  private readonly opened = new Set<string>();
  private sessions: string[] = [];
  /** Those who took over a seat from one state to the next: events name the seat alone. */
  private readonly unclear = new Set<string>();

  constructor(first: Mirror7011BattleSnapshot) {
    for (const { seat, sessionId, balance } of first.room.members) {
      this.sessions[seat] = sessionId;
      this.units.set(sessionId, Number(balance));
    }
    for (const { id } of first.mirror7011.specials!) this.opened.add(id);
  }

  /** The events of a state, and then the state's own snapshot. */
  take(events: readonly Mirror7011BattleEvent[], { room, mirror7011 }: Mirror7011BattleSnapshot): void {
    const before = this.sessions;
    this.sessions = [];
    for (const { seat, sessionId } of room.members) {
      this.sessions[seat] = sessionId;
      if ((before[seat] ?? sessionId) !== sessionId) this.unclear.add(sessionId);
    }
    for (const event of events) if (event.seat !== undefined) this.add(event.seat, unitsOf(event));
    for (const { id, symbolId, ownerSeat, totalReward } of mirror7011.specials!) {
      if (symbolId >= FIRST_BOWL_SYMBOL && !this.opened.has(id)) this.add(ownerSeat, Number(totalReward));
      this.opened.add(id);
    }
    for (const { sessionId, balance, closing } of room.members) {
      // What a leaving player still has in the room is paid without a word.
      if (closing || this.unclear.has(sessionId) || Number(balance) === this.unitsFor(sessionId)) continue;
      throw new Error(`${sessionId} was shown ${this.unitsFor(sessionId)} and has ${balance}`);
    }
  }

  private unitsFor(sessionId: string): number {
    return this.units.get(sessionId) ?? START_UNITS;
  }

  private add(seat: number, units: number): void {
    const sessionId = this.sessions[seat]!;
    this.units.set(sessionId, this.unitsFor(sessionId) + units);
  }
}

function unitsOf({ projectile, hits = [], refundCost = '0', ownedPayment }: Mirror7011BattleEvent): number {
  if (projectile) return -costOf(projectile.bulletType!) * projectile.power;
  const won = hits.reduce((sum, { reward }) => sum + Number(reward), 0);
  return won + Number(refundCost) + Number(ownedPayment?.rewardUnits ?? 0);
}

const costOf = (bulletType: number) => (bulletType === 0 ? 1 : (PAID_CANNONS.get(bulletType)?.ratio ?? 0));
