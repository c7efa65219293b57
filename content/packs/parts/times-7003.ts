/*
 * Builds the coin that shows a critical's multiple: its skeleton, the three word pictures, the
 * three fonts and their table rows. FONTS is read twice, once to make the fonts and once to number
 * their labels.
 */
import { timesBlast } from '../../times/rigs';
import { timesWord } from '../../times/sign';
import { TIMES_SOUNDS } from '../../times/sounds';
import { tinted } from '../fonts';
import type { PackPart } from '../part';
import { font, sheet, skeleton } from '../piece';
import { soundSet } from '../sounds';
import { armatureRow, labelRow } from '../tables';

/**
 * One result feeds both the pieces and the Sound table.
 */
const sounds = soundSet(TIMES_SOUNDS);

/**
 * Order matters: labels are numbered from 3204 in the order of these keys, so Blue is 3204, the
 * plain one 3205 and Purple 3206. Add new fonts at the end.
 */
const FONTS = {
  Battle_Times_Blast_Win_Blue_FNT: tinted(['#f2fcff', '#7fd4ff', '#2a86e0'], '#06264d', 80),
  Battle_Times_Blast_Win_FNT: tinted(['#fffbe0', '#ffe27a', '#f5a623'], '#5a2600', 80),
  Battle_Times_Blast_Win_Purple_FNT: tinted(['#fff0ff', '#f0a0ff', '#a63ae8'], '#3a0650', 80),
};

/** The coin with a critical's multiple: single fish, chains, firecrackers and bonus games share it. */
export const TIMES_7003: PackPart = {
  pieces: [
    skeleton('Times_Blast', timesBlast),
    sheet(
      'times',
      {
        // The number in the key and the one passed to timesWord must agree, since nothing derives
        // one from the other.
        Battle_Times_3X_MSG_cn_png: () => timesWord(3),
        Battle_Times_7X_MSG_cn_png: () => timesWord(7),
        Battle_Times_10X_MSG_cn_png: () => timesWord(10),
      },
      { whole: true },
    ),
    ...Object.entries(FONTS).map(([name, style]) => font(name, style)),
    ...sounds.pieces,
  ],
  tables: {
    Sound: sounds.rows,
    DragonBones: [armatureRow(3106, '暴击倍数', 'Times_Blast', 'Times_Coin')],
    BitmapLabelData: Object.keys(FONTS).map((name, i) => labelRow(3204 + i, name, 300, 90)),
  },
};
