/** The rows by which the second family's tables name art of a game pack. The column names are the packs' own. */

/** A skeletal armature. */
export interface PymDisplayRecord {
  id: number;
  enumName: string;
  enumNote: string;
  /** Skeleton file; "{1}" in it stands for the season word. */
  dragonBonesName: string;
  armatureName: string;
  count: number;
  /** The armature stands at minus these offsets. */
  offsetX: number;
  offsetY: number;
  blendType: 'normal' | 'add';
  timeScale: number;
  scale: number;
}

/** One armature, as it is drawn. */
export const PLAIN_DISPLAY = {
  count: 1,
  offsetX: 0,
  offsetY: 0,
  blendType: 'normal',
  timeScale: 1,
  scale: 1,
} as const satisfies Partial<PymDisplayRecord>;

/** A clip of a frame movie. */
export interface PymMovieClipRecord {
  id: number;
  enumName: string;
  enumNote: string;
  jsonName: string;
  clipName: string;
  /** Registration point inside the frames. */
  offsetX: number;
  offsetY: number;
  blendType: 'normal' | 'add';
  frameRate: number;
  filterDataID: number;
  scaleX: number;
  scaleY: number;
}

/** A text in a bitmap font of the pack. */
export interface PymLabelRecord {
  name: string;
  width: number;
  /** Greatest height; the packs spell the column so. */
  heigh: number;
  scaleX: number;
  scaleY: number;
  letterSpacing: number;
}
