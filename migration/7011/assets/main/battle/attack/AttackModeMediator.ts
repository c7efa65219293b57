/*
 * Routes what happens in the battle to the attack mode proxy: frames, touches, changes of cannon,
 * lost targets and syncs from the server. Proxies are fetched when a notification arrives, not
 * when the map is built. Small factories make the handlers for the touch phases and for both
 * halves of a cannon change, and several events share one release that drops the aim. Some
 * handlers work beside the proxy, such as the one that gives a seat its cannon.
 */
import type { Node, Vec3 } from '../../../../../../hosted/engine';
import type { XY } from '../../../../../../hosted/engine/math';
import { AssetsEvent } from '../../assets/events';
import { ErrorMessageEvent } from '../../errors/events';
import { BattleEvent } from '../../framework/events';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import { ProtocolEvent } from '../../protocol/events';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { SceneEvent } from '../../scene/events';
import { tables } from '../../tables/TableProxy';
import { whileInBattle } from '../BattleProxy';
import { BulletEvent } from '../bullets/events';
import { FortEvent, type FortChangeData } from '../forts/events';
import { SeatEvent } from '../seats/events';
import { SeatConfig } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { SymbolEvent } from '../targets/events';
import { AttackModeProxy, type TouchPhase } from './AttackModeProxy';
import { adjustDefaultMode } from './default-mode';
import { AttackModeEvent, AttackTargetEvent } from './events';
import { BazookaRestoreNormalRetryCommand } from './won-bullets';

/** A seat has the cannon that goes with its way to shoot and its bet. */
function changeFort(seatId: number): void {
  const seat = SeatProxy.getInstance().getSeatDataBySeatId(seatId);
  const forts = seat && tables().getAttackModeTableData(seat.attackModeTableEnum)?.betLevelFortIDs;
  // The list is indexed by bet level, and a level past its end takes the last cannon. With [4, 5,
  // 6], level 1 gives 5 and level 7 gives 6. An empty or missing list gives undefined, and the
  // seat keeps its cannon. The assertion on seat holds because forts exists only if seat does.
  const fort = forts?.[seat!.betLevel] ?? forts?.at(-1);
  if (fort !== undefined) SeatProxy.getInstance().setFortID(seatId, fort);
}

const retryRestore = (playerId: number) =>
  notify(BazookaRestoreNormalRetryCommand.NAME, SeatProxy.getInstance().getSeatDataByPlayerId(playerId));

export class AttackModeMediator extends RootMediator {
  static override readonly NAME = 'AttackModeMediator';

  override registerNotification(): EventMap {
    const modes = () => AttackModeProxy.getInstance();
    const touch = (phase: TouchPhase) => (finger: XY) => modes().touch(phase, finger);
    const release = () => modes().release();
    // Cannon changes of other seats stop here; they must not interrupt the player's own touch.
    const change =
      (isComplete: boolean) =>
      ({ isSelf }: FortChangeData) =>
        isSelf && modes().onChangeFort(isComplete);
    return {
      ...whileInBattle(modes),
      [AssetsEvent.ON_TABLE_INJECTED]: adjustDefaultMode,
      [WebEvent.ON_INIT_DONE]: adjustDefaultMode,
      [SceneEvent.ENTER_BATTLE_FRAME]: (seconds: number) => modes().update(seconds),
      [BattleEvent.BACKGROUND_TOUCH_BEGIN]: touch('onTouchBegin'),
      [BattleEvent.BACKGROUND_TOUCH_MOVE]: touch('onTouchMove'),
      [BattleEvent.BACKGROUND_TOUCH_END]: touch('onTouchEnd'),
      [AttackModeEvent.MODIFY_ATTACK_MODE]: (mode: number) => modes().modifyAttackMode(mode),
      // The default is read when the event arrives, so a value set after registration still
      // counts.
      [AttackModeEvent.REVERSE_DEFAULT]: () => modes().modifyAttackMode(SeatConfig.DEFAULT_ATTACK_MODE),
      [SeatEvent.ON_ATTACK_MODE_CHANGED]: changeFort,
      [FortEvent.CHANGE_FORT_START]: change(false),
      [FortEvent.CHANGE_FORT_COMPLETE]: change(true),
      // The proxy compares the node with its current aim, so the end of another target changes
      // nothing.
      [SymbolEvent.ON_PLAY_DONE]: (node: Node) => modes().onTargetGone(node),
      [AttackTargetEvent.SET_POINT_TARGET]: (place: Vec3 | undefined) => modes().aimAtPlace(place),
      [AttackTargetEvent.SET_RELEASE_LOCK_TARGET]: release,
      [BattleEvent.CHANGE_BACKGROUND]: release,
      [ErrorMessageEvent.ON_SHOW_ERROR_MSG]: release,
      // He is logged in anew once nothing of his is under way.
      [ProtocolEvent.ON_SET_SC_MAINTENANCE_DONE]: (isAnnounced: boolean) => modes().setMaintenance(isAnnounced),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => modes().onSCSyncDone(sync),
      [BulletEvent.MODIFY_MAGAZINE_MAP_COMPLETE]: retryRestore,
    };
  }
}
