import { expect, test } from 'vitest';
import { nodesOf, componentsOf } from '../model/prefab/prefab';
import { writtenSource } from '../model/testing/written-source';
import { UNMOVED } from '../model/space/transform';
import { fromEuler } from '../model/space/vector';
import { BundleWriter, modelNode, solidParticles, type SolidParticles } from '../write';
import { FlatEmitter, type FlatSettings } from './flat-emitter';
import { readEmitter } from './emitter-art';
import { writeQuads } from './quads';
import { countRibbons, writeRibbons } from './ribbons';
import { SolidEmitter } from './solid-emitter';

type Look = Omit<SolidParticles, 'picture'>;

/** Writes an emitter into a package and reads it back. Nothing is left to chance. */
async function emitter(look: Look, change: object = {}): Promise<SolidEmitter> {
  const bundle = new BundleWriter('batch2');
  const system = solidParticles({ picture: bundle.image('spark', new Uint8Array([1])), ...look });
  Object.assign(system.fields, change);
  const prefab = bundle.prefab('Fx', modelNode('Fx', { components: [system] }));
  const document = await writtenSource(bundle).source.read(prefab.id);
  const data = componentsOf(document, nodesOf(document)[0], 'cc.ParticleSystem')[0]!.data;
  return new SolidEmitter(readEmitter(document, data), UNMOVED, () => 0.5);
}

const steady: Look = { life: 100, size: 1, speed: 1, rate: 10 };

test.each<{ why: string; look: Partial<Look>; seconds: number; count: number }>([
  { why: 'one after the other', look: {}, seconds: 2.05, count: 20 },
  { why: 'after its delay', look: { delay: 1 }, seconds: 2.05, count: 10 },
  { why: 'for its time alone', look: { loop: false, seconds: 1 }, seconds: 9, count: 9 },
  { why: 'until there are too many', look: { most: 5 }, seconds: 2, count: 5 },
  { why: 'and lose those that have lived', look: { life: 0.5 }, seconds: 9, count: 5 },
  {
    why: 'at once, and again in each round',
    look: { rate: 0, seconds: 1, bursts: { 0: 3, 0.5: 4 } },
    seconds: 1.7,
    count: 14,
  },
])('particles come $why', async ({ look, seconds, count }) => {
  const made = await emitter({ ...steady, ...look });
  made.run(seconds);
  expect(Math.abs(made.particles.length - count)).toBeLessThanOrEqual(1);
  made.restart();
  expect(made.particles).toHaveLength(0);
  made.run(seconds);
  expect(Math.abs(made.particles.length - count)).toBeLessThanOrEqual(1);
});

const burst = { ...steady, rate: 0, bursts: { 0: 1 }, loop: false };

test('a particle falls by its weight in the world, however the emitter is turned', async () => {
  const made = await emitter({ ...burst, speed: 0, gravity: 1 });
  made.pose = { ...UNMOVED, q: fromEuler({ x: 0, y: 0, z: 90 }) };
  made.run(1);
  const [x, y] = made.particles[0]!.position;
  // Down in the world is the emitter's own -x.
  expect([x! < -4, Math.abs(y!) < 0.01]).toEqual([true, true]);
});

test('sizes, colours and pictures change in the course of a life, and quads face the eye', async () => {
  const made = await emitter({
    ...burst,
    life: 1,
    speed: 0,
    colour: '#ffffff80',
    grows: { 0: 0, 1: 2 },
    fades: { 0: '#ff0000', 1: '#0000ff' },
    tiles: [2, 2],
  });
  made.run(0.6);
  const [particle] = made.particles;
  expect(particle!.size[0]).toBeCloseTo(1.2, 1);
  expect([particle!.color[0]! < 128, particle!.color[2]! > 128, particle!.color[3]]).toEqual([true, true, 128]);

  const vertices = new Float32Array(4 * 9);
  const eye = { p: { x: 9, y: 0, z: 0 }, q: fromEuler({ x: 0, y: 90, z: 0 }) };
  expect(writeQuads(made, eye, UNMOVED, { vertices, stride: 9 })).toBe(1);
  const [x, y, z, u, v] = vertices;
  expect(x).toBeCloseTo(0);
  expect([y, z].map((each) => Math.round(each! * 10))).toEqual([6, 6]);
  // The third of four pictures.
  expect([u, v]).toEqual([0, 0.5]);
});

const blank = new BundleWriter('none').image('none', new Uint8Array([1]));
type Written = { fields: Record<string, Written & number> };
const written = (look: Partial<Look>) => solidParticles({ picture: blank, ...steady, ...look }) as unknown as Written;

test('a particle leaves a ribbon that shows the eye its face and ends after its time', async () => {
  const made = await emitter({
    ...burst,
    speed: 6,
    from: { shape: 'cone', angle: 0, radius: 0, turn: [0, -90, 0] },
    trail: { material: blank, life: 0.5, width: 0.2, colour: { 0: '#ffffff', 1: '#ff0000' } },
  });
  made.run(1);
  const [{ position, trail }] = made.particles as [(typeof made.particles)[0]];
  const length = position[0]! - trail!.points[0]!.x;
  expect([length > 2.5, length <= 3]).toEqual([true, true]);
  const vertices = new Float32Array(countRibbons(made) * 4 * 9);
  const eye = { p: { x: 3, y: 0, z: 9 }, q: fromEuler({ x: 0, y: 0, z: 0 }) };
  const quads = writeRibbons(made, eye, { vertices, stride: 9 });
  expect(quads).toBeGreaterThan(10);
  const vertex = (i: number) =>
    Array.from(vertices.subarray(i * 9, i * 9 + 9), (each) => Math.round(each * 10) / 10 + 0);
  // The oldest end is red, and the quads are as high as the ribbon is wide.
  const [[x, y, z, u, v, ...colour], [, above]] = [vertex(0), vertex(1)] as [number[], number[]];
  expect([Math.abs(y! - above!), z, u, v, colour]).toEqual([expect.closeTo(0.2), 0, 1, 0, [1, 0, 0, 1]]);
  expect(vertex(quads * 4 - 1)[0]! - x!).toBeCloseTo(length, 0);
});

test.each([
  { what: 'stays', way: 1, at: 100 },
  { what: 'goes round', way: 2, at: 25 },
  { what: 'turns back', way: 3, at: 75 },
])('past its end a curve $what', async ({ way, at }) => {
  const { rateOverTime } = written({ rate: { 0: 0, 1: 100 } }).fields;
  Object.assign(rateOverTime!.fields.spline!.fields, { postExtrapolation: way });
  const made = await emitter(steady, { rateOverTime });
  expect(made.art.rate(1.25, 0)).toBeCloseTo(at);
});

test('a range of an unknown kind is refused', async () => {
  const { startSpeed } = written({}).fields;
  Object.assign(startSpeed!.fields, { mode: 7 });
  await expect(emitter(steady, { startSpeed })).rejects.toThrow('M7011_SOURCE_BATTLE_PARTICLE_RANGE:7');
});

const clear = { r: 0, g: 0, b: 0, a: 0 };
const flat: FlatSettings = {
  duration: 1,
  emissionRate: 10,
  totalParticles: 100,
  life: 5,
  lifeVar: 0,
  angle: 90,
  angleVar: 0,
  speed: 100,
  speedVar: 0,
  startSize: 10,
  startSizeVar: 0,
  endSize: 30,
  endSizeVar: 0,
  startSpin: 0,
  startSpinVar: 0,
  endSpin: 0,
  endSpinVar: 0,
  radialAccel: 0,
  radialAccelVar: 0,
  gravity: { x: 0, y: -100 },
  posVar: { x: 0, y: 0 },
  startColor: { r: 255, g: 255, b: 255, a: 255 },
  startColorVar: clear,
  endColor: clear,
  endColorVar: clear,
  rotationIsDir: true,
};

test('flat particles fly, fall, turn to their way and end', () => {
  const made = new FlatEmitter(flat);
  made.run(0.5);
  const [oldest] = made.particles;
  expect([oldest!.x, oldest!.y > 20, oldest!.startSpin]).toEqual([expect.closeTo(0), true, -90]);
  made.run(3.5);
  expect(Math.abs(made.particles.length - 10)).toBeLessThanOrEqual(1);
  expect(oldest!.y).toBeLessThan(0);
  made.run(4);
  expect([made.particles.length, made.isDry]).toEqual([0, true]);
});
