import { requireValue, type Fields } from '../../../../src/primitives';
import { displayBalance } from '../../../../src/vosk/bridge';
import { freeRemainingMs } from '../../../../src/vosk/page/free-time';
import type { VoskLightningFlight, VoskSceneFeature } from '../../../../src/vosk/records';
import type { ResumeEvent } from '../../renderer/TolmoRenderer';
import { isOpen, isToAim, isToChoose, isToThrow } from '../features/FeatureLifecycle';
import { endFeature, presentFeature } from '../features/show';
import type { AdapterParts } from '../parts';
import { showTargets, type FeatureStep } from './feature-step';

/** These end by themselves in the hosted game. */
const SELF_ENDING: readonly string[] = ['BigThree', 'BigFour', 'WendWheel', 'Boss'];
/** These are over as soon as they are ready; the others wait until the player has seen enough. */
export const FINISHED_AT_ONCE: readonly string[] = ['Laser', 'Lightning', 'Bomb', 'FreeSpin', 'FreeBullets'];
/** Their player fires these himself. Their end names the weapon that began them: their fish are counted in its shots. */
const AIMED: readonly string[] = ['Laser', 'Lightning'];

/** What a step brings besides its own showing: clocks, balls in flight, its end, and the player's next steps. */
export function followUp(parts: AdapterParts, step: FeatureStep): void {
  const { room } = parts;
  const { state, seat, isLatest, isPresented, remainingMs, lightning } = step;
  if (state.kind === 'FreeBullets' && state.stage === 1 && isPresented && remainingMs) {
    room.renderer.freeTime(seat, remainingMs);
  }
  if (lightning.flight != null && lightning.contact == null && isPresented) {
    room.renderer.lightning([lightning.flight as VoskLightningFlight]);
  }
  if (!isOpen(state)) finish(parts, step);
  if (seat === room.ownSeat && isLatest) nextStep(parts, step);
}

function finish(parts: AdapterParts, step: FeatureStep): void {
  const { state, event, lightning } = step;
  const wasShown = parts.features.lifecycle.canFinish(state);
  if (wasShown) {
    if (state.kind === 'Lightning' && lightning.contact != null) {
      requireChain(lightning.contact as Fields, event);
      showTargets(parts, step);
    }
    if (state.kind === 'Laser') showTargets(parts, step);
  }
  if (state.bonusCode !== undefined && !SELF_ENDING.includes(state.kind)) endFeature(parts, state, endPayload(step));
  if (step.seat === parts.room.ownSeat) awaitNext(parts, step, wasShown);
}

/**
 * The hosted game has one cannon and one screen for all bonus games. Of a laser and a ball, the second one's turn comes now, as
 * that of a second purse, wheel or bomb does, and free shots that another game has interrupted go on. What only shows with a
 * capture interrupts none.
 */
function awaitNext(
  parts: AdapterParts,
  { event, state: { kind }, seat, weapon }: FeatureStep,
  wasShown: boolean,
): void {
  const { room, features } = parts;
  const isInterrupted = (other: VoskSceneFeature) => wasShown && other.phase === 'shooting' && other.kind !== kind;
  const next = AIMED.includes(kind)
    ? features.active(undefined, isToAim)
    : features.active(kind, (other) => isToThrow(other) || (wasShown && isToChoose(other)));
  const state = next ?? features.active(undefined, isInterrupted);
  if (!state) return;
  const { weaponLevel, presentation } = features.told.get(state.eventId) ?? { weaponLevel: weapon };
  const remainingMs = freeRemainingMs(state.expiresAt, event.at, room.receivedAt, room.now());
  if (remainingMs === 0 || !presentFeature(parts, state)) return;
  // Free shots are shown by what is left of them.
  const shown = { weaponLevel, presentation: next ? presentation : {} };
  const resumed = { ...event, ...shown, state, seat, freeRemainingMs: remainingMs };
  room.renderer.resumeFeature(resumed as unknown as ResumeEvent);
}

/** The ball takes the fish in the order in which they are paid. */
function requireChain({ chainIds }: Fields, { hits }: Fields): void {
  const taken = ((hits ?? []) as Fields[]).map(({ fishId }) => fishId);
  const isChain =
    Array.isArray(chainIds) && chainIds.length === taken.length && taken.every((id, index) => id === chainIds[index]);
  requireValue(isChain, 'VOSK_LIGHTNING_CHAIN');
}

function endPayload({ state, event, base, weapon, member, rows }: FeatureStep): Fields {
  const { kind, paidReward, rewardTiming } = state;
  const paid = rewardTiming === 'per-shot' ? paidReward : (event.reward ?? paidReward);
  return {
    ...base,
    w: AIMED.includes(kind) ? weapon : (member?.weaponLevel ?? weapon),
    p: displayBalance(paid),
    fs: rows.map(({ id, r }) => ({ id, r })),
  };
}

function nextStep({ features, actions }: AdapterParts, { state: { kind, phase, eventId } }: FeatureStep): void {
  const isToEnd = features.toEnd.has(eventId);
  if (phase === 'ready' && (isToEnd || FINISHED_AT_ONCE.includes(kind))) actions.add('finish', kind);
  if (kind !== 'Roulette' || !isToEnd) return;
  if (phase === 'wheel-ready') actions.add('spin', kind);
  if (phase === 'wheel-spinning') actions.add('reveal', kind);
}
