import { AssetObject, color, vec2 } from '../../../v2/src/packages/write';
import type { Part } from './tree';

/** A value, and how far particles may differ from it. */
type Spread = readonly [value: number, by: number];

export interface Particles {
  readonly picture: string;
  /** Seconds; endless where none are given. */
  readonly seconds?: number;
  /** Particles a second, and the most at one time. */
  readonly rate: number;
  readonly most: number;
  readonly life: Spread;
  readonly angle: Spread;
  readonly speed: Spread;
  readonly size: readonly [start: Spread, end: Spread];
  readonly spin?: Spread;
  readonly gravity?: readonly [x: number, y: number];
  /** How far from the node they may begin. */
  readonly area?: readonly [x: number, y: number];
  /** "#rrggbbaa" */
  readonly colours: readonly [start: string, end: string];
  /** They turn to where they fly. */
  readonly followWay?: boolean;
}

/** Particles are stored by plain names, unlike the engine's other components. */
export const particles =
  (look: Particles): Part =>
  (find) => {
    const { seconds = -1, rate, most, gravity = [0, 0], area = [0, 0], colours, followWay = false } = look;
    const spread = (name: string, [value, by]: Spread) => ({ [name]: value, [`${name}Var`]: by });
    return new AssetObject('cc.ParticleSystem2D', {
      _custom: true,
      playOnLoad: true,
      duration: seconds,
      emissionRate: rate,
      _totalParticles: most,
      ...spread('life', look.life),
      ...spread('angle', look.angle),
      ...spread('speed', look.speed),
      ...spread('startSize', look.size[0]),
      ...spread('endSize', look.size[1]),
      ...spread('endSpin', look.spin ?? [0, 0]),
      gravity: vec2(...gravity),
      posVar: vec2(...area),
      _startColor: color(colours[0]),
      _startColorVar: color('#00000000'),
      _endColor: color(colours[1]),
      _endColorVar: color('#00000000'),
      rotationIsDir: followWay,
      _spriteFrame: find('cc.SpriteFrame', look.picture),
    });
  };
