/*
 * Gathers the art, fonts, sounds, movies and table rows of three bonus games into one pack part.
 * The drawing functions are handed over uncalled, directly or behind arrows, while the table rows
 * are built as soon as the module loads. Rows and movies are joined by name: a row of
 * `MovieClipData` gives a movie and a clip, and both must be spelled as under `movies`. The
 * envelope positions feed the rain clip, and the cell lists end up in `TreasureBowl`.
 */
import { board, numberHit, totalHit } from '../../bonus/bowl/board';
import { ingotRig, reel, winCoin } from '../../bonus/bowl/coins';
import { machine } from '../../bonus/bowl/machine';
import { bowlFlood, bowlShow } from '../../bonus/bowl/show';
import { bowlWords, ingotWords, multiplier, multiplierWords } from '../../bonus/bowl/words';
import { burst, shower } from '../../bonus/bursts';
import { enlarged } from '../../bonus/enlarged';
import { envelopeGround, envelopeRain, luckyEnvelope, otherEnvelope } from '../../bonus/envelope';
import * as lucky from '../../bonus/lucky-scene';
import { fieldFlash, rouletteBoard, rouletteIntro } from '../../bonus/roulette-rigs';
import * as roulette from '../../bonus/roulette-wheel';
import { BONUS_SOUNDS_7003 } from '../../bonus/sounds-7003';
import { multipliedBoard, plainBoard, wonWords } from '../../bonus/win-board';
import { closeButton } from '../../interface/battle-hud';
import { clipOf } from '../clip';
import { DIGITS, tinted } from '../fonts';
import type { PackPart } from '../part';
import { font, sheet, skeleton } from '../piece';
import { soundSet } from '../sounds';
import { labelRow, movieRow } from '../tables';

/**
 * One call yields both halves: `pieces` joins the other pieces and `rows` fills the table `Sound`.
 * They must come from the same set to match.
 */
const sounds = soundSet(BONUS_SOUNDS_7003);

/** Where the client lays the envelopes, seen from the middle of its stage. */
const ENVELOPES = [
  { x: -57, y: 32, turn: -12 },
  { x: 91, y: 33, turn: 18 },
  { x: -134, y: 147, turn: -24 },
  { x: 19, y: 136, turn: 0 },
  { x: 160, y: 149, turn: 29 },
];

/** Cells of the bowl's board, twelve in a row. The first row lies above the table; its frame and its foot take others. */
const ABOVE = Array.from({ length: 12 }, (_, cell) => cell + 1);
/**
 * Cells count from 1, so the second row is 13 to 24 and its two ends are frame. The same holds for
 * the ends of the next three rows, up to 49 and 60. In the last row, 61 to 72, the foot leaves
 * just 63 and 70 free.
 */
const FRAME_AND_FOOT = [13, 24, 25, 36, 37, 48, 49, 60, 61, 62, 64, 65, 66, 67, 68, 69, 71, 72];
/**
 * The two lists do not overlap: 12 and 18 cells make 30. Row 1 of `TreasureBowl` adds eight more,
 * columns 5 to 8 of the third and fourth rows, which is a block in the middle.
 */
const TAKEN = [...ABOVE, ...FRAME_AND_FOOT];

/**
 * Serves both as the key under `movies` and as the movie name in rows 3022 to 3025, so the two
 * cannot drift apart.
 */
const DRAW = 'Bonus_LuckyDraw_mc';
const BURST = 'Bonus_Burst_mc';

/** The client enlarges most of its clips; the row makes up for what they are drawn larger. */
const clipRow = (id: number, note: string, movie: string, clip: string, scale = 1) =>
  movieRow(id, note, movie, clip, { scaleX: scale, scaleY: scale });

/** The roulette, the lucky draw and the treasure bowl. */
export const BONUS_7003: PackPart = {
  pieces: [
    skeleton('SS_Roulette', () => [rouletteIntro()]),
    skeleton('RouletteBoard', () => [rouletteBoard()]),
    skeleton('Battle_Accumulate_Bonus', () => [
      bowlShow(),
      bowlFlood(),
      board(),
      winCoin(),
      ingotRig(),
      reel(),
      machine(),
      totalHit(),
      numberHit(),
    ]),
    sheet('roulette', {
      GP_Roulette_BG_01_png: roulette.frame,
      GP_Roulette_BG_02_png: roulette.ring,
      GP_Roulette_BG_03_png: roulette.mask,
      GP_Roulette_BGFX_png: roulette.halo,
      GP_Roulette_Pointer_png: roulette.pointer,
      GP_Roulette_PointerFX_01_png: roulette.pointerLight,
      GP_Roulette_PointerFX_02_png: roulette.winnerLight,
      GP_Roulette_Msg_cn_png: roulette.title,
    }),
    sheet('win-board', {
      GP_LD_Win_Board_png: plainBoard,
      Bonus_multiple_Win_Board_02_png: multipliedBoard,
      GP_LD_Win_Msg_cn_png: wonWords,
      UI_PromoteBoard_Close_BTN_png: closeButton,
    }),
    sheet('lucky-draw', {
      GP_LD_Ombrel_cn_png: lucky.title,
      GP_LD_Ombrel_FX_cn_png: lucky.titleLight,
      GP_LD_RedEnvel_png: envelopeGround,
    }),
    // The client cuts it up by its columns.
    sheet('lucky-pick', { GP_LD_PickMsg_cn_png: lucky.pickWords }, { whole: true }),
    sheet('bowl', {
      Battle_Accumulate_Bonuse_MSG_cn_png: bowlWords,
      Battle_Accumulate_Bonuse_Ingots_MSG_cn_png: ingotWords,
      Battle_Accumulate_Bonuse_Critical_MSG_cn_png: multiplierWords,
      // `multiplier` needs its number, so an arrow wraps it to give the sheet a function without
      // arguments like its neighbours. The number must agree with the one in the texture name.
      Battle_Accumulate_Bonuse_3x_cn_png: () => multiplier(3),
      Battle_Accumulate_Bonuse_7x_cn_png: () => multiplier(7),
      Battle_Accumulate_Bonuse_10x_cn_png: () => multiplier(10),
    }),
    font('Bonus_CreditWin_FNT', DIGITS.banner),
    font('Bonus_Symbol_102_Bet_FNT', { ...DIGITS.banner, size: 84 }),
    font('Battle_Accumulate_Bonus_FNT', { ...DIGITS.gold, size: 52 }),
    font('Bonus_Symbol_103_Pick_FNT', tinted(['#fffbe0', '#ffe27a', '#f5a623'], '#8f1a10', 44)),
    font('Bonus_Symbol_103_RedEnvelope_01_FNT', { ...DIGITS.gold, size: 42 }),
    ...sounds.pieces,
  ],
  movies: {
    // The two opening envelopes are drawn 1.5 times as large, and rows 3024 and 3025 scale them by
    // 1 / 1.5, which cancels it. Change the factor in both places or the envelopes change size.
    [DRAW]: () => [
      clipOf('Ornaments', lucky.ornaments(), { room: [480, 540], hold: 3, shift: [240, 0] }),
      clipOf('Rain', envelopeRain(ENVELOPES), { room: [520, 540], hold: 2 }),
      clipOf('Open', enlarged(luckyEnvelope(), 1.5), { room: [330, 340], hold: 2 }),
      clipOf('OpenOther', enlarged(otherEnvelope(), 1.5), { room: [240, 330], hold: 2 }),
    ],
    // `Coins` is played by two rows, 3027 and 3031, so a change to this clip shows in both. The
    // shift of `Glimmer` is half its room: 240 of 480 and 135 of 270.
    [BURST]: () => [
      clipOf(
        'Papers',
        burst('Papers', { look: 'papers', count: 40, reach: [290, 150], fall: 70, frames: 14, light: '#ff8a2a' }),
        { room: [640, 420], hold: 2 },
      ),
      clipOf(
        'Coins',
        burst('Coins', { look: 'coins', count: 40, reach: [290, 150], fall: 80, frames: 14, light: '#ffb52a' }),
        { room: [640, 420], hold: 2 },
      ),
      clipOf('Glimmer', shower('Glimmer', 'stars', 30, 18, [460, 210]), {
        room: [480, 270],
        hold: 2,
        shift: [240, 135],
      }),
      clipOf('Bright', fieldFlash('Bright', '#fff0a0', 0.9), { room: [220, 180] }),
      clipOf('Soft', fieldFlash('Soft', '#ffd24a', 0.4), { room: [220, 180] }),
    ],
  },
  tables: {
    Sound: sounds.rows,
    MovieClipData: [
      clipRow(3022, '红包灯笼', DRAW, 'Ornaments', 0.5),
      clipRow(3023, '红包飞入', DRAW, 'Rain', 0.25),
      clipRow(3024, '打开红包', DRAW, 'Open', 1 / 1.5),
      clipRow(3025, '其他红包', DRAW, 'OpenOther', 1 / 1.5),
      clipRow(3026, '彩纸', BURST, 'Papers', 0.7),
      clipRow(3027, '金币', BURST, 'Coins', 0.36),
      clipRow(3028, '亮区', BURST, 'Bright'),
      clipRow(3029, '暗区', BURST, 'Soft'),
      clipRow(3030, '星光', BURST, 'Glimmer'),
      clipRow(3031, '金币', BURST, 'Coins', 0.36),
    ],
    BitmapLabelData: [labelRow(3301, 'Bonus_CreditWin_FNT', 560, 106)],
    TreasureBowl: [
      { id: 0, excludePoints: TAKEN },
      { id: 1, excludePoints: [...TAKEN, 29, 30, 31, 32, 41, 42, 43, 44] },
    ],
  },
};
