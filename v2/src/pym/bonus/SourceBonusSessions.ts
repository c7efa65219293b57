/*
 * Keeps a queue of bonus records for each session and replaces the record at its head as requests
 * come in. A record enters through `open`, moves on through `advance`, and leaves the queue once
 * it is done and a later `open` or `advance` rebuilds the list. Receipts stand beside the queues
 * and answer repeated requests without touching them. Records are frozen and replaced, not edited,
 * and departure relies on this to notice changes by identity.
 */
import { identity, integer, requireValue } from '../../primitives';
import { RecentMap } from '../../projection/recent';
import type { ServerMs } from '../../records/authority';
import { nothingElse } from '../../records/commands/fields';
import type { RoomCommand } from '../../records/commands/room';
import type { SourceBonusState } from '../../records/pym-bonus';
import { boundPlan } from './bound-plan';
import { completeOnDeparture } from './departure';
import { checkStep, stepRules } from './step-rules';

export type SourceBonusRequest = RoomCommand<'room.feature'>;

/**
 * The session is stored here as well as in the key, so that `close` can find a player's receipts
 * without taking keys apart.
 */
interface Receipt {
  session: string;
  fingerprint: string;
  state: SourceBonusState;
}

/**
 * The bonuses that the projection shows on its own: each session plays its queue in order, one step a request. The
 * totals are settled; no step changes an amount.
 */
export class SourceBonusSessions {
  private readonly queues = new Map<string, readonly SourceBonusState[]>();
  private readonly receipts = new RecentMap<string, Receipt>(256);

  /** Adds a bonus to its player's queue, and gives back the checked record. */
  open(state: SourceBonusState): SourceBonusState {
    const queue = this.queue(state.sessionId);
    // Compares with finished bonuses too, as long as they are still in the queue.
    requireValue(!queue.some(({ id }) => id === state.id), 'SOURCE_BONUS_DUPLICATE');
    // Checked before the queue is written, so a refused plan leaves the queue as it was.
    const opened = boundPlan(state);
    this.queues.set(state.sessionId, [...unfinished(queue), opened]);
    return opened;
  }

  /** Takes the next step of the session's first unfinished bonus; a repeated request gets its first answer. */
  advance(session: string, request: SourceBonusRequest, at: ServerMs): { state: SourceBonusState; replayed: boolean } {
    const { featureId, operationId, stage, choice, action, ...rest } = request;
    nothingElse(rest);
    identity(featureId);
    identity(operationId);
    // Only a rough bound; `step` or `finish` later demands the exact next stage.
    integer(stage, 0, 13);
    requireValue(action === undefined || action === 'finish', 'SOURCE_BONUS_ACTION_INVALID');
    // Pick 3 at stage 0 gives `reveal_1:0:3:advance`. The time is left out, so a late retry still
    // matches, and `??` keeps cell 0 apart from no choice.
    const fingerprint = [featureId, stage, choice ?? 'none', action ?? 'advance'].join(':');
    const key = `${session}:${operationId}`;
    // Looked up before the queue and the time, so a repeat is answered even when its bonus is
    // finished or gone from the queue.
    const receipt = this.receipts.get(key);
    if (receipt) {
      requireValue(receipt.fingerprint === fingerprint, 'SOURCE_BONUS_OPERATION_REUSED');
      return { state: receipt.state, replayed: true };
    }
    integer(at);
    const waiting = unfinished(this.queue(session));
    const current = waiting[0];
    // An empty queue fails here as well, since the id is then undefined.
    requireValue(current?.id === featureId, 'SOURCE_BONUS_NOT_ACTIVE');
    // Both throw before anything is stored, so a refused request leaves no receipt and may use its
    // operation id again.
    const state = action === 'finish' ? finish(current, stage, choice, at) : step(current, stage, choice, at);
    // Earlier finished bonuses go, but one that finishes now stays listed until the queue is next
    // rebuilt.
    this.queues.set(session, [state, ...waiting.slice(1)]);
    this.receipts.set(key, { session, fingerprint, state });
    return { state, replayed: false };
  }

  /** Completes the 7003 bonuses of a player who leaves. Nothing changes before `commit`. */
  prepareDeparture(session: string, at: ServerMs): { states: readonly SourceBonusState[]; commit(): void } {
    identity(session);
    integer(at);
    const seen = this.queue(session);
    const states = seen.map((state) => completeOnDeparture(state, at));
    let committed = false;
    const commit = () => {
      if (committed) return;
      const now = this.queue(session);
      // Compares by identity: a step puts a new object in place, and an opened bonus changes the
      // length or shifts the records.
      const unchanged = now.length === seen.length && now.every((state, index) => state === seen[index]);
      requireValue(unchanged, 'SOURCE_BONUS_DEPARTURE_CONFLICT');
      if (seen.length > 0) this.queues.set(session, states);
      committed = true;
    };
    return { states, commit };
  }

  /** Drops the bonuses that nobody will step any more. */
  drop(isAbandoned: (state: SourceBonusState) => boolean): void {
    for (const [session, queue] of this.queues) {
      const kept = queue.filter((state) => !isAbandoned(state));
      // Closing also removes the receipts; a queue that keeps even one bonus keeps its receipts
      // too.
      if (kept.length === 0) this.close(session);
      else if (kept.length < queue.length) this.queues.set(session, kept);
    }
  }

  close(session: string): void {
    this.queues.delete(session);
    for (const [key, receipt] of this.receipts) if (receipt.session === session) this.receipts.delete(key);
  }

  active(session: string): boolean {
    // The length of the queue wouldn't do, because finished bonuses can still be in it.
    return this.queue(session).some(({ done }) => !done);
  }

  list(): SourceBonusState[] {
    return [...this.queues.values()].flat();
  }

  private queue(session: string): readonly SourceBonusState[] {
    return this.queues.get(session) ?? [];
  }
}

const unfinished = (queue: readonly SourceBonusState[]): SourceBonusState[] => queue.filter(({ done }) => !done);

function step(state: SourceBonusState, stage: number, choice: number | undefined, at: ServerMs): SourceBonusState {
  checkStep(state, stage, choice, at);
  // Without a choice the last one stays in the record. Only games opened with a `choices` list
  // collect them all. With three stages, stage 2 sets `done`.
  return Object.freeze({
    ...state,
    ...(choice !== undefined && { choice }),
    ...(choice !== undefined && state.choices && { choices: Object.freeze([...state.choices, choice]) }),
    stage,
    revision: state.revision + 1,
    done: stage === stepRules(state).stages - 1,
    at,
  });
}

function finish(state: SourceBonusState, stage: number, choice: number | undefined, at: ServerMs): SourceBonusState {
  // The request names the stage that would come next, though the record keeps the last one played:
  // a bonus finished before its first step is asked for 0 and stays at -1. No delay is checked.
  requireValue(stage === state.stage + 1, 'SOURCE_BONUS_STAGE_CONFLICT');
  requireValue(choice === undefined, 'SOURCE_BONUS_FINISH_UNEXPECTED_CHOICE');
  return Object.freeze({ ...state, revision: state.revision + 1, done: true, presentationFinished: true, at });
}
