/*
 * Turns a clip into functions that show a given moment, so that a state looks up nodes and
 * components once and afterwards only calls them. `bind` gathers pictures, curves, bones, switches
 * and particles; curves write through `SETTERS`, or through `turnFreely` where a node turns about
 * x or y. A picture, curve or switch whose path leads to no node is left out, and the rest of the
 * clip still plays.
 */
import { lastKeyAt, sampleVoskChannel, type ChannelProperty, type VoskChannel } from '../../../v2/src/packages';
import { Renderable } from '../draw/renderable';
import { Sprite } from '../draw/sprite';
import { Color } from '../math';
import type { Node } from '../node/node';
import { UIOpacity } from '../node/opacity';
import { MeshRenderer } from '../space/mesh-renderer';
import type { AnimationClip } from './animation-clip';
import { bindBone, bindParticles } from './solid-bindings';

/** Shows what a clip says of one moment. */
export type Binding = (seconds: number) => void;

type Set = (value: number) => void;
type Setter = (node: Node, component: number) => Set | undefined;

/**
 * The material gets shares of `full`: with 255 a value of 51 becomes 0.2, while 1 leaves the
 * number as it is.
 */
const toMaterial =
  (property: string, full: number): Setter =>
  (node, component) => {
    const renderer = node.getComponent(MeshRenderer);
    if (!renderer) return undefined;
    return (value) => renderer.getMaterialInstance().setNumber(property, component, value / full);
  };

/** Ways to write one number of a node; nothing where the node has no such thing. */
const SETTERS: Partial<Record<ChannelProperty, Setter>> = {
  position: (node, component) => {
    if (component === 0) return (x) => node.setPosition(x, node.position.y);
    if (component === 1) return (y) => node.setPosition(node.position.x, y);
    return (z) => node.setPosition(node.position.x, node.position.y, z);
  },
  scale: (node, component) => {
    if (component === 0) return (x) => node.setScale(x, node.scale.y);
    if (component === 1) return (y) => node.setScale(node.scale.x, y);
    return (z) => node.setScale(node.scale.x, node.scale.y, z);
  },
  eulerAngles: (node, component) => {
    // On this way a node turns only in its plane; angles about x and y are left to `turnFreely`,
    // which `bindCurves` picks when it finds one.
    if (component !== 2) return undefined;
    return (degrees) => {
      node.angle = degrees;
    };
  },
  opacity: (node) => {
    // Added while binding, so a node that had none keeps it after the clip has ended.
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
      // The present colour is read anew each time, for each channel's curve has a `Color` of its
      // own: one kept from the binding would undo what the curves of the other channels wrote.
      color.set(picture.color)[channel] = value;
      picture.color = color;
    };
  },
  mainColor: toMaterial('mainColor', 255),
  tilingOffset: toMaterial('tilingOffset', 1),
};

/** For a node that is turned out of the plane: its three angles belong together. */
const turnFreely: Setter = (node, component) => (degrees) => {
  const { x, y, z } = node.eulerAngles;
  node.setRotationFromEuler(
    component === 0 ? degrees : x,
    component === 1 ? degrees : y,
    component === 2 ? degrees : z,
  );
};

/** Finds what a clip moves, once: playing it then only reads keys and sets numbers. */
export function bind(clip: AnimationClip, root: Node): Binding[] {
  const nodeAt = (path: string) => (path ? root.getChildByPath(path) : root);
  const pictures = clip.pictures.flatMap(({ path, keys }): Binding[] => {
    const sprite = nodeAt(path)?.getComponent(Sprite);
    if (!sprite) return [];
    return [
      (seconds) => {
        // Where no key has come yet the sprite keeps the picture it has; a key whose picture is
        // null clears it.
        const key = keys[lastKeyAt(keys, seconds)];
        if (key) sprite.spriteFrame = key.picture;
      },
    ];
  });
  const curves = Array.from(clip.channels, ([path, channels]) => bindCurves(nodeAt(path), channels)).flat();
  const switches = clip.switches.flatMap(({ path, keys }): Binding[] => {
    const node = nodeAt(path);
    // Before its first key a node is what that makes it.
    return node ? [(seconds) => void (node.active = keys[Math.max(0, lastKeyAt(keys, seconds))]!.on)] : [];
  });
  const bones = Array.from(clip.bones, ([path, tracks]) => bindBone(nodeAt(path), tracks)).flat();
  const particles = clip.particles.flatMap((each) => bindParticles(nodeAt(each.path), each, clip.speed));
  return [...pictures, ...curves, ...bones, ...switches, ...particles];
}

function bindCurves(node: Node | null, channels: readonly VoskChannel[]): Binding[] {
  // Asked of all the node's channels together: a single curve about x or y sends the z curve
  // through `turnFreely` as well, so that each write sets one angle and hands on the other two as
  // they are.
  const isFree = channels.some(({ property, component }) => property === 'eulerAngles' && component !== 2);
  return channels.flatMap(({ property, component, keys }): Binding[] => {
    const setter = isFree && property === 'eulerAngles' ? turnFreely : SETTERS[property];
    const set = node && setter?.(node, component);
    return set ? [(seconds) => set(sampleVoskChannel(keys, seconds))] : [];
  });
}
