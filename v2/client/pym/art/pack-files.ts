import { assets, type AssetRequest, type LoadFault, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { crop } from './crops';
import type { PymFrame, PymPackMeta, PymSheet } from './pack-meta';

type Frames = Readonly<Record<string, PymFrame | undefined>>;

export interface PackPicture {
  readonly texture: Texture;
  readonly frame: PymFrame;
}

/** The characters of a bitmap font, and the picture that they lie in. */
export interface PackFontPage {
  readonly frames: Frames;
  readonly page: Texture;
}

/** The files of a package by their names there. Whoever asks says by which code a missing one is known. */
export class PackFiles {
  constructor(
    private readonly meta: PymPackMeta,
    private readonly missing: string,
  ) {}

  url(name: string): string {
    const { resources } = this.meta;
    return Object.hasOwn(resources, name) ? resources[name]! : fail(`${this.missing} ${name}`);
  }

  /** Fonts are JSON, whatever their extension says. */
  fontFiles(name: string): AssetRequest[] {
    return [this.url(`${name}_png`), { url: this.url(`${name}_fnt`), kind: 'json' }];
  }

  /** Nothing while one of its files isn't loaded. */
  font(name: string): PackFontPage | undefined {
    const file = assets.json<{ frames: Frames }>(this.url(`${name}_fnt`));
    const page = assets.texture(this.url(`${name}_png`));
    return file && page && { frames: file.frames, page };
  }

  /** The sheets that hold at least one of these pictures. */
  sheets(names: readonly string[]): PymSheet[] {
    return this.meta.sheets.filter(({ keys }) => names.some((name) => keys.includes(name)));
  }

  /** Nothing where no loaded sheet has it. */
  picture(name: string): PackPicture | undefined {
    for (const { json, png } of this.sheets([name])) {
      const frame = assets.json<{ frames: Frames }>(json)?.frames[name];
      const sheet = assets.texture(png);
      if (frame && sheet) return { frame, texture: crop(sheet, frame.x, frame.y, frame.w, frame.h) };
    }
    return undefined;
  }
}

/** Art that can't be made, most often for want of a file. */
export function failArt(code: string, [fault]: readonly LoadFault[]): never {
  throw new Error(code, { cause: fault?.cause });
}

export const sheetFiles = (sheets: readonly PymSheet[]): string[] => sheets.flatMap(({ json, png }) => [json, png]);
