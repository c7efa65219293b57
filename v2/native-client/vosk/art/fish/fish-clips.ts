import type { VoskBitmapFont } from '../../../kit/picture/bitmap-font';
import type { VoskClip } from '../../../kit/picture/clip-art';

/** How one kind of fish looks. */
export interface VoskFishClips {
  /** Goes on for ever. */
  readonly swim: VoskClip;
  /** Played once when it is hit. */
  readonly hit?: VoskClip;
  /** What glows around it and stays upright when the fish turns. */
  readonly uprightSwim?: VoskClip;
  readonly uprightHit?: VoskClip;
  /** Played once when it has grown to this. */
  readonly growth?: VoskClip;
  readonly growthSound?: string;
  /** Shows what it is worth from then on. */
  readonly growthFont?: VoskBitmapFont;
}
