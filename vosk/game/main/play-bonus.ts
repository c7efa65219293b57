/*
 * Shows what happens within a bonus game that has already begun: the aimed laser or lightning
 * shot, the flight of the bombs and the fish they hit. The opening of a lucky treasure is shown
 * here too. Events of other seats are drawn as well, but only the player's own seat sends a
 * message or ends his wait for an aim.
 */
import type { Point } from '../../../v2/src/records/geometry';
import type { VoskBombFlight } from '../../../v2/src/vosk/records';
import { showPrize } from '../awards/prizes';
import { throwBombs } from '../bonus/bombs';
import { BONUS } from '../bonus/codes';
import { shake } from '../bonus/shake';
import { ShootManager } from '../hand/ShootManager';
import { model } from '../room/GameModel';
import { turned } from '../room/Layers';
import { after } from '../room/TimerManager';
import { BulletManager } from '../shots/BulletManager';
import { cannonAt } from '../shots/shot';
import type { GameMain } from './GameMain';
import { hitAll, type HitFish } from './shots';

/** An aimed shot of a bonus game, or the ways of its bombs. */
export interface BonusShot {
  readonly s: number;
  readonly b: number;
  readonly w: number;
  readonly r: number;
  readonly p: readonly VoskBombFlight[];
  readonly e: readonly Point[];
}

export function playBonus(main: GameMain, { s: seat, b: code, w: weaponLevel, r: rotation, p }: BonusShot): void {
  const isOwn = model.isOwn(seat);
  // Bombs need no cannon shot, so this returns before one is made. Someone who merely watches
  // another seat's bombs sends nothing.
  if (code === BONUS.BOMB) return throwBombs(p, () => isOwn && main.sendMessage?.('BombSpin', {}));
  const bullets = BulletManager.getInstance();
  // Nothing is charged here, unlike in launchShot.
  const shot = { id: 0, seat, weaponLevel, rotation, isFree: true };
  if (code === BONUS.LASER) {
    shake();
    bullets.onPlayerSpecialShoot(shot);
  } else bullets.onPlayerLightShoot(shot);
  main.playerInfoUI.fire(shot);
  // While the wait lasts, fire takes each press for a special shot, and the timers set in aim may
  // still shoot. Ending it here stops both.
  if (isOwn) ShootManager.getInstance().cancelWaitForShoot();
}

export interface BombHits {
  readonly s: number;
  readonly hs: readonly HitFish[];
  readonly w: number;
}

export function showBombHits({ s: seat, hs: hits, w: total }: BombHits): void {
  shake();
  // The total is split by rate: with 100 coins and rates of 2 and 3, the fish show 40 and 60.
  hitAll(seat, hits, total);
}

const CHEST_SECONDS = 0.85;

/** The player's lucky treasure opens; another player's shows only at his balance. */
export function showLuckyBonus(main: GameMain, seat: number, amount: number): void {
  if (main.luckyBonusShootTotal < 0) return;
  const { fishTreasure } = main.playerInfoUI;
  if (model.isOwn(seat)) {
    main.luckyBonusShootCnt = 0;
    fishTreasure.setTreasureBarTimes(0);
    fishTreasure.open();
  }
  // The balance rises together with the prize on screen, not when the message comes.
  after(CHEST_SECONDS, () => {
    model.addPureCreditByseat(seat, amount);
    // The player's coins come out of the chest, those of others from their cannon, turned to fit
    // his view.
    const at = model.isOwn(seat) ? fishTreasure.position : turned(cannonAt(seat));
    showPrize({ at, seat, amount, rate: 1 });
  });
}
