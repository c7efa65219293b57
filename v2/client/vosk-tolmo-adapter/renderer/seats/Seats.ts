/*
 * Puts players at their seats in the game and takes them away again. `show` sends the game one
 * seat message for each member. `remove` ends the seat's features and its free countdown, then
 * hides the seat, and clears the balance last. Hiding depends on the game: 38002 gets a leave
 * message, while the others go through the UI manager.
 */
import { fail, isInteger } from '../../../../src/primitives';
import { integer } from '../../../../src/vosk/bridge';
import type { VoskMember } from '../../../../src/vosk/records';
import type { FeatureOwners } from '../features/FeatureOwners';
import { cancelFreeCountdown } from '../features/free-countdown';
import type { HostedRoom } from '../room/HostedRoom';
import type { Balances } from './Balances';

/** Who sits at the four cannons. */
export class Seats {
  constructor(
    private readonly room: HostedRoom,
    private readonly balances: Balances,
    private readonly owners: FeatureOwners,
  ) {}

  /** Their balances follow by themselves. */
  show(members: readonly VoskMember[]): void {
    const { room } = this;
    const { main } = room;
    for (const { seat, visualId, displayName, weaponLevel } of members) {
      main._onUpdateSeat(
        { s: seat, p: visualId, a: displayName, n: displayName, po: 0, w: weaponLevel, r: 0, b: 0 },
        true,
      );
      // The own player's range weapon needs the switch message as well, and its menu closed.
      if (!room.isOwn(seat) || !room.isRange(weaponLevel)) continue;
      main._onGetSwitchWeapon({ s: seat, w: weaponLevel });
      main.weaponMenuUI?.hideMenu();
    }
  }

  remove(seat: number): void {
    // The own seat is left alone, whatever the caller asks.
    if (this.room.isOwn(integer(seat, 0, 3))) return;
    this.owners.leave(seat);
    cancelFreeCountdown(this.room.main, seat);
    this.hide(seat);
    this.balances.empty(seat);
  }

  private hide(seat: number): void {
    const { game, main } = this.room;
    if (game === 38002) {
      const leave = main._onLeaveRoom ?? fail('VOSK_PEER_LEAVE_HANDLER');
      return leave.call(main, { s: seat });
    }
    const ui = this.room.manager('UIManager');
    const hide = ui.hidePlayerBySeat ?? fail('VOSK_PEER_SEAT_HANDLER');
    hide.call(ui, seat);
    if (game === 38001) this.endBonusShow(seat);
  }

  /** Game 38001 leaves a seat's bonus signs standing. */
  private endBonusShow(seat: number): void {
    const { main, model } = this.room;
    const bonus = model.getPlayerData?.(seat)?.state;
    // Only whole states from 1 to 6 are switched off. Without player data the state is undefined,
    // and nothing is called.
    if (isInteger(bonus, 1, 6)) main.playerInfoUI.playSeatBonusAnimationOff?.(seat, bonus);
    main.achievementMsg?.reCycleLightCycleNode?.(seat);
  }
}
