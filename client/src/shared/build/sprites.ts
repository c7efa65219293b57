import type { RecoveredSpriteFrame, SliceInsets, SpriteMap } from '../records/sprite';
import { lookId } from './lookId';

/** Place of a trimmed picture in its image, its untrimmed size and how far its centre moved (upwards counts up). */
export interface Trim {
  at?: readonly [x: number, y: number];
  raw?: readonly [width: number, height: number];
  offset?: readonly [x: number, y: number];
}

export type Cut = readonly [x: number, y: number, width: number, height: number];
export type Untrimmed = readonly [width: number, height: number, offsetX: number, offsetY: number];

/** Where a picture lies in its image, and what it was before trimming. */
export const cutOf = ([x, y, width, height]: Cut, [rawWidth, rawHeight, offsetX, offsetY]: Untrimmed) => {
  return { x, y, width, height, rawWidth, rawHeight, rotated: false, offsetX, offsetY };
};

interface PictureParts extends Trim {
  /** Set that the picture's name belongs to. */
  set: string;
  name: string;
  url: string;
  size: readonly [width: number, height: number];
  origin: string;
  border?: SliceInsets;
}

/** The record of a picture. It has an image of its own unless `at` says where it lies in a shared one. */
export function picture({ set, name, url, size, origin, border, ...trim }: PictureParts): RecoveredSpriteFrame {
  const [width, height] = size;
  const [x, y] = trim.at ?? [0, 0];
  const [rawWidth, rawHeight] = trim.raw ?? size;
  const [offsetX, offsetY] = trim.offset ?? [0, 0];
  const uuid = lookId(`${set}/${name}`);
  return {
    origin,
    uuid,
    name,
    url,
    x,
    y,
    width,
    height,
    rawWidth,
    rawHeight,
    rotated: false,
    offsetX,
    offsetY,
    ...(border && { border }),
  };
}

type SheetEntry = readonly [width: number, height: number, border?: SliceInsets];

/** Room between the pictures of a sheet, so that none bleeds into its neighbour when it is drawn smaller. */
const GAP = 2;

/** Lays pictures out in rows on one shared image, the tallest first. */
export function spriteSheet<Name extends string>(
  sheet: { set: string; url: string; width: number; origin: string },
  pictures: Readonly<Record<Name, SheetEntry>>,
): Readonly<Record<Name, RecoveredSpriteFrame>> {
  const entries = Object.entries<SheetEntry>(pictures);
  const placed: Record<string, RecoveredSpriteFrame> = {};
  let [x, y, rowHeight] = [0, 0, 0];
  for (const [name, [width, height, border]] of entries.slice().sort((a, b) => b[1][1] - a[1][1])) {
    if (x + width > sheet.width) [x, y, rowHeight] = [0, y + rowHeight + GAP, 0];
    placed[name] = picture({ ...sheet, name, size: [width, height], at: [x, y], ...(border && { border }) });
    x += width + GAP;
    rowHeight = Math.max(rowHeight, height);
  }
  return placed as Readonly<Record<Name, RecoveredSpriteFrame>>;
}

/** The sprite map of a table, from any number of picture sets. */
export function spriteMap(
  ...sets: readonly (Readonly<Record<string, RecoveredSpriteFrame>> | readonly RecoveredSpriteFrame[])[]
): SpriteMap {
  const frames = sets.flatMap((set) => Object.values<RecoveredSpriteFrame>(set));
  return Object.fromEntries(frames.map((frame) => [frame.uuid, frame]));
}
