import { coins } from '../../../../src/numeric/money';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import type { VoskFeatureOp, VoskFeatureState } from '../../../../src/vosk/features/state';
import type { VoskFeatureSession } from '../../../../src/vosk/features/VoskFeatureSession';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type {
  VoskFeatureEvent,
  VoskFeaturePresentation,
  VoskHit,
  VoskSceneFeature,
} from '../../../../src/vosk/records';

/** A feature that the authority settles stage by stage, as the presentations follow it. */
export interface VoskStage {
  readonly id: number;
  readonly sourceId: VoskSourceId;
  readonly grantId: string;
  /** The owner's session at the authority, and the one that presentations know. */
  readonly rawSession: string;
  readonly session: string;
  readonly seat: number;
  readonly weapon: number;
  readonly sourceSymbolId: number;
  readonly kind: string;
  readonly ruleVersion: string;
  /** In units. */
  readonly total: number;
  paid: number;
  readonly costUnits: number;
  readonly power: number | undefined;
  readonly expiresAt: ServerMs;
  readonly itemKind?: string;
  readonly displayId?: string;
  readonly isCaptureUntold: boolean;
  readonly presentation: VoskFeaturePresentation;
  /** Walks the feature's own steps. */
  readonly model: VoskFeatureSession;
  hits: readonly VoskHit[];
  /** All fish that belong to the feature. */
  readonly confirmed: Set<string>;
  /** Where fish were that come without a place of their own later. */
  readonly awardParts: Map<string, Point>;
  /** The authority's last stage. */
  nativeStage: number;
  ended: boolean;
  /** What the last event told. */
  lastKey: string;
  /** A game of choice stays open to be looked at after it is paid. */
  readonly choice?: { nativePaid: boolean; finishRequested: boolean; readonly observerExpiresAt: ServerMs };
}

export const modelState = ({ model, id }: VoskStage): VoskFeatureState => model.state(id)!;

/** Takes one step of the feature's own flow. */
export function advance({ model, id, sourceId }: VoskStage, op: VoskFeatureOp): void {
  const { stage } = model.state(id)!;
  model.commit(model.planAction({ sourceId, eventId: id, stage, op }));
}

export function stageState(stage: VoskStage): VoskSceneFeature {
  const { session, seat, weapon, ended, total, paid, choice, expiresAt } = stage;
  const state = modelState(stage);
  const isPaid = choice ? choice.nativePaid : ended;
  const openPhase = state.phase === 'ended' ? 'ready' : state.phase;
  return {
    ...state,
    sessionId: session,
    seat,
    weaponId: weapon,
    phase: ended ? 'ended' : openPhase,
    rewardBudget: coins(String(total)),
    paidReward: coins(String(paid)),
    completion: isPaid ? 'native-credit-observed' : 'awaiting-authority',
    expiresAt,
  };
}

/** The roulette and the purses of 38001's backpack show their amount by a name of its own. */
const NAMED_AMOUNT: readonly string[] = ['Secret', 'Roulette'];

export function stageEvent(stage: VoskStage, at: ServerMs, rewardUnits?: number): VoskFeatureEvent {
  const { sourceId, session, seat, weapon, kind, itemKind, displayId, total, paid, ended, ruleVersion } = stage;
  const { multiple } = stage.presentation;
  const isItem = itemKind !== undefined;
  return {
    kind: isItem && !ended && modelState(stage).stage === 1 ? 'item' : 'feature',
    sourceId,
    at,
    sessionId: session,
    seat,
    weaponLevel: weapon,
    state: stageState(stage),
    presentation: {
      ...stage.presentation,
      ...(isItem && sourceId === 38001 && NAMED_AMOUNT.includes(kind) && { r: multiple }),
      ...(displayId !== undefined && { displayId }),
    },
    hits: [...stage.hits],
    reward: coins(String(rewardUnits ?? (ended ? total : 0))),
    presentationOnly: true,
    ...(stage.isCaptureUntold && modelState(stage).stage === 1 && { isCaptureUntold: true }),
    contract: {
      schema: 1,
      ruleVersion,
      sourceSymbolId: stage.sourceSymbolId,
      accounting: 'native-earned-stages',
      totalUnits: String(total),
      paidUnits: String(paid),
      rewardDelta: '0',
    },
  };
}
