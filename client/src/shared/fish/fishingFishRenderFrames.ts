/** Where a fish picture lies in its image, and how large it is drawn. */
export interface FishingFishRenderFrame {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  /** Stored a quarter turn clockwise. */
  readonly rotated: boolean;
  readonly rawWidth: number;
  readonly rawHeight: number;
  /** Trimmed centre less untrimmed centre; `offsetY` counts upwards. */
  readonly offsetX: number;
  readonly offsetY: number;
  /** 1 draws it at its trimmed size, 2 at the untrimmed one, 0 at the fish's own. */
  readonly sizeMode: 0 | 1 | 2;
}

/** By the picture's url. The fish of the catalogues fill their images, so that none needs a row. */
export const FISHING_FISH_RENDER_FRAMES: Readonly<Record<string, FishingFishRenderFrame>> = {};
