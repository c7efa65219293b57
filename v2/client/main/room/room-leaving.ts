import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { isRecord } from '../../../src/primitives';
import { calls } from '../calls';
import { reloadPage } from '../reload';
import { roomLifecycle, state } from '../state';

const DEPARTURES: Readonly<Record<string, { departing: string; left: string }>> = {
  room_closed: { departing: '该场次已关闭，正在结算并返回大厅…', left: '该场次已关闭，已结算并返回大厅' },
  idle: { departing: '长时间未操作，正在结算并返回大厅…', left: '长时间未操作，已返回大厅' },
  manual: { departing: '正在结算并返回大厅…', left: '' },
};

/** Leaves the room with its settlement. Until that has come the player is still in the room. */
export async function leaveRoom(): Promise<void> {
  const { route, battle } = state;
  if (state.screen !== 'battle' || !route) return;
  const generation = roomLifecycle.capture();
  const isCurrent = () => roomLifecycle.current(generation);
  state.screen = 'leaving';
  state.held = false;
  try {
    calls.beginLeaving();
    battle?.view.setLeaving(true);
    calls.log('正在结算，请稍候…');
    const settlement = await calls.rpc('room.leave', route);
    if (!isCurrent()) return;
    calls.clearPymPresentation();
    state.route = undefined;
    if (state.pendingVersion) return reloadPage('已结算离桌。游戏已更新，请重新登录。');
    await calls.showHall();
    const cashback = accruedCashback(settlement);
    if (cashback) calls.log(`本次累计返水 ${cashback} 金币，可到大厅提取。`);
  } catch (error) {
    if (!isCurrent()) return;
    if (state.route) {
      state.screen = 'battle';
      battle?.view.setLeaving(false);
      calls.cancelLeaving();
    }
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

/** The room ends the player's stay on its own: first it says so, then the settlement is done. */
export function roomDeparture(event: string, body: unknown): void {
  const phase = roomLifecycle.receive(event, body);
  if (!phase) return;
  const text = DEPARTURES[(body as { reason: string }).reason]![phase];
  state.screen = 'leaving';
  calls.clearBattle();
  AccessibleButton.syncAll();
  if (phase === 'left') {
    calls.showHall(text).catch(calls.fail);
    return;
  }
  if (state.semantic) state.semantic.textContent = '正在离桌结算';
  calls.log(text);
}
