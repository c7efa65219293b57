import { letGo } from '../../../src/hand/hand';
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { isRecord } from '../../../src/primitives';
import { sameRoom } from '../../keel/scope';
import { isCancellation } from '../../SubgameAssets/waiting';
import { calls } from '../calls';
import { playerText, PUT_OUT } from '../player-texts';
import { reloadPage } from '../reload';
import { roomLifecycle, state } from '../state';
import { leaveNotice } from '../status-line';
import { heldNotice } from './packets';
import { cashbackEarned, DEPARTURES, LEAVING_ROOM, LEFT_AND_UPDATED, SETTLING } from '../texts';

/** A settlement that takes longer than this has got lost. */
const SETTLEMENT_MS = 20_000;

/** Leaves the room with its settlement. Until that has come the player is still in the room. */
export async function leaveRoom(): Promise<void> {
  const { route, battle } = state;
  if (state.screen !== 'battle' || !route) return;
  const generation = roomLifecycle.capture();
  const isCurrent = () => roomLifecycle.current(generation);
  state.screen = 'leaving';
  letGo(state.hand);
  let settlement: unknown;
  try {
    calls.beginLeaving();
    battle?.view.setLeaving(true);
    calls.log(SETTLING);
    settlement = await calls.rpc('room.leave', route);
  } catch (error) {
    if (!isCurrent()) return;
    state.screen = 'battle';
    battle?.view.setLeaving(false);
    calls.cancelLeaving();
    return calls.fail(error);
  }
  if (!isCurrent()) {
    // The room had begun to put him out. This was its settlement, and no other notice may follow.
    if (roomLifecycle.phase === 'departing' && sameRoom(roomLifecycle.scope, route)) departing?.end();
    return;
  }
  calls.clearPymPresentation();
  state.route = undefined;
  if (state.pendingVersion) return reloadPage(LEFT_AND_UPDATED);
  try {
    await calls.showHall();
    const cashback = accruedCashback(settlement);
    if (cashback) calls.log(cashbackEarned(cashback));
  } catch (error) {
    calls.fail(error);
  }
}

/** Coins that the room has added to the player's cashback, where there are any. */
function accruedCashback(settlement: unknown): string | undefined {
  const cashback = isRecord(settlement) ? settlement.cashback : undefined;
  if (!isRecord(cashback) || cashback.delivery !== 'pending') return undefined;
  const coins = String(cashback.coins ?? '0');
  return /^[0-9]+$/.test(coins) && BigInt(coins) > 0n ? coins : undefined;
}

/**
 * Leaves a half-entered room, so that the player's seat is settled, and tells him why in the hall, unless he has called it
 * off himself. `stay` runs when the room won't let him go: he is in it and needs a way to leave later. `report` gets the
 * error once the hall is back, where nobody else would. Ends with the entry's own error.
 */
export async function giveUpEntry(
  error: unknown,
  isCurrent: () => boolean,
  stay = () => {},
  report: (error: unknown) => void = () => {},
): Promise<void> {
  if (state.route) {
    try {
      await calls.rpc('room.leave', state.route);
      if (!isCurrent()) return;
      state.route = undefined;
    } catch (refusal) {
      if (!isCurrent()) return;
      state.screen = 'battle';
      stay();
      calls.fail(refusal);
      throw error;
    }
  }
  const isCalledOff = isCancellation(error);
  await calls.showHall(isCalledOff ? '' : playerText(error));
  if (!isCalledOff) report(error);
  throw error;
}

/** The departure that has begun on the room's own account. */
let departing: { readonly isAsked: boolean; end(): void } | undefined;

/** The room ends the player's stay on its own: first it says so, then the settlement is done. */
export function roomDeparture(event: string, body: unknown): void {
  const phase = roomLifecycle.receive(event, body);
  if (!phase) return;
  const { reason } = body as { reason: string };
  const isAsked = departing?.isAsked ?? true;
  const text = DEPARTURES[reason]![phase] || (isAsked ? '' : heldNotice() || PUT_OUT);
  const wasLeaving = state.screen === 'leaving';
  state.screen = 'leaving';
  calls.clearBattle();
  // In place of an empty sea.
  if (state.loginArt) state.loginArt.root.visible = true;
  AccessibleButton.syncAll();
  if (phase === 'left') {
    departing = undefined;
    const shown = calls.showHall(text);
    const visit = roomLifecycle.capture();
    shown.then(() => {
      // He may have gone away from the screen before the room put him out. Where he is elsewhere by now, he knows why.
      if (text && roomLifecycle.current(visit)) leaveNotice(text);
    }, calls.fail);
    return;
  }
  if (state.semantic) state.semantic.textContent = LEAVING_ROOM;
  calls.log(text);
  const generation = roomLifecycle.capture();
  departing = { isAsked: wasLeaving, end: () => roomDeparture('room.left', body) };
  setTimeout(() => {
    // Closing makes the authority settle the room, and the player logs in to his true balance.
    if (roomLifecycle.current(generation)) calls.closeRoomSocket();
  }, SETTLEMENT_MS);
}
