import type { TextureSource } from 'pixi.js';
import type { SceneNode } from './node/node';
import { FrameReader, type FilmFrame } from './render/film-frames';

/**
 * A motion that was drawn beforehand. To show a frame costs one copy, however many nodes it was made of, and any number
 * of nodes may show the same film.
 */
export class Film {
  constructor(
    /** PixiJS's side of the picture. Only engine/ touches it. */
    readonly source: TextureSource | undefined,
    readonly frames: readonly FilmFrame[],
  ) {}

  /** Films a node that has no parent; `pose` brings it to each frame. Nothing where a film can't hold what it shows. */
  static record(node: SceneNode, length: number, pose: (frame: number, node: SceneNode) => void): Film | undefined {
    const shooting = new Shooting(node, length, pose);
    while (shooting.next());
    return shooting.film;
  }
}

/**
 * Makes a film frame by frame, for one that would take too long at once. It can't hold everything: all pictures have to
 * come from one file, and there may be no masks, filters, or blend modes beside normal and add.
 */
export class Shooting {
  /** There once the last frame has been taken, unless it can't be filmed. */
  film: Film | undefined;
  private readonly reader: FrameReader;
  private taken = 0;

  constructor(
    private readonly node: SceneNode,
    private readonly length: number,
    private readonly pose: (frame: number, node: SceneNode) => void,
  ) {
    this.reader = new FrameReader(node.view);
  }

  /** Takes a frame. False when there is nothing left to do. */
  next(): boolean {
    const { reader, node, length, taken } = this;
    if (taken < length) {
      this.taken += 1;
      this.pose(taken, node);
      if (reader.add()) return true;
    } else {
      const { source, frames } = reader.frames;
      this.film = new Film(source, frames);
    }
    reader.end();
    return false;
  }
}
