import type { PictureFont } from '../../../kit/picture/picture-font';
import type { ClipArt } from '../../../kit/picture/clip-art';
import type { VoskModel } from '../models/model';

/** How one kind of fish looks. */
export interface VoskFishClips {
  /** Goes on for ever. */
  readonly swim: ClipArt;
  /** Shown in place of the clips. */
  readonly model?: VoskModel;
  /** Played once when it is hit. */
  readonly hit?: ClipArt;
  /** What glows around it and stays upright when the fish turns. */
  readonly uprightSwim?: ClipArt;
  readonly uprightHit?: ClipArt;
  /** Played once when it has grown to this. */
  readonly growth?: ClipArt;
  readonly growthSound?: string;
  /** Shows what it is worth from then on. */
  readonly growthFont?: PictureFont;
}
