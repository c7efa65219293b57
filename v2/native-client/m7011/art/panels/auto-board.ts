/*
 * Supplies the board on which the player sets up automatic fire, either read from the game's
 * prefab or built plainly out of filled boxes and labels. Both ways give nodes under the same
 * button paths, so whoever uses the board need not know which one it got. `BUTTONS` ties them
 * together: the plain board is built from it, and the game's board is checked against it.
 */
import { MIRROR7011_ASSETS } from '../../../../src/mirror7011/art/asset';
import { MIRROR7011_AUTO_COUNTS, MIRROR7011_AUTO_GROUPS } from '../../../../src/mirror7011/auto-fire';
import { fail } from '../../../../src/primitives';
import { nodeAt, readM7011Ui, type M7011UiArt, type PlainPlace } from '../boards/ui-art';
import type { M7011BitmapFont, M7011Sprite } from '../package/letters';
import type { M7011Loader } from '../package/M7011Loader';

/** Where the player says what automatic fire does. Its parts have the paths of the game's own board. */
export interface M7011AutoBoard {
  readonly art: M7011UiArt;
  /** The sign of shots without end. */
  readonly infinity: M7011Sprite;
}

const COLORS = { panel: '#1a3150', button: '#2a5378', chosen: '#3d7db3' };

const LAYOUT = 'SimpleMode/Group/Layout';
const COUNTS = 'SimpleMode/Count/ToggleGroup';

/**
 * Spreads the options around x = 0, 162 apart: three stand at -162, 0 and 162, four at -243, -81,
 * 81 and 243. The names count from 1.
 */
const row = (path: string, options: readonly unknown[], y: number) =>
  options.map((_, i) => ({ path: `${path}/Toggle-${i + 1}`, x: (i - (options.length - 1) / 2) * 162, y }));

/** Without these nobody can start, or get away. */
const BUTTONS = [
  ...row(LAYOUT, MIRROR7011_AUTO_GROUPS, 84),
  ...row(COUNTS, MIRROR7011_AUTO_COUNTS, -46),
  { path: 'SimpleMode/CancelButton', x: -120, y: -150 },
  { path: 'SimpleMode/ConfirmButton', x: 120, y: -150 },
];

/** A board without pictures. */
export function plainAutoBoard(letters: M7011BitmapFont): M7011AutoBoard {
  const title = (path: string, y: number, size: number): PlainPlace => ({
    path,
    y,
    width: 400,
    height: 44,
    labelSize: size,
  });
  // Each path comes after its parent's. Every button, cancel and confirm included, gets a
  // Checkmark that starts hidden.
  const nodes: PlainPlace[] = [
    { path: '' },
    { path: 'SimpleMode', width: 700, height: 430, fill: COLORS.panel },
    { path: 'SimpleMode/Group' },
    title('SimpleMode/Group/LabelTitle', 180, 34),
    title('SimpleMode/Group/LabelContent', 136, 22),
    { path: LAYOUT },
    { path: 'SimpleMode/Count' },
    title('SimpleMode/Count/TitleLabel', 8, 22),
    { path: COUNTS },
    ...BUTTONS.flatMap((place): PlainPlace[] => [
      { ...place, width: 150, height: 60, fill: COLORS.button },
      { path: `${place.path}/Checkmark`, width: 150, height: 60, fill: COLORS.chosen, visible: false },
      { path: `${place.path}/Label`, width: 134, height: 40, labelSize: 26 },
    ]),
  ];
  return { art: { nodes: nodes.map(nodeAt), sprites: new Map(), skeletons: new Map() }, infinity: endless(letters) };
}

/** An eight that lies on its side. */
function endless(letters: M7011BitmapFont): M7011Sprite {
  // The sign is made from the font's own 8, so a font without a picture for it cannot serve here.
  const { atlas, width, height, uv } = letters.glyphs.get('8')?.sprite ?? fail('M7011_ART_FONT_GLYPH');
  // Moves the last corner's pair of texture coordinates to the front, which turns the picture by a
  // quarter. Width and height change places to match: an 8 of 10 by 30 becomes 30 by 10.
  const lying = [...uv.slice(6), ...uv.slice(0, 6)];
  const [across, down] = [height, width];
  return {
    atlas,
    width: across,
    height: down,
    uv: lying,
    offsetX: 0,
    offsetY: 0,
    originalWidth: across,
    originalHeight: down,
  };
}

/** The game's own board. */
export async function readAutoBoard(loader: M7011Loader): Promise<M7011AutoBoard> {
  const { autoMenu, infinity } = MIRROR7011_ASSETS;
  const [prefab, sign] = await Promise.all([loader.prefab(autoMenu), loader.spriteAt(infinity)]);
  const art = await readM7011Ui(loader, prefab);
  const paths = new Set(art.nodes.map(({ path }) => path));
  // A board that lacks a button is refused while loading, with the first missing path in the
  // error; further nodes do no harm.
  const missing = BUTTONS.find(({ path }) => !paths.has(path));
  return missing ? fail(`M7011_AUTO_MENU_NODE:${missing.path}`) : { art, infinity: sign };
}
