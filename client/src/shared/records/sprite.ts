/** Insets of a nine-slice picture in image pixels: left, top, right, bottom. */
export type SliceInsets = readonly [left: number, top: number, right: number, bottom: number];

/**
 * One picture in an image file. An id names the same picture in every table: the texture cache goes by the id alone.
 */
export interface RecoveredSpriteFrame {
  readonly uuid: string;
  readonly name: string;
  /** Path of the image under the client's asset root. */
  readonly url: string;
  /** Top-left corner of the picture in the image. */
  readonly x: number;
  readonly y: number;
  /** Size of the trimmed picture, upright. */
  readonly width: number;
  readonly height: number;
  /** Size before trimming; 0 or absent stands for the trimmed size. */
  readonly rawWidth?: number;
  readonly rawHeight?: number;
  /** Stored a quarter turn clockwise, so it covers `height` x `width` pixels of the image. */
  readonly rotated: boolean;
  /** Trimmed centre less untrimmed centre; `offsetY` counts upwards. */
  readonly offsetX: number;
  readonly offsetY: number;
  /** Set that the record belongs to. */
  readonly origin: string;
  readonly border?: SliceInsets;
}

export type SpriteMap = Readonly<Record<string, RecoveredSpriteFrame>>;
