import type {
  AuthorityFish,
  AuthorityPlayer,
  AuthorityProjectile,
  AuthorityFeatureGrant,
  AuthorityRoomEvent,
  AuthorityRoomState,
  RoomScope,
} from '../../../src/records/authority';

/** The authority repeats its events for this long. */
const REPEATED_FOR = 1000;

export const fakePlayer = (seat: number, fields: Partial<AuthorityPlayer> = {}): AuthorityPlayer => ({
  sessionId: `session_${seat}`,
  userId: `user_${seat}`,
  displayId: String(100 + seat),
  nickname: `Player ${seat}`,
  seat,
  balanceUnits: '1000000',
  lastSeq: 0,
  ...fields,
});

/**
 * A room as the authority tells of it, for any family's tests: change its public fields, let things happen, and take the
 * next state. The player in seat 0 is the one that the state is sent to.
 */
export class FakeRoom {
  readonly scope: RoomScope = { roomId: 'room_1', sessionId: 'session_0', epoch: 1 };
  at = 1_000_000;
  players: AuthorityPlayer[] = [fakePlayer(0), fakePlayer(1)];
  fish: AuthorityFish[] = [];
  projectiles: AuthorityProjectile[] = [];
  features: AuthorityFeatureGrant[] = [];
  /** The fields of one family only. */
  family: Record<string, unknown> = {};
  private tick = 0;
  private eventSeq = 0;
  private lastFish = 0;
  private events: AuthorityRoomEvent[] = [];

  /** Adds an event to the next states. It is of seat 0 unless it says otherwise. */
  happen(kind: string, fields: Partial<AuthorityRoomEvent> = {}): AuthorityRoomEvent {
    this.eventSeq += 1;
    const event = { eventSeq: this.eventSeq, kind, sessionId: 'session_0', seat: 0, at: this.at, ...fields };
    this.events.push(event);
    return event;
  }

  addFish(symbolId: number, fields: Partial<AuthorityFish> = {}): AuthorityFish {
    const id = `fish_${++this.lastFish}`;
    const life = { bornAt: this.at, expiresAt: this.at + 60_000 };
    const fish = { id, symbolId, kind: 'fish', pathId: 1, ...life, multiple: 10, ...fields };
    this.fish.push(fish);
    return fish;
  }

  /** Takes out the fish of a capture, and those that are caught with it. */
  removeFish({ id: caught }: AuthorityFish, parts: readonly { fishId: string }[] = []): void {
    const gone = new Set([caught, ...parts.map(({ fishId }) => fishId)]);
    this.fish = this.fish.filter(({ id }) => !gone.has(id));
  }

  /** The room some milliseconds later. */
  next(after = 50): AuthorityRoomState {
    this.at += after;
    this.tick += 1;
    this.events = this.events.filter(({ at }) => at > this.at - REPEATED_FOR);
    const { roomId, epoch, sessionId: mySessionId } = this.scope;
    const { at, tick, players, fish, projectiles, features, events, family } = this;
    return structuredClone({
      roomId,
      epoch,
      tick,
      at,
      mySessionId,
      players,
      fish,
      projectiles,
      events,
      features,
      ...family,
    });
  }
}
