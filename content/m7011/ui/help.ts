/*
 * Builds the help window: the pictures it needs and a prefab with tabs, pages and buttons. Lists
 * of swimmers, feature numbers and control texts are cut into pages while the module loads, and
 * `PAGES` joins them to the tabs by position. Labels are filled with the Chinese text and also
 * carry its number, by which readers put in the text of their language. Pictures are found by
 * name, so a frame named in the tree needs a row in `HELP`.
 */
import {
  MIRROR7011_ASSETS,
  MIRROR7011_CONTROL_TEXTS,
  MIRROR7011_FEATURE_PAGES,
  MIRROR7011_HELP_MARK,
  MIRROR7011_HELP_TABS,
  MIRROR7011_SCRIPTS,
  OMBREL,
} from '../../../v2/src/mirror7011/art';
import { AssetObject, component } from '../../../v2/src/packages/write';
import { ICONS } from '../../interface/icons';
import { prefab, type Row, type Size } from '../../hosted/bundle/rows';
import { node, part, type Branch, type Part } from '../../hosted/bundle/tree';
import { button, inset, panel, roundBox, SKINS, type Canvas } from '../../kit';
import { DEEP, STYLE } from '../look';
import { CAST } from '../models/cast';
import { portrait } from '../models/fish';
import { ombrelLikeness } from '../models/ombrel';
import { treasureLikeness } from '../models/treasures';
import { FEATURE_SIGNS, SIGN } from './feature-signs';
import { HELP_WORDS, SWIMMERS } from './help-words';
import { COARSE, drawn, image, line } from './parts';

const HOME = 'battle/2d/texture/help/spriteFrame';
/**
 * Rows that draw a picture and nodes that show it both build the path here, so the same short name
 * always leads to the same frame.
 */
const frameOf = (name: string) => `${HOME}/${name}/spriteFrame`;
const BOOK: Size = [1180, 580];
/**
 * The mask's window and the size of a page. Pages stand one such width apart, so exactly one fills
 * the window at rest.
 */
const VIEW: Size = [1080, 360];
const TAB: Size = [232, 58];
const FISH: Size = [150, 92];
const ARROW: Size = [70, 70];

/** A text that readers put in by its number. */
const numbered = (key: number, size: number, tint = '#ffffff'): Part[] => [
  line(HELP_WORDS.get(key)!.cn.replaceAll('\\n', '\n'), size, { tint }),
  part(MIRROR7011_SCRIPTS.helpText, { key }),
];

/** One of several lines. */
const written = (key: number, size: number, { centred = false, tint = '#eef4ff' } = {}): Part[] => {
  // The cast relies on `numbered` giving two parts in this order, first the label and then the
  // mark with its number.
  const [text, mark] = numbered(key, size, tint) as [Part, Part];
  // Lines stand 1.45 times the letter size apart, rounded: 28 gives 41.
  const wrapped = { _lineHeight: Math.round(size * 1.45), _overflow: 2, _enableWrapText: true, _verticalAlign: 1 };
  return [
    (find, children) => {
      // A part is a function that runs when its node is built. This one lets the plain label be
      // made first and then overwrites its fields, so wrapping wins over what `line` has set.
      const made = text(find, children);
      Object.assign(made.fields, wrapped, { _horizontalAlign: centred ? 1 : 0 });
      return made;
    },
    mark,
  ];
};

/** A view of pages that lie side by side. */
const pagesOf = (name: string, pages: readonly (readonly Branch[])[], isShown: boolean): Branch =>
  node(name, { at: [0, -14], size: VIEW, active: isShown }, pageView, [
    node('view', { size: VIEW }, part('cc.Mask', { type: 0 }), [
      node(
        'content',
        { at: [-VIEW[0] / 2, 0], size: [VIEW[0] * pages.length, VIEW[1]], anchor: [0, 0.5] },
        pages.map((page, i) => node(`page_${i + 1}`, { at: [VIEW[0] * (i + 0.5), 0], size: VIEW }, page)),
      ),
    ]),
  ]);

/**
 * Finds the content by position: the first child of the page view's first child. Another node put
 * before "view" or "content" would be scrolled instead. `pagesOf` reads this constant when it
 * runs, so it may stand above, but must not be called before this line.
 */
const pageView: Part = (_find, [view]) =>
  component('cc.PageView', { content: (view!.fields._children as AssetObject[])[0] });

// ── Who swims here ───────────────────────────────────────────────────────────────────────────────────────────────────

const EACH_PAGE = 10;
/**
 * Two rows of five around the middle. The index counts within the page, not among all swimmers: 7
 * gives column 7 % 5 - 2 = 0 and the lower row, so x 0 and y -92.
 */
const fishCell = ({ symbol, name, pays }: (typeof SWIMMERS)[number], i: number): Branch =>
  node(`Fish_${symbol}`, { at: [((i % 5) - 2) * 210, i < 5 ? 88 : -92] }, [
    image('Board', frameOf('Help_Cell'), [196, 164]),
    image('Picture', frameOf(`Help_Fish_${symbol}`), FISH, { at: [0, 26] }),
    node('Name', { at: [0, -36], size: [180, 30] }, ...numbered(name, 21)),
    node('Pays', { at: [0, -62], size: [180, 28] }, ...numbered(pays, 20, '#ffe08a')),
  ]);
/**
 * Rounded up, so a remainder gets a page of its own: 23 swimmers would fill two pages and leave
 * three for the third.
 */
const fishPages = Array.from({ length: Math.ceil(SWIMMERS.length / EACH_PAGE) }, (_, page) =>
  SWIMMERS.slice(page * EACH_PAGE, (page + 1) * EACH_PAGE).map(fishCell),
);

/**
 * One index picks picture, title and words: page 3, counted from 0, shows Help_Special_4 with
 * texts 714 and 754. The number of pages comes from outside, so signs and texts must reach as far;
 * a number without a text throws as soon as the module loads.
 */
const featurePages = Array.from({ length: MIRROR7011_FEATURE_PAGES }, (_, i) => [
  image('Board', frameOf('Help_Page'), [1000, 320]),
  image('Sign', frameOf(`Help_Special_${i + 1}`), [SIGN, SIGN], { at: [-390, 0] }),
  node('Title', { at: [80, 96], size: [700, 60] }, ...written(711 + i, 40, { tint: '#ffe08a' })),
  node('Content', { at: [80, -32], size: [700, 170] }, ...written(751 + i, 28)),
]);

const ROWS = 4;
/**
 * The list names the titles alone, and the explanation has the next number: 811 is explained by
 * 812. Four rows, 84 apart from 126 down to -126, lie evenly around the middle.
 */
const controlPages = Array.from({ length: Math.ceil(MIRROR7011_CONTROL_TEXTS.length / ROWS) }, (_, page) =>
  MIRROR7011_CONTROL_TEXTS.slice(page * ROWS, (page + 1) * ROWS).map((key, i) =>
    node(`Row_${key}`, { at: [0, 126 - i * 84] }, [
      image('Board', frameOf('Help_Row'), [1040, 74]),
      node('Name', { at: [-400, 0], size: [200, 50] }, ...written(key, 28, { tint: '#ffe08a', centred: true })),
      node('Text', { at: [110, 0], size: [760, 64] }, ...written(key + 1, 24)),
    ]),
  ),
);

/**
 * A list with a single page, because `pagesOf` expects a list of pages.
 */
const rulePages = [
  [image('Board', frameOf('Help_Page'), [1000, 320]), node('Text', { size: [900, 270] }, ...written(901, 28))],
];

/**
 * In the order of `MIRROR7011_HELP_TABS`: the tree pairs both by index, so a swap here would show
 * pages under the wrong tab.
 */
const PAGES = [fishPages, featurePages, controlPages, rulePages];

/** Readers take the chosen tab's mark from a fixed place among all pictures: the root names so many first. */
const counted: Part = (find) => {
  // These fill the places from 0 up to one below `MIRROR7011_HELP_MARK`, and the tab's mark lands
  // exactly on that index. The names must belong to pictures drawn below, as `find` looks up each
  // of them.
  const names = Array.from({ length: MIRROR7011_HELP_MARK }, (_, i) => frameOf(`Help_Fish_${i}`));
  return new AssetObject('HelpPictures', {
    pictures: [...names, frameOf('Help_Tab_On')].map((name) => find('cc.SpriteFrame', name)),
  });
};

/**
 * Buttons are plain images here. A scale of -1 across mirrors one, so the same arrow serves for
 * both directions.
 */
const press = (
  name: string,
  frame: string,
  size: Size,
  at: readonly [number, number],
  scale: readonly [number, number] = [1, 1],
) => image(name, frameOf(frame), size, { at, scale });

/**
 * The boss is asked for first, then the cast, whose index is the symbol. A number beyond the cast
 * is taken for a treasure.
 */
const portraitOf = (symbol: number): Canvas => {
  if (symbol === OMBREL) return ombrelLikeness();
  const swimmer = CAST[symbol];
  return swimmer ? portrait(swimmer, 130) : treasureLikeness(symbol);
};

/**
 * Boards and buttons are listed by hand, while signs and swimmers get a row for each entry of
 * their lists, so a new entry brings its picture along.
 */
export const HELP: readonly Row[] = [
  drawn(
    frameOf('Help_Book'),
    BOOK,
    (pen, box) => panel(pen, inset(box, 4), { skin: STYLE.deep, radius: 40, rim: 10 }),
    { detail: COARSE, sheet: 'help/book' },
  ),
  drawn(
    frameOf('Help_Page'),
    [1000, 320],
    (pen, box) =>
      panel(pen, inset(box, 2), { skin: { ...STYLE.panel, frame: '#8a7ad0' }, radius: 26, rim: 3, clear: 0.45 }),
    { detail: 1, sheet: 'help/book' },
  ),
  drawn(
    frameOf('Help_Row'),
    [1040, 74],
    (pen, box) =>
      panel(pen, inset(box, 2), { skin: { ...STYLE.panel, frame: '#8a7ad0' }, radius: 18, rim: 2, clear: 0.45 }),
    { detail: 1, sheet: 'help/book' },
  ),
  drawn(
    frameOf('Help_Cell'),
    [196, 164],
    (pen, box) =>
      panel(pen, inset(box, 2), { skin: { ...STYLE.panel, frame: '#a890e8' }, radius: 18, rim: 2.5, clear: 0.4 }),
    { detail: COARSE, sheet: 'help/parts' },
  ),
  drawn(frameOf('Help_Tab'), TAB, (pen, box) => panel(pen, inset(box, 2), { skin: STYLE.panel, radius: 20, rim: 3 }), {
    detail: COARSE,
    sheet: 'help/parts',
  }),
  drawn(
    frameOf('Help_Tab_On'),
    TAB,
    (pen, box) => {
      // The mark lies over the tab but under its caption. The last two digits of the fill, 38,
      // make it about 22% opaque, so the tab still shows through.
      roundBox(pen, inset(box, 3), 18);
      pen.lineWidth = 5;
      pen.strokeStyle = DEEP.gold;
      pen.stroke();
      pen.fillStyle = '#ffc85a38';
      pen.fill();
    },
    { detail: COARSE, sheet: 'help/parts' },
  ),
  drawn(
    frameOf('Help_Close'),
    ARROW,
    (pen, { w, h }) => {
      button(pen, inset({ x: 0, y: 0, w, h }, 3), { skin: SKINS.red, radius: w / 2 });
      pen.lineWidth = 7;
      pen.strokeStyle = '#ffffff';
      // The two strokes of the cross. In a box of 70, way 1 runs from 24, 24 to 46, 46, and way -1
      // from 24, 46 to 46, 24.
      for (const way of [-1, 1]) {
        pen.beginPath();
        pen.moveTo(w / 2 - 11, h / 2 - 11 * way);
        pen.lineTo(w / 2 + 11, h / 2 + 11 * way);
        pen.stroke();
      }
    },
    { sheet: 'help/parts' },
  ),
  drawn(
    frameOf('Help_Arrow'),
    ARROW,
    (pen, { w, h }) => {
      button(pen, inset({ x: 0, y: 0, w, h }, 3), { skin: SKINS.gold, radius: w / 2 });
      // The icon is drawn around the origin, so the origin goes to the button's middle first.
      pen.translate(w / 2, h / 2);
      pen.scale(0.8, 0.8);
      ICONS.back(pen);
    },
    { sheet: 'help/parts' },
  ),
  ...FEATURE_SIGNS.map((sign, i) =>
    drawn(
      frameOf(`Help_Special_${i + 1}`),
      [SIGN, SIGN],
      (pen) => {
        // Signs paint around their middle, while the picture's box starts at its corner.
        pen.translate(SIGN / 2, SIGN / 2);
        sign(pen);
      },
      { detail: COARSE, sheet: 'help/signs' },
    ),
  ),
  ...SWIMMERS.map(({ symbol }) =>
    drawn(
      frameOf(`Help_Fish_${symbol}`),
      FISH,
      (pen, { w, h }) => {
        const fish = portraitOf(symbol);
        // The tighter side decides, so the fish is shown whole and centred. One of 300 by 130 gets
        // the lesser of 0.5 and 0.71, becomes 150 by 65, and leaves 13.5 free above and below.
        const scale = Math.min(w / fish.width, h / fish.height);
        pen.drawImage(
          fish,
          (w - fish.width * scale) / 2,
          (h - fish.height * scale) / 2,
          fish.width * scale,
          fish.height * scale,
        );
      },
      { detail: COARSE, sheet: 'help/fish' },
    ),
  ),
  prefab(
    MIRROR7011_ASSETS.help.path,
    node('HelpLayer', { size: [1564, 640] }, counted, [
      node('Node', { size: [1564, 640] }, [
        image('Book', frameOf('Help_Book'), BOOK),
        node('TitleSprite', { at: [0, 252], size: [420, 50] }, line('', 34, { tint: '#ffe08a' })),
        ...MIRROR7011_HELP_TABS.map(({ tab, caption }, i) =>
          image(tab, frameOf('Help_Tab'), TAB, { at: [(i - 1.5) * 250, 196] }, [
            image('Checkmark', frameOf('Help_Tab_On'), TAB, { active: i === 0 }),
            node('Text', { size: [200, 44] }, line(caption, 27)),
          ]),
        ),
        node(
          'ViewLayout',
          { size: VIEW },
          MIRROR7011_HELP_TABS.map(({ pages }, i) => pagesOf(pages, PAGES[i]!, i === 0)),
        ),
        press('PreviousButton', 'Help_Arrow', ARROW, [-150, -240]),
        press('NextButton', 'Help_Arrow', ARROW, [150, -240], [-1, 1]),
        node('PageNumberLabel', { at: [0, -240], size: [180, 44] }, line(' ', 28)),
        press('ExitButton', 'Help_Close', ARROW, [548, 248]),
      ]),
    ]),
  ),
];
