/*
 * Builds one pack part from four skeletons, a set of sounds and one movie row. The coin row
 * shrinks its clip to 1 / FINE both ways, so a change to FINE carries through here.
 */
import { bubbles } from '../../chains/bubbles';
import { firecracker } from '../../chains/firecracker';
import { lightning } from '../../chains/lightning';
import { moneyOut } from '../../chains/money';
import { CHAIN_SOUNDS } from '../../chains/sounds';
import { FINE } from '../../captures/coins';
import type { PackPart } from '../part';
import { skeleton } from '../piece';
import { soundSet } from '../sounds';
import { movieRow } from '../tables';

/**
 * Made once on load, so the pieces and the Sound rows come from one list.
 */
const sounds = soundSet(CHAIN_SOUNDS);

/** The fish of 7003 that take others with them. */
export const CHAINS_7003: PackPart = {
  pieces: [
    skeleton('Bonus_Symbol_105', firecracker),
    skeleton('Bonus_Symbol_106', lightning),
    skeleton('Bonus_Symbol_107', bubbles),
    skeleton('MoneyOut', () => [moneyOut()]),
    ...sounds.pieces,
  ],
  tables: {
    Sound: sounds.rows,
    // The coins of every catch.
    MovieClipData: [movieRow(202, '爆竹金币', 'BattleMC_mc', 'Win_Coin', { scaleX: 1 / FINE, scaleY: 1 / FINE })],
  },
};
