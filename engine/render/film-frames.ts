import { Container, updateRenderGroupTransforms, type TextureSource } from 'pixi.js';
import type { NodeView } from './node-view';
import { VERTEX_WORDS, type Piece } from './piece';

/**
 * What a node and its children drew at one moment, as the batch takes it. All frames of a film lie in the same two arrays:
 * most of what a film costs is the way to memory that nothing else has touched lately.
 */
export interface FilmFrame {
  /** x and y of each corner, from `pointsAt` up to `pointsEnd`. */
  readonly points: Float32Array;
  readonly pointsAt: number;
  readonly pointsEnd: number;
  /** The other words of each, from `paintAt` on: u, v, colour and extra. Frames that only move their corners share them. */
  readonly paint: Uint32Array;
  readonly paintAt: number;
  /** Room that the batch keeps for it, in corners. */
  readonly corners: number;
  readonly indices: Uint16Array;
  /** How many pictures these triangles show. */
  readonly pictures: number;
}

/** Words of a corner that `paint` holds. */
export const PAINT_WORDS = VERTEX_WORDS - 2;

/** Where an empty frame has its paint: the next frame's begins where it would end. */
const NOWHERE = -1;

export const NO_FRAME = frameOf([]);

interface Frames {
  readonly source: TextureSource | undefined;
  readonly frames: readonly FilmFrame[];
}

/** Reads what a node shows, moment by moment. */
export class FrameReader {
  private readonly root = new Container({ isRenderGroup: true });
  private readonly read: FilmFrame[] = [];
  private source: TextureSource | undefined;

  constructor(private readonly view: NodeView) {
    this.root.addChild(view);
  }

  /** False where one piece can't draw it all. */
  add(): boolean {
    updateRenderGroupTransforms(this.root.renderGroup);
    const pieces: Piece[] = [];
    if (!collect(this.view, pieces)) return false;
    this.source ??= pieces[0]?.source;
    if (pieces.some((piece) => piece.source !== this.source)) return false;
    this.read.push(frameOf(pieces));
    return true;
  }

  end(): void {
    this.root.removeChild(this.view);
    this.root.destroy();
  }

  get frames(): Frames {
    return { source: this.source, frames: alike(this.read) };
  }
}

/**
 * Gives all frames the triangles of the largest one where they begin with the same: the batch then stays as it is while
 * the film plays. What a frame lacks has no size.
 */
function alike(frames: readonly FilmFrame[]): FilmFrame[] {
  const corners = Math.max(0, ...frames.map((frame) => frame.corners));
  const { indices } = frames.reduce(
    (most, frame) => (frame.indices.length > most.indices.length ? frame : most),
    NO_FRAME,
  );
  const points = new Float32Array(frames.reduce((sum, frame) => sum + frame.pointsEnd, 0));
  const paints: Uint32Array[] = [];
  let paintEnd = 0;
  let pointsAt = 0;
  let before = NO_FRAME.paint;
  let paintAt = NOWHERE;
  const placed = frames.map((frame) => {
    const pointsEnd = pointsAt + frame.pointsEnd;
    const place = { points, pointsAt, pointsEnd };
    points.set(frame.points, pointsAt);
    pointsAt = pointsEnd;
    if (before.length !== frame.paint.length || !beginsAs(before, frame.paint)) {
      paintAt = frame.paint.length > 0 ? paintEnd : NOWHERE;
      paints.push(frame.paint);
      paintEnd += frame.paint.length;
    }
    before = frame.paint;
    return {
      ...frame,
      ...place,
      paintAt,
      corners,
      indices: beginsAs(indices, frame.indices) ? indices : frame.indices,
    };
  });
  const paint = new Uint32Array(paintEnd);
  let at = 0;
  for (const words of paints) {
    paint.set(words, at);
    at += words.length;
  }
  return placed.map((frame) => ({ ...frame, paint }));
}

function beginsAs(whole: ArrayLike<number>, part: ArrayLike<number>): boolean {
  for (let i = 0; i < part.length; i++) if (part[i] !== whole[i]) return false;
  return true;
}

/** From the lowest to the topmost. False for masks, filters, added colours, and blend modes beside normal and add. */
function collect(view: NodeView, pieces: Piece[]): boolean {
  if (!view.visible) return true;
  if (view.effects?.length || view.groupAddedColor) return false;
  const isOdd = view.drawing?.some((piece) => {
    if (piece.filled) pieces.push(piece);
    return piece.filled && piece.blending !== 'normal' && piece.blending !== 'add';
  });
  if (isOdd) return false;
  if (view.sortableChildren) view.sortChildren();
  return (view.children as NodeView[]).every((child) => collect(child, pieces));
}

function frameOf(pieces: readonly Piece[]): FilmFrame {
  for (const piece of pieces) piece.size();
  const sum = (count: (piece: Piece) => number) => pieces.reduce((total, piece) => total + count(piece), 0);
  const floats = new Float32Array(sum((piece) => piece.attributeSize) * VERTEX_WORDS);
  const words = new Uint32Array(floats.buffer);
  const indices = new Uint16Array(sum((piece) => piece.indexSize));
  let corners = 0;
  let index = 0;
  for (const piece of pieces) {
    piece.pack(floats, words, corners * VERTEX_WORDS, 0);
    piece.packIndices(indices, index, corners);
    corners += piece.attributeSize;
    index += piece.indexSize;
  }
  return {
    points: floats.filter((_, i) => i % VERTEX_WORDS < 2),
    pointsAt: 0,
    pointsEnd: corners * 2,
    paintAt: 0,
    paint: words.filter((_, i) => i % VERTEX_WORDS >= 2),
    corners,
    indices,
    pictures: sum((piece) => piece.pictures),
  };
}
