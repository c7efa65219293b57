import { MIRROR7011_ADDING, mirror7011Font, type M7011FontName } from '../../../v2/src/mirror7011/art';
import { color, component, curve, ModelWriter, sprite as spriteOf, type Motion } from '../../../v2/src/packages/write';
import { type AssetRow, type Paint, type PictureRow, type Size } from '../../hosted/bundle/rows';
import { label, node, sprite, type Branch, type Part } from '../../hosted/bundle/tree';
import { caption, CAPTIONS, picture, type CaptionStyle } from '../../kit';
import { elsewhere } from '../build/nodes';
import { PLAIN } from '../models/fish';

/*
 * Boards are laid out in the design's units. Their pictures hold more dots than that, and every node says how large it is.
 */

/** Dots for each unit, for what is small and for what fills the screen. */
export const [FINE, COARSE] = [2, 1.25];

export const drawn = (
  path: string,
  [w, h]: Size,
  paint: Paint,
  { detail = FINE, sheet }: { detail?: number; sheet?: string } = {},
): PictureRow => ({
  path,
  sheet: sheet ?? path.slice(0, path.lastIndexOf('/')),
  draw: () =>
    picture(w * detail, h * detail, (pen) => {
      pen.scale(detail, detail);
      paint(pen, { x: 0, y: 0, w, h });
    }),
});

type Place = NonNullable<Extract<Parameters<typeof node>[1], { at?: unknown }>>;

/** A node with a picture of this size. */
export const image = (
  name: string,
  frame: string,
  size: Size,
  place: Place = {},
  ...content: (Part | readonly Branch[])[]
): Branch => node(name, { size, ...place }, sprite(frame, { stretched: true }), ...content);

export const ADDING = `material${MIRROR7011_ADDING}`;

/** Readers know by its material that a picture adds its light. Each bundle with such pictures has one. */
export const addingMaterial: AssetRow = {
  path: ADDING,
  type: 'cc.Material',
  write: (writer, find) =>
    new ModelWriter(writer).material(ADDING, {
      name: 'blend_Add',
      effect: find('cc.EffectAsset', PLAIN),
      textures: {},
    }),
};

export const light = (name: string, frame: string, size: Size, place: Place = {}): Branch =>
  node(name, { size, ...place }, (find) => {
    const made = spriteOf(find('cc.SpriteFrame', frame), { stretched: true, glow: true });
    made.fields._customMaterial = find('cc.Material', ADDING);
    return made;
  });

export interface Amount {
  readonly font: M7011FontName;
  readonly size: number;
  readonly spacing?: number;
}

/** Letters for an amount that others write in. */
export const amount =
  ({ font, size, spacing = 0 }: Amount): Part =>
  () =>
    component('cc.Label', {
      string: '',
      // Boards of all bundles write with the same letters.
      font: elsewhere(mirror7011Font(font), 'cc.BitmapFont'),
      fontSize: size,
      lineHeight: size,
      spacingX: spacing,
      isSystemFontUsed: false,
      color: color('#ffffff'),
    });

/** A line of plain text, which others may change. */
export const line =
  (text: string, size: number, { tint = '#ffffff', outline = '#0b0530' } = {}): Part =>
  (find, children) =>
    label(text, { size, tint, outline, fits: true })(find, children);

export const words = (
  size: Size,
  text: string,
  style: Partial<CaptionStyle> & { size: number },
): readonly [Size, Paint] => [
  size,
  (pen, box) => caption(pen, text, box.w / 2, box.h / 2, { ...CAPTIONS.gold, maxWidth: box.w - 6, ...style }),
];

/** By language. */
export interface Texts {
  readonly cn: string;
  readonly en: string;
}

/** A picture of words for each language: boards look for the player's by its name's ending. */
export const spoken = (path: string, size: Size, texts: Texts, style: Parameters<typeof words>[2]): PictureRow[] =>
  Object.entries(texts).map(([language, text]) =>
    drawn(`${path}_${language}`, ...words(size, text, style), { detail: COARSE }),
  );

// ── Moves that most boards make ──────────────────────────────────────────────────────────────────────────────────────

export const sized = (steps: Readonly<Record<number, number>>) => [
  curve('scale.x', steps, 'smooth'),
  curve('scale.y', steps, 'smooth'),
];
export const faded = (steps: Readonly<Record<number, number>>) => [curve('opacity', steps)];

/** Comes out of nothing, a little too large at first. */
export const popped = (from = 0, seconds = 0.4) => [
  ...sized({ 0: 0.01, [from]: 0.01, [from + seconds * 0.65]: 1.12, [from + seconds]: 1 }),
  ...faded({ 0: from > 0 ? 0 : 60, [from + 0.001]: 60, [from + seconds * 0.5]: 255 }),
];
export const shrunk = (seconds = 0.4) => [
  ...sized({ 0: 1, [seconds * 0.25]: 1.08, [seconds]: 0.01 }),
  ...faded({ 0: 255, [seconds * 0.5]: 255, [seconds]: 0 }),
];
export const breathing = (seconds: number, by = 0.05) => sized({ 0: 1, [seconds / 2]: 1 + by, [seconds]: 1 });
/** The sound that belongs to a clip. Pages that play sounds by themselves don't hear it. */
export const heard = (sound: number, at = 0.02): Motion['events'] => [{ at, name: 'soundEvent', args: [sound] }];
export const turning = (seconds: number, degrees = -360) => [curve('angle', { 0: 0, [seconds]: degrees })];

// ── Panels at another player's place ─────────────────────────────────────────────────────────────────────────────────

const SMALL = 'Small';

/** Three players have room for theirs beside each other: all that a panel shows hangs on one more node. */
export const lessened = (isSmall: boolean, children: readonly Branch[]): readonly Branch[] =>
  isSmall ? [node(SMALL, { scale: 0.62 }, children)] : children;

/** The curves of such a panel. */
export const lessenedCurves = (isSmall: boolean, curves: NonNullable<Motion['curves']>): typeof curves =>
  isSmall ? Object.fromEntries(Object.entries(curves).map(([path, each]) => [`${SMALL}/${path}`, each])) : curves;
