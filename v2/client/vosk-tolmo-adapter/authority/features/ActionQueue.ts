import { requireValue } from '../../../../src/primitives';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import type { PageRoom } from '../PageRoom';
import type { Features } from './Features';
import { featureOwnerKey } from './owner-key';

const MOST_ACTIONS = 32;
/** A step may come so long before the game that it is for. After that it was for one that is over. */
const EARLY_MS = 3000;

/** What a step may say besides its choice. */
export interface ActionDetails {
  /** Degrees. */
  readonly rotation?: number;
  readonly aimX?: number;
  readonly aimY?: number;
  readonly targetFishId?: string;
  readonly targetGeneration?: number;
}

interface QueuedAction {
  readonly op: string;
  readonly kind: string;
  /** The feature that it was meant for, when there was one. */
  readonly eventId?: number;
  /** By the page's clock, when it is dropped unless its feature has come. */
  readonly until: number;
  readonly details: ActionDetails & { readonly choice?: number };
}

/** The authority takes each step in these phases only. */
const PHASES: Readonly<Record<string, readonly string[]>> = {
  choose: ['select'],
  spin: ['wheel-ready', 'bomb-ready'],
  reveal: ['wheel-spinning'],
  aim: ['aim-ready'],
  resolve: ['aimed', 'bombing', 'resolving'],
  shoot: ['shooting'],
  finish: ['ready'],
};
/** The hosted games ask for these at every touch; the others may be ahead of their phase. */
const AT_ONCE: readonly string[] = ['choose', 'spin'];

/**
 * The player's steps in his bonus games. One is under way at a time: the next waits for what the authority makes of it. A
 * step whose game isn't there holds up no step of another game.
 */
export class ActionQueue {
  private queue: QueuedAction[] = [];
  /** The step under way, by its feature's key. */
  private pending: string | undefined;

  constructor(
    private readonly room: PageRoom,
    private readonly features: Features,
  ) {}

  get isWaiting(): boolean {
    return this.pending !== undefined;
  }

  add(op: string, kind: string, choice?: number, details: ActionDetails = {}): void {
    if (this.room.isClosed) return;
    const feature = this.features.active(kind);
    if (feature && AT_ONCE.includes(op) && isLate(feature, op, choice)) return;
    this.dropLate();
    requireValue(this.queue.length < MOST_ACTIONS, 'VOSK_ACTION_QUEUE_LIMIT');
    this.queue.push({
      op,
      kind,
      ...(feature && { eventId: feature.eventId }),
      until: feature ? Infinity : this.room.now() + EARLY_MS,
      details: { ...(choice !== undefined && { choice }), ...details },
    });
    this.flush();
  }

  /** Sends the next step whose feature is there, if none is under way. */
  flush(): void {
    const { room, features } = this;
    this.dropLate();
    while (!this.isWaiting && !room.isClosed) {
      const index = this.queue.findIndex(({ kind }) => features.active(kind));
      if (index < 0) return;
      const [{ op, kind, eventId, details }] = this.queue.splice(index, 1) as [QueuedAction];
      const feature = features.active(kind)!;
      const isMeant = eventId === undefined || eventId === feature.eventId;
      // The step before may have been the last of its phase: asked for, this one would be refused, and the player told.
      if (!isMeant || isLate(feature, op, details.choice)) continue;
      this.pending = featureOwnerKey(feature);
      const { gameType, roomId, epoch } = room.init;
      const header = { type: 'vosk.intent.special', protocol: 1, gameType, roomId, epoch };
      room.emit({ ...header, eventId: feature.eventId, stage: feature.stage, op, ...details });
    }
  }

  private dropLate(): void {
    const now = this.room.now();
    this.queue = this.queue.filter(({ until }) => now < until);
  }

  /** Takes news of an own feature for the answer to its step. */
  answer(state: VoskSceneFeature): void {
    if (this.pending === featureOwnerKey(state)) this.pending = undefined;
    if (state.phase === 'ended') this.queue = this.queue.filter(({ eventId }) => eventId !== state.eventId);
  }

  /** The step under way has come to nothing. */
  release(): void {
    this.pending = undefined;
  }

  clear(): void {
    this.release();
    this.queue = [];
  }

  holdsFinish({ eventId }: VoskSceneFeature): boolean {
    return this.queue.some((action) => action.op === 'finish' && action.eventId === eventId);
  }
}

function isLate({ phase, selected }: VoskSceneFeature, op: string, choice?: number): boolean {
  const phases = PHASES[op];
  return phases !== undefined && (!phases.includes(phase) || selected.includes(choice!));
}
