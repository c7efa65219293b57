/*
 * Makes the player's own cannon, in exact rooms of game 38001, aim with bnLockRotation while the
 * game's main component runs its update. The hooks share the isUpdating flag: update raises it,
 * getLockTargetRotation reads it to choose between the leading answer and the game's own, and
 * update lowers it again. After the game's frame, still under the raised flag, turnCannon asks for
 * the rotation once more and sets it on the cannon. A touch also hands the fish held by the fish
 * manager to the manual lock manager.
 */
import type { ModuleHook } from '../../vosk-page/module-hook';
import type {
  AimingMain,
  AimingShootManager,
  LockedFish,
  LockingFishManager,
  LockingShootManager,
} from '../hosted/aim';
import { bnLockRotation } from '../syncs/lock-aim';
import type { HookedRoom } from './HookedRoom';

/** Game 38001: the cannon leads a locked fish instead of pointing at where it was. */
export function aimHooks(room: HookedRoom): readonly ModuleHook[] {
  const when = room.game === 38001 && room.isExact;
  /** Whether the game asks for its aim during its own frame. Others who ask get the game's answer. */
  let isUpdating = false;

  /** What the player aims at by hand, in lock mode. */
  const lockingManager = () => {
    const manager = room.manager<LockingShootManager>('AutoShootManager');
    // Auto mode gives undefined, so neither a touch nor turnCannon then interferes with the game's
    // automatic aim.
    return manager.isLockMode && !manager.isAutoMode ? manager : undefined;
  };

  function turnCannon(main: AimingMain): void {
    const fish = lockingManager()?.getLockFish();
    const shooter = room.manager<AimingShootManager>('ShootManager');
    if (!fish || shooter.isBonusLock) return;
    const { settings, ownSeat } = room.init;
    const weapon = settings.weapons.find(({ level }) => level === room.info.customCannonLV);
    if (!weapon) return;
    const rotation = shooter.getLockTargetRotation(ownSeat, Number(weapon.speed), fish, true);
    // A rotation that is NaN or infinite is dropped, and the cannon keeps its last heading.
    if (Number.isFinite(rotation)) main.cannonUI.getCannonBySeat(ownSeat)?.setRotation(rotation);
  }

  return [
    {
      module: 'BNShootManager',
      when,
      members: {
        getLockTargetRotation: (own) =>
          function (this: AimingShootManager, seat: number, speed: number, fish: LockedFish, isOwn: boolean) {
            return isUpdating
              ? bnLockRotation(this, seat, speed, fish, isOwn)
              : own.call(this, seat, speed, fish, isOwn);
          },
      },
    },
    {
      module: 'BNTouchManager',
      when,
      present: {
        onTouchFishDown: (own) =>
          function (this: unknown, ...parameters: unknown[]) {
            // The game handles the touch first, so a fish it locks here is already the one read
            // below.
            const result = own.apply(this, parameters);
            const manager = room.playedMain && lockingManager();
            const fish = manager && room.manager<LockingFishManager>('FishManager').getLockedFishScript();
            if (fish?.getIsCanAttack()) manager?.setLockFish(fish);
            return result;
          },
      },
    },
    {
      module: room.spec.main,
      when,
      present: {
        update: (own) =>
          function (this: AimingMain, ...parameters: unknown[]) {
            if (!room.controller || !this.isEnterRoom) return own.apply(this, parameters);
            isUpdating = true;
            try {
              const result = own.apply(this, parameters);
              turnCannon(this);
              return result;
            } finally {
              // Lowered even when the game's frame throws; otherwise later callers outside the
              // frame would get the leading answer too.
              isUpdating = false;
            }
          },
      },
    },
  ];
}
