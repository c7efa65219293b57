import type { Rect } from '../../../src/records/geometry';
import type { BattleViewport } from '../../../src/records/battle-viewport';
import { type MoneyPose, seatMoneyPose } from '../../battle-base/SeatHudLayout';
import { findPymGame } from '../games';

/** Where a display seat's wallet stands in the design space, in rooms of every generation. */
export const walletPose = (
  pack: number,
  displaySeat: number,
  own: boolean,
  safe: Rect,
  viewport?: BattleViewport,
): MoneyPose =>
  findPymGame(pack)?.bottomHud?.wallet(displaySeat, own, safe, viewport) ?? seatMoneyPose(displaySeat, safe, viewport);
