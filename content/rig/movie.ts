import { packSheet, picture, type Canvas } from '../kit';
import { posed } from './posed';
import type { Rig } from './rig';

/** One clip of a frame movie: a rig's animation, drawn frame by frame. */
export interface Recording {
  readonly name: string;
  readonly rig: Rig;
  /** Labels are the rig's clips, one after another. */
  readonly labels: readonly string[];
  readonly frameRate: number;
  /** Side of the square in which the rig moves; what stays empty is cut off. */
  readonly room: number;
  /** Adds to the place of each frame's top left corner, seen from the rig's origin. */
  readonly shift: readonly [x: number, y: number];
}

export interface MovieFile {
  mc: Record<
    string,
    {
      frameRate: number;
      frames: { res: string; x: number; y: number; duration?: number }[];
      labels: { name: string; frame: number; end: number }[];
    }
  >;
  res: Record<string, { x: number; y: number; w: number; h: number }>;
}

export function recordMovie(recordings: readonly Recording[]): { movie: MovieFile; image: Canvas } {
  const pictures: Record<string, Canvas> = {};
  const starts = new Map<string, Recording>();
  for (const recording of recordings) {
    for (const label of recording.labels) {
      const { frames } = recording.rig.clips[label]!;
      for (let frame = 0; frame < frames; frame++) {
        const name = `${recording.name}_${label}_${String(frame).padStart(2, '0')}`;
        pictures[name] = smooth(recording, label, frame / frames);
        starts.set(name, recording);
      }
    }
  }
  const { image, frames } = packSheet(pictures);
  const movie: MovieFile = { mc: {}, res: {} };
  for (const { name, rig, labels, frameRate } of recordings) {
    let next = 1;
    const marks = labels.map((label) => {
      const frame = next;
      next += rig.clips[label]!.frames;
      return { name: label, frame, end: next - 1 };
    });
    movie.mc[name] = { frameRate, frames: [], labels: marks };
  }
  for (const [name, { x, y, w, h, offX, offY }] of Object.entries(frames)) {
    const { name: clip, shift, room } = starts.get(name)!;
    movie.res[name] = { x, y, w, h };
    movie.mc[clip]!.frames.push({ res: name, x: offX - room / 2 + shift[0], y: offY - room / 2 + shift[1] });
  }
  return { movie, image };
}

/** Drawn large and made smaller, for clean edges at the size shown. */
function smooth({ rig, room }: Recording, clip: string, share: number): Canvas {
  const large = posed(rig, clip, share, room, room, 2);
  return picture(room, room, (pen) => {
    pen.imageSmoothingQuality = 'high';
    pen.drawImage(large, 0, 0, room, room);
  });
}
