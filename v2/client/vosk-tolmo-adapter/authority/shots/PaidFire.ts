import { isInteger, requireValue, type Fields } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import type { Point } from '../../../../src/records/geometry';
import { finite, identity, integer } from '../../../../src/vosk/bridge';
import type { Members } from '../members/Members';
import type { PageRoom } from '../PageRoom';
import type { LockTargets } from './LockTargets';

/** Between two shots of a cannon that doesn't say. */
const INTERVAL_MS = 250;
const MOST_SESSIONS = 4;
/** Of 38002: the cannons above it strike an area, not a fish. */
const HIGHEST_LOCKING_LEVEL = 5;

/** The client's request for the shot under way. In 38002 the client names it; elsewhere it is the next one of the session. */
interface FireRequest {
  readonly sessionId: string;
  readonly shotSeq: number;
  readonly intervalMs: number;
}

/**
 * The player's paid shots: one is under way at a time, and they keep their cannon's pace. The authority's word that it has
 * taken a shot releases the next one, too: the news of a launch may come late, or never.
 */
export class PaidFire {
  private isPending = false;
  private sequences = 0;
  /** The number of the shot under way. */
  private sequence: number | undefined;
  private request: FireRequest | undefined;
  private nextAt = 0;
  /** The player's own. */
  private session: string | undefined;
  /** By session, the last shots that the authority is known to have taken, and to have launched. */
  private readonly proofs = new RecentMap<string, { accepted: number; launched: number }>(MOST_SESSIONS);

  constructor(
    private readonly room: PageRoom,
    private readonly members: Members,
    private readonly locks: LockTargets,
  ) {}

  /** True when the shot went out. `lockedFish` is the hosted game's number of a fish, 0 for none. */
  fire(rotation: number, lockedFish?: number, aim?: Point): boolean {
    const { room } = this;
    if (room.isClosed || this.isPending || room.now() < this.nextAt || !room.renderer.canFire()) return false;
    finite(rotation, 0, 180);
    const { weaponLevel } = this.members.own!;
    const target = lockedFish ? this.lock(lockedFish, weaponLevel) : undefined;
    if (lockedFish && !target) return false;
    const { gameType, roomId, epoch } = room.init;
    this.isPending = true;
    this.request = this.areNamed ? undefined : this.nextRequest(weaponLevel);
    this.sequences += 1;
    this.sequence = this.sequences;
    room.emit({
      type: 'vosk.intent.fire',
      sequence: this.sequence,
      protocol: 1,
      gameType,
      roomId,
      epoch,
      coordinateSpace: 'tolmo-1920x1080',
      rotation,
      weaponLevel,
      ...(target && { target }),
      ...(aim && { aimX: aim.x, aimY: aim.y }),
    });
    return true;
  }

  /** Learns which request of the client carries the shot under way. */
  bind(requestSequence: unknown, sessionId: unknown, shotSeq: unknown, weaponLevel: unknown): boolean {
    if (!this.isUnderWay(requestSequence)) return false;
    const request = {
      sessionId: identity(sessionId),
      shotSeq: integer(shotSeq, 1),
      intervalMs: this.room.weapon(weaponLevel).intervalMs ?? INTERVAL_MS,
    };
    requireValue(!this.request || this.isRequest(sessionId, shotSeq), 'VOSK_FIRE_BIND_CONFLICT');
    this.request = request;
    this.reconcile();
    return true;
  }

  /** Takes the client's word that the authority has taken the shot. */
  confirm(requestSequence: unknown, sessionId: unknown, shotSeq: unknown): boolean {
    if (!this.isUnderWay(requestSequence) || !this.isRequest(sessionId, shotSeq)) return false;
    this.prove(sessionId, shotSeq);
    return true;
  }

  /** Learns from the players' sessions which shots the authority has taken. */
  follow(sessions: readonly Fields[]): void {
    for (const { seat, sessionId, lastShotSeq } of sessions) {
      if (seat !== this.room.ownSeat || !isInteger(lastShotSeq)) continue;
      const session = identity(sessionId);
      // Nothing will come of a shot of an earlier one, and each counts its own.
      if (session !== this.session) this.release();
      this.session = session;
      if (lastShotSeq > 0) this.prove(session, lastShotSeq);
    }
  }

  /** An own shot is seen. Unless the client names them, it is taken for the one under way. */
  launched({ sessionId, shotSeq, bulletId }: Fields, weaponLevel: number, isFree: boolean): void {
    if (!this.areNamed) this.release();
    if (isFree) return;
    this.pace(weaponLevel);
    // Elsewhere a shot may still bear the authority's own number, which is higher.
    if (this.areNamed || this.isRequest(sessionId, shotSeq)) this.prove(sessionId, shotSeq ?? bulletId, true);
  }

  /** Learns that the authority has taken all shots up to this one. */
  private prove(sessionId: unknown, shotSeq: unknown, isLaunched = false): void {
    const session = identity(sessionId);
    const shot = integer(shotSeq, 1);
    const { accepted, launched } = this.proofs.get(session) ?? { accepted: 0, launched: 0 };
    this.proofs.set(session, {
      accepted: Math.max(accepted, shot),
      launched: isLaunched ? Math.max(launched, shot) : launched,
    });
    this.reconcile();
  }

  private pace(weaponLevel: number): void {
    this.nextAt = this.room.now() + this.intervalOf(weaponLevel);
  }

  private intervalOf(weaponLevel: number): number {
    return this.room.weapons.get(weaponLevel)?.intervalMs ?? INTERVAL_MS;
  }

  private get areNamed(): boolean {
    return this.room.gameType === 38002;
  }

  private nextRequest(weaponLevel: number): FireRequest | undefined {
    const { session } = this;
    if (session === undefined) return undefined;
    const { accepted = 0 } = this.proofs.get(session) ?? {};
    return { sessionId: session, shotSeq: accepted + 1, intervalMs: this.intervalOf(weaponLevel) };
  }

  /** Nothing is under way any more; a refusal of the shot may still come. */
  release(): void {
    this.isPending = false;
  }

  /** Takes a refusal. False when it is about an earlier shot. */
  refuse(requestSequence: unknown): boolean {
    if (requestSequence !== undefined && requestSequence !== this.sequence) return false;
    this.isPending = false;
    this.sequence = undefined;
    return true;
  }

  private lock(localId: number, weaponLevel: number) {
    const canLock = this.room.gameType !== 38002 || weaponLevel <= HIGHEST_LOCKING_LEVEL;
    requireValue(canLock, 'VOSK_LOCK_WEAPON');
    return this.locks.take(localId);
  }

  private isUnderWay(requestSequence: unknown): boolean {
    return this.areNamed && this.isPending && requestSequence === this.sequence;
  }

  private isRequest(sessionId: unknown, shotSeq: unknown): boolean {
    return this.request?.sessionId === sessionId && this.request?.shotSeq === shotSeq;
  }

  private reconcile(): void {
    const { request } = this;
    const proof = request && this.proofs.get(request.sessionId);
    if (!this.isPending || !proof || proof.accepted < request.shotSeq) return;
    if (proof.launched < request.shotSeq) {
      this.nextAt = Math.max(this.nextAt, this.room.now() + request.intervalMs);
    }
    this.isPending = false;
    this.sequence = undefined;
    this.request = undefined;
  }
}
