/*
 * Turns a feature grant into the stage record that follows it. readTerms comes first: it finds the
 * owner, reads amounts and weapon, and throws on a grant that doesn't hold together. openStage
 * relies on those checks, derives the presentation, enters the grant into a feature model made for
 * this stage and builds the record around both. A bomb met midway then has its model walked
 * forward to the stage that the grant names.
 */
import { sourceCredits } from '../../../../src/numeric/money';
import { fail, isInteger, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityPlayer } from '../../../../src/records/authority';
import { VOSK_FEATURES } from '../../../../src/vosk/features/config';
import { VoskFeatureSession } from '../../../../src/vosk/features/VoskFeatureSession';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import { weaponLevel } from '../../../../src/vosk/weapons';
import type { FeatureHost } from '../feature-host';
import type { VoskRevealNumbers } from '../reveals/plan';
import { voskRevealPresentation } from '../reveals/presentation';
import { isCaptureUntold, type VoskGrant, type VoskRoomState } from '../room-state';
import { advance, type VoskStage } from './stage';

const KINDS: readonly unknown[] = ['Secret', 'Roulette', 'RedEnvelope', 'Bomb', 'Lightning'];

/** How long other players' games of choice stay on show. */
const OBSERVED_MS: Readonly<Record<string, number>> = { Secret: 27_000, Roulette: 20_000, RedEnvelope: 32_000 };

const WAVES = 3;

/** What a stage grant says, checked. */
export interface StageTerms {
  readonly owner: AuthorityPlayer;
  readonly kind: string;
  readonly total: number;
  readonly left: number;
  readonly weapon: number;
  readonly costUnits: number;
}

export function readTerms(host: FeatureHost, grant: VoskGrant, { players }: VoskRoomState): StageTerms {
  const owner = players.find(({ sessionId }) => sessionId === grant.sessionId) ?? fail('KEEL_VOSK_STAGE_OWNER');
  const { sourceFeature: kind, lockedWeapon, expiresAt, grantId, ruleVersion } = grant;
  const total = sourceCredits(grant.budgetTotal);
  const left = sourceCredits(grant.budgetRemaining);
  // A missing weapon becomes NaN. A level that isn't a safe integer gets cost 0 without asking the
  // host, and the check for a cost of at least 1 below then refuses the grant.
  const weapon = weaponLevel(lockedWeapon ?? Number.NaN);
  const costUnits = Number.isSafeInteger(weapon) ? host.costUnits(weapon) : 0;
  const isGrant =
    KINDS.includes(kind) && total > 0 && left <= total && isInteger(costUnits, 1) && isFiniteNumber(expiresAt);
  requireValue(isGrant, 'KEEL_VOSK_STAGE_GRANT');
  const hasNames = [grantId, ruleVersion].every((name) => typeof name === 'string' && name !== '');
  requireValue(hasNames, 'KEEL_VOSK_STAGE_ID');
  return { owner, kind: kind!, total, left, weapon, costUnits };
}

/** Opens the feature of a grant. One that is not live has been going on; its bomb is caught up with. */
export function openStage(
  host: FeatureHost,
  id: number,
  grant: VoskGrant,
  terms: StageTerms,
  room: VoskRoomState,
  live: boolean,
): VoskStage {
  const { sourceId } = host;
  const { owner, kind, total, weapon, costUnits } = terms;
  const { grantId, itemKind, displayId, power, vosk } = grant;
  // The assertions here hold only if the terms were read from this same grant: readTerms has
  // refused an empty rule version and an expiry that isn't finite.
  const ruleVersion = grant.ruleVersion!;
  const expiresAt = grant.expiresAt!;
  const sourceSymbolId = grant.sourceSymbolId!;
  const totalUnits = String(total);
  const plan = vosk?.featurePlan as Fields | undefined;
  // Numbers on the grant itself win over those in its feature plan; with neither, the plan below
  // goes without the field.
  const numbers = (grant.presentation ?? plan?.presentation) as VoskRevealNumbers | undefined;
  const { presentation } = voskRevealPresentation({
    sourceId,
    kind,
    weapon,
    reward: totalUnits,
    costUnits: String(costUnits),
    hits: [],
    authorityPlan: {
      schema: 1,
      ruleVersion,
      sourceSymbolId,
      kind,
      provenance: 'derived',
      baseUnits: totalUnits,
      additionalUnits: '0',
      futureUnits: '0',
      totalUnits,
      ...(numbers && { presentation: numbers }),
    },
  });
  const session = host.publicSession(room, owner.sessionId);
  const model = new VoskFeatureSession(sourceId, session, VOSK_FEATURES);
  const now = Math.floor(room.at);
  // Must be committed before anything steps or reads the stage, since advance and modelState look
  // the state up by this id and expect it to exist.
  model.commit(model.planGrant({ sourceId, eventId: id, kind, rewardBudget: totalUnits, now }));
  // Undefined for Bomb and Lightning, which therefore get no choice. For Secret at room time
  // 100000, the observer's limit is 127000, or the grant's expiry if that is earlier.
  const observed = OBSERVED_MS[kind];
  const stage: VoskStage = {
    id,
    sourceId,
    grantId,
    rawSession: owner.sessionId,
    session,
    seat: owner.seat,
    weapon,
    sourceSymbolId,
    kind,
    ruleVersion,
    total,
    paid: 0,
    costUnits,
    power,
    expiresAt,
    ...(itemKind !== undefined && { itemKind }),
    ...(displayId !== undefined && { displayId }),
    isCaptureUntold: isCaptureUntold(room, grant),
    presentation,
    model,
    hits: [],
    confirmed: new Set(),
    awardParts: new Map(),
    nativeStage: !live && Number.isSafeInteger(grant.stage) ? grant.stage! : 0,
    ended: false,
    lastKey: '',
    ...(observed !== undefined && {
      choice: {
        nativePaid: false,
        finishRequested: false,
        observerExpiresAt: Math.min(expiresAt, room.at + observed),
      },
    }),
  };
  // Needs the finished record, because advance takes model, id and source from it.
  catchUp(stage);
  return stage;
}

function catchUp(stage: VoskStage): void {
  const { kind, nativeStage, model } = stage;
  if (kind !== 'Bomb' || nativeStage <= 0) return;
  // Checked before the flow is looked at, so a stage above 3 is refused even where there are no
  // waves to walk.
  requireValue(nativeStage <= WAVES, 'KEEL_VOSK_STAGE_GRANT');
  // In 38003 a bomb is only shown; there are no waves to catch up with.
  if (model.rule(kind).flow !== 'bomb-waves') return;
  advance(stage, 'spin');
  // One spin, then one resolve per settled wave: a grant at stage 2 takes spin, resolve, resolve.
  // Each advance reads the model's current stage anew, so the steps can't be planned together.
  for (let wave = 0; wave < nativeStage; wave++) advance(stage, 'resolve');
}
