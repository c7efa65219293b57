/*
 * Supplies the stone pick with its skeletons, sheets, fonts, sounds and two movies, and with the
 * rows through which the client finds the clips. The movies are functions, so their clips are not
 * built when the module loads. Each clip has one row in `MovieClipData`, matched by the names of
 * movie and clip and not by position, since the two lists run in different orders.
 */
import { creditWin } from '../../bonus/dragons/credits';
import { dragons } from '../../bonus/dragons/dragon';
import { clouds, hall, logo, mist, opening, SPARKS, wonWords } from '../../bonus/dragons/place';
import { dragonLights, goldStone, plainStone } from '../../bonus/dragons/stone';
import { BONUS_SOUNDS_7004 } from '../../bonus/sounds-7004';
import { closeButton } from '../../interface/battle-hud';
import { clipOf } from '../clip';
import { DIGITS, tinted } from '../fonts';
import type { PackPart } from '../part';
import { font, sheet, skeleton } from '../piece';
import { soundSet } from '../sounds';
import { movieRow } from '../tables';

/**
 * Kept in a constant because it is used twice: its `pieces` go into the part and its `rows` into
 * the table `Sound`.
 */
const sounds = soundSet(BONUS_SOUNDS_7004);

/**
 * The opening has a movie to itself, with a single clip that row 801 enlarges to 1.5.
 */
const OPENING = 'Bonus_Opening_mc';
const SPARK = 'Bonus_Spark_mc';

/** The stone pick: ten stones, five dragons, and what they bring. */
export const BONUS_7004: PackPart = {
  pieces: [
    skeleton('Bonus_Symbol_103', () => [dragons(), plainStone(), goldStone(), creditWin()]),
    skeleton('Bonus_Symbol_103_XerUP', () => [dragonLights()]),
    sheet('dragon-hall', { Bonus_Symbol_103_BG_png: hall, Bonus_Symbol_103_Cloud_png: clouds }, { whole: true }),
    sheet('pearls', {
      Bonus_Symbol_103_Logo_cn_png: logo,
      Bonus_Symbol_103_Win_MSG_cn_png: wonWords,
      UI_PromoteBoard_Close_BTN_png: closeButton,
    }),
    font('Bonus_Symbol_103_DragonSet_FNT', { ...DIGITS.gold, size: 44 }),
    font('Bonus_Symbol_103_CreditWin_FNT', tinted(['#fffbe0', '#ffe27a', '#f5a623'], '#16307a', 76)),
    ...sounds.pieces,
  ],
  movies: {
    // The client counts on its length: the stones come when it ends.
    [OPENING]: () => [clipOf('Opening', opening(57), { room: [440, 270], hold: 2 })],
    // A clip renamed here must be renamed in its row below too. Most rows leave the scale alone,
    // but `Credits` is enlarged to 1.4 and `Times` to 1.5, so their size on screen is set in two
    // places. A `room` is either one number or a pair for width and height; `Mist` and `Credits`
    // use the pair.
    [SPARK]: () => [
      clipOf('Mist', mist(), { room: [480, 270], hold: 4, shift: [240, 0] }),
      clipOf('Click', SPARKS.click(), { room: 210, hold: 2 }),
      clipOf('GreatClick', SPARKS.greatClick(), { room: 280, hold: 2 }),
      clipOf('Caught', SPARKS.caught(), { room: 150, hold: 2 }),
      clipOf('Crest', SPARKS.crest(), { room: 240, hold: 2 }),
      clipOf('Aura', SPARKS.aura(), { room: 260, hold: 2 }),
      clipOf('Leaving', SPARKS.leaving(), { room: 320, hold: 2 }),
      clipOf('Credits', SPARKS.credits(), { room: [620, 380], hold: 2 }),
      clipOf('Times', SPARKS.times(), { room: 420, hold: 2 }),
    ],
  },
  tables: {
    Sound: sounds.rows,
    MovieClipData: [
      movieRow(801, '龙珠开场', OPENING, 'Opening', { scaleX: 1.5, scaleY: 1.5 }),
      movieRow(802, '云雾', SPARK, 'Mist'),
      movieRow(803, '开石', SPARK, 'Click'),
      movieRow(804, '开大石', SPARK, 'GreatClick'),
      movieRow(806, '得分', SPARK, 'Credits', { scaleX: 1.4, scaleY: 1.4 }),
      movieRow(807, '倍数', SPARK, 'Times', { scaleX: 1.5, scaleY: 1.5 }),
      movieRow(808, '龙光', SPARK, 'Aura'),
      movieRow(809, '龙去', SPARK, 'Leaving'),
      movieRow(810, '接珠', SPARK, 'Caught'),
      movieRow(811, '加倍', SPARK, 'Crest'),
    ],
  },
};
