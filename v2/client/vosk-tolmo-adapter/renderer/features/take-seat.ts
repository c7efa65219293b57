import type { HostedRoom } from '../room/HostedRoom';

/** The seat is busy with the bonus game, as if the game had seen it begin. */
export function takeSeat(room: HostedRoom, seat: number, code: number | undefined): void {
  const { main, model } = room;
  if (code === undefined) return;
  model.setPlayerBonusType?.(seat, code);
  main.inBonusGameType = code;
  if (room.isOwn(seat)) {
    main.customBonusGameType = code;
    main.cannonUI?.setCannonBtnEnabled(false);
    model.setExchangeLock?.(true);
    (main.pcSettingUIManager ?? main.settingUI)?.setExchangeBtnEnable(false);
  }
  main.playerInfoUI.playSeatBonusAnimationOn?.(seat, code);
}
