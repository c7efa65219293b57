import { effectNode } from '../../build/motion';
import type { CannonImageNode } from '../../records/catalogue';
import type { RecoveredEffectNode } from '../../records/motion';
import type { RecoveredSpriteFrame } from '../../records/sprite';

/** "…/jtl_04.png" is "jtl_04". */
const pictureName = (image: string) => image.slice(image.lastIndexOf('/') + 1, image.lastIndexOf('.'));

/**
 * The nodes of a cannon from the still that the catalogue has of it. Each is named after its picture; from the second on
 * with a number.
 */
export function nodesFromStill(
  still: CannonImageNode,
  pictures: Readonly<Record<string, RecoveredSpriteFrame>>,
): RecoveredEffectNode[] {
  const nodes: RecoveredEffectNode[] = [];
  const counts = new Map<string, number>();
  const add = (layer: CannonImageNode, parent: number) => {
    const { x, y, rotation, alpha, active, width, height, image } = layer;
    const pose = { x, y, rotation, alpha, active, scaleX: layer.sx, scaleY: layer.sy };
    const picture = image ? pictureName(image) : 'group';
    const count = (counts.get(picture) ?? 0) + 1;
    counts.set(picture, count);
    const index = nodes.push(
      effectNode(count === 1 ? picture : `${picture}_${count}`, parent, {
        ...pose,
        anchorX: layer.ax,
        anchorY: layer.ay,
        trimmed: false,
        ...(image && { initialFrame: pictures[picture]!.uuid, drawWidth: width, drawHeight: height }),
      }),
    );
    for (const child of layer.children) add(child, index - 1);
  };
  add(still, -1);
  return nodes;
}
