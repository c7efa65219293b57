/*
 * Turns the news of a bonus game into what the page shows. An error in the presentation becomes a
 * refusal; anything else is read and offered to the accepted features. Only a state whose stage
 * the lifecycle takes goes further. Its weapon and presentation are then kept by event id, and one
 * step record, with seat, credit, target rows and remaining time, goes first to showStage and then
 * to followUp.
 */
import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { finite } from '../../../../src/vosk/bridge';
import { freeRemainingMs } from '../../../../src/vosk/page/free-time';
import { acceptFeature, readFeature } from '../features/accept';
import { isOpen } from '../features/FeatureLifecycle';
import { presentFeature } from '../features/show';
import { hitFish } from '../fish/hit-fish';
import { refuseIntent } from '../hosted-requests/refusals';
import type { AdapterParts } from '../parts';
import { followUp } from './feature-follow-up';
import { showStage } from './feature-stage';
import type { FeatureStep, TargetRow } from './feature-step';
import type { Teller } from './happening';

export const tellFeature: Teller = (parts, happening) => {
  const { room, features } = parts;
  const { event, seat, presentation, weapon, credit } = happening;
  if (presentation.error != null) return refuseIntent(parts, String(presentation.error));
  requireValue(event.state, 'VOSK_FEATURE_STATE');
  const told = readFeature(parts, event.state, seat, event.sessionId);
  const accepted = acceptFeature(parts, told);
  // The sessions of an earlier envelope may have run ahead of this step: the player is to see it all the same.
  const state = accepted ?? told;
  if (!features.lifecycle.takeStage(state)) return;
  features.told.set(state.eventId, { weaponLevel: weapon, presentation });
  const lightning = isRecord(event.lightning) ? event.lightning : {};
  // Lightning counts as landed when a contact is told or when its state is no longer open, so a
  // game that closes without a contact still ends the renderer's lightning.
  const hasLanded = lightning.contact != null || (state.kind === 'Lightning' && !isOpen(state));
  if (hasLanded) room.renderer.lightningEnd(seat, state.eventId);

  // Only free bullets run against a clock, so other kinds keep undefined here. That is not the
  // same as 0, which makes isPresented false below without calling presentFeature.
  const remainingMs =
    state.kind === 'FreeBullets' ? freeRemainingMs(state.expiresAt, event.at, room.receivedAt, room.now()) : undefined;
  const step: FeatureStep = {
    ...happening,
    state,
    isLatest: accepted !== undefined,
    isPresented: isOpen(state) && remainingMs !== 0 && presentFeature(parts, state),
    remainingMs,
    base: { s: seat, b: state.bonusCode ?? 0, w: weapon, c: credit },
    rows: targetRows(parts, event),
    lightning,
  };
  showStage(parts, step);
  followUp(parts, step);
};

function targetRows({ room, fish }: AdapterParts, { hits }: Fields): TargetRow[] {
  return ((hits ?? []) as Fields[]).map((hit) => {
    const { localId, fish: seen } = hitFish(room, fish, hit);
    return { id: localId, r: finite(hit.rate ?? 0), ...(seen && { fish: seen }) };
  });
}
