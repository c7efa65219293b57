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
  /** The space around the rig's origin in which it moves, one side of a square or two; what stays empty is cut off. */
  readonly room: number | readonly [w: number, h: number];
  /** How many frames each picture stands; 1 where none is given. */
  readonly hold?: number;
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
  for (const { name, rig, labels, frameRate, hold = 1 } of recordings) {
    let next = 1;
    const marks = labels.map((label) => {
      const frame = next;
      next += rig.clips[label]!.frames * hold;
      return { name: label, frame, end: next - 1 };
    });
    movie.mc[name] = { frameRate, frames: [], labels: marks };
  }
  for (const [name, { x, y, w, h, offX, offY }] of Object.entries(frames)) {
    const recording = starts.get(name)!;
    const { name: clip, shift, hold } = recording;
    const [across, down] = roomOf(recording);
    movie.res[name] = { x, y, w, h };
    const place = { x: offX - across / 2 + shift[0], y: offY - down / 2 + shift[1] };
    movie.mc[clip]!.frames.push({ res: name, ...place, ...(hold && { duration: hold }) });
  }
  return { movie, image };
}

const roomOf = ({ room }: Recording): readonly [w: number, h: number] =>
  typeof room === 'number' ? [room, room] : room;

/** Drawn large and made smaller, for clean edges at the size shown. */
function smooth(recording: Recording, clip: string, share: number): Canvas {
  const [w, h] = roomOf(recording);
  const large = posed(recording.rig, clip, share, w, h, 2);
  return picture(w, h, (pen) => {
    pen.imageSmoothingQuality = 'high';
    pen.drawImage(large, 0, 0, w, h);
  });
}
