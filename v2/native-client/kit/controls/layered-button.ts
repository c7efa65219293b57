import { SceneNode } from '../../../../engine/index';
import { around, drawFitted, drawSliced, type Insets, type Size, type Spot } from './pictures';
import { takePresses } from './presses';
import type { FrameArt } from '../picture/frame-art';

/** A picture on a button; its own size where none is given. */
export interface FaceLayer {
  readonly art: FrameArt;
  readonly size?: Size;
  readonly y?: number;
  /** Borders that keep their width. */
  readonly insets?: Insets;
}

export interface LayeredButton {
  readonly at: Spot;
  /** Where it takes presses, around its middle. */
  readonly touch: Size;
  /** From back to front. */
  readonly up: readonly FaceLayer[];
  readonly down: readonly FaceLayer[];
}

const naturalSize = ({ originalWidth, originalHeight }: FrameArt): Size => [originalWidth, originalHeight];

/** A button made of several pictures. It shows others while it is held. */
export function layeredButton(
  parent: SceneNode,
  caption: string,
  { at, touch, up, down }: LayeredButton,
  click: () => void,
): SceneNode {
  const node = parent.add(new SceneNode(caption)).at(...at);
  const face = node.add(new SceneNode());
  let shown: readonly FaceLayer[] | undefined;
  const hold = (isHeld: boolean) => {
    const layers = isHeld ? down : up;
    if (layers === shown) return;
    shown = layers;
    face.draw.clear();
    for (const { art, size = naturalSize(art), y = 0, insets } of layers) {
      const box = around(size);
      if (insets) drawSliced(face, art, insets, { ...box, y: box.y + y });
      else drawFitted(face, art, size, 0, y);
    }
  };
  hold(false);
  takePresses(node, around(touch), caption, { click, hold });
  return node;
}
