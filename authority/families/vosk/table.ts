import type { Fields } from '../../../v2/src/primitives';
import type { AuthorityFeatureGrant, ServerMs } from '../../../v2/src/records/authority';
import { attemptAll } from '../../rooms/attempt-all';
import { plainPrize } from '../../rooms/hits';
import type { Feature, FireOrder, Hit, Prize, Room, Seat, Shot, Weapon } from '../../rooms/room';
import { playerRow } from '../../rooms/state';
import { takesCannon } from './bonuses';

/** Names the rules that rows and events follow; a client refuses a feature that changes them. */
export const RULE_VERSION = 'keel-vosk-1';

/** So long a player may fire on until he hears of a bonus game that he has won. */
const HEARD_MS = 3000;

/** A feature with its part of the records that the family's features share. */
export interface TablePart extends Feature {
  /** Its grants that aren't paid out, and for a while those that are. */
  grants?(): AuthorityFeatureGrant[];
  completed?(): AuthorityFeatureGrant[];
  /** What it tells of a player, and of the room. */
  playerFields?(seat: Seat, viewer: Seat): Fields;
  roomFields?(): Fields;
}

const merged = (records: readonly (Fields | undefined)[]): Fields => Object.assign({}, ...records);

/** All features of one room. The first that knows a weapon or a prize decides it. */
export class Table implements Feature {
  readonly requests: NonNullable<Feature['requests']>;
  /** When each player won his last bonus game. */
  private readonly wonAt = new WeakMap<Seat, ServerMs>();

  constructor(
    private readonly room: Room,
    private readonly parts: readonly TablePart[],
  ) {
    this.requests = Object.assign({}, ...parts.map(({ requests }) => requests));
  }

  arm(seat: Seat, order: FireOrder): Weapon | undefined {
    for (const part of this.parts) {
      const weapon = part.arm?.(seat, order);
      if (weapon) return weapon;
    }
    return undefined;
  }

  launched(shot: Shot): void {
    for (const part of this.parts) part.launched?.(shot);
  }

  prize(hit: Hit): Prize | undefined {
    const { shot, fish, at } = hit;
    const isGame = shot.weapon.grantId === undefined && takesCannon(this.room, fish);
    // Shots that were fired before a game was heard of catch what brings further ones as plain fish.
    if (isGame && this.isInGame(shot)) return plainPrize(hit);
    const prize = this.ownPrize(hit);
    if (!isGame || !prize) return prize;
    const win = () => {
      this.wonAt.set(shot.seat, at);
      return prize.win?.() ?? {};
    };
    return { ...prize, win };
  }

  after(shot: Shot, hit: Hit | undefined): Fields {
    return merged(attemptAll(this.parts, (part) => part.after?.(shot, hit)));
  }

  step(now: ServerMs): void {
    attemptAll(this.parts, (part) => part.step?.(now));
  }

  owes(seat: Seat): number {
    return this.parts.reduce((sum, part) => sum + (part.owes?.(seat) ?? 0), 0);
  }

  leave(seat: Seat, now: ServerMs): void {
    attemptAll(this.parts, (part) => part.leave?.(seat, now));
  }

  state(viewer: Seat) {
    const { parts } = this;
    const vosk = merged(parts.map((part) => part.roomFields?.()));
    return {
      players: this.room.seats.map((seat) => this.memberRow(seat, viewer)),
      features: parts.flatMap((part) => part.grants?.() ?? []),
      completedFeatures: parts.flatMap((part) => part.completed?.() ?? []),
      ...(Object.keys(vosk).length > 0 && { vosk: { schema: 1, ruleVersion: RULE_VERSION, ...vosk } }),
    };
  }

  private ownPrize(hit: Hit): Prize | undefined {
    for (const part of this.parts) {
      const prize = part.prize?.(hit);
      if (prize) return prize;
    }
    return undefined;
  }

  /** Also a game from his backpack. What was paid with its capture isn't listed. */
  private isInGame({ seat, launchedAt }: Shot): boolean {
    const wonAt = this.wonAt.get(seat);
    if (wonAt !== undefined && launchedAt < wonAt + HEARD_MS) return true;
    const grants = this.parts.flatMap((part) => part.grants?.() ?? []);
    // A bomb may wait for minutes until it is thrown.
    return grants.some(({ type, sessionId }) => type !== 'vosk-item-bomb' && sessionId === seat.sessionId);
  }

  private memberRow(seat: Seat, viewer: Seat) {
    const vosk = merged(this.parts.map((part) => part.playerFields?.(seat, viewer)));
    return { ...playerRow(seat), ...(Object.keys(vosk).length > 0 && { vosk }) };
  }
}
