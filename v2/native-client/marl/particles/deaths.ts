/*
 * Prepares the particle emitters that fish leave behind on death and sprays them on demand. While
 * loading, prepareMarlDeathParticles walks the source's prefabs and gathers their emitters by type
 * of fish, with textures and, for the king, numbers from a property list. Later,
 * MarlAuthoredDeathParticles.burst looks up a type, has emit work out the births in each layer,
 * and hangs the resulting bursts under one node, which the caller draws by age.
 */
import { ParticleBurst, particleBlend, type Course } from '../../../../client/src/particles/ParticleBurst';
import {
  createParticleSamples,
  particleRandom,
  type ParticleParams,
  type ParticleSample,
} from '../../../../client/src/particles/samples';
import { SceneNode, type Texture } from '../../../../engine/index';
import { deathPrefabs, KING_DEATH_5009, KING_PARTICLES_5009 } from '../../../src/mirror-marl/art/fish';
import { expandId } from '../../../src/packages';
import { fieldsOf, numberOr } from '../../../src/packages/model/records';
import { fail, isInteger, requireValue, type Fields } from '../../../src/primitives';
import type { MarlSourceAssets } from '../package/MarlSourceAssets';
import { childrenOf, componentsOf, isPrefab, prefabRoot, refOf, type AssetRef, type Rows } from '../package/rows';
import { readParticleNumbers } from './coins';
import { componentParams } from './component-params';

export interface DeathEmitter {
  /** From the fish, y downwards. */
  readonly x: number;
  readonly y: number;
  readonly component: Fields;
  readonly texture: Texture;
  readonly file?: ParticleParams;
}

export type DeathEmitters = ReadonlyMap<number, readonly DeathEmitter[]>;

export interface DeathSources {
  readonly assets: MarlSourceAssets;
  texture(ref: AssetRef): Promise<Texture>;
  text(path: string): Promise<string>;
}

export async function prepareMarlDeathParticles(sources: DeathSources): Promise<DeathEmitters> {
  const emitters = await Promise.all(
    deathPrefabs(sources.assets.sourceId).map(async ([types, prefab]) => {
      // Types that share a prefab share one list. The first of them stands for the rest in error
      // codes and in the test for the king.
      const found = await readPrefab(sources, types[0]!, prefab);
      return types.map((type) => [type, found] as const);
    }),
  );
  return new Map(emitters.flat());
}

async function readPrefab(sources: DeathSources, type: number, prefab: string): Promise<DeathEmitter[]> {
  const rows = await sources.assets.asset(prefab);
  if (!isPrefab(rows)) return fail(`MARL_NATIVE_DEATH_PREFAB:${type}`);
  const emitters: DeathEmitter[] = [];
  // Goes depth-first and waits for each emitter in turn, so the list keeps the order of the nodes,
  // which later becomes the order of the layers. The root's own position is left out. A child at
  // (10, 20) with a child at (5, -30) puts the latter at (15, 10), since y is subtracted.
  const visit = async (node: Fields, x: number, y: number): Promise<void> => {
    for (const component of componentsOf(rows, node, 'cc.ParticleSystem')) {
      emitters.push({ x, y, component, ...(await readEmitter(sources, component, type)) });
    }
    for (const child of childrenOf(rows, node)) {
      const at = fieldsOf(child._position);
      // A hidden child takes its whole branch with it.
      if (child._active !== false) await visit(child, x + numberOr(at.x, 0), y - numberOr(at.y, 0));
    }
  };
  await visit(prefabRoot(rows as Rows) ?? fail(`MARL_NATIVE_DEATH_ROOT:${type}`), 0, 0);
  requireValue(emitters.length > 0, `MARL_NATIVE_DEATH_NO_PARTICLES:${type}`);
  return emitters;
}

async function readEmitter(
  { assets, texture, text }: DeathSources,
  component: Fields,
  type: number,
): Promise<Pick<DeathEmitter, 'texture' | 'file'>> {
  const picture = refOf(component._texture);
  if (component._custom === true && picture !== undefined) return { texture: await texture(picture) };
  const file = refOf(component._file);
  const isKing = KING_DEATH_5009[0].includes(type) && file !== undefined && component._custom !== true;
  // Ids may be written short or long, so both are expanded before they are compared. This one
  // particle file is accepted; any other emitter without its own texture and custom settings
  // fails.
  if (!isKing || expandId(assets.uuid(file)) !== expandId(KING_PARTICLES_5009))
    return fail(`MARL_NATIVE_DEATH_EMITTER:${type}`);
  const { __type__: kind, _native, texture: image } = await assets.record(file);
  const own = refOf(image);
  const path = assets.particleFile(file);
  if (kind !== 'cc.ParticleAsset' || _native !== '.plist' || own === undefined || !path) {
    return fail('MARL_NATIVE_FISH_KING_PARTICLE_ASSET');
  }
  return { texture: await texture(own), file: readFishKingPlist(await text(path)) };
}

function readFishKingPlist(text: string): ParticleParams {
  const params = readParticleNumbers(text);
  const { emitterType, maxParticles, duration = 0, emissionRate = 0 } = params;
  const { particleLifespan = 0, particleLifespanVariance = 0, blendFuncSource, blendFuncDestination } = params;
  // A missing duration, rate or lifespan counts as 0 and so fails here.
  const isKing =
    emitterType === 0 &&
    isInteger(maxParticles, 1, 600) &&
    isEmission(duration, emissionRate, maxParticles) &&
    particleLifespan > 0 &&
    particleLifespanVariance >= 0 &&
    blendFuncSource === 770 &&
    blendFuncDestination === 1;
  // The pattern that finds the numbers also lets through text such as 1-2, which becomes NaN and
  // is stopped here.
  requireValue(isKing && Object.values(params).every(Number.isFinite), 'MARL_NATIVE_FISH_KING_PARTICLE_FILE');
  return params;
}

/**
 * These bounds also keep the loop in emit short: 2 s at 1000 a second is fewer than 2000 slots.
 */
const isEmission = (duration: number, rate: number, capacity: number) =>
  duration > 0 && duration <= 2 && rate > 0 && rate <= 1000 && capacity >= 1 && capacity <= 600;

export interface DeathBurst {
  readonly node: SceneNode;
  /** Milliseconds. */
  readonly expiry: number;
  draw(ageMs: number): void;
}

/** Sprays what a type of fish leaves behind, each time a little differently. */
export class MarlAuthoredDeathParticles {
  private serial = 0;

  constructor(private readonly emitters: DeathEmitters) {}

  burst(type: number): DeathBurst | undefined {
    const layers = (this.emitters.get(type) ?? []).map((emitter) => ({ emitter, ...emissionOf(emitter) }));
    // These leave the picture as it is.
    const seen = layers.filter(({ source, destination }) => !(source === 0 && destination === 1));
    // Covers a type without emitters as well as one whose layers were all left out, so Math.max
    // below has at least one value.
    if (seen.length === 0) return undefined;
    const node = new SceneNode('death');
    const bursts = seen.map(({ emitter, source, destination, ...emission }, layer) => {
      // The serial rises with each layer, so no two layers share a seed: a first burst of type 7
      // with two layers gets 7:1:0 and 7:2:1.
      const flights = emit(emitter, emission, `${type}:${++this.serial}:${layer}`);
      const burst = new ParticleBurst(
        emitter.texture,
        flights.map(({ sample }) => sample),
        particleBlend(source, destination),
        flights.map(({ course }) => course),
      );
      node.add(burst.node).at(emitter.x, emitter.y);
      return burst;
    });
    return {
      node,
      expiry: Math.max(...bursts.map(({ expiry }) => expiry)),
      draw: (ageMs) => bursts.forEach((burst) => burst.draw(ageMs)),
    };
  }
}

interface Emission {
  readonly duration: number;
  readonly rate: number;
  readonly capacity: number;
}

/**
 * Takes each number from the property list if it is there, a 0 included, and otherwise from the
 * component or the default.
 */
function emissionOf({ component, file }: DeathEmitter): Emission & { source: number; destination: number } {
  return {
    duration: file?.duration ?? numberOr(component._duration, 0),
    rate: file?.emissionRate ?? numberOr(component._emissionRate, 10),
    capacity: file?.maxParticles ?? numberOr(component._totalParticles, 150),
    source: file?.blendFuncSource ?? numberOr(component._srcBlendFactor, 770),
    destination: file?.blendFuncDestination ?? numberOr(component._dstBlendFactor, 771),
  };
}

function emit({ component, file }: DeathEmitter, { duration, rate, capacity }: Emission, seed: string) {
  requireValue(isEmission(duration, rate, capacity), 'MARL_NATIVE_DEATH_EMISSION');
  // Particles are drawn one at a time, since the loop below decides when they are born and how
  // many live at once.
  const params = { ...(file ?? componentParams(component, false)), maxParticles: 1, duration: -1 };
  const { x, y } = fieldsOf(component._sourcePos);
  const random = particleRandom(seed);
  const flights: { sample: ParticleSample; course?: Course }[] = [];
  let living: number[] = [];
  // Births fall on 1 / rate, 2 / rate and so on, strictly before the end: 0.5 s at 10 a second
  // gives four, from 0.1 to 0.4 s.
  for (let slot = 0; (slot + 1) / rate < duration; slot++) {
    const delay = (slot + 1) / rate;
    living = living.filter((end) => end > delay);
    // A full emitter skips the birth instead of putting it off. With room for 2, lives of 1 s and
    // 10 births a second, those from 0.1 and 0.2 s fill it until 1.1 s.
    if (living.length >= capacity) continue;
    const [drawn] = createParticleSamples(params, `${seed}:${slot}`);
    const life = file ? kingLife(file, `${seed}:${slot}:life`) : drawn!.life;
    if (life <= 0) continue;
    const sample = { ...drawn!, life, delay, x: drawn!.x + numberOr(x, 0), y: drawn!.y - numberOr(y, 0) };
    living.push(delay + life);
    flights.push({
      sample,
      course: !file && component._emitterMode === 1 ? circling(component, random, life) : undefined,
    });
  }
  return flights;
}

/**
 * A draw of 0.75 with lifespan 1 and variance 0.5 gives 1 + 0.5 * 0.5 = 1.25. What falls below
 * zero is cut to 0, which emit skips.
 */
const kingLife = ({ particleLifespan = 0, particleLifespanVariance = 0 }: ParticleParams, seed: string) =>
  Math.max(0, particleLifespan + particleLifespanVariance * (2 * particleRandom(seed)() - 1));

/** Some emitters lead their particles around themselves instead of letting them fly. */
function circling(component: Fields, random: () => number, life: number): Course {
  // Each call takes the next number from the shared random, so another order of these calls would
  // change the courses that a seed gives.
  const vary = (field: string, otherwise = 0, variance = 0) =>
    numberOr(component[field], otherwise) + (2 * random() - 1) * numberOr(component[`${field}Var`], variance);
  const angle = (vary('_angle', 90, 20) * Math.PI) / 180;
  const from = vary('_startRadius');
  // An end radius of -1 keeps the start radius for the whole life and takes no draw.
  const to = component._endRadius === -1 ? from : vary('_endRadius');
  const turn = (vary('_rotatePerS') * Math.PI) / 180;
  // The radius changes evenly: from 100 to 0 it is 50 at half the life. emit passes just lives
  // above 0, so the division holds.
  return (age, place) => {
    const radius = from + ((to - from) * age) / life;
    place.x = -Math.cos(angle + turn * age) * radius;
    place.y = Math.sin(angle + turn * age) * radius;
  };
}
