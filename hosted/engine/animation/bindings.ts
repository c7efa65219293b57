import { lastKeyAt, sampleVoskChannel, type ChannelProperty } from '../../../v2/src/packages';
import { Renderable } from '../draw/renderable';
import { Sprite } from '../draw/sprite';
import { Color } from '../math';
import type { Node } from '../node/node';
import { UIOpacity } from '../node/opacity';
import type { AnimationClip } from './animation-clip';

/** Shows what a clip says of one moment. */
export type Binding = (seconds: number) => void;

type Set = (value: number) => void;

/** Ways to write one number of a node; nothing where the node has no such thing. */
const SETTERS: Partial<Record<ChannelProperty, (node: Node, component: number) => Set | undefined>> = {
  position: (node, component) => {
    if (component === 0) return (x) => node.setPosition(x, node.position.y);
    if (component === 1) return (y) => node.setPosition(node.position.x, y);
    return (z) => node.setPosition(node.position.x, node.position.y, z);
  },
  scale: (node, component) => {
    if (component === 0) return (x) => node.setScale(x, node.scale.y);
    return component === 1 ? (y) => node.setScale(node.scale.x, y) : undefined;
  },
  eulerAngles: (node, component) => {
    if (component !== 2) return undefined;
    return (degrees) => {
      node.angle = degrees;
    };
  },
  opacity: (node) => {
    const opacity = node.getComponent(UIOpacity) ?? node.addComponent(UIOpacity);
    return (value) => {
      opacity.opacity = value;
    };
  },
  color: (node, component) => {
    const picture = node.getComponent(Renderable);
    const channel = (['r', 'g', 'b', 'a'] as const)[component];
    if (!picture || !channel) return undefined;
    const color = new Color();
    return (value) => {
      color.set(picture.color)[channel] = value;
      picture.color = color;
    };
  },
};

/** Finds what a clip moves, once: playing it then only reads keys and sets numbers. */
export function bind(clip: AnimationClip, root: Node): Binding[] {
  const nodeAt = (path: string) => (path ? root.getChildByPath(path) : root);
  const pictures = clip.pictures.flatMap(({ path, keys }): Binding[] => {
    const sprite = nodeAt(path)?.getComponent(Sprite);
    if (!sprite) return [];
    return [
      (seconds) => {
        const key = keys[lastKeyAt(keys, seconds)];
        if (key) sprite.spriteFrame = key.picture;
      },
    ];
  });
  const curves = Array.from(clip.channels, ([path, channels]) => {
    const node = nodeAt(path);
    return channels.flatMap(({ property, component, keys }): Binding[] => {
      const set = node && SETTERS[property]?.(node, component);
      return set ? [(seconds) => set(sampleVoskChannel(keys, seconds))] : [];
    });
  }).flat();
  return [...pictures, ...curves];
}
