import type { Point } from '../../../v2/src/records/geometry';
import type { VoskFeaturePresentation } from '../../../v2/src/vosk/records';
import { AIM_SECONDS, AUTOMATIC_AIM_SECONDS, BONUS } from '../bonus/codes';
import { RouletteManager } from '../bonus/RouletteManager';
import { SecretPackManager } from '../bonus/SecretPackManager';
import { AutoShootManager } from '../hand/AutoShootManager';
import { letGo } from '../hand/let-go';
import { ShootManager } from '../hand/ShootManager';
import { playEffect } from '../room/AudioController';
import { model } from '../room/GameModel';
import { after } from '../room/TimerManager';
import { touchRotation } from './fire';
import type { GameMain } from './GameMain';

/** The bonus game's number, its prize as a multiple of the shot, and what its screen shows. */
export interface BonusHit {
  readonly b: number;
  readonly r: number;
  readonly d?: Partial<VoskFeaturePresentation>;
}

export interface BonusSeat {
  readonly seat: number;
  readonly isCustom: boolean;
  readonly position: Point;
  readonly bonusGameType: number;
}

type Begin = (main: GameMain, hit: BonusHit, weaponLevel: number) => void;

/** The bomb fish burns down first. */
const FUSE_SECONDS = 1;
const AHEAD = 90;

const BEGINNINGS: Readonly<Record<number, Begin>> = {
  [BONUS.SECRET](_main, { r: rate, d }, weaponLevel) {
    const cost = model.costOf(weaponLevel);
    SecretPackManager.getInstance().startBonus(
      (d?.m ?? []).map((multiple) => multiple * cost),
      rate * cost,
    );
  },
  [BONUS.ROULETTE](_main, { r: rate, d }, weaponLevel) {
    if (!d?.in || !d.out) return;
    const cost = model.costOf(weaponLevel);
    RouletteManager.getInstance().show({ in: d.in, out: d.out, cost, total: rate * cost });
  },
  [BONUS.FREE_SPIN]() {
    ShootManager.getInstance().unlockShootByBonus();
    playEffect('crazyShoot');
  },
  [BONUS.LASER]: aim,
  [BONUS.LIGHTNING]: aim,
  [BONUS.BOMB](main) {
    // The authority may have let it go off by then, while the page was hidden.
    after(FUSE_SECONDS, () => main.customBonusGameType === BONUS.BOMB && main.sendMessage?.('Start', {}));
  },
};

/** Other players' games show at their seats alone. */
export function beginBonus(main: GameMain, weaponLevel: number, hit: BonusHit, _seat: BonusSeat, own: boolean): void {
  playEffect('bonusStart');
  if (own) BEGINNINGS[hit.b]?.(main, hit, weaponLevel);
}

/** The player's next shot is a special one. When he takes too long, it is fired straight ahead. */
function aim(main: GameMain, { b: code }: BonusHit, weaponLevel: number): void {
  const shooter = ShootManager.getInstance();
  if (code === BONUS.LASER) playEffect('laserStart');
  shooter.unlockShootByBonus();
  // The finger that has won it may still be down: the player aims with a new press.
  letGo();
  const fire = (rotation: number) => {
    shooter.lockShootByBonus();
    const id = `Special${model.getPlayerData(model.customSeatID)?.playerId}`;
    main.sendMessage?.('Start', { r: rotation, id, w: weaponLevel, l: 0 });
  };
  shooter.waitForShoot(fire);
  after(AUTOMATIC_AIM_SECONDS, () => {
    if (AutoShootManager.getInstance().isAutoMode && shooter.isWaitingFor(fire)) shooter.shootSpecial(touchRotation());
  });
  after(AIM_SECONDS, () => {
    if (shooter.isWaitingFor(fire)) shooter.shootSpecial(AHEAD);
  });
}
