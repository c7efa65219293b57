import { BONUS } from '../bonus/codes';
import { AutoShootManager } from '../hand/AutoShootManager';
import { stopFiring } from '../hand/let-go';
import { ShootManager } from '../hand/ShootManager';
import { TouchManager } from '../hand/TouchManager';
import { model } from '../room/GameModel';
import type { Fish } from '../sea/Fish';
import { showTip } from '../hud/controls';
import type { GameMain } from './GameMain';
import { TEXTS } from '../texts';

/** With free spins the cannon swings to and fro, unless the player aims. */
const SWING = { reach: 65, perSecond: 1.7 };

const isSpinning = ({ customBonusGameType }: GameMain) => customBonusGameType === BONUS.FREE_SPIN;

/** Automatic fire, fire at a locked fish, and free spins. */
export function fireByItself(main: GameMain): void {
  const shooter = ShootManager.getInstance();
  if (shooter.isWaitingForShoot) return;
  if (isSpinning(main)) return swing(main);
  if (shooter.isBonusLock) return;
  const modes = AutoShootManager.getInstance();
  const fish = modes.isLockMode ? targetOf(modes) : undefined;
  if (fish) return fireAt(main, fish);
  if (modes.isAutoMode && !modes.isLockMode) main.sendShoot(touchRotation());
}

/** What the player has locked. Automatic fire looks for the next one by itself. */
function targetOf(modes: AutoShootManager): Fish | undefined {
  return modes.getLockFish() ?? (modes.isAutoMode ? modes.lockNextFish() : undefined);
}

function fireAt(main: GameMain, fish: Fish): void {
  const seat = model.customSeatID;
  const level = model.getPlayerData(seat)?.weaponLevel ?? model.firstLevel;
  const rotation = ShootManager.getInstance().getLockTargetRotation(seat, model.speedOf(level), fish, true);
  if (Number.isFinite(rotation)) main.sendShoot(rotation, fish.fishID);
}

function swing(main: GameMain): void {
  const angle = 90 + SWING.reach * Math.sin((Date.now() / 1000) * SWING.perSecond);
  main.sendShoot(TouchManager.getInstance().isDown ? touchRotation() : angle);
}

export const touchRotation = () =>
  ShootManager.getInstance().calculateTolmoRotation(model.customSeatID, TouchManager.getInstance().aim);

export function fireAtTouch(main: GameMain): void {
  if (!TouchManager.getInstance().isDown) return;
  const shooter = ShootManager.getInstance();
  if (shooter.isWaitingForShoot) return shooter.shootSpecial(touchRotation());
  const { isAutoMode, isLockMode } = AutoShootManager.getInstance();
  if (isAutoMode || isLockMode || shooter.isBonusLock || isSpinning(main)) return;
  main.sendShoot(touchRotation());
}

export function sendShoot(main: GameMain, rotation: number, lockFishId: number): void {
  main.playerInfoUI.seat(model.customSeatID).cannon.setRotation(rotation);
  if (!ShootManager.getInstance().takeShot(Date.now())) return;
  const isFree = model.spec.freeBonuses.includes(main.customBonusGameType);
  if (!isFree && !main.checkPointEnough()) return main.stopFire();
  const route = isFree ? 'FreeShoot' : lockFishId ? 'AutoShoot' : 'Shoot';
  main.sendMessage?.(route, { r: rotation, l: lockFishId, f: isFree ? 1 : 0 });
}

/** The player can't pay for a shot. Without this, every frame would ask for another one. */
export function stopFire(): void {
  stopFiring();
  showTip(TEXTS.noMoney);
}
