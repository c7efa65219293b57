import { AssetObject, color, size, vec2, vec3, type AssetLink, type Data, type FieldValue } from './values';

export interface NodeOptions {
  /** From the parent's origin, y upwards. */
  at?: readonly [x: number, y: number, z?: number];
  /** Degrees, anticlockwise. */
  angle?: number;
  scale?: number | readonly [x: number, y: number];
  active?: boolean;
  /** One of `LAYERS`, where it isn't that of the interface. */
  layer?: number;
  /** 0 to 255. */
  opacity?: number;
  /** The node's box, with the share of it that lies left of and below the origin. */
  size?: readonly [width: number, height: number];
  anchor?: readonly [x: number, y: number];
  components?: readonly AssetObject[];
  children?: readonly AssetObject[];
}

export function node(name: string, options: NodeOptions = {}): AssetObject {
  const { at = [0, 0], angle = 0, scale = 1, active = true, children = [] } = options;
  const [scaleX, scaleY] = typeof scale === 'number' ? [scale, scale] : scale;
  const made = new AssetObject('cc.Node', {
    _name: name,
    _active: active,
    _parent: null,
    _children: children,
    _components: [...boxOf(options), ...(options.components ?? [])],
    _lpos: vec3(at[0], at[1], at[2]),
    _euler: vec3(0, 0, angle),
    _lscale: vec3(scaleX, scaleY, 1),
    _layer: options.layer,
  });
  for (const child of children) child.fields._parent = made;
  return made;
}

function boxOf({ size: box, anchor = [0.5, 0.5], opacity }: NodeOptions): AssetObject[] {
  return [
    ...(box
      ? [component('cc.UITransform', { contentSize: size(box[0], box[1]), anchorPoint: vec2(anchor[0], anchor[1]) })]
      : []),
    ...(opacity === undefined ? [] : [component('cc.UIOpacity', { opacity })]),
  ];
}

/** The one property of the engine's own that packages store by its plain name. */
const PLAIN = 'playOnLoad';

/**
 * A component by its class name: the engine's, as "cc.Sprite", or a script of the game. Properties have the names that they
 * have in the game. Nodes and components of the same asset stand for themselves, other assets are links.
 */
export function component(kind: string, properties: Readonly<Record<string, FieldValue>> = {}): AssetObject {
  const stored = Object.entries(properties).map(([name, value]) => {
    const own = kind.startsWith('cc.') || name === 'enabled';
    return [own && name !== PLAIN ? `_${name}` : name, value];
  });
  return new AssetObject(kind, Object.fromEntries(stored) as Record<string, FieldValue>);
}

export interface SpriteOptions {
  /** "#rrggbb" or "#rrggbbaa". */
  tint?: string;
  /** Light that is added to what lies below. */
  glow?: boolean;
  /** The node keeps its own size, and the picture fills it. */
  stretched?: boolean;
  /** How a stretched picture fills it: 'sliced' keeps the frame's borders. */
  fill?: 'plain' | 'sliced' | 'tiled';
}

export function sprite(frame: AssetLink | null, options: SpriteOptions = {}): AssetObject {
  const { tint = '#ffffff', glow = false, fill = 'plain', stretched = fill !== 'plain' } = options;
  return component('cc.Sprite', {
    spriteFrame: frame,
    color: color(tint),
    type: { plain: 0, sliced: 1, tiled: 2 }[fill],
    sizeMode: stretched ? 0 : 2,
    // The node's box holds the clear borders that the atlas leaves out, too.
    isTrimmedMode: false,
    dstBlendFactor: glow ? 1 : 4,
  });
}

/** What a "cc.Button" holds in `handlers`: the method of a script that a click calls. */
export const handler = (on: AssetObject, script: string, method: string, data: Data = null): AssetObject =>
  new AssetObject('ClickHandler', { node: on, script, method, data });

/** Plays the first clip as soon as the node appears, unless told otherwise. */
export function animation(clips: readonly AssetLink[], playOnLoad = true): AssetObject {
  return component('cc.Animation', { clips, defaultClip: clips[0] ?? null, playOnLoad });
}
