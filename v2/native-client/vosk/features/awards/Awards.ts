import type { Point } from '../../../../../engine/index';
import { createVoskBrannCoins } from '../../art/effects/coins/brann-coins';
import { createVoskCaptureCoins } from '../../art/effects/coins/capture-coins';
import { createPelkoCoins } from '../../art/effects/coins/pelko-coins';
import type { VoskRoomEffect } from '../../art/effects/room-effect';
import type { VoskPond } from '../../room/VoskPond';
import { beforeCannon } from '../before-cannon';
import { flyBadge } from './badge';
import { showBigWin } from './big-win';
import { coinPlan, isWin, type CoinCause } from './coin-plan';
import { showSeatPrize } from './seat-prize';

const FLY_SOUND_MS = 1000;
const PRIZE_AFTER_MS = 900;
/** Shown from so far before the cannon when nothing else tells where it came from. */
const BEFORE_CANNON = 250;

/** Shows what players win. The amounts have been paid already, or are as good as that. */
export class Awards {
  constructor(private readonly room: VoskPond) {}

  /** An amount that goes from a point of the pond to a seat; a capture's comes as coins. */
  show(from: Point, amount: unknown, seat: number, capture?: CoinCause): void {
    const { room } = this;
    if (!isWin(amount) || !room.link.isCurrent) return;
    const { brannCoins, captureCoins, pelkoCoins } = room.art;
    if (!capture || !(brannCoins ?? captureCoins ?? pelkoCoins)) return flyBadge(room, from, amount, seat);
    const { delayMs } = coinPlan(room.game.coins, capture);
    if (delayMs === 0) this.pay(from, amount, seat, capture);
    else room.showPrizeIn(delayMs, seat, amount, () => this.pay(from, amount, seat, capture));
  }

  /** The same for what came from no place in the pond. */
  showAtSeat(amount: unknown, seat: number, capture?: CoinCause): void {
    const cannon = this.room.view.cannonAt(seat);
    if (cannon) this.show(beforeCannon(cannon, BEFORE_CANNON), amount, seat, capture);
  }

  /** False where nothing is shown. */
  showPrize(amount: unknown, seat: number): boolean {
    return isWin(amount) && showSeatPrize(this.room, seat, amount);
  }

  private pay(from: Point, amount: string, seat: number, capture: CoinCause): void {
    const { room } = this;
    const { isBig, showsNumber } = coinPlan(room.game.coins, capture);
    if (!this.throwCoins(from, amount, seat, capture, showsNumber)) return;
    this.playCoins(seat);
    if (!isBig) return;
    if (room.art.wendBigWin) showBigWin(room, from, amount, capture.rate ?? 0, capture.wheel);
    else room.later(PRIZE_AFTER_MS, () => this.showPrize(amount, seat));
  }

  private throwCoins(from: Point, amount: string, seat: number, capture: CoinCause, showNumber: boolean): boolean {
    const { art, view, effects, seats } = this.room;
    const cannon = view.cannonAt(seat);
    if (!cannon) return false;
    const { brannCoins, captureCoins, pelkoCoins } = art;
    const { layer } = effects;
    const position = view.viewPoint(from);
    const end = view.viewPoint(cannon);
    const own = seats.isOwn(seat);
    const coins = (): VoskRoomEffect => {
      if (brannCoins) return createVoskBrannCoins(layer, brannCoins, position, seat, own, amount, showNumber);
      if (pelkoCoins) return createPelkoCoins(layer, pelkoCoins, position, end, own, showNumber ? amount : undefined);
      return createVoskCaptureCoins(layer, captureCoins!, { ...capture, position, end, own, amount, showNumber });
    };
    effects.animateRoomEffect(coins());
    return true;
  }

  private playCoins(seat: number): void {
    const { room } = this;
    const { brannCoins, captureCoins, pelkoCoins, coinSound } = room.art;
    if (!room.game.hearsOthers.wins && !room.seats.isOwn(seat)) return;
    room.play(brannCoins ? coinSound : (captureCoins ?? pelkoCoins)?.jumpSound);
    const fly = brannCoins ? brannCoins.fly : captureCoins?.flySound;
    room.later(captureCoins?.flySoundDelayMs ?? FLY_SOUND_MS, () => room.play(fly));
  }
}
