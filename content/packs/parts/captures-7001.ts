import { SKINS } from '../../kit';
import { burstRigs } from '../../captures/bursts';
import { CRITICAL_MULTIPLES, criticalScore } from '../../captures/critical-score';
import { winMedal } from '../../captures/medals';
import { captures, CRITICAL, criticalScores, medalRow } from './captures';
import type { PackPart } from '../part';
import { skeleton } from '../piece';
import { armatureRow, labelRow, planRows } from '../tables';

const BOSSES = { 100: '龙珠蚌', 101: '幽灵宝船', 102: '深渊巨兽', 103: '幸运转盘', 104: '招财金蟾' } as const;
const MEDAL = 5101;
/** Rows of the table `Medal`. What opens a game or rolls up for its winner brings a medal for the others. */
const OWN = 2;
const OTHERS = 3;

const medals = (symbol: number, code: string) => {
  if (symbol === 104) return code === CRITICAL ? [] : [{ id: OWN, elapsedTime: 300 }];
  return symbol >= 100 && symbol <= 103 && code !== CRITICAL ? [{ id: OTHERS, elapsedTime: 300 }] : [];
};

/** What a player sees when a fish is caught. Room entry loads a fixed list of skeletons, so some share one. */
export const CAPTURES_7001: readonly PackPart[] = [
  captures(7001, 'WinMedal'),
  criticalScores(
    'Times_Blast',
    [7, 8, 9, 10, 11, 12, 13, 14, 15, 16],
    CRITICAL_MULTIPLES.map((multiple) => `Battle_Critical_FNT_${multiple}X`),
  ),
  {
    pieces: [
      skeleton('WinMedal', () => [
        ...burstRigs(),
        winMedal({ name: 'Win_Medal', stars: BOSSES, skin: SKINS.red, deep: '#1f78d0', light: '#9fe8ff' }),
      ]),
      skeleton('Times_Blast', () => CRITICAL_MULTIPLES.map(criticalScore)),
    ],
    tables: {
      DragonBones: [armatureRow(MEDAL, '奖牌', 'WinMedal', 'Win_Medal')],
      BitmapLabelData: [labelRow(MEDAL, 'Battle_WinMedal_FNT', 164, 38)],
      Medal: [medalRow(OWN, MEDAL), medalRow(OTHERS, MEDAL, { isBonusMedalByOther: true })],
      MedalSet: planRows(7001, medals, ['SF_14', CRITICAL]),
    },
  },
];
