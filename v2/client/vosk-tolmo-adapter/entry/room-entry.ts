import type { WdExchangeView } from '../../../src/vosk/bridge';
import type { VoskBridgeInit } from '../../../src/vosk/records';

/** Credit is shown as it is. Only rooms with an exchange have a ratio of their own. */
export const VOSK_DISPLAY_RATIO = '1:1';

/** What the hosted game's own server would say when a player enters: his seat, the ratio, and no rule of its own. */
export function sourceRoomEntry({ ownSeat, wdExchange }: VoskBridgeInit): { sn: number; r: string; rl: number } {
  const { ratio } = (wdExchange as WdExchangeView | undefined) ?? { ratio: VOSK_DISPLAY_RATIO };
  return { sn: ownSeat, r: ratio, rl: 0 };
}
