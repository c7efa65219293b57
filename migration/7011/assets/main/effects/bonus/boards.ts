/* The games of chance that hits bring, as they wait at the seat that has won them. */
import { SeatProxy } from '../../battle/seats/SeatProxy';
import { boardsOf, type OpenedBoard } from '../../boards/records';
import { getSpecialFeatureResultByName, type SCSyncProtocolData } from '../../protocol/sync';
import { BonusTableEnum, MedalTableEnum } from '../../tables/records';
import type { MedalFXData, PlayRecord } from '../events';

/** One board of a seat. */
export interface BonusData<Extra = unknown> extends PlayRecord {
  readonly playerId: number;
  readonly winCent: number;
  readonly syncData: SCSyncProtocolData;
  /** What the board shows: all of it is settled. */
  readonly extra: Extra;
  /** The medal that replays it for others. */
  readonly medal?: number;
  /** The board is over, or couldn't open. */
  readonly done?: () => void;
}

interface Opened extends Omit<OpenedBoard, 'extra'> {
  readonly extra: { readonly totalWin: number };
}

function bonusOf(syncData: SCSyncProtocolData, { bonus, medal, extra }: Opened): BonusData {
  const { playerId } = syncData;
  return { tableEntityID: bonus, medal, playerId, winCent: extra.totalWin, syncData, extra };
}

/** The draws and wheels that a hit opens. */
export const drawsAndWheels = (sync: SCSyncProtocolData): BonusData[] =>
  boardsOf(sync).map((board) => bonusOf(sync, board));

const CARDS = ['Scratch', 'GodScratch', 'CritScratch'] as const;

/** The scratch card that a hit brings. */
export function scratchCard(sync: SCSyncProtocolData): BonusData | undefined {
  const extra = getSpecialFeatureResultByName(sync, 'SF_53');
  const card = extra?.flag === true ? CARDS[(extra.cardType ?? 1) - 1] : undefined;
  return card && bonusOf(sync, { bonus: BonusTableEnum[card], medal: MedalTableEnum[card], extra: extra! });
}

/** Nothing where nobody sits at its seat any more. */
export function replayOf({ medal, playerId, winCent, syncData, extra }: BonusData): MedalFXData | undefined {
  const seatId = SeatProxy.getInstance().getSeatIdByPlayerId(playerId);
  if (seatId === undefined || medal === undefined) return undefined;
  const { isSelf, spinRequest } = syncData;
  const odds = (extra as { readonly odds?: number }).odds ?? winCent / spinRequest.bulletInfo.credit;
  return { tableEntityID: medal, seatId, playerId, isSelf, winCent, odds, scSync: syncData, extra };
}
