/*
 * Plays clips of pictures cut from one image. A clip's pictures are recorded once as a film, which
 * movies with the same offset share; each movie then only picks the film frame for a given time.
 * Movies have no clock of their own: the caller passes the seconds since the playing range began,
 * not the time since the last call.
 */
import { Film, SceneNode, type Screening, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { PymMovieClipRecord } from '../../../src/records/pym-art';
import { dragonData, resourceImage, resourceJson } from './active-pack';
import type { PymMovieActor } from './actors';
import { crop } from './crops';
import type { PymFrame } from './pack-meta';

interface MovieFile {
  readonly mc: Readonly<Record<string, MovieClip | undefined>>;
  readonly res: Readonly<Record<string, PymFrame | undefined>>;
}

interface MovieClip {
  readonly frameRate: number;
  readonly frames: readonly MovieFrame[];
  readonly labels?: readonly MovieLabel[];
}

interface MovieFrame {
  readonly res?: string;
  readonly x?: number;
  readonly y?: number;
  /** How many frames it stands. */
  readonly duration?: number;
}

/** Counts frames from 1; the end is its last one. */
interface MovieLabel {
  readonly name: string;
  readonly frame: number;
  readonly end: number;
}

/** So that the time of a frame falls into it, whatever the rounding. */
const WITHIN_FRAME = 0.001;

class Movie implements PymMovieActor {
  readonly node: SceneNode;
  /**
   * Covers the whole clip at its rate, and stays so when a label narrows what plays.
   */
  readonly durationMs: number;
  private readonly frames: readonly number[];
  private readonly screening: Screening;
  private readonly labels: readonly MovieLabel[];
  private readonly rate: number;
  /** The frames that play, the end excluded. */
  private start = 0;
  private end: number;
  /**
   * No frame has this index, so the next call of `show` gets through to the screening.
   */
  private shown = -1;

  constructor(
    record: PymMovieClipRecord,
    { labels = [], frameRate }: MovieClip,
    { film, frames }: Reel,
    private loop: boolean,
  ) {
    this.node = new SceneNode(record.clipName);
    this.screening = this.node.draw.film(film);
    this.frames = frames;
    this.labels = labels;
    // A rate of 0 in the record also falls back to the clip's own.
    this.rate = record.frameRate || frameRate;
    this.end = this.frames.length;
    this.durationMs = (this.end / this.rate) * 1000;
    this.node.scale(record.scaleX ?? 1, record.scaleY ?? 1);
    if (record.blendType === 'add') this.node.blend = 'add';
    this.tick(0);
  }

  /**
   * With start 4, end 10 and a rate of 10, 0.75 s is frame 7 of a range of 6. Looping shows index
   * 4 + 7 % 6 = 5; otherwise it stays on the last one, index 9. The count is at least 1, so that
   * an empty range doesn't divide by zero.
   */
  tick(seconds: number): void {
    const count = Math.max(1, this.end - this.start);
    const frame = Math.max(0, Math.floor(seconds * this.rate));
    this.show(this.start + (this.loop ? frame % count : Math.min(count - 1, frame)));
  }

  private show(index: number): void {
    if (index === this.shown) return;
    this.shown = index;
    this.screening.show(this.frames[index] ?? 0);
  }

  /**
   * An unknown label gives false and leaves what plays as it is. After true the caller has to
   * count its seconds from 0 again, since `tick` measures from the new start.
   */
  playLabel(name: string, repeat = false): boolean {
    const label = this.label(name);
    if (!label) return false;
    // Labels count from 1 and include their end, the range counts from 0 and excludes it: frame 5
    // to end 10 becomes 4 to 10, six frames.
    this.start = Math.max(0, label.frame - 1);
    this.end = Math.min(this.frames.length, label.end);
    this.loop = repeat;
    this.shown = -1;
    this.tick(0);
    return true;
  }

  /**
   * Works only on the label that is playing, and gives nothing for any other. The caller must go
   * on from the seconds it gets back: with its old time the next `tick` would undo the jump.
   */
  shiftHitFrame(name: string, denominator: number): number | undefined {
    const label = this.label(name);
    if (!label || label.frame !== this.start + 1 || label.end !== this.end) return undefined;
    const count = label.end - label.frame + 1;
    if (count <= 0) return undefined;
    const target = this.start + ((Math.max(this.start, this.shown) + 1 + Math.floor(count / denominator)) % count);
    // `target` counts from 1 within the range: 6 with a start of 0 gives 5.001 / rate, which
    // `tick` rounds down to index 5.
    const seconds = (Math.max(0, target - this.start - 1) + WITHIN_FRAME) / this.rate;
    this.tick(seconds);
    return seconds;
  }

  dispose(): void {
    this.node.destroy();
  }

  private label(name: string): MovieLabel | undefined {
    return this.labels.find((each) => each.name === name);
  }
}

/** A clip's pictures, drawn once for all movies with the same offset. */
interface Reel {
  readonly film: Film;
  /** For each frame of the clip, the one of the film. */
  readonly frames: readonly number[];
}

/**
 * By clip object, then by offset, because the offset is drawn into the film. Scale, rate and
 * blending belong to each movie and need no film of their own.
 */
const reels = new WeakMap<MovieClip, Map<string, Reel>>();

function reelOf(clip: MovieClip, regions: MovieFile['res'], image: Texture, record: PymMovieClipRecord): Reel {
  const { offsetX = 0, offsetY = 0 } = record;
  const known = reels.get(clip) ?? new Map<string, Reel>();
  reels.set(clip, known);
  const key = `${offsetX},${offsetY}`;
  let reel = known.get(key);
  if (!reel) {
    const film = Film.record(new SceneNode(), clip.frames.length, (frame, { draw }) => {
      const { res = '', x = 0, y = 0 } = clip.frames[frame]!;
      const region = regions[res];
      // One node draws all the frames, so each has to wipe the one before it.
      draw.clear();
      // A frame without a region stays empty but keeps its place, so the indices still match the
      // clip's.
      if (region) draw.image(crop(image, region.x, region.y, region.w, region.h), x - offsetX, y - offsetY);
    })!;
    // Durations 2, 1, 3 give 0, 0, 1, 2, 2, 2. Labels and times count in this longer list, not in
    // the clip's frames.
    reel = { film, frames: clip.frames.flatMap(({ duration = 1 }, i) => Array.from({ length: duration }, () => i)) };
    known.set(key, reel);
  }
  return reel;
}

function clipOf({ jsonName, clipName }: PymMovieClipRecord) {
  const file = resourceJson<MovieFile>(`${jsonName}_json`);
  const image = resourceImage(`${jsonName}_png`);
  const clip = file?.mc[clipName];
  if (!clip || !image) fail(`7001_MOVIE_MISSING ${clipName}`);
  return { clip, regions: file.res, image };
}

/** A clip of the active pack's frame movies. */
export function dragonMovie(record: PymMovieClipRecord, loop = true): PymMovieActor {
  const { clip, regions, image } = clipOf(record);
  return new Movie(record, clip, reelOf(clip, regions, image, record), loop);
}

/** The first picture of a clip, for whoever draws it himself. */
export function dragonMovieImage(record: PymMovieClipRecord): Texture | undefined {
  // Neither offset nor scale of the record is applied here; a first frame without a region gives
  // nothing, while a missing clip throws.
  const { clip, regions, image } = clipOf(record);
  const region = regions[clip.frames[0]?.res ?? ''];
  return region && crop(image, region.x, region.y, region.w, region.h);
}

/** The looping movie of a row of the pack's `MovieClipData`. */
export function dragonMC(id: number): PymMovieActor {
  const row = packRow(dragonData(), 'MovieClipData', id) ?? fail(`7001_MOVIE_MISSING ${id}`);
  return dragonMovie(row as unknown as PymMovieClipRecord);
}
