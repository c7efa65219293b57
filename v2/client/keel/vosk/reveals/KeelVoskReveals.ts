import { fail, requireValue, type Fields } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { RoomCommand } from '../../../../src/records/commands/room';
import { VOSK_FEATURES } from '../../../../src/vosk/features/config';
import type { VoskFeatureOp, VoskFeaturePlan, VoskFeatureState } from '../../../../src/vosk/features/state';
import { VoskFeatureSession } from '../../../../src/vosk/features/VoskFeatureSession';
import { hasGrowth } from '../../../../src/vosk/fish-settings';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type {
  VoskFeatureEvent,
  VoskHitSource,
  VoskLightningFlight,
  VoskSceneFeature,
} from '../../../../src/vosk/records';
import { isBudgeted } from '../budgets/kinds';
import { beginLightning, lightningFlightAt, lightningPresentation } from './lightning';
import { voskRevealPresentation, type VoskRevealRequest } from './presentation';
import { publicState, revealEvent, shownWave, type Shown, type VoskRevealRecord } from './reveal-event';

/** What the hosted game reads of a hit that opens a feature. */
export interface VoskRevealSource extends VoskHitSource {
  /** The wheel's ratio. */
  rr?: number;
}

/** The answer to a step that only shows what is already paid. */
export interface VoskRevealReply extends Fields {
  eventId: number;
  stage: number;
  phase: string;
  replayed: boolean;
  presentationOnly: true;
  cost: '0';
  rewardDelta: '0';
}

const MOST_RECORDS = 256;
const HEARD_MS = 3000;
/** After which a ball is shown that somebody else has thrown: it follows the shot. */
const THROWN_MS = 1000;
/** By then somebody else has chosen, and seen what he won, even if he let the game choose for him. */
const CHOSEN_MS = 45_000;
const NO_MONEY = { presentationOnly: true, cost: '0', rewardDelta: '0' } as const;

/**
 * Plays the features whose whole amount came with the capture: the player picks, spins and aims, and sees what he has
 * already been paid. Nothing here moves money.
 */
export class KeelVoskReveals {
  private serial = 0;
  private readonly models = new Map<string, VoskFeatureSession>();
  private readonly records = new Map<number, VoskRevealRecord>();
  /** Those that haven't ended, in the order of their captures. */
  private readonly open = new Set<VoskRevealRecord>();
  private queue: VoskFeatureEvent[] = [];

  constructor(private readonly sourceId: VoskSourceId) {}

  create(request: VoskRevealRequest): { source: VoskRevealSource; feature: string; eventId: number } {
    const { sourceId } = this;
    const { kind, session, seat, weapon, at, hits, isWatched, lightning: input } = request;
    const { presentation, wheelRatio, waves, contract } = voskRevealPresentation({ ...request, sourceId });
    requireValue(!isBudgeted(kind), 'KEEL_VOSK_NATIVE_FEATURE_REQUIRED');
    requireValue(!input || (kind === 'Lightning' && hasGrowth(sourceId)), 'KEEL_VOSK_LIGHTNING_SCOPE');
    const lightning = input && lightningPresentation(input, hits, at);
    this.makeRoom();

    const model = this.modelOf(session);
    const eventId = ++this.serial;
    const budget = contract.appliedUnits;
    const grant = model.planGrant({ sourceId, eventId, kind, rewardBudget: budget, now: Math.floor(at) });
    const { state } = model.commit(grant);
    const record: VoskRevealRecord = {
      sourceId,
      eventId,
      since: at,
      isWatched,
      session,
      seat,
      weapon,
      kind,
      presentation,
      contract,
      waves,
      hits: [...hits],
      model,
      budget,
      ...(lightning && { lightning }),
    };
    this.records.set(eventId, record);
    this.open.add(record);
    this.publish(record, state, at);
    const { bonusCode } = state;
    const source = {
      ...(bonusCode !== undefined && { b: bonusCode }),
      d: presentation,
      ...(wheelRatio !== undefined && { rr: wheelRatio }),
    };
    return { source, feature: kind, eventId };
  }

  /** One step of a player in a feature of his own. */
  action(session: string, command: RoomCommand<'room.vosk.action'>, at: ServerMs): VoskRevealReply {
    const { sourceId } = this;
    const record = this.records.get(command.eventId);
    if (record?.session !== session) fail('VOSK_FEATURE_SCOPE');
    const { eventId, model, lightning } = record;
    const { stage, choice } = command;
    const op = command.op as VoskFeatureOp;
    const before = model.state(eventId);

    const isCurrent = before?.stage === stage;
    if (lightning?.shot && op === 'resolve' && choice == null && before?.phase === 'aimed' && isCurrent) {
      // The ball lands by itself; asking for it changes nothing.
      const { shot } = lightning;
      const replayed = shot.resolveHintReceived;
      shot.resolveHintReceived = true;
      return replyOf(before, replayed);
    }
    const plan = model.planAction({ sourceId, eventId, stage, op, ...(choice != null && { choice }) });
    const throws = lightning && op === 'aim' && before?.phase === 'aim-ready' && isCurrent;
    const shot = throws ? beginLightning(record, lightning, before, command, at) : undefined;
    const { replayed, state } = model.commit(plan);
    if (!replayed) {
      if (shot) lightning!.shot = shot;
      const isWave = record.kind === 'Bomb' && op === 'resolve';
      this.publish(record, state, at, isWave ? shownWave(record, state) : undefined);
    }
    return replyOf(state, replayed);
  }

  /** Lets lightning balls fly and land, and ends what the players have left alone for too long. */
  expire(at: ServerMs): void {
    for (const record of this.open) {
      const { model, eventId, lightning } = record;
      const state = model.state(eventId)!;
      const flight = state.phase === 'aimed' ? lightning?.shot?.flight : undefined;
      const isThrown = lightning && record.isWatched && state.phase === 'aim-ready' && at >= record.since + THROWN_MS;
      if (isThrown) this.action(record.session, { eventId, stage: state.stage, op: 'aim' }, at);
      else if (flight && at >= flight.expiresAt) this.land(record, state, at);
      else if (record.isWatched && at >= record.since + CHOSEN_MS) this.end(record, model.planClose(eventId), at);
      else if (at >= state.expiresAt) this.end(record, model.planTimeout(eventId, Math.floor(at)), at);
    }
  }

  /** The balls in the air, at most one from each seat. */
  lightningFlights(at: ServerMs): VoskLightningFlight[] {
    const flights = new Map<number, VoskLightningFlight>();
    for (const { lightning, model, eventId, seat } of this.open) {
      const flight = lightning?.shot?.flight;
      if (!flight || at >= flight.expiresAt || model.state(eventId)?.phase !== 'aimed') continue;
      flights.set(seat, lightningFlightAt(flight, at));
    }
    return [...flights.values()];
  }

  sessions(session: string): VoskSceneFeature[] {
    return this.openOf(session).map(({ model, eventId, seat }) => publicState(model.state(eventId)!, seat));
  }

  /** The events from which a presentation that joins late takes up the open features. */
  resume(session: string, at: ServerMs): VoskFeatureEvent[] {
    return this.openOf(session).map((record) => revealEvent(record, record.model.state(record.eventId)!, at));
  }

  close(session: string, at: ServerMs): typeof NO_MONEY {
    for (const record of this.openOf(session)) this.end(record, record.model.planClose(record.eventId), at);
    return NO_MONEY;
  }

  /**
   * Another player who pays for shots again has seen what he won: only his own client knows when. Shots that he fired before
   * he heard of it don't count.
   */
  closeSeen(session: string, at: ServerMs): void {
    for (const record of this.openOf(session)) {
      if (at - record.since >= HEARD_MS) this.end(record, record.model.planClose(record.eventId), at);
    }
  }

  drain(): VoskFeatureEvent[] {
    const events = this.queue;
    this.queue = [];
    return events;
  }

  /** Drops all that belongs to a player who has left. */
  forget(session: string): void {
    this.models.delete(session);
    for (const [eventId, record] of this.records) {
      if (record.session !== session) continue;
      this.records.delete(eventId);
      this.open.delete(record);
    }
    this.queue = this.queue.filter(({ sessionId }) => sessionId !== session);
  }

  private openOf(session: string): VoskRevealRecord[] {
    return this.open.size === 0 ? [] : [...this.open].filter((record) => record.session === session);
  }

  private modelOf(session: string): VoskFeatureSession {
    const known = this.models.get(session);
    if (known) return known;
    const model = new VoskFeatureSession(this.sourceId, session, VOSK_FEATURES, 512, 128);
    this.models.set(session, model);
    return model;
  }

  private makeRoom(): void {
    for (const [eventId, record] of this.records) {
      if (this.records.size < MOST_RECORDS) return;
      if (!this.open.has(record)) this.records.delete(eventId);
    }
    requireValue(this.records.size < MOST_RECORDS, 'KEEL_VOSK_REVEAL_CAPACITY');
  }

  private land(record: VoskRevealRecord, { eventId, stage }: VoskFeatureState, at: ServerMs): void {
    const { model, sourceId } = record;
    model.commit(model.planAction({ sourceId, eventId, stage, op: 'resolve' }));
    this.end(record, model.planAction({ sourceId, eventId, stage: stage + 1, op: 'finish' }), at);
  }

  private end(record: VoskRevealRecord, plan: VoskFeaturePlan, at: ServerMs): void {
    this.publish(record, record.model.commit(plan).state, at);
  }

  private publish(record: VoskRevealRecord, state: VoskFeatureState, at: ServerMs, shown?: Shown): void {
    if (state.phase === 'ended') this.open.delete(record);
    this.queue.push(revealEvent(record, state, at, shown));
  }
}

const replyOf = ({ eventId, stage, phase }: VoskFeatureState, replayed: boolean): VoskRevealReply => ({
  eventId,
  stage,
  phase,
  replayed,
  ...NO_MONEY,
});
