import { fail, requireValue } from '../../../../src/primitives';
import type { RoomCommand } from '../../../../src/records/commands/room';
import { isRefusedForGood } from '../../../../src/records/operation';
import type { ProjectionGateway } from '../../gateway/projection-port';
import { weaponNumber } from '../../../../src/vosk/weapons';
import type { VoskBudget } from './budget';
import type { KeelVoskBudgets } from './KeelVoskBudgets';

const SHOWN = { presentationOnly: true, rewardDelta: '0' } as const;

/** One step of the player in a feature of his own: aims the laser, fires a free shot, or sees the end. */
export async function stepBudget(
  budgets: KeelVoskBudgets,
  gateway: ProjectionGateway,
  budget: VoskBudget,
  input: RoomCommand<'room.vosk.action'>,
): Promise<unknown> {
  const { op } = input;
  const { kind, state } = budget;
  const { phase, stage, completion } = state;
  // The hosted games send it as soon as the last shot is down, and again until the authority has paid: it may be late.
  if (op === 'finish' && phase === 'ended') return SHOWN;
  if (op === 'finish' && (phase === 'ready' || completion === 'awaiting-authority')) return { ...SHOWN, pending: true };
  requireValue(input.stage === stage, 'VOSK_FEATURE_STAGE');
  if (kind === 'Laser') {
    if (op === 'aim' && phase === 'aim-ready') return aimLaser(budgets, gateway, budget, input);
    const isFired = phase === 'aimed' || phase === 'resolving' || phase === 'ended';
    if (op === 'resolve' && isFired) return { ...SHOWN, pending: phase !== 'ended' };
  } else if (op === 'shoot' && phase === 'shooting' && state.pendingShots === 0) {
    return fireFree(gateway, budget, input);
  }
  return fail('VOSK_FEATURE_PHASE');
}

async function aimLaser(
  budgets: KeelVoskBudgets,
  gateway: ProjectionGateway,
  budget: VoskBudget,
  input: RoomCommand<'room.vosk.action'>,
): Promise<unknown> {
  const { id, state } = budget;
  const aimX = input.aimX ?? budget.aim?.x ?? fail('INVALID_AIM');
  const aimY = input.aimY ?? budget.aim?.y ?? fail('INVALID_AIM');
  try {
    return await gateway.feature({ operationId: `vosk_beam_${id}_${state.stage}`, kind: 'beam', aimX, aimY });
  } catch (error) {
    // The authority has used up this operation: without a new stage the laser could never be aimed again.
    if (isRefusedForGood(error) && budget.state === state) budgets.retry(budget, gateway.room!.at);
    throw error;
  }
}

async function fireFree(
  gateway: ProjectionGateway,
  budget: VoskBudget,
  { aimX, aimY, targetFishId, targetGeneration }: RoomCommand<'room.vosk.action'>,
): Promise<unknown> {
  const { grantId, keelSession, powerUnits, weapon, state } = budget;
  const isGranted = gateway.room?.features.some((row) => row.grantId === grantId && row.sessionId === keelSession);
  requireValue(isGranted, 'FREE_NOT_GRANTED');
  const reply = await gateway.fire({
    betUnits: powerUnits,
    weapon: weaponNumber(weapon),
    aimX: aimX ?? fail('AIM_INVALID'),
    aimY: aimY ?? fail('AIM_INVALID'),
    ...(targetFishId != null && { targetFishId, targetGeneration: targetGeneration ?? undefined }),
  });
  if (budget.state === state) budget.untoldShotAt = reply.at ?? 0;
  return reply;
}
