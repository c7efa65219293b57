/*
 * Rebuilds the battle's background and returns a `draw` that plays the default clips of its moving
 * children, counted from the first time it is given.
 */
import type { SceneNode } from '../../../../engine/index';
import { lastKeyAt } from '../../../src/packages';
import { childrenOf, componentsOf, refOf } from '../package/rows';
import { paintFrame } from './frame-art';
import type { MarlVexaArt } from './MarlVexaArt';
import type { LoadedClip } from './MarlVexaClip';

export interface MarlBackground {
  readonly node: SceneNode;
  /** On the room's clock in milliseconds. */
  draw(at: number): void;
}

const LONGEST_DELAY_MS = 2000;

/** The sea of the battle, with the weeds and lights in it that move. */
export async function animatedBackground(art: MarlVexaArt): Promise<MarlBackground> {
  const path = ['ChangeSceneNode', 'bg'];
  const source = art.battleSource(path);
  const node = await art.battleSubtree(path);
  try {
    const children = await Promise.all(
      childrenOf(art.battle, source).map(async (child, i) => {
        const isMoving = child._active !== false && String(child._name).startsWith('ca_s');
        const clip =
          isMoving && componentsOf(art.battle, child, 'cc.Animation').map((part) => refOf(part._defaultClip))[0];
        return clip === undefined || clip === false ? [] : [moving(node.children[i]!, await art.loadClipRef(clip))];
      }),
    );
    let start: number | undefined;
    return {
      node,
      draw(at) {
        // The first call sets the zero, so the room's clock may stand anywhere by then.
        start ??= at;
        for (const draw of children.flat()) draw(at - start);
      },
    };
  } catch (error) {
    // The caller never receives the node when a clip fails to load, so it has to be destroyed
    // here.
    node.destroy();
    throw error;
  }
}

/** Each begins at a moment of its own, so that they don't move as one. */
function moving(node: SceneNode, { frames, duration }: LoadedClip): (age: number) => void {
  const delay = Math.random() * LONGEST_DELAY_MS;
  // No frame has this index, so the first look after the delay paints.
  let shown = -2;
  return (age) => {
    if (age < delay) return;
    // With a delay of 500 ms and a duration of 2 s, an age of 3100 ms falls at 0.6 s.
    const index = lastKeyAt(frames, ((age - delay) / 1000) % duration);
    if (index === shown) return;
    shown = index;
    const { width, height } = node;
    paintFrame(node, frames[index]?.sprite, { width, height, anchorX: 0.5, anchorY: 0.5, sliced: false, trim: true });
  };
}
