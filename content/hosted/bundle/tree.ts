import {
  animation as animationOf,
  color,
  component,
  node as nodeOf,
  sprite as spriteOf,
  type AssetObject,
  type FieldValue,
  type NodeOptions,
  type SpriteOptions,
} from '../../../v2/src/packages/write';
import { branch, type Branch as BranchOf } from './branch';
import type { Find } from './find';

/** A component, made once all assets have their ids. It may name nodes below its own. */
export type Part = (find: Find, children: readonly AssetObject[]) => AssetObject;

type Place = Omit<NodeOptions, 'components' | 'children'>;

export type Branch = BranchOf<Place, Part>;

/** `node('fish', { at: [0, 20] }, sprite('texture/fish/1'), animation('animation/swim'), [node('eye')])` */
export const node = branch<Place, Part>;

export function grow({ name, place, parts, children: branches }: Branch, find: Find): AssetObject {
  const children = branches.map((branch) => grow(branch, find));
  return nodeOf(name, { ...place, components: parts.map((part) => part(find, children)), children });
}

export const sprite =
  (frame: string, options?: SpriteOptions): Part =>
  (find) =>
    spriteOf(find('cc.SpriteFrame', frame), options);

/** Plays the first clip as soon as the node appears. */
export const animation =
  (...clips: readonly string[]): Part =>
  (find) =>
    animationOf(clips.map((clip) => find('cc.AnimationClip', clip)));

/** Waits until it is told which clip to play. */
export const motions =
  (...clips: readonly string[]): Part =>
  (find) =>
    animationOf(
      clips.map((clip) => find('cc.AnimationClip', clip)),
      false,
    );

/** Plays a skeleton around the node's origin, over and over. */
export const skeletonPlayer =
  (skeleton: string, animation: string): Part =>
  (find) =>
    component('sp.Skeleton', {
      _skeletonData: find('sp.SkeletonData', skeleton),
      defaultAnimation: animation,
      loop: true,
    });

export interface LabelLook {
  readonly font?: string;
  readonly size: number;
  /** "#rrggbb" */
  readonly tint?: string;
  readonly outline?: string;
  /** The text shrinks to fit the node's box. */
  readonly fits?: boolean;
}

export const label =
  (text: string, { font, size, tint = '#ffffff', outline, fits = false }: LabelLook): Part =>
  (find) =>
    component('cc.Label', {
      string: text,
      font: font === undefined ? undefined : find('cc.BitmapFont', font),
      fontSize: size,
      lineHeight: size,
      isBold: true,
      color: color(tint),
      overflow: fits ? 2 : 0,
      ...(outline !== undefined && { enableOutline: true, outlineWidth: 3, outlineColor: color(outline) }),
    });

/** Shows its state by the pictures of its last child. */
export const button =
  (shown: Readonly<Record<'normal' | 'hover' | 'pressed' | 'disabled', string>>): Part =>
  (find, children) =>
    component('cc.Button', {
      transition: 2,
      target: children.at(-1),
      ...Object.fromEntries(
        Object.entries(shown).map(([state, frame]) => [`${state}Sprite`, find('cc.SpriteFrame', frame)]),
      ),
    });

/** A component of the engine or a script of the game, by its class name. */
export const part =
  (kind: string, properties?: Readonly<Record<string, FieldValue>>): Part =>
  () =>
    component(kind, properties);
