/*
 * Draws a tide over the battle view. The factory hands PymWorldTransition a port that makes a
 * Sweep for an accepted tide; that class keeps the time and calls draw while the tide runs, settle
 * at its end, and dispose later or when it is cut short. A draw places the wave in the front
 * layer's space, takes its x back to the root's space, and cuts the old sea and the fish off at
 * that edge. The fish layer's clip is borrowed during a sweep and returned by dispose.
 */
import { coverRect } from '../../../../../client/src/ui/ViewportGeometry';
import { onViewport } from '../../../../../client/src/ui/ViewportLayout';
import { SceneNode, type Rect, type Texture } from '../../../../../engine/index';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonBackground, dragonImage, dragonMovie, type PymMovieActor } from '../../art';
import { PymWorldTransition, type TransitionSpec } from './PymWorldTransition';
import { pymTransitionBounds, type TransitionFrame } from './transition-frame';

/** Where in the battle view a tide shows. */
export interface TransitionLayers {
  readonly root: SceneNode;
  /** The old sea goes right below it. */
  readonly before: SceneNode;
  /** Carries the wave and its title. */
  readonly front: SceneNode;
  /** The fish, which the wave takes away. */
  readonly fish: SceneNode;
}

/** The wave begins and ends this far outside the screen. */
const OUTSIDE = 300 * SOURCE_SCALE;
const TILE_HEIGHT = 150 * SOURCE_SCALE;
const FEWEST_TILES = 5;
const TITLE_Y = 220 * SOURCE_SCALE;

export function createPymWorldTransitionRenderer({
  applyBackground,
  ...layers
}: TransitionLayers & { applyBackground(id: number): void }): PymWorldTransition {
  return new PymWorldTransition({ applyBackground, create: (spec) => new Sweep(layers, spec) });
}

/**
 * These nodes lie over or under the battle for show, so they take no input.
 */
const passive = (name: string): SceneNode => Object.assign(new SceneNode(name), { input: 'off' as const });

/** A wall of waves from right to left: before it the old sea with its fish, behind it the new one. */
class Sweep {
  private readonly sea = passive('pym-tide-original-background');
  private readonly wave = passive('pym-tide-original-wave');
  private readonly title = passive('pym-tide-original-title');
  private readonly tiles: PymMovieActor[] = [];
  private readonly picture: Texture | undefined;
  private readonly fishClip: Rect | undefined;
  private readonly unbind: () => void;
  private full: Rect = { x: 0, y: 0, width: 1280, height: 720 };
  private settled = false;
  private disposed = false;

  constructor(
    private readonly layers: TransitionLayers,
    private readonly spec: TransitionSpec,
  ) {
    const { root, before, front, fish } = layers;
    root.addBelow(this.sea, before);
    front.add(this.wave);
    front.add(this.title);
    // Read before the first draw overwrites it. An earlier sweep must be disposed by then, or its
    // own clip would be saved as the one to restore; the transition's event stops the old sweeps
    // before it creates a new one.
    this.fishClip = fish.clip;
    this.picture = dragonBackground(spec.fromBackground);
    const title = dragonImage(spec.source.title.textureName.replace('{0}', 'cn'));
    if (title) this.title.draw.image(title, -title.width / 2, -title.height / 2);
    this.unbind = onViewport(this.sea, ({ full }) => {
      this.full = full;
    });
  }

  draw(frame: TransitionFrame): void {
    const { root, front, fish } = this.layers;
    if (this.settled || root.destroyed || front.destroyed || fish.destroyed) return;
    const { full, wave, title, sea, picture } = this;
    const { progress, elapsedMs, titleScale, titleAlpha } = frame;
    // The screen is known in the root's space, but the wave and title are children of the front
    // layer, which may be moved or scaled against it.
    const area = pymTransitionBounds(full, (point) => root.toNode(point, front));
    // Runs from OUTSIDE beyond the right edge to OUTSIDE beyond the left one. With an area from 0
    // to 1280, half the progress puts the wave at 640, whatever OUTSIDE is.
    wave.at(area.x + area.width + OUTSIDE - (area.width + 2 * OUTSIDE) * progress, area.y);
    this.rollTiles(area.height, elapsedMs / 1000);
    title.at(area.x + area.width / 2, area.y + TITLE_Y).scale(SOURCE_SCALE * titleScale).alpha = titleAlpha;

    const edge = front.toNode({ x: wave.x, y: wave.y }, root).x;
    // The wave starts and ends off the screen, so the width is held between nothing and the full
    // screen.
    const old = { ...full, width: Math.min(full.width, Math.max(0, edge - full.x)) };
    sea.draw.clear();
    if (picture) {
      const { x, y, width, height } = coverRect(picture.width, picture.height, full);
      sea.draw.image(picture, x, y, width, height);
    }
    sea.clip = old;
    // The fish layer can be flipped for a mirrored player, so the cut is mapped into its space
    // rather than copied.
    fish.clip = pymTransitionBounds(old, (point) => root.toNode(point, fish));
  }

  private rollTiles(height: number, seconds: number): void {
    const { wave, tiles, spec } = this;
    const { movie } = spec.source;
    // One tile more than the height needs: a height of five and a half tiles gives 6 + 1 = 7, and
    // one of three tiles still gives five.
    const count = Math.max(FEWEST_TILES, Math.ceil(height / TILE_HEIGHT) + 1);
    while (tiles.length < count) {
      const tile = dragonMovie({ ...movie, enumNote: '' });
      tile.node.at(0, tiles.length * TILE_HEIGHT).scale(movie.scaleX * SOURCE_SCALE, movie.scaleY * SOURCE_SCALE);
      wave.add(tile.node);
      tiles.push(tile);
    }
    for (const [i, tile] of tiles.entries()) {
      // Tiles beyond the count are hidden but kept and ticked, so they are in step if the screen
      // grows again.
      tile.node.visible = i < count;
      tile.tick(seconds);
    }
  }

  settle(): void {
    if (this.settled) return;
    // From here on draw returns at once; it would otherwise use destroyed nodes.
    this.settled = true;
    this.unbind();
    for (const tile of this.tiles) tile.dispose();
    for (const node of [this.sea, this.wave, this.title]) node.destroy();
    // The wave has passed them all.
    this.layers.fish.clip = { x: 0, y: 0, width: 0, height: 0 };
  }

  dispose(): void {
    // The transition keeps its last tide and calls this again on later ticks, even while another
    // tide runs. Without this guard the old clip would overwrite that of the running sweep.
    if (this.disposed) return;
    // Settling empties the fish clip, so it has to come before the saved clip is put back.
    this.settle();
    this.disposed = true;
    const { fish } = this.layers;
    if (!fish.destroyed) fish.clip = this.fishClip;
  }
}
