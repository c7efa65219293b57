import type { Pen } from '../kit';
import { art, type Rig } from './rig';

/** A clip that is painted anew for every frame, rather than moved. */
export interface PaintedClip {
  readonly frames: number;
  /** `share` of the clip, 0 up to, not including, 1. */
  readonly paint: (pen: Pen, share: number) => void;
}

/** A figure for frame movies whose pictures lie within the box, seen from its origin. */
export function painted(
  name: string,
  [x, y, w, h]: readonly [x: number, y: number, w: number, h: number],
  clips: Readonly<Record<string, PaintedClip>>,
): Rig {
  const pictures = Object.entries(clips).flatMap(([clip, { frames, paint }]) =>
    Array.from({ length: frames }, (_, i) => [`${clip}${i}`, art(x, y, w, h, (pen) => paint(pen, i / frames))]),
  );
  return {
    name,
    frameRate: 30,
    parts: [{ name: 'Picture', art: Object.fromEntries(pictures) }],
    clips: Object.fromEntries(
      Object.entries(clips).map(([clip, { frames }]) => [
        clip,
        { frames, moves: { Picture: (share: number) => ({ show: `${clip}${Math.round(share * frames) % frames}` }) } },
      ]),
    ),
  };
}
