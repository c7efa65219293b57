/*
 * Turns the authority's laser rows and awards into game messages, showing a row only when it
 * brings something new. `snapshot` compares each row with the record last shown for its session
 * and closes lasers that have gone; `event` slips a single state into the room and takes the same
 * path, or hands an award to `laserAward`. Records and beam names belong to a view, which ends
 * with a new epoch or with `clear`. Where the game has no laser rules, both return nothing and
 * `intent` throws.
 */
import { MARL_LASER5004_CONTRACT } from '../../../../src/mirror-marl/contracts';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { supersedes, type RevisionRule } from '../../../../src/projection/revisions';
import type { AuthorityFeatureGrant, ServerMs } from '../../../../src/records/authority';
import type { CatalogGame } from '../../../../src/records/hall';
import type { FeatureCommand } from '../../../../src/records/room-packet';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import type { NewsFaults } from '../../gateway/NewsFaults';
import type { MarlRoomEvent, MarlRoomState } from '../room-state';
import { laserAward } from './award';
import { readAngle, readId, readUid, readUint, requireStamp } from './checks';
import { laserRules, type MarlLaser5004Rules } from './rules';
import { validateMarlLaser5004State, type MarlLaser5004State } from './state';

/** The laser last shown of a session. */
interface LaserRecord {
  readonly revision: number;
  /**
   * The checked state as JSON, by which two rows of one revision are compared.
   */
  readonly signature: string;
  /**
   * Kept so that a changed display id is noticed, and so that a laser can still be closed after
   * its player has left the room.
   */
  readonly uid: string;
  /** The beam that it fires, under the name that this view gave it. */
  readonly beam?: { readonly id: string; readonly grantId: string };
}

const MAX_PLAYERS = 16;
const MAX_ROWS = 1024;
const NONE: ReadonlySet<string> = new Set();

/**
 * One revision may have one content only. The uid is no part of the signature, so a new display id
 * under the same revision is no conflict.
 */
const REVISIONS: RevisionRule<LaserRecord> = {
  content: { code: 'MARL_LASER_REVISION_CONFLICT', holds: (known, next) => known.signature === next.signature },
};

/**
 * Both counters belong to the module, not to an instance: two projections never share a view
 * number, and the delivery sequence keeps rising through new views.
 */
let views = 0;
let deliveries = 0;

/** The lasers: the authority's rows and awards as the game's own messages. */
export class MarlLaser5004Projection {
  private readonly rules: MarlLaser5004Rules | undefined;
  private readonly records = new Map<string, LaserRecord>();
  /**
   * Remembered between calls: the next snapshot learns from it who has stopped waiting, and
   * `stateEvent` passes it on unchanged.
   */
  private blocked = NONE;
  private epoch: number | undefined;
  private ownSession: string | undefined;
  private view = ++views;
  private beams = 0;

  constructor(
    sourceId: MarlSourceId,
    game: CatalogGame,
    private readonly faults: NewsFaults,
  ) {
    this.rules = laserRules(sourceId, game);
  }

  get enabled(): boolean {
    return this.rules !== undefined;
  }

  /**
   * With the epoch undefined, the next snapshot starts a view of its own and shows each laser
   * afresh.
   */
  clear(): void {
    this.blocked = NONE;
    this.ownSession = undefined;
    this.startView(undefined);
  }

  /** The operation that fires the laser, or turns its beam. */
  intent(body: unknown, operationId: unknown): FeatureCommand {
    const { ruleVersion } = this.rules ?? fail('MARL_LASER_DISABLED');
    requireValue(isRecord(body), 'MARL_LASER_REQUEST');
    return {
      kind: 'marl-laser5004-aim',
      operationId: readId(operationId),
      ruleVersion,
      angle: readAngle(body.angel),
    };
  }

  /**
   * 37/0 for every player whose laser has changed; `force` repeats them all. The sessions in `blocked` play an older
   * beam: theirs wait.
   */
  snapshot(
    room: MarlRoomState,
    epoch: number,
    ownSession: string | undefined,
    force = false,
    blocked = NONE,
  ): MirrorMarlMessage[] {
    const { rules } = this;
    if (!rules) return [];
    requireValue(isInteger(epoch), 'MARL_LASER_EPOCH');
    this.ownSession = ownSession;
    // Has to come before the records are read. Records of another epoch are dropped silently;
    // otherwise their revisions would hold back the new rows.
    if (epoch !== this.epoch) this.startView(epoch);
    // Taken before the field is overwritten. A session that waited until now is shown again even
    // if its revision is already known.
    const wasBlocked = this.blocked;
    this.blocked = blocked;
    requireValue(room.players.length <= MAX_PLAYERS && room.features.length <= MAX_ROWS, 'MARL_LASER_LIMIT');

    const present = new Set<string>();
    const rows = room.features.filter(({ type }) => type === 'marl-laser5004');
    const messages = this.faults.spareEach(rows, (row) => {
      const laser = validateMarlLaser5004State(rules, row);
      const { sessionId } = laser;
      requireValue(!present.has(sessionId), 'MARL_LASER_DUPLICATE');
      // Marked before the next check can leave the row out, so a second row of a waiting or absent
      // player still counts as a duplicate.
      present.add(sessionId);
      const player = room.players.find((candidate) => candidate.sessionId === sessionId);
      if (!player || blocked.has(sessionId)) return undefined;
      return this.show(laser, readUid(player.displayId), room.at, force || wasBlocked.has(sessionId));
    });
    const sessions = new Set(room.players.map(({ sessionId }) => sessionId));
    for (const [sessionId, record] of this.records) {
      // A blocked session keeps its record even when its row or player has gone; the closing
      // message follows in a snapshot that no longer blocks it. Otherwise a laser stays only while
      // both its row and its player are there.
      if (blocked.has(sessionId) || (present.has(sessionId) && sessions.has(sessionId))) continue;
      messages.push(this.closing(sessionId, record, room.at));
      // Removing the current entry while iterating a Map is allowed. Without it, each later
      // snapshot would close the same laser again.
      this.records.delete(sessionId);
    }
    return messages;
  }

  event(room: MarlRoomState, event: MarlRoomEvent): MirrorMarlMessage[] {
    if (!this.rules) return [];
    if (event.kind === 'marl-laser5004-state') return this.stateEvent(this.rules, room, event);
    const player = room.players.find(({ sessionId }) => sessionId === event.sessionId);
    if (event.kind !== 'marl-laser5004-award' || !player) return [];
    return [laserAward(this.rules, event, player.displayId)];
  }

  /** A state between two room states. The room's own row counts when it is as new. */
  private stateEvent(rules: MarlLaser5004Rules, room: MarlRoomState, event: MarlRoomEvent): MirrorMarlMessage[] {
    // Checked here because the event is dropped unseen when the room's row wins, and would then
    // never reach the state's validation.
    requireStamp(rules, event);
    const sessionId = readId(event.sessionId);
    const revision = readUint(event.revision);
    const isOwn = (row: Fields) => row.type === 'marl-laser5004' && row.sessionId === sessionId;
    const own = room.features.find(isOwn);
    const row = { ...event, type: 'marl-laser5004' } as unknown as AuthorityFeatureGrant;
    const others = room.features.filter((feature) => !isOwn(feature));
    // With the room's row at revision 5, an event at 5 changes nothing and one at 6 takes its
    // place. A row whose revision is no number stays, and is then judged by `snapshot`.
    const isNewer = !own || Number(own.revision) < revision;
    const shown = isNewer ? { ...room, features: [...others, row] } : room;
    // After `clear` there is no epoch yet, so the room's own is used. Passing on the blocked set
    // keeps waiting sessions waiting.
    return this.snapshot(shown, this.epoch ?? room.epoch, this.ownSession, false, this.blocked);
  }

  private show(laser: MarlLaser5004State, uid: string, at: ServerMs, repeat: boolean): MirrorMarlMessage | undefined {
    const { sessionId, revision, active } = laser;
    const known = this.records.get(sessionId);
    const signature = JSON.stringify(laser);
    const isNews = supersedes(known, { revision, signature, uid }, REVISIONS);
    // Only the known revision can be repeated: with revision 4 shown, a row at 3 gives nothing,
    // even under `force`.
    const isRepeat = known?.revision === revision && (repeat || known.uid !== uid);
    if (!isNews && !isRepeat) return undefined;
    // Needs the old record to find the beam's name, so it must run before the record is replaced.
    const beam = active && { id: this.beamId(known, active.grantId), grantId: active.grantId };
    this.records.set(sessionId, { revision, signature, uid, ...(beam && { beam }) });
    return this.laserMessage(sessionId, uid, at, {
      revision,
      state: laser.state,
      power: laser.powerUnits,
      critical: laser.criticalUnits,
      angle: active?.angle ?? 0,
      ...(active && { active: { displayId: beam!.id, startedAt: active.startedAt, expiresAt: active.expiresAt } }),
    });
  }

  private closing(sessionId: string, { revision, uid }: LaserRecord, at: ServerMs): MirrorMarlMessage {
    // The message carries the next revision, so a laser last shown at 4 is closed with 5 and
    // doesn't look like a repeat.
    const none = { state: 3, power: '0', critical: '1', angle: 0 };
    return this.laserMessage(sessionId, uid, at, { revision: revision + 1, ...none });
  }

  private laserMessage(sessionId: string, uid: string, at: ServerMs, laser: Fields): MirrorMarlMessage {
    const { state, power, critical, angle } = laser;
    deliveries += 1;
    return message('laser', {
      state,
      uid,
      power,
      critical,
      angel: angle,
      _marlLaser5004: {
        contract: MARL_LASER5004_CONTRACT,
        ruleVersion: this.rules!.ruleVersion,
        epoch: this.epoch,
        deliverySequence: deliveries,
        uid,
        self: sessionId === this.ownSession,
        ...laser,
        serverAt: readUint(at),
      },
    });
  }

  /**
   * A name lasts while the grant stays the same from one record to the next: turning the beam
   * keeps it, another grant gets a new one. A state without a beam in between also ends the name.
   */
  private beamId(known: LaserRecord | undefined, grantId: string): string {
    if (known?.beam?.grantId === grantId) return known.beam.id;
    this.beams += 1;
    return `laser-view-${this.view}-${this.beams}`;
  }

  /** Beams of a new view never carry the name of an older one. */
  private startView(epoch: number | undefined): void {
    this.records.clear();
    this.epoch = epoch;
    this.view = ++views;
    this.beams = 0;
  }
}
