import { packSheet, type Canvas, type Output, type Samples } from '../kit';
import { exportSkeleton } from '../rig/dragonbones';
import { recordMovie, type Recording } from '../rig/movie';
import type { Rig } from '../rig/rig';
import { bitmapFont, type FontStyle } from './font';

/** One row of a pack's manifest: the files that it adds and the names under which the client finds them. */
export interface Piece {
  readonly name: string;
  /** Resource name to file, below the pack's folder. */
  readonly resources: Readonly<Record<string, string>>;
  readonly sheet?: { readonly keys: readonly string[]; readonly json: string; readonly png: string };
  readonly draw: (files: Output) => void;
}

const BATTLE = 'assets/battle';

/** Armatures that share one skeleton file and its textures. */
export function skeleton(name: string, rigs: () => readonly Rig[], folder = BATTLE): Piece {
  const at = `${folder}/${name}`;
  const image = `${at}_tex.webp` as const;
  return {
    name,
    resources: {
      [`${name}_ske_json`]: `${at}_ske.json`,
      [`${name}_tex_json`]: `${at}_tex.json`,
      [`${name}_tex_png`]: image,
    },
    draw: (files) => {
      const { skeleton: data, atlas } = exportSkeleton(name, rigs());
      files.json(`${at}_ske.json`, data);
      files.json(`${at}_tex.json`, atlas.json);
      files.image(image, atlas.image);
    },
  };
}

/** Clips recorded frame by frame. */
export function movie(name: string, recordings: () => readonly Recording[]): Piece {
  const at = `${BATTLE}/${name}` as const;
  return {
    name,
    resources: { [`${name}_json`]: `${at}.json`, [`${name}_png`]: `${at}.webp` },
    draw: (files) => {
      const { movie: data, image } = recordMovie(recordings());
      files.json(`${at}.json`, data);
      files.image(`${at}.webp`, image);
    },
  };
}

export interface SheetOptions {
  /** Keeps the whole picture, for readers that know its full size. */
  readonly whole?: boolean;
  /** Left out of the resources: loaded only by those who ask for it. */
  readonly apart?: boolean;
  readonly folder?: string;
}

/** Single images, found by their own names. */
export function sheet(
  name: string,
  pictures: Readonly<Record<string, () => Canvas>>,
  options: SheetOptions = {},
): Piece {
  const { whole = false, apart = false, folder = BATTLE } = options;
  const json = `${folder}/${name}.json`;
  const png = `${folder}/${name}.webp` as const;
  return {
    name,
    resources: apart ? {} : { [`${name}_json`]: json, [`${name}_png`]: png },
    sheet: { keys: Object.keys(pictures), json, png },
    draw: (files) => {
      const drawn = Object.fromEntries(Object.entries(pictures).map(([key, draw]) => [key, draw()]));
      const { image, frames } = packSheet(drawn, { trim: !whole });
      files.json(json, { frames });
      files.image(png, image);
    },
  };
}

export function font(name: string, style: FontStyle, folder = BATTLE): Piece {
  const at = `${folder}/${name}` as const;
  return {
    name,
    resources: { [`${name}_fnt`]: `${at}.fnt`, [`${name}_png`]: `${at}.webp` },
    draw: (files) => {
      const { frames, image } = bitmapFont(style);
      files.json(`${at}.fnt`, { frames });
      files.image(`${at}.webp`, image);
    },
  };
}

/** A burst of one texture. Sizes and speeds are the game's own units. */
export interface Particles {
  readonly maxParticles: number;
  readonly lifespan: number;
  readonly speed: number;
  readonly radialAcceleration: number;
  readonly startSize: number;
  readonly startSizeVariance: number;
  readonly endSize: number;
  readonly endSizeVariance: number;
  readonly emitAngle: number;
  readonly emitAngleVariance: number;
  /** Whatever else the file's readers know: places, colours, turns, gravity. */
  readonly [more: string]: unknown;
}

export function particles(name: string, values: Particles, texture: () => Canvas): Piece {
  const at = `${BATTLE}/${name}` as const;
  return {
    name,
    resources: { [`${name}_json`]: `${at}.json`, [`${name}_png`]: `${at}.png` },
    draw: (files) => {
      files.json(`${at}.json`, { ...values, texture: `${name}.png` });
      files.image(`${at}.png`, texture());
    },
  };
}

export function sound(name: string, samples: () => Samples): Piece {
  const file = `assets/sound/${name}.mp3` as const;
  return { name, resources: { [`${name}_mp3`]: file }, draw: (files) => files.sound(file, samples()) };
}
