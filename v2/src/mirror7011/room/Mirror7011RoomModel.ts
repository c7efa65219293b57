import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import { RecentMap } from '../../projection/recent';
import type { ServerMs } from '../../records/authority';
import type { Mirror7011Magazine } from '../magazine';
import type { Mirror7011PublicPlayer } from '../public-players';
import { assertMirror7011Public } from '../public-data';
import type { Mirror7011Fish, Mirror7011Projectile } from '../records';
import type { Mirror7011SourceState } from '../source-state';
import { validateMirror7011RoomInit, type Mirror7011RoomInit } from './init';
import { readBattle, readMagazines, readTable } from './read-battle';
import { readEvent } from './read-event';

const REMEMBERED_EVENTS = 4096;
const LONGEST_EVENT_ID = 200;

/**
 * A presentation's copy of the authority's room. It decides nothing: it refuses what is badly formed or of another room,
 * and passes over what is repeated or late. What it refuses changes nothing.
 */
export class Mirror7011RoomModel {
  readonly init: Mirror7011RoomInit;
  fish = new Map<string, Mirror7011Fish>();
  projectiles = new Map<string, Mirror7011Projectile>();
  /** The authority's time of this state. */
  at: ServerMs = -1;
  /** Of the latest whole state: events may have come since. */
  stateAt: ServerMs = -1;
  walletCredit: number | undefined;
  players: Mirror7011PublicPlayer[] = [];
  closed = false;
  /** Set by the presentation, for itself. */
  inputBlocked = false;
  sourceStates: Mirror7011SourceState[] = [];
  background = 1;
  enabledBulletTypes: number[] = [0];
  magazines: Mirror7011Magazine[] = [];
  /** Least milliseconds between two shots, by bullet type. */
  bulletIntervals: Record<string, number> = { 0: 166, 5: 200, 11: 250, 12: 285 };
  private readonly seen = new RecentMap<string, true>(REMEMBERED_EVENTS);

  constructor(init: unknown) {
    this.init = validateMirror7011RoomInit(init);
    const { snapshot, players, walletCredit } = this.init;
    this.snapshot(snapshot, players, walletCredit);
  }

  /** False for a snapshot that is older than the state. */
  snapshot(snapshot: unknown, players?: unknown, walletCredit?: unknown): boolean {
    const { at, fields } = this.read(snapshot, 'mirror7011-battle-v1');
    if (at < this.at) return false;
    Object.assign(this, readBattle(fields), readTable(players, walletCredit), { at, stateAt: at });
    return true;
  }

  /** False for an event that has come before. A late one is new, but changes nothing. */
  event(event: unknown): boolean {
    const { at, fields } = this.read(event, 'mirror7011-event-v1');
    const { eventId, magazines } = fields;
    requireValue(typeof eventId === 'string' && eventId.length <= LONGEST_EVENT_ID, 'MIRROR7011_EVENT_ID');
    if (this.seen.has(eventId)) return false;
    const changes = readEvent(fields);
    const isLate = at < this.at;
    const loaded = isLate || magazines === undefined ? this.magazines : readMagazines(magazines);
    this.seen.set(eventId, true);
    if (isLate) return true;
    this.change(changes);
    this.magazines = loaded;
    this.at = at;
    return true;
  }

  dispose(): void {
    this.closed = true;
    this.fish.clear();
    this.projectiles.clear();
    this.seen.clear();
  }

  private change({ fish, projectile, goneFish, goneProjectiles }: ReturnType<typeof readEvent>): void {
    for (const row of fish) this.fish.set(row.id, row);
    if (projectile) this.projectiles.set(projectile.id, projectile);
    for (const id of goneFish) this.fish.delete(id);
    for (const id of goneProjectiles) this.projectiles.delete(id);
  }

  /** A record of this very room. */
  private read(value: unknown, schema: string): { at: ServerMs; fields: Fields } {
    requireValue(!this.closed, 'MIRROR7011_DISPOSED');
    assertMirror7011Public(value);
    const fields = isRecord(value) ? value : {};
    const { roomId, epoch } = this.init;
    const isOurs = fields.sourceId === 7011 && fields.roomId === roomId && fields.epoch === epoch;
    requireValue(isOurs && fields.schema === schema, 'MIRROR7011_AUTHORITY_SCOPE');
    requireValue(isInteger(fields.at), 'MIRROR7011_AT');
    return { at: fields.at, fields };
  }
}
