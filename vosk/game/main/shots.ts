import type { VoskFeaturePresentation } from '../../../v2/src/vosk/records';
import { showPrize } from '../awards/prizes';
import { BONUS } from '../bonus/codes';
import { ShootManager } from '../hand/ShootManager';
import { model } from '../room/GameModel';
import { turned } from '../room/Layers';
import { FishManager } from '../sea/FishManager';
import { BulletManager } from '../shots/BulletManager';
import { cannonAt } from '../shots/shot';
import type { GameMain } from './GameMain';

/** The messages' own short keys: seat, number, weapon level, rotation, free. */
export interface Launch {
  readonly s: number;
  readonly id: number;
  readonly w: number;
  readonly r: number;
  readonly f: boolean;
}

export function launchShot({ playerInfoUI }: GameMain, { s: seat, id, w: weaponLevel, r, f: isFree }: Launch): void {
  const shot = { seat, id, weaponLevel, rotation: r % 360, isFree };
  if (!isFree) model.addPureCreditByseat(seat, -model.costOf(weaponLevel));
  BulletManager.getInstance().onPlayerShoot(shot);
  playerInfoUI.fire(shot);
}

/** A fish that was hit: what it pays as a multiple of the shot, 0 while it lives on, and the bonus game that it brings. */
export interface HitFish {
  readonly id: number;
  readonly r: number;
  readonly b?: number;
  readonly d?: Partial<VoskFeaturePresentation>;
}

export interface Impact {
  readonly s: number;
  readonly id: number;
  readonly hs: readonly HitFish[];
  /** What it pays in all, in coins. */
  readonly w: number;
}

export function showImpact(main: GameMain, { s: seat, id, hs: hits, w: total }: Impact): void {
  const weaponLevel = landBullet(id, hits) ?? model.getPlayerData(seat)?.weaponLevel ?? 0;
  hitAll(seat, hits, total);
  for (const hit of hits) if (hit.b) startBonus(main, seat, weaponLevel, hit);
}

/** A bullet has hit these. Gives its weapon level, if it was seen. */
export function landBullet(id: number, [first]: readonly HitFish[]): number | undefined {
  const bullets = BulletManager.getInstance();
  const weaponLevel = bullets.getBulletScriptByID(id)?.type;
  bullets.strike(id, first && FishManager.getInstance().find(first.id));
  return weaponLevel;
}

/** Each fish is hurt, or dies with its share of the coins. What a bonus game pays, only its end shows. */
export function hitAll(seat: number, hits: readonly HitFish[], total: number): void {
  const manager = FishManager.getInstance();
  const rates = hits.reduce((sum, { r }) => sum + r, 0);
  for (const { id, r: rate, b: bonus = BONUS.NONE } of hits) {
    const fish = manager.find(id);
    const at = fish && turned(fish.node.position);
    manager.hitFish(id, rate > 0 || bonus > 0, rate, bonus);
    if (at && rate > 0 && !bonus) showPrize({ at, seat, amount: (total * rate) / rates, rate });
  }
}

/** A seat's cannon goes over to a bonus game, which comes from somewhere in the pond. */
export function startBonus(
  main: GameMain,
  seat: number,
  weaponLevel: number,
  hit: Omit<HitFish, 'id'>,
  position = cannonAt(seat),
): void {
  const code = hit.b!;
  const isOwn = model.isOwn(seat);
  model.setPlayerBonusType(seat, code);
  main.inBonusGameType = code;
  if (isOwn) {
    main.customBonusGameType = code;
    main.cannonUI.setCannonBtnEnabled(false);
    model.setExchangeLock(true);
    ShootManager.getInstance().lockShootByBonus();
  }
  main.playerInfoUI.playSeatBonusAnimationOn(seat, code);
  const place = { seat, isCustom: isOwn, position, bonusGameType: code };
  main.onHitBonusGame(weaponLevel, { b: code, r: hit.r, d: hit.d }, place, isOwn);
}

/** Takes back bullets that have hit nothing, with what they cost. */
export function returnBullets(ids: readonly number[]): void {
  const bullets = BulletManager.getInstance();
  for (const id of ids) {
    const bullet = bullets.getBulletScriptByID(id);
    if (!bullet) return;
    model.addPureCreditByseat(bullet.seat, bullet.isFree ? 0 : model.costOf(bullet.type));
    bullets.backPointBullet(id);
  }
}
