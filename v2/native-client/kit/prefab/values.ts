import type { AssetRecord } from '../../../src/packages';
import { type Fields, isFinite } from '../../../src/packages/model/records';
import { componentsOf } from '../../../src/packages/model/prefab/prefab';

/** The numbers of a vector or size, which follow the number of its kind; the given ones where the package has none. */
export function vector(value: unknown, otherwise: readonly number[]): readonly number[] {
  const numbers: unknown[] = Array.isArray(value) ? value.slice(1, 1 + otherwise.length) : [];
  return numbers.length === otherwise.length && numbers.every(isFinite) ? numbers : otherwise;
}

export type Rgba = readonly [red: number, green: number, blue: number, alpha: number];

/** A colour is one number, red in its lowest byte. */
export function rgba(value: unknown, otherwise: Rgba = [255, 255, 255, 255]): Rgba {
  const packed: unknown = Array.isArray(value) ? value[1] : undefined;
  if (!Number.isInteger(packed)) return otherwise;
  const byte = (shift: number) => ((packed as number) >>> shift) & 255;
  return [byte(0), byte(8), byte(16), byte(24)];
}

/** The node's first component of that class that is switched on. */
export const component = (document: AssetRecord, node: Fields | undefined, kind: string): Fields | undefined =>
  componentsOf(document, node, kind).find(({ data }) => data._enabled !== false)?.data;

/** The id of the asset that a field of a component names. */
export const linkedId = (document: AssetRecord, place: unknown): string | undefined =>
  (typeof place === 'number' && document.dependencies[place]?.uuid) || undefined;

/** How a node stands when nothing moves it. Angles in degrees, anticlockwise; y upwards. */
export interface RestPose {
  readonly x: number;
  readonly y: number;
  readonly angle: number;
  readonly scaleX: number;
  readonly scaleY: number;
  /** 0 to 255. */
  readonly opacity: number;
  readonly color: Rgba;
}

/** How a prefab has one of its nodes. */
export function restPoseOf(document: AssetRecord, node: Fields, sprite?: Fields): RestPose {
  const [x = 0, y = 0] = vector(node._lpos, [0, 0, 0]);
  const [, , angle = 0] = vector(node._euler, [0, 0, 0]);
  const [scaleX = 1, scaleY = 1] = vector(node._lscale, [1, 1, 1]);
  const opacity = component(document, node, 'cc.UIOpacity')?._opacity;
  return {
    x,
    y,
    angle,
    scaleX,
    scaleY,
    opacity: typeof opacity === 'number' ? opacity : 255,
    color: rgba(sprite?._color),
  };
}
