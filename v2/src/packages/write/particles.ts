import { CONE, RANDOM_ARC, SHELL, SPHERE, VOLUME, BOX, CIRCLE } from '../particles/shape';
import { FACING, LYING, MESH, STRETCHED } from '../particles/emitter-art';
import { component } from './nodes';
import { AssetObject, color, vec2, vec3, type AssetLink, type FieldValue, type Packed } from './values';

/** A value, and how far particles may differ from it. */
export type Spread = readonly [value: number, by: number];

export interface FlatParticles {
  /** A sprite frame. */
  readonly picture: AssetLink;
  /** Seconds; endless where none are given. */
  readonly seconds?: number;
  /** Particles a second, and the most at one time. */
  readonly rate: number;
  readonly most: number;
  readonly life: Spread;
  /** Degrees, anticlockwise from the right; pixels a second. */
  readonly angle: Spread;
  readonly speed: Spread;
  readonly size: readonly [start: Spread, end: Spread];
  /** How far they have turned in the end. */
  readonly spin?: Spread;
  readonly gravity?: readonly [x: number, y: number];
  /** How far from the node they may begin. */
  readonly area?: readonly [x: number, y: number];
  /** "#rrggbbaa" */
  readonly colours: readonly [start: string, end: string];
  /** They turn to where they fly. */
  readonly followWay?: boolean;
  /** Light that is added to what lies below. */
  readonly glow?: boolean;
  readonly playOnLoad?: boolean;
}

const spread = (name: string, [value, by]: Spread) => ({ [name]: value, [`${name}Var`]: by });

/** Particles in the interface. They are stored by plain names, unlike the engine's other components. */
export function flatParticles(look: FlatParticles): AssetObject {
  const { seconds = -1, gravity = [0, 0], area = [0, 0], followWay = false, playOnLoad = true } = look;
  return new AssetObject('cc.ParticleSystem2D', {
    _custom: true,
    playOnLoad,
    duration: seconds,
    emissionRate: look.rate,
    _totalParticles: look.most,
    ...spread('life', look.life),
    ...spread('angle', look.angle),
    ...spread('speed', look.speed),
    ...spread('startSize', look.size[0]),
    ...spread('endSize', look.size[1]),
    ...spread('endSpin', look.spin ?? [0, 0]),
    gravity: vec2(...gravity),
    posVar: vec2(...area),
    _startColor: color(look.colours[0]),
    _startColorVar: color('#00000000'),
    _endColor: color(look.colours[1]),
    _endColorVar: color('#00000000'),
    rotationIsDir: followWay,
    ...(look.glow && { _dstBlendFactor: 1 }),
    _spriteFrame: look.picture,
  });
}

/** One number, any between two, or one by the share of the time that it belongs to. */
export type Amount = number | readonly [least: number, most: number] | Readonly<Record<number, number>>;

/** One colour, any between two, or one by the share of the time. "#rrggbb" or "#rrggbbaa". */
export type Shade = string | readonly [one: string, other: string] | Readonly<Record<number, string>>;

const isPair = <Value>(value: unknown): value is readonly [Value, Value] => Array.isArray(value);
const byShare = <Value>(values: Readonly<Record<number, Value>>) =>
  Object.entries(values)
    .map(([at, value]) => [Number(at), value] as const)
    .sort(([one], [other]) => one - other);

function amount(value: Amount): AssetObject {
  const range = (fields: Record<string, FieldValue>) => new AssetObject('cc.CurveRange', fields);
  if (typeof value === 'number') return range({ mode: 0, constant: value });
  if (isPair<number>(value)) return range({ mode: 3, constantMin: value[0], constantMax: value[1] });
  const keys = byShare(value);
  const spline = new AssetObject('cc.RealCurve', {
    _times: keys.map(([at]) => at),
    _values: keys.map(([, each]) => new AssetObject('cc.RealKeyframeValue', { value: each, interpolationMode: 0 })),
  });
  return range({ mode: 1, spline, multiplier: 1 });
}

function shade(value: Shade): AssetObject {
  const range = (fields: Record<string, FieldValue>) => new AssetObject('cc.GradientRange', fields);
  if (typeof value === 'string') return range({ _mode: 0, color: color(value) });
  if (isPair<string>(value)) return range({ _mode: 2, colorMin: color(value[0]), colorMax: color(value[1]) });
  const keys = byShare(value).map(([time, each]) => [time, color(each)] as const);
  const alphaOf = ({ numbers }: Packed) => numbers[1]! >>> 24;
  const gradient = new AssetObject('cc.Gradient', {
    colorKeys: keys.map(([time, each]) => new AssetObject('cc.ColorKey', { time, color: each })),
    alphaKeys: keys.map(([time, each]) => new AssetObject('cc.AlphaKey', { time, alpha: alphaOf(each) })),
  });
  return range({ _mode: 1, gradient });
}

const KINDS = { box: BOX, circle: CIRCLE, cone: CONE, sphere: SPHERE };
const LOOKS = { facing: FACING, stretched: STRETCHED, lying: LYING };

export interface SolidParticles {
  /** An image or a texture. */
  readonly picture: AssetLink;
  /** Added light where none is given. */
  readonly material?: AssetLink;
  /** Every particle shows it. Otherwise a particle is a square that faces the camera, unless told otherwise. */
  readonly mesh?: AssetLink;
  readonly look?: keyof typeof LOOKS;
  /** The length of one cycle, and whether there is another. */
  readonly seconds?: number;
  readonly loop?: boolean;
  readonly delay?: number;
  /** Particles a second, those that come at once by second, and the most at one time. */
  readonly rate?: Amount;
  readonly bursts?: Readonly<Record<number, Amount>>;
  readonly most?: number;
  readonly life: Amount;
  readonly speed?: Amount;
  readonly size: Amount;
  /** Degrees. */
  readonly angle?: number;
  /** Times the earth's. */
  readonly gravity?: Amount;
  readonly colour?: Shade;
  /** By the share of a particle's life: these multiply its size and its colour. */
  readonly grows?: Amount;
  readonly fades?: Shade;
  /** Where they begin. They start along the node's own -z, or away from the middle of a circle or sphere. */
  readonly from?: {
    readonly shape: keyof typeof KINDS;
    readonly radius?: number;
    /** Degrees, of a cone. */
    readonly angle?: number;
    readonly size?: readonly [x: number, y: number, z: number];
    /** Degrees about x, y and z. */
    readonly turn?: readonly [x: number, y: number, z: number];
  };
  /** How many pictures the texture holds, which follow each other in a particle's life. */
  readonly tiles?: readonly [columns: number, rows: number];
  /** A ribbon behind each particle, with the picture of a material of its own. */
  readonly trail?: {
    readonly material: AssetLink;
    readonly life: Amount;
    readonly width: Amount;
    /** By the way back from the particle. */
    readonly colour?: Shade;
  };
  /** They stay behind when the node moves. */
  readonly stay?: boolean;
  readonly playOnLoad?: boolean;
}

const RADIANS = Math.PI / 180;

/** Particles among the 3D models. */
export function solidParticles(look: SolidParticles): AssetObject {
  const { seconds = 5, loop = true, bursts = {}, from, tiles, mesh, trail } = look;
  const module = (kind: string, fields: Record<string, FieldValue>) =>
    new AssetObject(`cc.${kind}`, { _enable: true, ...fields });
  return new AssetObject('cc.ParticleSystem', {
    playOnLoad: look.playOnLoad ?? true,
    duration: seconds,
    loop,
    simulationSpeed: 1,
    _capacity: look.most ?? 100,
    _simulationSpace: look.stay ? 0 : 1,
    scaleSpace: 1,
    startDelay: amount(look.delay ?? 0),
    rateOverTime: amount(look.rate ?? 0),
    bursts: byShare(bursts).map(
      ([_time, count]) => new AssetObject('cc.Burst', { _time, _repeatCount: 1, count: amount(count) }),
    ),
    startLifetime: amount(look.life),
    startSpeed: amount(look.speed ?? 0),
    startSizeX: amount(look.size),
    startRotationZ: amount((look.angle ?? 0) * RADIANS),
    gravityModifier: amount(look.gravity ?? 0),
    startColor: shade(look.colour ?? '#ffffff'),
    _sizeOvertimeModule: look.grows === undefined ? undefined : module('SizeModule', { size: amount(look.grows) }),
    _colorOverLifetimeModule: look.fades && module('ColorModule', { color: shade(look.fades) }),
    _shapeModule:
      from &&
      module('ShapeModule', {
        _shapeType: KINDS[from.shape],
        emitFrom: from.shape === 'cone' ? SHELL : VOLUME,
        arcMode: RANDOM_ARC,
        radius: from.radius ?? 1,
        _angle: (from.angle ?? 25) * RADIANS,
        _scale: vec3(...(from.size ?? [1, 1, 1])),
        _rotation: vec3(...(from.turn ?? [0, 0, 0])),
      }),
    _textureAnimationModule:
      tiles &&
      module('TextureModule', {
        _numTilesX: tiles[0],
        _numTilesY: tiles[1],
        cycleCount: 1,
        frameOverTime: amount({ 0: 0, 1: 1 }),
      }),
    _trailModule:
      trail &&
      module('TrailModule', {
        mode: 0,
        textureMode: 0,
        _space: 0,
        widthFromParticle: false,
        colorFromParticle: false,
        existWithParticles: true,
        _minParticleDistance: 0.1,
        lifeTime: amount(trail.life),
        widthRatio: amount(trail.width),
        colorOverTrail: shade(trail.colour ?? '#ffffff'),
        colorOvertime: shade('#ffffff'),
      }),
    _materials: trail && [[look.material ?? trail.material, trail.material]],
    renderer: component('cc.ParticleSystemRenderer', {
      renderMode: mesh ? MESH : LOOKS[look.look ?? 'facing'],
      mainTexture: look.picture,
      mesh,
      cpuMaterial: look.material,
    }),
  });
}
