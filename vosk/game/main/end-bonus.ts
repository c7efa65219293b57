import { showBigWin } from '../awards/prizes';
import { AIMED, BONUS } from '../bonus/codes';
import { LightManager } from '../bonus/LightManager';
import { RouletteManager } from '../bonus/RouletteManager';
import { SecretPackManager } from '../bonus/SecretPackManager';
import { letGo, rest } from '../hand/let-go';
import { ShootManager } from '../hand/ShootManager';
import { model } from '../room/GameModel';
import { after } from '../room/TimerManager';
import { FishManager } from '../sea/FishManager';
import { PlayerInfoUI } from '../seats/PlayerInfoUI';
import { firesFree } from './fire';
import type { GameMain } from './GameMain';
import { hitAll, type HitFish } from './shots';

/** A seat's bonus game is over: its number, a cannon, what it paid, and the fish that it took. */
export interface BonusEnd {
  readonly s: number;
  readonly b: number;
  readonly w: number;
  readonly p: number;
  readonly fs: readonly HitFish[];
}

type End = (end: BonusEnd, isOwn: boolean) => void;

const ENDINGS: Readonly<Record<number, End>> = {
  [BONUS.SECRET](end, isOwn) {
    if (isOwn) SecretPackManager.getInstance().close();
    pay(end);
  },
  [BONUS.ROULETTE](end, isOwn) {
    if (isOwn) RouletteManager.getInstance().close();
    pay(end);
  },
  [BONUS.FREE_SPIN]: pay,
  [BONUS.LASER](end) {
    takeFish(end);
    pay(end);
  },
  [BONUS.LIGHTNING](end, isOwn) {
    const manager = FishManager.getInstance();
    const points = end.fs.flatMap(({ id, r: rate }) => {
      const fish = manager.find(id);
      // It is caught already, and stays where its light is.
      if (rate > 0) fish?.setFishDead();
      const position = fish?.getPosition();
      return position ? [position] : [];
    });
    LightManager.getInstance().showLightPositions(isOwn, points, () => {
      takeFish(end);
      pay(end);
    });
  },
  [BONUS.BOMB]: pay,
  [BONUS.FREE_BULLETS]: pay,
  [BONUS.RED_ENVELOPE]: pay,
};

/** The player's cannon stays his bonus game's for a moment longer, while its end is to be seen. */
const RESET_SECONDS = 1.5;
const RESETS: Readonly<Record<number, number>> = {
  [BONUS.SECRET]: 0.5,
  [BONUS.ROULETTE]: 0.5,
  [BONUS.RED_ENVELOPE]: 0.5,
  [BONUS.FREE_SPIN]: 0,
  [BONUS.FREE_BULLETS]: 0,
};

export function endBonus(main: GameMain, end: BonusEnd): void {
  const { s: seat, b: code, w: weaponLevel } = end;
  const { playerInfoUI } = main;
  const isOwn = model.isOwn(seat);
  // What was aimed names the cannon in whose shots its fish are counted. Others name the one that comes back.
  if (!AIMED.includes(code)) playerInfoUI.switchWeapon(seat, weaponLevel);
  ENDINGS[code]?.(end, isOwn);
  playerInfoUI.endSeatBonus(seat);
  model.setPlayerBonusType(seat, BONUS.NONE);
  main.inBonusGameType = BONUS.NONE;
  if (!isOwn) return;
  // What was held down or locked for free shots must not go on with paid ones.
  if (firesFree(main) || AIMED.includes(code)) rest();
  else letGo();
  main.customBonusGameType = BONUS.NONE;
  ShootManager.getInstance().lockShootByBonus();
  // The page around the game knows this step by the names in it. A bonus game that has begun by then keeps the cannon.
  after(RESETS[code] ?? RESET_SECONDS, () => {
    if (main.customBonusGameType === BONUS.NONE) ShootManager.getInstance().unlockShootByBonus();
  });
  main.cannonUI.setCannonBtnEnabled(true);
  model.setExchangeLock(false);
}

function pay({ s: seat, p: paid }: BonusEnd): void {
  model.addPureCreditByseat(seat, paid);
  PlayerInfoUI.getInstance().showPrize(seat);
  showBigWin(seat, paid);
}

function takeFish({ s: seat, w: weaponLevel, fs: fish }: BonusEnd): void {
  const rates = fish.reduce((sum, { r }) => sum + r, 0);
  hitAll(seat, fish, rates * model.costOf(weaponLevel));
}
