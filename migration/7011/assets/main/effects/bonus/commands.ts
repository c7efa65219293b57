/* Hits that open boards. What the player's own treasure bowls bring, and his scratch cards, are theirs (`effects/bowls`). */
import { SeatProxy } from '../../battle/seats/SeatProxy';
import { BOARD_CODES } from '../../boards/records';
import { getSpecialFeatureResultByName, getTargetId } from '../../protocol/sync';
import { tables } from '../../tables/TableProxy';
import { opensBowl } from '../bowls/outcome';
import { holdWin } from '../held-wins';
import { entriesOf, resultCommands } from '../selections';
import { drawsAndWheels, scratchCard, type BonusData } from './boards';
import { BonusProxy } from './BonusProxy';
import { replays } from './replays';

/** A board waits at the seat that has won it until those before it are over. */
function queue(board: BonusData): void {
  const seat = SeatProxy.getInstance().getSeatDataByPlayerId(board.playerId);
  if (!seat) return;
  seat.pushBonusQueue(board);
  holdWin(board.syncData);
  if (!seat.isSelf) return replays.checkAndPlay(seat);
  BonusProxy.getInstance().checkAndPlay();
}

interface BonusConfig {
  readonly id: number;
}

export const BONUS_COMMANDS = [
  ...resultCommands('Bonus', BOARD_CODES, (sync, code) => {
    const [board] = sync.isSelf && opensBowl(sync) ? [] : drawsAndWheels(sync);
    // Of several boards the first is played.
    if ((board?.extra as { specialFeatureType?: string } | undefined)?.specialFeatureType === code) queue(board!);
  }),
  ...resultCommands('Bonus', ['SF_53'] as const, (sync) => {
    const card = sync.isSelf ? undefined : scratchCard(sync);
    if (card) queue(card);
  }),
  // A special award opens what its target's row selects.
  ...resultCommands('Bonus', ['SF_44'] as const, (syncData, code) => {
    const extra = getSpecialFeatureResultByName(syncData, code);
    if (!extra?.flag) return;
    const { playerId } = syncData;
    for (const { id } of entriesOf<BonusConfig>(tables().getBonusSetTableData(getTargetId(syncData))?.SF_44))
      queue({ tableEntityID: id, playerId, winCent: extra.totalWin, syncData, extra });
  }),
];
