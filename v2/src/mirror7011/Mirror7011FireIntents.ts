/*
 * Turns what the page asks for into requests that are sent at most once. `configure` has to bind a
 * room first; after that `accept` compares the scope, reads the intent into an id with a
 * signature, and hands both to `PageRequests`, which holds the outcomes. A change of room empties
 * that store, so the same serials can be used again in the next room.
 */
import { isInteger, isRecord, requireValue } from '../primitives';
import { isCapacity, PageRequests, type PageRequestId } from '../projection/PageRequests';
import type { RoomScope } from '../records/authority';
import { readRoomCommand, type RoomCommand } from '../records/commands/room';
import { MIRROR7011_BULLET_TYPES } from './public-room';
import type { Mirror7011SpecialCommand } from './specials/Mirror7011SpecialSessions';

/** A shot as the game's page asks for it. */
export type Mirror7011FireIntent = Omit<RoomCommand<'room.fire'>, 'seq' | 'cannonId'> & {
  /** "m7011:", the page's UUID, ":" and a rising serial. */
  operationId: string;
};

/** What the game's page asks for. */
export type Mirror7011PageIntent =
  | ({ type: 'mirror7011.intent.fire' } & Mirror7011FireIntent)
  | ({ type: 'mirror7011.intent.special' } & Mirror7011SpecialCommand)
  | { type: 'mirror7011.intent.leave' };

/**
 * The serial has no leading zeros, so a number has one spelling only. Capitals are allowed in the
 * UUID but kept as written, so another case counts as another page.
 */
const OPERATION_ID = /^m7011:([0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}):([1-9][0-9]{0,15})$/i;
const TARGET_ID = /^[A-Za-z0-9_-]{1,80}$/;
const LONGEST_ID = 128;
const MAX_POWER = 1_000_000_000;
const FARTHEST_AIM = 4096;

/** Makes each of the page's fire intents one shot at most, however often the page repeats it. */
export class Mirror7011FireIntents {
  private readonly requests: PageRequests;
  /** The room that the intents belong to. */
  private room: string | undefined;

  constructor(capacity = 256) {
    requireValue(isCapacity(capacity), 'MIRROR7011_INTENT_CAPACITY');
    this.requests = new PageRequests('MIRROR7011_INTENT_', capacity);
  }

  get size(): number {
    return this.requests.size;
  }

  get pending(): number {
    return this.requests.waiting.length;
  }

  /** Binds the intents to a room; those of another one are forgotten. */
  configure(scope: RoomScope): void {
    const room = roomKey(scope);
    if (room === this.room) return;
    // Has to come before the new room is set, since `clear` also unbinds the room.
    this.clear();
    this.room = room;
  }

  /**
   * Afterwards `accept` refuses every scope until `configure` is called again.
   */
  clear(): void {
    this.requests.clear();
    this.room = undefined;
  }

  /** Like `accept`, with every refusal as a rejection. */
  async execute<Result>(scope: RoomScope, intent: unknown, send: () => Promise<Result>): Promise<Result> {
    // Being async turns the errors that `accept` throws at once, for a wrong scope or a bad
    // intent, into rejections.
    return this.accept(scope, intent, send);
  }

  accept<Result>(scope: RoomScope, intent: unknown, send: () => Promise<Result>): Promise<Result> {
    requireValue(roomKey(scope) === this.room, 'MIRROR7011_INTENT_SCOPE');
    // `send` runs in a later microtask, so an error that it throws directly becomes a rejection
    // like any other.
    return this.requests.accept(readIntent(intent), () => Promise.resolve().then(send));
  }
}

function roomKey({ roomId, epoch, sessionId }: RoomScope): string {
  const isId = (id: unknown) => typeof id === 'string' && id !== '' && id.length <= LONGEST_ID;
  requireValue(isId(roomId) && isId(sessionId) && isInteger(epoch, 1), 'MIRROR7011_INTENT_SCOPE');
  // As JSON the parts stay apart, whatever characters the ids contain.
  return JSON.stringify([roomId, epoch, sessionId]);
}

function readIntent(intent: unknown): PageRequestId {
  const fields = isRecord(intent) ? intent : {};
  const { operationId, power, aimX, aimY, bulletType = 0, targetFishId, targetGeneration } = fields;
  // Without a match both parts are undefined, the serial becomes NaN, and the check below refuses
  // the intent.
  const [, nonce, digits] = (typeof operationId === 'string' && OPERATION_ID.exec(operationId)) || [];
  const serial = Number(digits);
  const isShot = isInteger(serial, 1) && isInteger(power, 1, MAX_POWER) && isAim(aimX) && isAim(aimY);
  requireValue(nonce && isShot, 'MIRROR7011_FIRE_INTENT');
  requireValue(MIRROR7011_BULLET_TYPES.includes(bulletType), 'MIRROR7011_BULLET_TYPE');
  // Fish and generation belong together: if either is given, both have to be valid.
  if (targetFishId !== undefined || targetGeneration !== undefined) {
    const isTarget = typeof targetFishId === 'string' && TARGET_ID.test(targetFishId);
    requireValue(isTarget && isInteger(targetGeneration, 1), 'MIRROR7011_FIRE_TARGET');
  }
  // The fixed fields come after the spread, so a page can't set its own `seq` or `cannonId`. A
  // left-out bullet type is passed on as 0. The signature is what shows that a repeated operation
  // asks for something else, such as a power of 100 instead of 50.
  const shot = readRoomCommand('room.fire', { ...fields, bulletType, seq: serial, cannonId: '1' });
  return { operationId: operationId as string, nonce, serial, signature: JSON.stringify(shot) };
}

const isAim = (value: unknown): boolean =>
  typeof value === 'number' && Number.isFinite(value) && Math.abs(value) <= FARTHEST_AIM;
