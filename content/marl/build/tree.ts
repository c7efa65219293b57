import type { Colour } from '../../kit';
import { branch, type Branch as BranchOf } from '../../hosted/bundle/branch';
import { nameOf, type Link, type RecordRow } from './rows';

interface Place {
  /** From the parent's middle; y runs up. */
  readonly at?: readonly [x: number, y: number];
  readonly size?: readonly [width: number, height: number];
  readonly scale?: number | readonly [across: number, up: number];
  readonly turn?: number;
  /** 0 to 255. */
  readonly opacity?: number;
  /** Shares of the sides that lie left of its point, and below it. */
  readonly anchor?: readonly [x: number, y: number];
  readonly hidden?: boolean;
}

type Fields = Readonly<Record<string, unknown>>;

/** What a node wears: a component's record. */
export type Part = (link: Link) => Fields;

export type Branch = BranchOf<Place, Part>;

/** `node('purse', { at: [0, 20] }, sprite('hud/purse'), [node('amount', { size: [120, 30] })])` */
export const node = branch<Place, Part>;

interface SpriteOptions {
  /** Borders keep their width. */
  readonly sliced?: boolean;
}

/** Without a picture the client gives it one. */
export const sprite =
  (key?: string, { sliced = false }: SpriteOptions = {}): Part =>
  (link) => ({
    __type__: 'cc.Sprite',
    _spriteFrame: key === undefined ? null : link(key),
    _type: sliced ? 1 : 0,
    // Takes the whole picture's size, clear borders included.
    _sizeMode: 2,
    _isTrimmedMode: false,
  });

export interface LabelLook {
  readonly size: number;
  readonly tint?: Colour;
  readonly outline?: Colour;
  readonly align?: 'left' | 'center' | 'right';
}

const rgba = (colour: Colour): Fields => {
  const [r, g, b, a = 255] = (colour.slice(1).match(/../g) ?? []).map((pair) => Number.parseInt(pair, 16));
  return { __type__: 'cc.Color', r, g, b, a };
};

export const label =
  (text: string, { size, tint = '#ffffff', outline, align = 'center' }: LabelLook): Part =>
  () => ({
    __type__: 'cc.Label',
    _string: text,
    _fontSize: size,
    _lineHeight: size,
    _color: rgba(tint),
    _isBold: true,
    _N$horizontalAlign: ['left', 'center', 'right'].indexOf(align),
    _N$verticalAlign: 1,
    ...(outline && { _enableOutline: true, _outlineWidth: 2, _outlineColor: rgba(outline) }),
  });

/** Plays a clip as soon as the node appears. */
export const animation =
  (clip: string): Part =>
  (link) => ({ __type__: 'cc.Animation', _defaultClip: link(clip), _clips: [link(clip)], playOnLoad: true });

export const skeletonPlayer =
  (skeleton: string, animationName: string): Part =>
  (link) => ({
    __type__: 'sp.Skeleton',
    _N$skeletonData: link(skeleton),
    _N$defaultAnimation: animationName,
    loop: true,
  });

export const armaturePlayer =
  (armature: string, animationName: string): Part =>
  (link) => ({
    __type__: 'dragonBones.ArmatureDisplay',
    _N$dragonAsset: link(`${armature} bones`),
    _N$dragonAtlasAsset: link(`${armature} atlas`),
    _animationName: animationName,
  });

/** A value, and how far it may differ from it. */
type Spread = number | readonly [value: number, by: number];
type Pair = readonly [x: number, y: number];

export interface Spray {
  /** Key of a texture. */
  readonly image: string;
  /** Seconds in which it sprays. */
  readonly seconds: number;
  /** Particles a second. */
  readonly rate: number;
  readonly life: Spread;
  readonly size: Spread;
  readonly endSize?: Spread;
  readonly speed: Spread;
  /** Degrees, from the right towards the top. */
  readonly angle?: Spread;
  readonly spin?: Spread;
  readonly room?: Pair;
  readonly pull?: Pair;
  readonly from?: Colour;
  readonly to?: Colour;
  /** Adds its light to what lies behind. */
  readonly bright?: boolean;
}

const spread = (name: string, given: Spread = 0): Fields => {
  const [value, by] = typeof given === 'number' ? [given, 0] : given;
  return { [`_${name}`]: value, [`_${name}Var`]: by };
};
const pair = ([x, y]: Pair = [0, 0]): Fields => ({ __type__: 'cc.Vec2', x, y });

export const spray =
  ({ image, seconds, rate, life, size, endSize = -1, speed, angle = [0, 180], spin, ...look }: Spray): Part =>
  (link) => ({
    __type__: 'cc.ParticleSystem',
    _custom: true,
    _texture: link(image),
    playOnLoad: true,
    _duration: seconds,
    _emissionRate: rate,
    _totalParticles: Math.min(150, Math.ceil(seconds * rate)),
    ...spread('life', life),
    ...spread('startSize', size),
    ...spread('endSize', endSize),
    ...spread('speed', speed),
    ...spread('angle', angle),
    ...spread('endSpin', spin),
    _tangentialAccel: 0,
    _posVar: pair(look.room),
    _gravity: pair(look.pull),
    _startColor: rgba(look.from ?? '#ffffff'),
    _startColorVar: rgba('#00000000'),
    _endColor: rgba(look.to ?? '#ffffff00'),
    _endColorVar: rgba('#00000000'),
    _srcBlendFactor: 770,
    _dstBlendFactor: look.bright ? 1 : 771,
    _emitterMode: 0,
  });

/** Numbers of a spray that lie in a file of their own. */
export const sprayOf =
  (file: string): Part =>
  (link) => ({ __type__: 'cc.ParticleSystem', _custom: false, _file: link(file) });

/** Lays a tree out as the list of records that point at each other by their places. */
function grow(records: unknown[], branch: Branch, parent: unknown, link: Link): unknown {
  const { name, place, parts, children } = branch;
  const { at = [0, 0], size = [0, 0], scale = 1, turn = 0, opacity = 255, anchor = [0.5, 0.5], hidden = false } = place;
  const [across, up] = typeof scale === 'number' ? [scale, scale] : scale;
  const self = { __id__: records.length };
  const own: Record<string, unknown> = {
    __type__: 'cc.Node',
    _name: name,
    _parent: parent,
    _active: !hidden,
    _position: { x: at[0], y: at[1] },
    _contentSize: { width: size[0], height: size[1] },
    _anchorPoint: { x: anchor[0], y: anchor[1] },
    _scaleX: across,
    _scaleY: up,
    _rotationX: turn,
    _rotationY: turn,
    _opacity: opacity,
  };
  records.push(own);
  own._components = parts.map((part) => ({ __id__: records.push({ ...part(link), node: self }) - 1 }));
  own._children = children.map((child) => grow(records, child, self, link));
  return self;
}

export const prefab = (key: string, root: Branch): RecordRow => ({
  key,
  type: 'cc.Prefab',
  record: (link) => {
    const records: unknown[] = [{ __type__: 'cc.Prefab', _name: root.name, data: { __id__: 1 } }];
    grow(records, root, null, link);
    return records;
  },
});

/** A scene is known by its name. */
export const scene = (name: string, ...roots: readonly Branch[]): RecordRow => ({
  key: `db://assets/Scene/${name}.fire`,
  type: 'cc.SceneAsset',
  record: (link) => {
    const own: Record<string, unknown> = { __type__: 'cc.Scene', _name: name };
    const records: unknown[] = [{ __type__: 'cc.SceneAsset', _name: nameOf(name), scene: { __id__: 1 } }, own];
    own._children = roots.map((root) => grow(records, root, { __id__: 1 }, link));
    return records;
  },
});
