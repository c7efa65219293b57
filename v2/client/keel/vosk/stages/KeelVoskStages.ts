import { coins } from '../../../../src/numeric/money';
import { codeOf, fail, requireValue } from '../../../../src/primitives';
import { forgetOldestEnded } from '../../../../src/projection/recent';
import type { ServerMs } from '../../../../src/records/authority';
import type { RoomCommand } from '../../../../src/records/commands/room';
import type { Point } from '../../../../src/records/geometry';
import type { VoskFeatureOp } from '../../../../src/vosk/features/state';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskFeatureEvent, VoskHit, VoskHitSource, VoskSceneFeature } from '../../../../src/vosk/records';
import { weaponNumber } from '../../../../src/vosk/weapons';
import type { ProjectionGateway } from '../../gateway/projection-port';
import type { FeatureHost } from '../feature-host';
import { isStageGrant, type VoskEvent, type VoskGrant, type VoskRoomState } from '../room-state';
import { openStage, readTerms } from './open-stage';
import { readReceipt } from './receipt';
import { advance, modelState, stageEvent, stageState, type VoskStage } from './stage';

const FIRST_ID = 1_500_000_001;
const MOST_STAGES = 128;
const SHOWN = { presentationOnly: true, cost: '0', rewardDelta: '0' } as const;

/**
 * Follows the features that the authority settles one stage after the other: purses, roulettes, envelopes and bombs.
 * The player plays through their screens meanwhile. Nothing here moves money.
 */
export class KeelVoskStages {
  private readonly stages = new Map<string, VoskStage>();
  private queue: VoskFeatureEvent[] = [];
  private nextId = FIRST_ID;

  constructor(
    private readonly host: FeatureHost,
    private readonly gateway: ProjectionGateway,
  ) {}

  /** The feature of a grant, opened when it is new. */
  observe(grant: VoskGrant, room: VoskRoomState, live = false): VoskStage {
    const terms = readTerms(this.host, grant, room);
    const paid = terms.total - terms.left;
    const before = this.stages.get(grant.grantId);
    // One that had ended may only have been left out for a while: it begins anew, as after a silence.
    const isBack = before !== undefined && before.ended && paid < before.paid;
    const known = isBack ? undefined : before;
    const seen = isBack ? { ...room, isUnheard: true } : room;
    const stage = known ?? openStage(this.host, this.nextId++, grant, terms, seen, live);
    if (!known) this.stages.set(stage.grantId, stage);
    const isSame =
      stage.rawSession === terms.owner.sessionId &&
      stage.seat === terms.owner.seat &&
      stage.weapon === terms.weapon &&
      stage.sourceSymbolId === grant.sourceSymbolId &&
      stage.kind === terms.kind &&
      stage.ruleVersion === grant.ruleVersion &&
      stage.total === terms.total &&
      stage.power === grant.power;
    requireValue(isSame, 'KEEL_VOSK_STAGE_MUTATION');
    const { choice } = stage;
    // Its player may be playing it still, and it isn't paid after all.
    if (choice?.nativePaid && paid < stage.paid) choice.nativePaid = false;
    else requireValue(paid >= stage.paid, 'KEEL_VOSK_STAGE_REGRESSION');
    stage.paid = paid;
    return stage;
  }

  /**
   * As `observe`, for a grant that a capture brought: a bad one costs its showing, not the room. One that the room lists
   * is known better from there: it may have been paid in part since.
   */
  ensure(grant: VoskGrant, room: VoskRoomState): VoskStage | undefined {
    try {
      return this.stages.get(grant.grantId) ?? this.observe(grant, room, true);
    } catch (error) {
      console.error('[voskBombStage] grant rejected', grant.grantId, codeOf(error));
      return undefined;
    }
  }

  /** Takes the grants of a state. `quiet` takes them without telling: the entry record holds them. */
  sync(room: VoskRoomState, quiet = false): void {
    const { faults } = this.host;
    faults.spareEach(room.features, (grant) => {
      // A bomb from the backpack has events of its own, unless its player steps through it.
      const isThrown = grant.sourceFeature === 'Bomb' && grant.itemKind !== undefined && grant.type !== 'vosk-choice';
      if (!isStageGrant(grant) || isThrown) return;
      const stage = this.observe(grant, room, !quiet);
      const key = JSON.stringify([stage.paid, stage.ended]);
      if (key === stage.lastKey) return;
      stage.lastKey = key;
      if (!quiet) this.queue.push(stageEvent(stage, room.at));
    });
    faults.spareEach(room.completedFeatures ?? [], (row) => this.complete(row, room, quiet));
    for (const stage of this.stages.values()) {
      faults.spare({ sessionId: stage.rawSession }, () => this.finishChoice(stage, room.at, quiet));
    }
    while (this.stages.size > MOST_STAGES) {
      requireValue(
        forgetOldestEnded(this.stages, ({ ended }) => ended),
        'KEEL_VOSK_STAGE_CAPACITY',
      );
    }
  }

  /** Takes a settled stage. False when its grant was never seen. */
  accept(event: VoskEvent, room: VoskRoomState, hits: readonly VoskHit[]): boolean {
    const stage = this.stages.get(event.grantId!);
    if (!stage) return false;
    const receipt = readReceipt(stage, event);
    if (receipt.stage <= stage.nativeStage) {
      console.warn(
        '[voskBombStage] drop stale receipt',
        stage.grantId,
        'stage',
        receipt.stage,
        'seen',
        stage.nativeStage,
      );
      return true;
    }
    requireValue(receipt.isWithinBudget, 'KEEL_VOSK_STAGE_EVENT_BUDGET');
    stage.nativeStage = receipt.stage;
    stage.paid = Math.max(stage.paid, receipt.paid);
    requireValue(
      hits.every(({ fishId }) => stage.confirmed.has(fishId)),
      'KEEL_VOSK_STAGE_TARGET',
    );
    stage.hits = hits;
    const at = event.at ?? room.at;
    if (stage.kind === 'Bomb') this.explode(stage, at, receipt.reward);
    if (receipt.final) {
      requireValue(receipt.paid === stage.total, 'KEEL_VOSK_STAGE_FINAL');
      this.completeNative(stage, at, false);
    } else if (stage.kind !== 'Bomb') this.queue.push(stageEvent(stage, at, receipt.reward));
    return true;
  }

  /** The authority is done with a grant, and has paid all of it. */
  settle(grantId: string, { at }: VoskRoomState): void {
    const stage = this.stages.get(grantId);
    if (!stage || stage.ended || stage.choice?.nativePaid) return;
    stage.paid = stage.total;
    this.completeNative(stage, at, false);
  }

  bind(grantId: string, hits: readonly VoskHit[]): void {
    const stage = this.stages.get(grantId);
    if (!stage || !hits.some(({ fish }) => fish.vosk.sourceSymbolId === stage.sourceSymbolId)) return;
    stage.hits = hits;
    for (const { fishId } of hits) stage.confirmed.add(fishId);
  }

  bindAwardParts(grantId: string, parts: VoskGrant['awardParts'] = []): void {
    const places = this.stages.get(grantId)?.awardParts;
    if (!places) return;
    for (const { fishId, position } of parts) {
      if (typeof fishId === 'string' && isPoint(position)) places.set(fishId, { x: position.x, y: position.y });
    }
  }

  partPosition(grantId: string, fishId: string): Point | undefined {
    return this.stages.get(grantId)?.awardParts.get(fishId);
  }

  source(grantId: string): VoskHitSource | undefined {
    const stage = this.stages.get(grantId);
    if (!stage) return undefined;
    const { bonusCode } = modelState(stage);
    return { ...(bonusCode !== undefined && { b: bonusCode }), d: stage.presentation };
  }

  display(grantId: string): { rate: number; reward: string } | undefined {
    const stage = this.stages.get(grantId);
    return stage && { rate: stage.total / stage.costUnits, reward: coins(String(stage.total)) };
  }

  /** The authority's number of the weapon that won it. */
  weapon(grantId: string): number | undefined {
    const stage = this.stages.get(grantId);
    return stage && weaponNumber(stage.weapon);
  }

  owns(eventId: unknown): boolean {
    return this.byEventId(eventId) !== undefined;
  }

  /** One step of the player in a feature of his own. */
  action(input: RoomCommand<'room.vosk.action'>): unknown {
    const { choice } = input;
    const op = input.op as VoskFeatureOp;
    const stage = this.byEventId(input.eventId);
    if (stage?.rawSession !== this.gateway.scope?.sessionId) fail('VOSK_FEATURE_SCOPE');
    if (stage!.ended) return { ...SHOWN, phase: 'ended' };
    return op === 'finish' ? this.requestFinish(stage!, input) : this.step(stage!, input.stage, op, choice);
  }

  states(session: string): VoskSceneFeature[] {
    return this.openOf(session).map(stageState);
  }

  resume(session: string, at: ServerMs): VoskFeatureEvent[] {
    return this.openOf(session).map((stage) => stageEvent(stage, at));
  }

  drain(): VoskFeatureEvent[] {
    const events = this.queue;
    this.queue = [];
    return events;
  }

  forget(session: string): void {
    for (const [grantId, stage] of this.stages) if (stage.session === session) this.stages.delete(grantId);
    this.queue = this.queue.filter(({ sessionId }) => sessionId !== session);
  }

  private openOf(session: string): VoskStage[] {
    return [...this.stages.values()].filter((stage) => stage.session === session && !stage.ended);
  }

  private byEventId(eventId: unknown): VoskStage | undefined {
    for (const stage of this.stages.values()) if (stage.id === eventId) return stage;
    return undefined;
  }

  private get now(): ServerMs {
    return this.gateway.room!.at;
  }

  private requestFinish(stage: VoskStage, input: RoomCommand<'room.vosk.action'>): unknown {
    const { choice } = stage;
    if (!choice) return { ...SHOWN, pending: true };
    const state = modelState(stage);
    requireValue(input.stage === state.stage, 'VOSK_FEATURE_STAGE');
    requireValue(state.phase === 'ready' && input.choice == null, 'VOSK_FEATURE_PHASE');
    choice.finishRequested = true;
    this.finishChoice(stage, this.now, false);
    return { ...SHOWN, pending: !stage.ended, phase: stageState(stage).phase };
  }

  private step(stage: VoskStage, number: number, op: VoskFeatureOp, choice: number | null | undefined): unknown {
    const { model, id: eventId, sourceId, kind } = stage;
    // A bomb's waves go off when the authority has settled them.
    const waits = (op === 'resolve' && kind === 'Bomb') || modelState(stage).phase === 'ended';
    if (waits) return { ...SHOWN, pending: true };
    const plan = model.planAction({ sourceId, eventId, stage: number, op, ...(choice != null && { choice }) });
    const { replayed } = model.commit(plan);
    if (!replayed) this.queue.push(stageEvent(stage, this.now));
    return { ...SHOWN, pending: !stage.ended, replayed, phase: stageState(stage).phase };
  }

  private explode(stage: VoskStage, at: ServerMs, reward: number): void {
    if (modelState(stage).phase === 'bomb-ready') {
      advance(stage, 'spin');
      this.queue.push(stageEvent(stage, at, 0));
    }
    if (modelState(stage).phase === 'bombing') {
      advance(stage, 'resolve');
      this.queue.push(stageEvent(stage, at, reward));
    }
  }

  /** A finished grant that a state names, unless its last stage is told by an event of the same state. */
  private complete(row: VoskGrant, room: VoskRoomState, quiet: boolean): void {
    const stage = this.stages.get(row.grantId);
    if (!stage || stage.ended || stage.choice?.nativePaid) return;
    const isTold = room.events.some(
      ({ kind, grantId, sessionId }) =>
        kind === 'vosk-stage' && grantId === stage.grantId && sessionId === stage.rawSession,
    );
    if (isTold) return;
    const isOwn =
      row.sessionId === stage.rawSession &&
      row.paidUnits === String(stage.total) &&
      (row.ruleVersion === undefined || row.ruleVersion === stage.ruleVersion);
    requireValue(isOwn, 'KEEL_VOSK_STAGE_COMPLETION');
    stage.paid = stage.total;
    this.completeNative(stage, room.at, quiet);
  }

  private completeNative(stage: VoskStage, at: ServerMs, quiet: boolean): void {
    if (stage.choice) {
      stage.choice.nativePaid = true;
      this.finishChoice(stage, at, quiet);
    } else this.finish(stage, at, quiet);
  }

  /** A paid game of choice ends when its player is done with it, or when it has been on show for long enough. */
  private finishChoice(stage: VoskStage, at: ServerMs, quiet: boolean): void {
    const { choice, ended } = stage;
    if (!choice?.nativePaid || ended) return;
    const isOwn = stage.rawSession === this.gateway.scope?.sessionId;
    const deadline = isOwn ? stage.expiresAt : choice.observerExpiresAt;
    if (at < deadline && !choice.finishRequested) return;
    if (choice.finishRequested) advance(stage, 'finish');
    this.finish(stage, at, quiet);
  }

  private finish(stage: VoskStage, at: ServerMs, quiet: boolean): void {
    const { model, id } = stage;
    if (modelState(stage).phase !== 'ended') model.commit(model.planClose(id));
    stage.ended = true;
    if (!quiet) this.queue.push(stageEvent(stage, at));
  }
}
