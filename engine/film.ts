import type { TextureSource } from 'pixi.js';
import type { SceneNode } from './node/node';
import { readFrames, type FilmFrame } from './render/film-frames';

/**
 * A motion that was drawn beforehand. To show a frame costs one copy, however many nodes it was made of, and any number
 * of nodes may show the same film.
 */
export class Film {
  private constructor(
    /** PixiJS's side of the picture. Only engine/ touches it. */
    readonly source: TextureSource | undefined,
    readonly frames: readonly FilmFrame[],
  ) {}

  /**
   * Films a node that has no parent; `pose` brings it to each frame. Nothing where a film can't hold what it shows: all
   * pictures have to come from one file, and there may be no masks, filters, or blend modes beside normal and add.
   */
  static record(node: SceneNode, length: number, pose: (frame: number, node: SceneNode) => void): Film | undefined {
    const reel = readFrames(node.view, length, (frame) => pose(frame, node));
    return reel && new Film(reel.source, reel.frames);
  }
}
