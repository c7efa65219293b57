/*
 * Connects the bullets to the rest of the game: events go on to BulletProxy, which does the work,
 * and commands hand it the bullets that players have won. Nothing here keeps state. Frames drive
 * the proxy's update, while fire answers and syncs reach it in separate start and done steps. The
 * commands read the same kind of sync data, but for three message codes only.
 */
import type { Node } from '../../../../../../hosted/engine';
import { ErrorMessageEvent, ServerErrorCodeErrorMessageEnum, TypeErrorMessageEnum } from '../../errors/events';
import { BaseCommand, RootMediator, type EventMap, type GameNotification } from '../../framework/mvc';
import { ProtocolEvent } from '../../protocol/events';
import type { SCFireProtocolData } from '../../protocol/ProtocolProxy';
import { bulletTypeOf, getAddMagazineEntityArray, type SCSyncProtocolData } from '../../protocol/sync';
import { SceneEvent } from '../../scene/events';
import { BulletStateTableEnum, BulletTypeTableEnum } from '../../tables/records/bullets';
import { whileInBattle } from '../BattleProxy';
import type { BulletData } from './BulletData';
import { BulletProxy } from './BulletProxy';
import { BulletEvent, phaseEvent } from './events';

export class BulletMediator extends RootMediator {
  static override readonly NAME = 'BulletMediator';

  override registerNotification(): EventMap {
    const bullets = () => BulletProxy.getInstance();
    return {
      ...whileInBattle(bullets),
      [SceneEvent.ENTER_BATTLE_FRAME]: (seconds: number) => bullets().update(seconds),
      [ProtocolEvent.ON_SET_SC_FIRE_START]: (fire: SCFireProtocolData) => bullets().onScFireStart(fire),
      [ProtocolEvent.ON_SET_SC_FIRE_DONE]: (fire: SCFireProtocolData) => bullets().onScFireDone(fire),
      [ProtocolEvent.ON_SET_SC_SYNC_START]: (sync: SCSyncProtocolData) => bullets().onScSyncStart(sync),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => bullets().onSCSyncDone(sync),
      // A failed sync ends like a finished one, so both run the same closing step.
      [ProtocolEvent.ON_SET_SC_SYNC_FAIL]: (sync: SCSyncProtocolData) => bullets().onSCSyncDone(sync),
      // Both the kind and the value have to match; other errors leave the bullets alone.
      [ErrorMessageEvent.SHOW_ERROR]: ([kind, value]: readonly [number, number]) => {
        if (kind === TypeErrorMessageEnum.ServerErrorCode && value === ServerErrorCodeErrorMessageEnum.FireError)
          bullets().onFireRefused();
      },
      [BulletEvent.PLAY]: (data: BulletData) => bullets().play(data),
      [BulletEvent.ON_PLAY_DONE]: (node: Node) => bullets().playDone(node),
      [BulletEvent.ON_BULLET_MOVE_END]: (node: Node) => bullets().onBulletMoveEnd(node),
      [BulletEvent.CLEAN_ALL]: () => bullets().cleanAll(),
      // BulletComponent sends this once its status is Die but before it enables that phase's
      // strategy, so a handler can still send the bullet on to another phase.
      [phaseEvent(BulletStateTableEnum.Die, 'Start')]: (data: BulletData) => bullets().onChangeStateDieStart(data),
    };
  }
}

/** Bullets that a hit has given. Of one kind, only the player's own matter. */
function takeMagazines(sync: SCSyncProtocolData): void {
  const bullets = BulletProxy.getInstance();
  // Goes through all magazines of the sync, whereas the change of attack mode looks at the first
  // alone.
  for (const { bulletInfo, count } of getAddMagazineEntityArray(sync)) {
    const type = bulletTypeOf(bulletInfo.bulletType);
    // Compared with undefined because 0 is a valid bullet type, which a test for falsiness would
    // drop.
    if (type === undefined || (type === BulletTypeTableEnum.JackpotBullet && !sync.isSelf)) continue;
    // Booked under the player whom the sync names, who may be someone else at the table.
    bullets.resetBulletInfoAndSize(sync.playerId, bulletInfo, count);
  }
}

/**
 * Each class needs a name of its own, such as MN056SCSyncBulletCommand, which also differs from
 * that of the attack mode's command for the same code.
 */
export const BULLET_COMMANDS = ['MN056', 'MN058', 'MN059'].map(
  (code) =>
    class extends BaseCommand {
      static override readonly NAME = `${code}SCSyncBulletCommand` as const;
      override execute(notification: GameNotification): void {
        takeMagazines(notification.getBody() as SCSyncProtocolData);
      }
    },
);
