import { picture, type Canvas, type Samples } from '../../kit';
import type { Rig } from '../../rig/rig';
import { drawLetters, type LetterStyle } from '../../hosted/bundle/fonts';
import type { Drawn, PictureRow } from '../../hosted/bundle/rows';

export { backdrop, frame, moments, movie, pictures, series } from '../../hosted/bundle/rows';
export type { Drawn, PictureRow };

/**
 * One asset. Its key is the id by which clients know it, or any name of ours; rows name each other by key, in any order.
 * A picture's key is its path, whose last word is the name by which scripts find it.
 */
export type Row = PictureRow | RecordRow | TextureRow | SoundRow | SkeletonRow | ArmatureRow;

/** Names another asset in a record. */
export type Link = (key: string) => { readonly __uuid__: string };

export interface RecordRow {
  readonly key: string;
  readonly type: string;
  /** The path by which clients find it, where they don't know its id. */
  readonly path?: string;
  readonly record: (link: Link) => unknown;
  /** A file that belongs to it. */
  readonly file?: { readonly extension: string; readonly text: string };
}

/** An image of its own, which no frame is cut out of. */
export interface TextureRow {
  readonly key: string;
  readonly path?: string;
  readonly texture: () => Canvas;
}

export interface SoundRow {
  readonly key: string;
  readonly play: () => Samples;
}

export interface SkeletonRow {
  readonly key: string;
  readonly skeleton: () => Rig;
}

/** A skeleton and its atlas, as cards of the tier screen have them: their keys end in " bones" and " atlas". */
export interface ArmatureRow {
  readonly key: string;
  readonly armature: () => Rig;
}

export const skeleton = (key: string, figure: () => Rig): SkeletonRow => ({ key, skeleton: figure });
export const armature = (key: string, figure: () => Rig): ArmatureRow => ({ key, armature: figure });

const drawing =
  (drawn: Drawn): (() => Canvas) =>
  () => {
    if (typeof drawn === 'function') return drawn();
    const [w, h, paint] = drawn;
    return picture(w, h, (pen) => paint(pen, { x: 0, y: 0, w, h }));
  };

export const texture = (key: string, drawn: Drawn, path?: string): TextureRow => ({
  key,
  path,
  texture: drawing(drawn),
});

/** Pictures of one sheet whose keys are ids: `const own = inSheet('wheels')`, `own(id, drawn)`. */
export const inSheet =
  (sheet: string) =>
  (path: string, drawn: Drawn): PictureRow => ({ path, sheet, draw: drawing(drawn) });

/** `sound('fire', shot)` */
export const sound = (name: string, play: () => Samples): SoundRow => ({
  key: `Sound/HuntSounds/${name}.mp3`,
  play,
});

/** A table of the game. */
export const table = (path: string, json: unknown): RecordRow => ({
  key: path,
  path,
  type: 'cc.JsonAsset',
  record: () => ({ __type__: 'cc.JsonAsset', _name: nameOf(path), json }),
});

export const nameOf = (key: string): string => key.slice(key.lastIndexOf('/') + 1).replace(/\.\w+$/, '');

/** Pictures under names of their own. It is known by its id or by its path. */
export const atlas = (key: string, frames: Readonly<Record<string, string>>): RecordRow => ({
  key,
  path: key.endsWith('.plist') ? key : undefined,
  type: 'cc.SpriteAtlas',
  record: (link) => ({
    __type__: 'cc.SpriteAtlas',
    _name: nameOf(key),
    _spriteFrames: Object.fromEntries(Object.entries(frames).map(([name, frame]) => [name, link(frame)])),
  }),
});

/** The same with its pictures, which share one image. */
export function pictureAtlas(key: string, drawings: Readonly<Record<string, Drawn>>): Row[] {
  const sheet = key.replace(/\.plist$/, '');
  const path = (name: string) => `${sheet}/${name}`;
  return [
    ...Object.entries(drawings).map(([name, drawn]) => inSheet(sheet)(path(name), drawn)),
    atlas(key, Object.fromEntries(Object.keys(drawings).map((name) => [name, path(name)]))),
  ];
}

/** Digits that numbers are written in. */
export function digits(key: string, style: LetterStyle, sheet = 'digits'): Row[] {
  let drawn: ReturnType<typeof drawLetters> | undefined;
  const letters = () => (drawn ??= drawLetters(style));
  const strip = `${key} letters`;
  return [
    { path: strip, sheet, draw: () => letters().image },
    {
      key,
      type: 'cc.LabelAtlas',
      record: (link) => {
        const { glyphs, lineHeight } = letters();
        const fontDefDictionary = Object.fromEntries(
          Object.entries(glyphs).map(([character, glyph]) => [character.charCodeAt(0), glyph]),
        );
        const _fntConfig = { fontSize: style.size, commonHeight: lineHeight, fontDefDictionary };
        return { __type__: 'cc.LabelAtlas', _name: key, spriteFrame: link(strip), _fntConfig };
      },
    },
  ];
}

/** Numbers of a particle system in a file of their own, with the picture that it sprays. */
export const particleFile = (
  key: string,
  image: string,
  numbers: Readonly<Record<string, number>>,
  path?: string,
): RecordRow => ({
  key,
  path,
  type: 'cc.ParticleAsset',
  record: (link) => ({ __type__: 'cc.ParticleAsset', _name: nameOf(key), _native: '.plist', texture: link(image) }),
  file: { extension: 'plist', text: propertyList(numbers) },
});

const propertyList = (numbers: Readonly<Record<string, number>>): string =>
  [
    '<?xml version="1.0" encoding="UTF-8"?>',
    '<plist version="1.0"><dict>',
    ...Object.entries(numbers).map(([name, value]) => `<key>${name}</key><real>${value}</real>`),
    '</dict></plist>',
  ].join('\n');
