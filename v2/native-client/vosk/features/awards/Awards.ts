import type { Point } from '../../../../../engine/index';
import type { CoinFlight, PrizeCoins } from '../../art/effects/coins/prize-coins';
import type { VoskPond } from '../../room/VoskPond';
import { beforeCannon } from '../before-cannon';
import { flyBadge } from './badge';
import { coinPlan, isWin, type CoinCause } from './coin-plan';
import { showSeatPrize } from './seat-prize';

const FLY_SOUND_MS = 1000;
/** Shown from so far before the cannon when nothing else tells where it came from. */
const BEFORE_CANNON = 250;

/** Shows what players win. The amounts have been paid already, or are as good as that. */
export class Awards {
  constructor(private readonly room: VoskPond) {}

  /** An amount that goes from a point of the pond to a seat; a capture's comes as coins. */
  show(from: Point, amount: unknown, seat: number, capture?: CoinCause): void {
    const { room } = this;
    if (!isWin(amount) || !room.link.isCurrent) return;
    if (!capture) return flyBadge(room, from, amount, seat);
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
    const { art, game, view, seats } = room;
    const cannon = view.cannonAt(seat);
    if (!cannon) return;
    const { isBig, showsNumber } = coinPlan(game.coins, capture);
    const [position, end] = [view.viewPoint(from), view.viewPoint(cannon)];
    const flight = { ...capture, position, end, seat, own: seats.isOwn(seat), amount, showNumber: showsNumber };
    if (art.prizeCoins) this.throwCoins(art.prizeCoins, flight);
    else flyBadge(room, from, amount, seat);
    if (isBig) game.coins.big?.celebrate(room, { ...capture, from, amount, seat });
  }

  private throwCoins(coins: PrizeCoins, flight: CoinFlight): void {
    const { room } = this;
    const { effects, game } = room;
    effects.animateRoomEffect(coins.throw(effects.layer, flight));
    if (!game.hearsOthers.wins && !flight.own) return;
    room.play(coins.jumpSound);
    room.later(FLY_SOUND_MS, () => room.play(coins.flySound));
  }
}
