/*
 * Builds two prefabs for jackpots, with their pictures: a small plate that shows the bet of a
 * bonus game, and a board that lists who has won. The bet has clips to open and close it, the
 * board has none. Labels start empty, and pictures of words start with the "_cn" one, so the
 * prefabs give only places, sizes and fonts. Both sets of rows go into bundle batch2.
 */
import { clip, prefab, type Row, type Size } from '../../../hosted/bundle/rows';
import { label, motions, node, part, type Branch } from '../../../hosted/bundle/tree';
import { caption, CAPTIONS, inset, panel } from '../../../kit';
import { medal } from '../../../hosted/art/big-win';
import { DEEP, STYLE } from '../../look';
import { amount, COARSE, drawn, image, popped, shrunk, spoken } from '../../ui/parts';
import type { ClientArt } from './client-art';

// ── The bet of a jackpot's bonus game ────────────────────────────────────────────────────────────────────────────────

const BET = 'battle/2d/prefab/Jackpot_UI_Bet';
/**
 * Holds two labels side by side: Name runs from -109 to -19 and Bet from -16 to 104, within the
 * plate's -120 to 120. A longer field would run into its neighbour.
 */
const PLATE: Size = [240, 40];

/**
 * The clips move the child Plate and not the root. Plate starts at a scale of 0.01, so nothing
 * flashes up before the opening clip plays.
 */
const bet: readonly Row[] = [
  drawn('ui/jackpot/bet', PLATE, (pen, box) =>
    panel(pen, inset(box, 2), { skin: { ...STYLE.deep, frame: DEEP.gold }, radius: 18, rim: 3 }),
  ),
  clip(`${BET}/Jackpot_UI_Bet_In`, { duration: 0.35, curves: { Plate: popped(0, 0.35) } }),
  clip(`${BET}/Jackpot_UI_Bet_Out`, { duration: 0.3, curves: { Plate: shrunk(0.3) } }),
  prefab(
    BET,
    node('Jackpot_UI_Bet', motions(`${BET}/Jackpot_UI_Bet_In`, `${BET}/Jackpot_UI_Bet_Out`), [
      image('Plate', 'ui/jackpot/bet', PLATE, { scale: 0.01 }, [
        node('Name', { at: [-64, 0], size: [90, 26] }, label('', { size: 20, tint: '#ffe08a', fits: true })),
        node('Bet', { at: [44, 0], size: [120, 26] }, amount({ font: 'Battle_UI_JPBoard_FNT', size: 20 })),
      ]),
    ]),
  ),
];

// ── Who has won a jackpot ────────────────────────────────────────────────────────────────────────────────────────────

const RANK = 'battle/2d/prefab/JackpotRankBoard';
const HOME = 'ui/jackpot-rank';
/**
 * Stem of the title's pictures; the language is added to its end.
 */
const TITLE = `${HOME}/title_ranks_MSG`;
/** The help's. */
const CLOSE = 'battle/2d/texture/help/spriteFrame/Help_Close/spriteFrame';
const BOARD: Size = [960, 560];
/**
 * Three of these stand 290 apart, at -290, 0 and 290, which leaves gaps of 20 between them.
 */
const TOP: Size = [270, 130];
const ROW: Size = [840, 44];
/**
 * The window of the mask. At 236 high it has room for five rows of 44 with 16 to spare. Its middle
 * is at -112, so it runs from 6 down to -230, and the arrows at 22 and -246 stand 16 beyond its
 * edges.
 */
const LIST: Size = [860, 236];
/**
 * Drawn once, pointing down. The upper arrow is the same picture turned over by a scale of -1.
 */
const ARROW: Size = [36, 26];
/**
 * In order of place: the first entry becomes medal1, which winner(1) shows. There must be one for
 * each winner on the board.
 */
const METALS = ['#ffc23a', '#c8d4e8', '#d88a4a'] as const;

/**
 * One column of a row. Date spans -385 to -255, Uid -220 to 100 and TotalAmount 160 to 380, all
 * inside the row's -420 to 420. Text that is too long is left to `fits`, so the columns need not
 * move.
 */
const text = (name: string, x: number, width: number, tint = '#eef4ff') =>
  node(name, { at: [x, 0], size: [width, 30] }, label('', { size: 24, tint, fits: true }));

/** One of the three who have won most. */
const winner = (place: number): Branch =>
  image(`Ranking_Top${place}`, `${HOME}/top`, TOP, { at: [(place - 2) * 290, 132] }, [
    image('PlayerWin', `${HOME}/own_top`, TOP, { active: false }),
    image('Medal', `${HOME}/medal${place}`, [76, 76], { at: [-88, 2] }),
    node('ID', { at: [40, 24], size: [160, 32] }, label('', { size: 24, fits: true })),
    node('TotalWin', { at: [40, -20], size: [160, 34] }, label('', { size: 28, tint: '#ffd86a', fits: true })),
  ]);

/**
 * The list has one Row, with both backgrounds on it, Other below Self. Content is anchored at its
 * top edge and placed at the top of the mask, 118 above the middle, so extra height grows
 * downwards.
 */
const rank: readonly Row[] = [
  drawn(`${HOME}/board`, BOARD, (pen, box) => panel(pen, inset(box, 4), { skin: STYLE.deep, radius: 40, rim: 10 }), {
    detail: COARSE,
  }),
  ...spoken(TITLE, [500, 60], { cn: '彩金排行榜', en: 'JACKPOT WINNERS' }, { size: 38, outlineWidth: 4 }),
  drawn(`${HOME}/top`, TOP, (pen, box) => panel(pen, inset(box, 2), { skin: STYLE.panel, radius: 22, rim: 3 })),
  drawn(`${HOME}/own_top`, TOP, (pen, box) =>
    panel(pen, inset(box, 2), { skin: { ...STYLE.panel, frame: DEEP.gold }, radius: 22, rim: 6 }),
  ),
  drawn(`${HOME}/row`, ROW, (pen, box) =>
    panel(pen, inset(box, 1), { skin: { ...STYLE.panel, frame: '#8a7ad0' }, radius: 14, rim: 2, clear: 0.5 }),
  ),
  drawn(`${HOME}/own_row`, ROW, (pen, box) =>
    panel(pen, inset(box, 1), { skin: { ...STYLE.panel, frame: DEEP.gold }, radius: 14, rim: 3, clear: 0.2 }),
  ),
  ...METALS.map((metal, i) =>
    drawn(`${HOME}/medal${i + 1}`, [76, 76], (pen, box) => {
      // Whatever the medal's painter does to the pen's position or style is undone before the
      // number is written. The number counts on the box's own coordinates to land in the middle.
      pen.save();
      medal(metal, '#3a1a90')(pen, box);
      pen.restore();
      caption(pen, String(i + 1), box.w / 2, box.h / 2, { size: 34, ...CAPTIONS.gold, outlineWidth: 3 });
    }),
  ),
  drawn(`${HOME}/arrow`, ARROW, (pen, { w, h }) => {
    // A triangle 2 inside the picture's edges, with corners at 2,2 and 34,2 and its tip at 18,24.
    // fill() closes the last side by itself.
    pen.fillStyle = '#ffe08a';
    pen.beginPath();
    pen.moveTo(2, 2);
    pen.lineTo(w - 2, 2);
    pen.lineTo(w / 2, h - 2);
    pen.fill();
  }),
  prefab(
    RANK,
    node('JackpotRankBoard', { size: [1564, 640] }, [
      image('Board', `${HOME}/board`, BOARD, {}, [
        image('title_ranks_MSG', `${TITLE}_cn`, [500, 60], { at: [0, BOARD[1] / 2 - 42] }),
        ...[1, 2, 3].map(winner),
        node('List', { at: [0, -112], size: LIST }, part('cc.Mask', { type: 0 }), [
          node('Content', { at: [0, LIST[1] / 2], size: LIST, anchor: [0.5, 1] }, [
            node('Row', { size: ROW }, part('JackpotRankItem'), [
              image('Other', `${HOME}/row`, ROW),
              image('Self', `${HOME}/own_row`, ROW),
              text('Date', -320, 130),
              text('Uid', -60, 320),
              text('TotalAmount', 270, 220, '#ffd86a'),
            ]),
          ]),
        ]),
        node('Nobody', { at: [0, -112], size: [LIST[0], 40] }, label('', { size: 28, tint: '#c8c0f0', fits: true })),
        image('Top', `${HOME}/arrow`, ARROW, { at: [0, 22], scale: [1, -1] }),
        image('Down', `${HOME}/arrow`, ARROW, { at: [0, -246] }),
        image('Close', CLOSE, [64, 64], { at: [450, 248] }),
      ]),
    ]),
  ),
];

export const bowls: ClientArt = { batch2: [...bet, ...rank] };
