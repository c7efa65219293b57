import { hold, isPressing, aim as wantedOf } from '../../../v2/src/hand/hand';
import { BONUS } from '../bonus/codes';
import { AutoShootManager } from '../hand/AutoShootManager';
import { stopFiring } from '../hand/let-go';
import { fishOf, lockableFish } from '../hand/lockable-fish';
import { ShootManager } from '../hand/ShootManager';
import { TouchManager } from '../hand/TouchManager';
import { showTip } from '../hud/controls';
import { model } from '../room/GameModel';
import type { Fish } from '../sea/Fish';
import type { GameMain } from './GameMain';
import { TEXTS } from '../texts';

/** With free spins the cannon swings to and fro, unless the player aims. */
const SWING = { reach: 65, perSecond: 1.7 };
const swing = () => 90 + SWING.reach * Math.sin((Date.now() / 1000) * SWING.perSecond);

/** Fires at what the player wants to hit now. Every frame asks, and every press. */
export function fire(main: GameMain): void {
  const { hand } = TouchManager.getInstance();
  const shooter = ShootManager.getInstance();
  const now = performance.now();
  const isPressed = isPressing(hand, now);
  AutoShootManager.getInstance().getLockFish();
  if (shooter.isWaitingForShoot) {
    if (!isPressed) return;
    // What a won laser or lightning is fired at isn't locked: the cannon would go on there with paid shots.
    AutoShootManager.getInstance().setLockFish(undefined);
    return shooter.shootSpecial(touchRotation());
  }
  if (main.customBonusGameType === BONUS.FREE_SPIN) return main.sendShoot(isPressed ? touchRotation() : swing());
  // A tap waits for as long as the end of a bonus game is shown.
  if (shooter.isBonusLock) return hold(hand, now);
  const wanted = wantedOf(hand, lockableFish, now);
  const fish = wanted?.fish && fishOf(wanted.fish);
  if (fish) fireAt(main, fish);
  else if (wanted) main.sendShoot(touchRotation());
}

function fireAt(main: GameMain, fish: Fish): void {
  const seat = model.customSeatID;
  const level = model.getPlayerData(seat)?.weaponLevel ?? model.firstLevel;
  const rotation = ShootManager.getInstance().getLockTargetRotation(seat, model.speedOf(level), fish, true);
  if (Number.isFinite(rotation)) main.sendShoot(rotation, fish.fishID);
}

export const touchRotation = () =>
  ShootManager.getInstance().calculateTolmoRotation(model.customSeatID, TouchManager.getInstance().aim);

/** Whether the player's shots cost him nothing now. */
export const firesFree = (main: GameMain) => model.spec.freeBonuses.includes(main.customBonusGameType);

export function sendShoot(main: GameMain, rotation: number, lockFishId: number): void {
  main.playerInfoUI.seat(model.customSeatID).cannon.setRotation(rotation);
  const isFree = firesFree(main);
  const route = isFree ? 'FreeShoot' : lockFishId ? 'AutoShoot' : 'Shoot';
  ShootManager.getInstance().request(main, route, { r: rotation, l: lockFishId, f: isFree ? 1 : 0 }, isFree);
}

/** The player can't pay for a shot. Without this, every frame would ask for another one. */
export function stopFire(): void {
  stopFiring();
  showTip(TEXTS.noMoney);
}
