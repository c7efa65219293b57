/*
 * Draws the pictures of the automatic fishing window and lays out its prefab, for games 5001, 5004
 * and 5009. autoFish picks the art names and panel sizes of the game, turns them into rows, and
 * ends with the tree from panelTree, whose sprites refer to those pictures by path. Game 5004
 * differs throughout: its button pictures carry their captions in two states, and its panel has
 * neither strip nor arrows. Fish portraits are handed on as functions, so nothing is drawn until a
 * row's picture is asked for.
 */
import { marlFish } from '../../../v2/src/mirror-marl/fish';
import {
  AUTO_FISH_ART,
  AUTO_FISH_BUTTONS,
  AUTO_FISH_PREFAB,
  AUTO_FISH_ROOT,
  AUTO_FISH_WORDS,
  CHECKED_5004,
  CHOSEN_PLATE_5004,
  MULTIPLE_DIGITS_5004,
  RESULTS_TITLE,
  SELECT_TITLE,
  UNCHECKED_5004,
  type AutoFishGame,
} from '../../../v2/src/mirror-marl/art/auto-fish';
import { board, plate } from '../../hosted/art/boards';
import { arrowTab, closeButton } from '../../hosted/art/buttons';
import { goldAmounts } from '../../hosted/art/digits';
import { tick } from '../../hosted/art/marks';
import {
  button,
  caption,
  CAPTIONS,
  inset,
  panel,
  picture,
  roundBox,
  visibleBox,
  type Box,
  type Canvas,
  type Pen,
} from '../../kit';
import { atlas, digits, frame, pictureAtlas, pictures, type Drawn, type Row, inSheet } from '../build/rows';
import { node, prefab, sprite, type Branch } from '../build/tree';
import type { MarlLook } from '../look';
import { fishDrawer } from './fish';
import { numerals } from './prizes';

/**
 * Serves as the sheet's name and as the start of the picture paths, both in the rows and in
 * panelTree, so a sprite finds its picture only while both use it.
 */
const FOLDER = 'auto';

/**
 * Heights count upwards from the panel's middle. Whether there is a strip also decides the
 * structure: it brings the tray, the second list and its arrows.
 */
interface Panel {
  readonly size: readonly [w: number, h: number];
  /** Room for a fish, where its cell shows it unchanged. */
  readonly icon: readonly [w: number, h: number];
  /** The grid of fish: its middle, or in 5001 the middle of its upper edge. */
  readonly grid: readonly [y: number, w: number, h: number];
  /** The strip below it, of fish that aren't chosen. */
  readonly strip?: readonly [y: number, w: number, h: number];
  /**
   * Lies over the same part of the board as the grid; in 5004 the numbers are identical.
   */
  readonly results: readonly [y: number, w: number, h: number];
}

const PANELS: Readonly<Record<AutoFishGame, Panel>> = {
  5001: {
    size: [1230, 800],
    icon: [170, 84],
    grid: [250, 1130, 254],
    strip: [-126, 1060, 118],
    results: [0, 1130, 470],
  },
  5004: { size: [1120, 700], icon: [140, 72], grid: [4, 1000, 470], results: [4, 1000, 470] },
  5009: {
    size: [1230, 850],
    icon: [220, 104],
    grid: [128, 1130, 312],
    strip: [-148, 1060, 152],
    results: [16, 1130, 490],
  },
};

/**
 * Keyed by node name. A button of AUTO_FISH_BUTTONS that has no entry here still compiles, because
 * the lookup asserts a value.
 */
const CAPTION: Readonly<Record<string, string>> = {
  lastSelectBtn: '上次选择',
  allSelect: '全部选择',
  reSelect: '清空选择',
  startFish: '开始捕鱼',
  changeConfigBtn: '重新选择',
  cancelAutoBtn: '停止自动',
};

/**
 * Picture and letters are both doubled, which keeps their proportion: a height of 60 gives letters
 * of 46.8, drawn as 93.6 in a picture 120 high.
 */
const word = (text: string, w: number, h: number, size = h * 0.78): Drawn => [
  w * 2,
  h * 2,
  (pen, box) => caption(pen, text, box.w / 2, box.h / 2, { size: size * 2, ...CAPTIONS.white, maxWidth: box.w - 8 }),
];

const BUTTON = { w: 216, h: 66 } as const;
/**
 * Sizes both the word's picture, before doubling, and its node in panelTree; the two have to agree
 * or the letters are stretched.
 */
const WORD = [172, 40] as const;

/** Fish as large as a cell lets them be. */
export const fitted =
  (draw: () => Canvas, [w, h]: readonly [number, number]): Drawn =>
  () => {
    const fish = draw();
    // Only the visible part is measured, so a transparent margin doesn't make the fish smaller.
    const seen = visibleBox(fish)!;
    // The tighter side decides, and small fish are enlarged too. A fish of 200 by 120 in a cell of
    // 170 by 84 gets min(0.85, 0.7), becomes 140 by 84, and has 15 free at either side.
    const scale = Math.min(w / seen.w, h / seen.h);
    const size = { w: seen.w * scale, h: seen.h * scale };
    return picture(w, h, (pen) =>
      pen.drawImage(fish, seen.x, seen.y, seen.w, seen.h, (w - size.w) / 2, (h - size.h) / 2, size.w, size.h),
    );
  };

const portraitRows = (look: MarlLook, size: readonly [number, number], sheet: string, most = 25) =>
  marlFish(look.sourceId)
    .filter(({ id }) => id <= most)
    .map((kind) => {
      const draw = fishDrawer(kind, look, 1);
      // One still moment, a fifth into the stroke. These look right in 5009 as well, because only
      // the swimming clips are mirrored there.
      const portrait = fitted(() => draw(0.2), size);
      // The fish's id goes along as the symbol, under which autoFish lists the picture in the icon
      // atlas.
      return { symbol: kind.id, ...inSheet(sheet)(`${sheet}/${kind.id}`, portrait) };
    });

export function autoFish(look: MarlLook): Row[] {
  // The cast checks nothing: a look of another game would find neither art nor layout below.
  const game = look.sourceId as AutoFishGame;
  const { style } = look;
  const art = AUTO_FISH_ART[game];
  const layout = PANELS[game];
  const icons = portraitRows(look, layout.icon, `${FOLDER}/fish`);
  const isPlain = game === 5004;

  const words: Record<string, Drawn> = {
    [art.title]: word('自动捕鱼', 300, 60),
    [SELECT_TITLE]: word('请选择要捕捉的鱼', 330, 34),
    [RESULTS_TITLE]: word('自动捕鱼的收获', 330, 34),
  };
  for (const { node: name, words: names } of AUTO_FISH_BUTTONS) {
    const text = CAPTION[name]!;
    // The word is a picture of its own here, laid over a shared blank button by panelTree.
    if (!isPlain) words[names[game]] = word(text, ...WORD, 30);
    // The list is empty for the other games, so this loop runs for 5004 alone and makes two
    // pictures for each button.
    for (const state of isPlain ? (['up', 'down'] as const) : []) {
      words[names[game] + (state === 'down' ? '_press' : '')] = [
        BUTTON.w * 1.5,
        BUTTON.h * 1.5,
        (pen, box) => {
          button(pen, inset(box, 2), { skin: style.panel, state });
          // The picture is 1.5 times the button's size, so 44 comes to about 29 on the node, close
          // to the 30 of the other games' words.
          caption(pen, text, box.w / 2, box.h / 2, { size: 44, ...CAPTIONS.white });
        },
      ];
    }
  }
  // In the games other than 5004 this is a small tile with borders of 24. The rounded corners end
  // 17 from the edge, inside those borders, and so keep their shape when the tile is stretched.
  const cell: Drawn = [
    isPlain ? 240 : 90,
    isPlain ? 110 : 90,
    (pen, box) => panel(pen, inset(box, 1), { skin: style.deep, radius: 16, rim: 3, clear: 0.1 }),
  ];
  return [
    ...icons,
    atlas(art.icons, Object.fromEntries(icons.map(({ symbol, path }) => [symbol, path]))),
    ...pictureAtlas(AUTO_FISH_WORDS, words),
    { ...frame(art.plate, cell, isPlain ? undefined : [24, 24, 24, 24]), sheet: FOLDER },
    { ...frame(`${FOLDER}/board`, [120, 120, board(style, 30)], [48, 48, 48, 48]), sheet: FOLDER },
    ...(layout.strip ? [{ ...frame(`${FOLDER}/tray`, [90, 90, tray], [30, 30, 30, 30]), sheet: FOLDER }] : []),
    ...pictures(FOLDER, {
      close: [110, 110, closeButton()],
      button: [BUTTON.w * 1.5, BUTTON.h * 1.5, (pen, box) => button(pen, inset(box, 2), { skin: style.panel })],
      title: [560, 110, plate({ ...style, deep: style.panel })],
      arrow: [70, 120, arrowTab(style, { isRound: true })],
    }),
    ...(isPlain ? marks() : []),
    prefab(AUTO_FISH_PREFAB, panelTree(game, layout)),
  ];
}

/** Takes the chosen fish, and shows that there is room for them. */
function tray(pen: Pen, box: Box): void {
  roundBox(pen, inset(box, 2), 22);
  pen.fillStyle = '#00000048';
  pen.fill();
  // Filling keeps the path, so the line follows the same edge. The inset of 2 holds the line's
  // outer half, 1.5 wide.
  pen.lineWidth = 3;
  pen.strokeStyle = '#ffffff30';
  pen.stroke();
}

/** Game 5004 ticks off what is chosen. */
const marks = (): Row[] => [
  ...(
    [
      [
        CHOSEN_PLATE_5004,
        [
          240,
          110,
          (pen, box) => {
            // The inset is half the line's width, so the frame reaches the picture's edge without
            // being cut.
            roundBox(pen, inset(box, 3), 15);
            pen.lineWidth = 6;
            pen.strokeStyle = '#ffe86a';
            pen.stroke();
          },
        ],
      ],
      [
        UNCHECKED_5004,
        [
          40,
          40,
          (pen, box) => {
            roundBox(pen, inset(box, 5), 8);
            pen.lineWidth = 4;
            pen.strokeStyle = '#d8c8ff';
            pen.stroke();
          },
        ],
      ],
      [CHECKED_5004, [46, 46, tick]],
    ] as readonly (readonly [string, Drawn])[]
  ).map(([path, drawn]) => inSheet(FOLDER)(path, drawn)),
  ...digits(MULTIPLE_DIGITS_5004, numerals(goldAmounts(40))),
];

const view = (y: number, w: number, h: number): Branch => node('view', { at: [0, y], size: [w, h] }, [node('content')]);
/**
 * Starts 10 in from the left edge of the list it belongs to: -555 for a width of 1130.
 */
const tips = (y: number, w: number): Branch => node('tips', { at: [-w / 2 + 10, y], size: [330, 34] }, sprite());

function panelTree(game: AutoFishGame, { size: [w, h], grid, strip, results }: Panel): Branch {
  const { hangs } = AUTO_FISH_ART[game];
  // Brings both ways of giving the grid to its upper edge: 250 stays 250 in 5001, while 5009 gets
  // 128 + 156 = 284. The tips stand 26 above it, and the tray finds its middle by going half a
  // grid height down again, to 123 and 128.
  const top = hangs ? grid[0] : grid[0] + grid[2] / 2;
  const fishView = node('fishView', [tips(top + 26, grid[1]), view(...grid)]);
  const title = (y: number) => node('title', { at: [0, y], size: [300, 60] }, sprite());
  const buttons = (group: string): Branch => {
    // Filtering comes before counting, so each group is centred by its own number of buttons: two
    // stand at -128 and 128, three at -256, 0 and 256. Both groups share one middle and overlap if
    // shown together.
    const own = AUTO_FISH_BUTTONS.filter((each) => each.group === group);
    return node(
      group,
      own.map(({ node: name, wordNode }, i) =>
        node(
          name,
          { at: [(i - (own.length - 1) / 2) * (BUTTON.w + 40), 0], size: [BUTTON.w, BUTTON.h] },
          ...(game === 5004 ? [] : [sprite(`${FOLDER}/button`)]),
          game === 5004 ? [] : [node(wordNode, { size: WORD }, sprite())],
        ),
      ),
    );
  };
  // One picture serves both ends, flipped for the left. For a strip of 1060 they stand at -560 and
  // 560, outside the view.
  const arrows = (length: number) =>
    node('arrows', [
      node('left', { at: [-length / 2 - 30, 0], size: [40, 68], scale: [-1, 1] }, sprite(`${FOLDER}/arrow`)),
      node('right', { at: [length / 2 + 30, 0], size: [40, 68] }, sprite(`${FOLDER}/arrow`)),
    ]);
  // Places are those of the nodes' middles: the close button, 74 wide and 26 in from the corner,
  // juts out 11 beyond both edges.
  return node(AUTO_FISH_ROOT, { size: [w, h] }, [
    node('bg', { size: [w, h] }, sprite(`${FOLDER}/board`, { sliced: true }), [
      ...(strip
        ? [
            node('fishList', [
              node(
                'tray',
                { at: [0, top - grid[2] / 2], size: [grid[1] + 24, grid[2] + 16] },
                sprite(`${FOLDER}/tray`, { sliced: true }),
              ),
              fishView,
              node('fishView2', { at: [0, strip[0]] }, [view(0, strip[1], strip[2]), arrows(strip[1])]),
            ]),
            node('tishi_di', { at: [0, h / 2 - 44], size: [420, 82] }, sprite(`${FOLDER}/title`), [title(0)]),
          ]
        : [fishView, title(h / 2 - 48)]),
      node('huntedView', [tips(results[0] + results[2] / 2 + 26, results[1]), view(...results)]),
      node('buttonPanel', { at: [0, -h / 2 + 62] }, [buttons('selectButton'), buttons('resetButton')]),
      node('closeBtn', { at: [w / 2 - 26, h / 2 - 26], size: [74, 74] }, sprite(`${FOLDER}/close`)),
    ]),
  ]);
}
