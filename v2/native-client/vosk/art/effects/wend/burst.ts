import type { Point, SceneNode } from '../../../../../../engine/index';
import type { AssetDocument } from '../../../../../src/packages/model/asset-source';
import { isFinite, type Fields } from '../../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import type { VoskFrameArt } from '../../../../kit/picture/frame-art';
import { childNode, findNode } from '../../prefab/find-node';
import { linkedId, rgba } from '../../prefab/values';
import { clamp } from '../../stage';
import { drawParticle } from './draw-particle';
import { drawn, emitterOf, settingsOf, spreadWith, type Spread } from './particle-source';

/** Particles that fly out once. Units as for bubbles. */
export interface VoskWendBurstSpec {
  readonly frame: VoskFrameArt;
  readonly origin: Point;
  readonly gravity: Point;
  readonly duration: number;
  readonly rate: number;
  readonly life: Spread;
  readonly angle: Spread;
  readonly speed: Spread;
  readonly startSize: Spread;
  readonly endSize: Spread;
  readonly endSpin: Spread;
  readonly startAlpha: Spread;
  readonly endAlpha: number;
}

/** The bubbles that come with the boss of game 38002. */
export async function prepareVoskWendBossParticles(source: VoskSourceArt): Promise<VoskWendBurstSpec> {
  const scene = await source.prefab('prefab/Wendlow');
  const group = childNode(scene, findNode(scene, 'bossComing'), 'Particle_Group');
  const node = childNode(scene, group, 'Particle2D_Bubble01');
  if (!group || !node) return fail('VOSK_WEND_BOSS_PARTICLE');
  const [from, more] = [pointOf(group._lpos), pointOf(node._lpos)];
  return readVoskWendParticleEmitter(source, scene, node, { x: from.x + more.x, y: from.y + more.y });
}

export async function readVoskWendParticleEmitter(
  source: VoskSourceArt,
  prefab: AssetDocument,
  node: Fields | undefined,
  origin: Point = { x: 0, y: 0 },
): Promise<VoskWendBurstSpec> {
  const data = emitterOf(prefab, node);
  const fits = data && data._enabled !== false && data._custom === true && data.rotationIsDir === true;
  requireValue(fits, 'VOSK_WEND_BOSS_PARTICLE');
  const frame = linkedId(prefab, data._spriteFrame) ?? fail('VOSK_WEND_BOSS_PARTICLE_FRAME');
  const number = settingsOf(data, 'VOSK_WEND_BOSS_PARTICLE_VALUE: ');
  const spread = spreadWith(number);
  const duration = number('duration', -1);
  const rate = number('emissionRate', 10);
  const isBurst = duration > 0 && rate > 0 && rate * duration <= number('_totalParticles', 150);
  requireValue(isBurst, 'VOSK_WEND_BOSS_PARTICLE_EMISSION');
  return {
    frame: await source.frameUuid(frame),
    origin,
    gravity: pointOf(data.gravity),
    duration,
    rate,
    life: spread('life', 1),
    angle: spread('angle', 90, 20),
    speed: spread('speed', 180, 50),
    startSize: spread('startSize', 50),
    endSize: spread('endSize', 0),
    endSpin: spread('endSpin', 0),
    startAlpha: [rgba(data._startColor)[3], rgba(data._startColorVar, [0, 0, 0, 0])[3]],
    endAlpha: rgba(data._endColor, [255, 255, 255, 0])[3],
  };
}

function pointOf(value: unknown): Point {
  if (value === undefined || value === null) return { x: 0, y: 0 };
  const [, x, y]: unknown[] = Array.isArray(value) ? value : [];
  return isFinite(x) && isFinite(y) ? { x, y } : fail('VOSK_WEND_PARTICLE_POSITION');
}

interface Spark {
  /** Seconds. */
  readonly born: number;
  readonly life: number;
  readonly speedX: number;
  readonly speedY: number;
  /** Degrees, clockwise on the screen. */
  readonly rotation: number;
  readonly spin: number;
  readonly startSize: number;
  readonly endSize: number;
  readonly startAlpha: number;
}

/** Gives what draws the burst into the node as it is after so many ms. All of it is settled from the beginning. */
export function createVoskWendBossParticles(
  node: SceneNode,
  spec: VoskWendBurstSpec,
  random: () => number = Math.random,
): (elapsedMs: number) => void {
  const count = Math.floor(spec.duration * spec.rate);
  const sparks = Array.from({ length: count }, (_, i) => sparkOf(spec, (i + 1) / spec.rate, random));
  let shown = NaN;
  return (elapsedMs) => {
    if (elapsedMs === shown) return;
    shown = elapsedMs;
    node.draw.clear();
    for (const spark of sparks) drawSpark(node, spec, spark, elapsedMs / 1000 - spark.born);
  };
}

function sparkOf(spec: VoskWendBurstSpec, born: number, random: () => number): Spark {
  const draw = (value: Spread) => drawn(value, random);
  const positive = (value: Spread) => Math.max(0, draw(value));
  const degrees = draw(spec.angle);
  const angle = (degrees * Math.PI) / 180;
  const speed = draw(spec.speed);
  return {
    born,
    life: positive(spec.life),
    speedX: Math.cos(angle) * speed,
    speedY: Math.sin(angle) * speed,
    rotation: -degrees,
    spin: draw(spec.endSpin),
    startSize: positive(spec.startSize),
    endSize: positive(spec.endSize),
    startAlpha: clamp(draw(spec.startAlpha), 0, 255),
  };
}

function drawSpark(node: SceneNode, spec: VoskWendBurstSpec, spark: Spark, age: number): void {
  if (age < 0 || age >= spark.life) return;
  const { frame, origin, gravity } = spec;
  const share = age / spark.life;
  const alpha = spark.startAlpha + (spec.endAlpha - spark.startAlpha) * share;
  if (alpha <= 0) return;
  const size = spark.startSize + (spark.endSize - spark.startSize) * share;
  const scale = size / Math.max(frame.width, frame.height);
  const x = origin.x + spark.speedX * age + (gravity.x * age * age) / 2;
  const y = origin.y + spark.speedY * age + (gravity.y * age * age) / 2;
  drawParticle(node, frame, x, -y, scale, scale, spark.rotation + spark.spin * share, alpha / 255, '#ffffff');
}
