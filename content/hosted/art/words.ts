import { caption, CAPTIONS } from '../../kit';
import type { Paint, Size } from '../bundle/rows';

/** A word of its own picture, which games lay over their buttons. */
export const word = ([w, h]: Size, text: string, look: 'gold' | 'white' = 'gold', size = 0.74) =>
  [
    w,
    h,
    ((pen, box) =>
      caption(pen, text, box.w / 2, box.h / 2, {
        size: h * size,
        ...CAPTIONS[look],
        outlineWidth: Math.max(1.6, h * 0.055),
        maxWidth: w - 6,
      })) as Paint,
  ] as const;
