import { BaseCommand, notify, type GameNotification } from '../../framework/mvc';
import { bulletTypeOf, getAddMagazineEntityArray, type SCSyncProtocolData } from '../../protocol/sync';
import { BulletTypeTableEnum, type AttackModeTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { BulletProxy } from '../bullets/BulletProxy';
import { SeatEvent } from '../seats/events';
import type { SeatData } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { AttackButtonEvent, AttackModeEvent } from './events';

/*
 * Bullets of the bazooka are won. It takes the cannon's place until they are spent; then the player goes on as before.
 */

const { Bazooka, NormalBullet } = BulletTypeTableEnum;

/** The mode that belongs to these bullets, from the one that the player has now. */
function modeFor({ attackModeTableEnum }: SeatData, bulletType: 0 | 5): AttackModeTableData | null {
  const mode = tables().getSCSyncAttackModeMapTableData(attackModeTableEnum, bulletType);
  return mode ? tables().getAttackModeTableData(mode) : null;
}

function changeTo({ id, betLevelFortIDs }: AttackModeTableData): void {
  notify(AttackButtonEvent.MODIFY_ATTACK_MODE_FORT, betLevelFortIDs[0]);
  notify(AttackModeEvent.MODIFY_ATTACK_MODE, id);
}

/** Takes up the bullets that a hit has given the player. */
function takeUp(sync: SCSyncProtocolData): void {
  const seat = SeatProxy.getInstance().getSelfSeatData();
  const [magazine] = getAddMagazineEntityArray(sync);
  if (!sync.isSelf || !seat || !magazine) return;
  if (bulletTypeOf(magazine.bulletInfo.bulletType) === Bazooka) {
    const mode = modeFor(seat, Bazooka);
    if (mode) changeTo(mode);
    return;
  }
  // Bullets that no cannon fires leave the player his own bet.
  const isLocked = tables().getAttackModeTableData(seat.attackModeTableEnum)?.isLockBet ?? false;
  notify(SeatEvent.SET_SELF_IS_LOCK_BET, isLocked);
}

export const WON_BULLET_COMMANDS = ['MN056', 'MN058', 'MN059'].map(
  (code) =>
    class extends BaseCommand {
      static override readonly NAME = `${code}SCSyncAttackModeCommand` as const;
      override execute(notification: GameNotification): void {
        takeUp(notification.getBody() as SCSyncProtocolData);
      }
    },
);

/** Gives a player his cannon back once his bazooka is empty. */
export class BazookaRestoreNormalRetryCommand extends BaseCommand {
  static override readonly NAME = 'BazookaRestoreNormalRetryCommand';

  override execute(notification: GameNotification): void {
    this.parse(notification.getBody() as SeatData | undefined);
  }

  parse(seat: SeatData | undefined): void {
    if (!seat) return;
    const { playerId, seatId, isSelf } = seat;
    const mode = BulletProxy.getInstance().isSpent(playerId, Bazooka) && modeFor(seat, NormalBullet);
    if (!mode) return;
    if (isSelf) changeTo(mode);
    else SeatProxy.getInstance().setAttackMode(seatId, mode.id);
  }
}
