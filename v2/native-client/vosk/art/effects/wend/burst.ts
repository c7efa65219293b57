/*
 * Reads an emitter that fires once and draws it at whatever age is asked for. The reader accepts a
 * burst only if its capacity can't hold particles back, because the sparks are all made in
 * advance. From then on each spark is a formula of its age, with no state carried from frame to
 * frame, so time may jump or run backwards. The boss's bubbles add their place in the scene as
 * origin; the big win uses the same reader without one.
 */
import type { Point, SceneNode } from '../../../../../../engine/index';
import type { AssetDocument } from '../../../../../src/packages/model/asset-source';
import { isFinite, type Fields } from '../../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../../src/primitives';
import { drawTurned, type ParticleArt } from '../../../../kit/picture/particles';
import { childNode, findNode } from '../../../../kit/prefab/find-node';
import { emitterOf, readParticles } from '../../../../kit/prefab/particles';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { clamp } from '../../stage';

/** Particles that fly out once. */
export type VoskWendBurstSpec = ParticleArt;

const CODES = {
  emitter: 'VOSK_WEND_BOSS_PARTICLE',
  frame: 'VOSK_WEND_BOSS_PARTICLE_FRAME',
  value: 'VOSK_WEND_BOSS_PARTICLE_VALUE: ',
};

/** The bubbles that come with the boss of game 38002. */
export async function prepareVoskWendBossParticles(source: VoskSourceArt): Promise<VoskWendBurstSpec> {
  const scene = await source.prefab('prefab/Wendlow');
  const group = childNode(scene, findNode(scene, 'bossComing'), 'Particle_Group');
  const node = childNode(scene, group, 'Particle2D_Bubble01');
  if (!group || !node) return fail(CODES.emitter);
  // The two positions are added without scale or rotation: (1, 2) and (10, 20) give (11, 22).
  const [from, more] = [pointOf(group._lpos), pointOf(node._lpos)];
  return readVoskWendParticleEmitter(source, scene, node, { x: from.x + more.x, y: from.y + more.y });
}

export async function readVoskWendParticleEmitter(
  source: VoskSourceArt,
  prefab: AssetDocument,
  node: Fields | undefined,
  origin: Point = { x: 0, y: 0 },
): Promise<VoskWendBurstSpec> {
  const art = await readParticles(source, prefab, node, CODES);
  const { duration, emissionRate, totalParticles, rotationIsDir } = art.settings;
  // `sparkOf` turns each picture along its way, so an emitter that doesn't ask for this is
  // refused.
  requireValue(rotationIsDir, CODES.emitter);
  // The duration must be positive and the total must fit the capacity. Otherwise births would
  // depend on earlier deaths and couldn't be settled beforehand.
  const isBurst = duration > 0 && emissionRate > 0 && emissionRate * duration <= totalParticles;
  requireValue(isBurst, 'VOSK_WEND_BOSS_PARTICLE_EMISSION');
  // An absent gravity counts as none; a malformed one is refused.
  const gravity = pointOf(emitterOf(prefab, node)?.gravity);
  return { ...art, origin, settings: { ...art.settings, gravity } };
}

function pointOf(value: unknown): Point {
  if (value === undefined || value === null) return { x: 0, y: 0 };
  // The first entry of the array isn't a coordinate and is skipped.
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
  /**
   * Degrees added by the end of the life; halfway through it is half of them.
   */
  readonly spin: number;
  readonly startSize: number;
  readonly endSize: number;
  readonly startAlpha: number;
}

/** Gives what draws the burst into the node as it is after so many ms. All of it is settled from the beginning. */
export function createVoskWendBossParticles(
  node: SceneNode,
  art: VoskWendBurstSpec,
  random: () => number = Math.random,
): (elapsedMs: number) => void {
  const { duration, emissionRate } = art.settings;
  const count = Math.floor(duration * emissionRate);
  // The first spark comes after one full interval: a rate of 20 over 0.5 seconds gives ten, born
  // from 0.05 to 0.5.
  const sparks = Array.from({ length: count }, (_, i) => sparkOf(art, (i + 1) / emissionRate, random));
  // NaN equals nothing, so the first call draws at whatever time it comes. After that the same
  // time twice costs nothing.
  let shown = NaN;
  return (elapsedMs) => {
    if (elapsedMs === shown) return;
    shown = elapsedMs;
    node.draw.clear();
    for (const spark of sparks) drawSpark(node, art, spark, elapsedMs / 1000 - spark.born);
  };
}

function sparkOf({ settings }: VoskWendBurstSpec, born: number, random: () => number): Spark {
  // Evenly spread from `value - spread` up to `value + spread`.
  const about = (value: number, spread: number) => value + (2 * random() - 1) * spread;
  const degrees = about(settings.angle, settings.angleVar);
  const angle = (degrees * Math.PI) / 180;
  const speed = about(settings.speed, settings.speedVar);
  return {
    born,
    life: Math.max(0, about(settings.life, settings.lifeVar)),
    speedX: Math.cos(angle) * speed,
    speedY: Math.sin(angle) * speed,
    rotation: -degrees,
    spin: about(settings.endSpin, settings.endSpinVar),
    startSize: Math.max(0, about(settings.startSize, settings.startSizeVar)),
    endSize: Math.max(0, about(settings.endSize, settings.endSizeVar)),
    startAlpha: clamp(about(settings.startColor.a, settings.startColorVar.a), 0, 255),
  };
}

function drawSpark(node: SceneNode, { frame, origin, settings }: VoskWendBurstSpec, spark: Spark, age: number): void {
  // Not born yet, or gone. A life of 0 ends here too, before it is divided by.
  if (age < 0 || age >= spark.life) return;
  const { gravity, endColor } = settings;
  const share = age / spark.life;
  const alpha = spark.startAlpha + (endColor.a - spark.startAlpha) * share;
  if (alpha <= 0) return;
  const size = spark.startSize + (spark.endSize - spark.startSize) * share;
  // The longer side gets the size and the picture keeps its shape.
  const scale = size / Math.max(frame.width, frame.height);
  // Distance under steady acceleration, worked out from the birth and not summed up in steps, so
  // the frame rate doesn't change the path.
  const x = origin.x + spark.speedX * age + (gravity.x * age * age) / 2;
  const y = origin.y + spark.speedY * age + (gravity.y * age * age) / 2;
  // The settings have y upwards and the screen downwards, hence the minus. White leaves the
  // picture's colours as they are; of the emitter's colours just the alpha is used.
  drawTurned(node, frame, x, -y, scale, scale, spark.rotation + spark.spin * share, alpha / 255, '#ffffff');
}
