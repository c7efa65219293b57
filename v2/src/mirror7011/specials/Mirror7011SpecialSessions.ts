import { fail, identity, integer, requireValue } from '../../primitives';
import { RecentMap } from '../../projection/recent';
import type { ServerMs } from '../../records/authority';
import { nothingElse } from '../../records/commands/fields';
import type { RoomCommand } from '../../records/commands/room';
import type { Mirror7011Special } from '../records';
import { copyOf } from './copy';
import { SPECIAL_SHOWN_MS } from './make-special';
import { takeDefaults, takeStage } from './stages';

/** A player's choice in the stage that waits. */
export type Mirror7011SpecialCommand = RoomCommand<'room.mirror7011.special'>;

export interface Mirror7011SpecialReply {
  state: Mirror7011Special;
  /** The first answer to an operation that was asked before. */
  replayed: boolean;
}

interface Held {
  readonly owner: string;
  readonly special: Mirror7011Special;
}

const MOST_REPLIES = 1024;

/** Bonus games that are played without the authority: their totals are paid, only the showing goes on. */
export class Mirror7011SpecialSessions {
  private readonly states = new Map<string, Held>();
  private readonly replies = new RecentMap<string, { signature: string; state: Mirror7011Special }>(MOST_REPLIES);

  constructor(private readonly timeoutMs: number) {}

  add(owner: string, special: Mirror7011Special): void {
    identity(owner);
    requireValue(!this.states.has(special.id), 'MIRROR_SPECIAL_DUPLICATE');
    this.states.set(special.id, { owner, special: copyOf(special) });
  }

  /** The specials that are still shown. */
  snapshot(at: ServerMs): Mirror7011Special[] {
    const shown: Mirror7011Special[] = [];
    for (const { special } of this.states.values()) {
      if (special.phase === 'choice' || at < special.expiresAt + SPECIAL_SHOWN_MS) shown.push(copyOf(special));
    }
    return shown;
  }

  action(owner: string, command: Mirror7011SpecialCommand, at: ServerMs): Mirror7011SpecialReply {
    const { operationId, specialId, expectedRevision, choice, ...rest } = command;
    nothingElse(rest);
    identity(operationId);
    identity(specialId);
    integer(expectedRevision);
    integer(choice);
    const key = `${owner}:${operationId}`;
    const signature = JSON.stringify([specialId, expectedRevision, choice]);
    const earlier = this.replies.get(key);
    if (earlier) {
      requireValue(earlier.signature === signature, 'MIRROR_SPECIAL_OPERATION_REUSED');
      return { state: copyOf(earlier.state), replayed: true };
    }

    const held = this.states.get(specialId);
    if (held?.owner !== owner) fail('MIRROR_SPECIAL_OWNER');
    const { special } = held;
    const waits = special.phase === 'choice' && special.revision === expectedRevision;
    requireValue(waits, 'MIRROR_SPECIAL_REVISION');
    integer(choice, 0, special.stages[special.stage]!.options - 1);
    const state = takeStage(special, choice, at, this.timeoutMs);
    this.states.set(specialId, { owner, special: state });
    this.replies.set(key, { signature, state });
    return { state: copyOf(state), replayed: false };
  }

  /**
   * Takes the default choices where the time has run out, and all those of `owner` when one is given. Gives what has
   * changed, and forgets what is no longer shown.
   */
  expire(at: ServerMs, owner?: string): Mirror7011Special[] {
    const changed: Mirror7011Special[] = [];
    for (const [id, held] of this.states) {
      const { special } = held;
      if (special.phase === 'choice') {
        if (held.owner !== owner && special.expiresAt > at) continue;
        const ended = takeDefaults(special, at, this.timeoutMs);
        this.states.set(id, { owner: held.owner, special: ended });
        changed.push(copyOf(ended));
      } else if (special.expiresAt + SPECIAL_SHOWN_MS < at) this.states.delete(id);
    }
    return changed;
  }
}
