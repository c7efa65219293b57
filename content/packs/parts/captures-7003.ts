/*
 * Decides which medal each symbol of this pack brings, and supplies the medal's art and rows.
 * `stars` picks the symbols whose portraits are drawn, and `medals` consults the same list, so a
 * fish without a portrait does not get the medal for large fish. `planRows` turns the answers of
 * `medals` into `MedalSet`, whose ids point to the rows of `Medal`.
 */
import { SKINS } from '../../kit';
import { CRITICAL_MULTIPLES } from '../../captures/critical-score';
import { criticalName, winMedal } from '../../captures/medals';
import { sourcePack } from '../../../v2/src/numeric/source-packs';
import { captures, CRITICAL, medalRow } from './captures';
import type { PackPart } from '../part';
import { sheet, skeleton } from '../piece';
import { armatureRow, labelRow, movieRow, planRows } from '../tables';

const SHIP = 101;
/**
 * One number for the armature row and the font row. The four rows of `Medal` share both and differ
 * in their component.
 */
const LOOK = 5101;
/** Rows of the table `Medal`: for bosses and guests, and three ways to end a critical. */
const MEDAL = { boss: 2, spray: 21, large: 22, small: 23 } as const;

const guests = (symbol: number) => symbol >= 900;
/**
 * Also true for ships, weapons and guests, since their ids are higher, so callers have to sort
 * those out themselves.
 */
const largeFish = (symbol: number) => symbol >= 12;

/** Whoever can bring a medal: its portrait is on it. */
const stars = Object.fromEntries(
  sourcePack(7003)
    .symbols.filter(({ id }) => (largeFish(id) && id < 100) || [SHIP, 200, 201, 300].includes(id) || guests(id))
    .map(({ id, name }) => [id, name]),
);

function medals(symbol: number, code: string): object[] {
  const boss = { id: MEDAL.boss, elapsedTime: 300 };
  // Outside the critical column just the ship and the guests bring a medal: 900 gives row 2, fish
  // 15 gives nothing.
  if (code !== CRITICAL) return symbol === SHIP || guests(symbol) ? [boss] : [];
  // Must come before the tests below: 101 also counts as large and is in `stars`, so it would end
  // up with the large medal.
  if (symbol === SHIP) return [boss, { id: MEDAL.spray, flag: true }];
  if (!largeFish(symbol)) return [{ id: MEDAL.small, flag: true }];
  // Fish 12 gets row 22 here. A guest, or a symbol without a portrait such as 102, gets none for a
  // critical.
  return symbol in stars && !guests(symbol) ? [{ id: MEDAL.large, flag: true }] : [];
}

/** What a player sees when a fish is caught. */
export const CAPTURES_7003: readonly PackPart[] = [
  captures(7003),
  {
    pieces: [
      skeleton('Win_Medal', () => [
        winMedal({ name: 'Win_Medal', stars, skin: SKINS.red, deep: '#a5201a', light: '#ffd890' }),
      ]),
      sheet(
        'critical_names',
        Object.fromEntries(
          CRITICAL_MULTIPLES.map((multiple) => [`Battle_Medal_${multiple}X_MSG_cn_png`, () => criticalName(multiple)]),
        ),
        { whole: true },
      ),
    ],
    tables: {
      DragonBones: [armatureRow(LOOK, '奖牌', 'Win_Medal', 'Win_Medal')],
      BitmapLabelData: [labelRow(LOOK, 'Battle_Credit_01_FNT', 164, 38)],
      MovieClipData: [movieRow(3032, '暴击金币', 'BattleMC_mc', 'Win_Coin', { scaleX: 0.5, scaleY: 0.5 })],
      Medal: [
        medalRow(MEDAL.boss, LOOK),
        medalRow(MEDAL.spray, LOOK, { componentName: 'Symbol101CriticalMedalComponent' }),
        medalRow(MEDAL.large, LOOK, { componentName: 'CriticalMedalComponent' }),
        medalRow(MEDAL.small, LOOK, { componentName: 'CriticalNoMedalComponent' }),
      ],
      MedalSet: planRows(7003, medals, [CRITICAL]),
    },
  },
];
