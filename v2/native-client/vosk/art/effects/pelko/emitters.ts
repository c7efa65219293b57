import type { SceneNode, Texture } from '../../../../../../engine/index';
import { ownerId } from '../../../../../src/packages';
import {
  prefabNode,
  readM7011ParticleCurve,
  sampleM7011Curve,
  type AssetDocument,
  type M7011CurveKey,
} from '../../../../../src/packages/model';
import { IMAGE_FILE } from '../../../../../src/packages/model/asset-source';
import { componentsOf } from '../../../../../src/packages/model/prefab/prefab';
import { numberOr } from '../../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../../src/primitives';
import { PELKO_BOSS, PELKO_FISH } from '../../../../../src/vosk/pelko-art/fish';
import { findNode } from '../../../../kit/prefab/find-node';
import { vector } from '../../../../kit/prefab/values';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { effectNode } from '../room-effect';
import { drawTile } from './coin-rain';

/*
 * Particles that fish of game 38003 carry: stars around two of them, and the gold that the dragon spits.
 */

type Fields = Readonly<Record<string, unknown>>;

/** A particle system of a prefab: the numbers that are asked for, and its picture. */
async function readEmitter(source: VoskSourceArt, prefab: string, name: string, code: string) {
  const document = await source.prefab(prefab);
  const node = findNode(document, name);
  const system = componentsOf(document, node, 'cc.ParticleSystem')[0]?.data;
  if (!node || !system) return fail(code + name);
  const record = (raw: unknown): Fields => prefabNode(document, raw)?.data ?? {};
  const picture = document.dependencies[record(system.renderer)._mainTexture as number]?.uuid;
  const texture = await source.texture(source.nativeFile(ownerId(picture ?? fail(code + name)), IMAGE_FILE));
  const sound = (...numbers: readonly unknown[]) => {
    requireValue(numbers.every(Number.isFinite), code + name);
    return numbers as readonly number[];
  };
  return { document, node, system, record, texture, sound };
}

/** A number that may be any between two. */
function spread({ constant, constantMin = constant, constantMax = constant }: Fields): readonly [unknown, unknown] {
  return [constantMin, constantMax];
}

export interface PelkoStarArt {
  readonly texture: Texture;
  /** Least and most, in seconds and dots. */
  readonly life: readonly [number, number];
  readonly size: readonly [number, number];
  /** A second. */
  readonly rate: number;
  readonly radius: number;
  readonly capacity: number;
  /** How large they are in the course of their life. */
  readonly sizes: readonly M7011CurveKey[];
}

const STARS: Readonly<Record<number, string>> = { 16: 'stingray_star', 17: 'goldseaturtle_star' };

/** By the fish that they fly around. */
export async function preparePelkoFishParticles(source: VoskSourceArt): Promise<ReadonlyMap<number, PelkoStarArt>> {
  const stars = Object.entries(STARS).map(async ([type, name]) => {
    const { prefab } = PELKO_FISH[Number(type)]!;
    const { document, system, record, texture, sound } = await readEmitter(
      source,
      prefab,
      name,
      'VOSK_PELKO_STAR_SOURCE:',
    );
    const { _capacity, rateOverTime, _shapeModule, startLifetime, startSizeX, _sizeOvertimeModule } = system;
    const [rate, radius, capacity] = sound(record(rateOverTime).constant, record(_shapeModule).radius, _capacity);
    requireValue(rate! > 0 && capacity! > 0, `VOSK_PELKO_STAR_SOURCE:${name}`);
    const art: PelkoStarArt = {
      texture,
      life: sound(...spread(record(startLifetime))) as [number, number],
      size: sound(...spread(record(startSizeX))) as [number, number],
      rate: rate!,
      radius: radius!,
      capacity: capacity!,
      sizes: curveOf(document, record(_sizeOvertimeModule).size),
    };
    return [Number(type), art] as const;
  });
  return new Map(await Promise.all(stars));
}

const curveOf = (document: AssetDocument, range: unknown) => readM7011ParticleCurve(document, range);

const STEP_MS = 33;
const APPEARS = 0.296875;
const FADES = [0.7723214285714286, 0.984375] as const;

/** Draws the stars around a fish at its age. The same age always has the same stars. */
export function createPelkoFishStars(parent: SceneNode, art: PelkoStarArt): (ms: number) => void {
  const node = effectNode(parent, 'stars');
  let drawn = -1;
  return (ms) => {
    const step = Math.floor(ms / STEP_MS);
    if (step === drawn) return;
    drawn = step;
    node.draw.clear();
    const seconds = (step * STEP_MS) / 1000;
    const last = Math.floor(seconds * art.rate);
    for (let id = Math.max(0, last - art.capacity); id < last; id++)
      drawStar(node, art, id, seconds - (id + 1) / art.rate);
  };
}

const within = ([least, most]: readonly [number, number], share: number) => least + (most - least) * share;

function drawStar(node: SceneNode, art: PelkoStarArt, id: number, age: number): void {
  const chance = (nth: number) => scattered(7 * id + nth);
  const life = within(art.life, chance(1));
  if (age < 0 || age >= life) return;
  const share = age / life;
  const angle = 2 * Math.PI * chance(2);
  const height = 2 * chance(3) - 1;
  const reach = art.radius * Math.cbrt(chance(4)) * Math.sqrt(1 - height * height);
  const size = within(art.size, chance(5)) * (sampleM7011Curve(art.sizes, share) ?? 1);
  const alpha =
    share < APPEARS ? share / APPEARS : Math.min(1, Math.max(0, (FADES[1] - share) / (FADES[1] - FADES[0])));
  const [x, y] = [reach * Math.cos(angle) - size / 2, reach * Math.sin(angle) - size / 2];
  node.draw.image(art.texture, x, y, size, size, { alpha, blend: 'add' });
}

export interface PelkoSprayEmitter {
  readonly texture: Texture;
  readonly rate: number;
  readonly life: number;
  readonly size: number;
  readonly capacity: number;
  readonly columns: number;
  readonly rows: number;
  /** How often the pictures change around in a life. */
  readonly cycles: number;
  readonly speed: number;
  /** How fast each flies at most, and how fast it falls more and more: dots a second. */
  readonly throws: number;
  readonly falls: number;
}

export interface PelkoSprayArt {
  readonly emitters: readonly PelkoSprayEmitter[];
  /** The bone that gold flies from. */
  readonly bone: string;
  /** Which way of the bone's own it flies: 0 along it, 1 upwards. */
  readonly axis: 0 | 1;
}

/** Where the game's own dragon has it; others have it where their coins hang. */
const COIN_BONE = `GoldDragon_LP_all Socket/ 01/${[1, 2, 3, 4, 5, 6].map((nth) => `CATRigTail${nth}`).join('/')}/CoinBorn`;
const SPRAYS = ['particleCoin', 'particleIngot'];

export async function preparePelkoDragonSpray(source: VoskSourceArt): Promise<PelkoSprayArt> {
  const { prefab } = PELKO_FISH[PELKO_BOSS]!;
  const code = 'VOSK_PELKO_DRAGON_EMITTER:';
  const read = await Promise.all(SPRAYS.map((name) => readEmitter(source, prefab, name, code)));
  const emitters = read.map(({ node, system, record, texture, sound }, i): PelkoSprayEmitter => {
    const sheet = record(system._textureAnimationModule);
    const numbers = sound(
      record(system.rateOverTime).constant,
      record(system.startLifetime).constant,
      record(system.startSizeX).constant,
      system._capacity,
      sheet._numTilesX,
      sheet._numTilesY,
      record(sheet.cycleCount).constant ?? sheet.cycleCount,
      system.simulationSpeed,
      vector(node._lscale, [1, 1, 1])[0],
    );
    requireValue(
      numbers.every((number) => number > 0),
      code + SPRAYS[i]!,
    );
    const [rate, life, size, capacity, columns, rows, cycles, speed, scale] = numbers as [
      number,
      number,
      number,
      number,
      number,
      number,
      number,
      number,
      number,
    ];
    const { constant, constantMax = constant } = record(system.startSpeed);
    const pull = record(system.gravityModifier).constant;
    const flight = { throws: numberOr(constantMax, USUAL.throws), falls: numberOr(pull, USUAL.pull) * GRAVITY };
    return { texture, rate, life, size: size * scale, capacity, columns, rows, cycles, speed, ...flight };
  });
  const { document, node } = read[0]!;
  const bone = findNode(document, 'CoinBorn') ? COIN_BONE : bonePath(document, node);
  return { emitters, bone, axis: bone === COIN_BONE ? 1 : 0 };
}

/** The way to what carries a node, from below its skeleton on. */
function bonePath(document: AssetDocument, node: Fields): string {
  const names: string[] = [];
  for (let next = prefabNode(document, node._parent)?.data; next; next = prefabNode(document, next._parent)?.data) {
    if (componentsOf(document, next, 'cc.SkeletalAnimation').length) return names.join('/');
    names.unshift(String(next._name));
  }
  return COIN_BONE;
}

interface Nugget {
  readonly born: number;
  readonly x: number;
  readonly y: number;
  readonly speedX: number;
  readonly speedY: number;
  readonly pushX: number;
  readonly pushY: number;
  readonly phase: number;
}

/** Where gold comes from in the dragon's node, and which way it flies: radians from straight up, clockwise. */
export interface SprayMouth {
  readonly x: number;
  readonly y: number;
  readonly facing: number;
}

const GRAVITY = 9.8;
/** Of an emitter that doesn't tell how fast its gold flies and falls. */
const USUAL = { throws: 10, pull: 4 };
const FAN = 1.4311699866353502;
const LONGEST_PAUSE_MS = 250;

/** Draws what the dragon spits at its age; without a mouth nothing more comes. What has flown off stays behind it. */
export function createPelkoDragonSpray(
  parent: SceneNode,
  { emitters }: PelkoSprayArt,
): (ms: number, mouth?: SprayMouth) => void {
  const node = parent.parent!.addAbove(effectNode(parent.parent!, 'gold'), parent);
  parent.once('destroyed', () => node.destroy());
  const rows = emitters.map((emitter) => ({ emitter, next: undefined as number | undefined, flying: [] as Nugget[] }));
  let serial = 0;
  return (ms, mouth) => {
    node.draw.clear();
    for (const row of rows) {
      const { emitter } = row;
      const every = 1000 / (emitter.rate * emitter.speed);
      if (!mouth || row.next === undefined || ms - row.next > LONGEST_PAUSE_MS) row.next = ms;
      while (mouth && row.next <= ms && row.flying.length < emitter.capacity) {
        row.flying.push(nugget(emitter, serial++, row.next, parent, mouth));
        row.next += every;
      }
      const isFlying = ({ born }: Nugget) => ms >= born && ((ms - born) * emitter.speed) / 1000 < emitter.life;
      row.flying = row.flying.filter(isFlying);
      for (const each of row.flying.slice().reverse())
        drawNugget(node, emitter, each, ((ms - each.born) * emitter.speed) / 1000);
    }
  };
}

function nugget(
  { throws, falls }: PelkoSprayEmitter,
  id: number,
  born: number,
  { x, y }: SceneNode,
  mouth: SprayMouth,
): Nugget {
  const chance = (nth: number) => scattered(5 * id + nth);
  const angle = mouth.facing + (chance(0) - 0.5) * FAN;
  const speed = throws * (0.6 + 0.4 * chance(1));
  return {
    born,
    x: x + mouth.x,
    y: y + mouth.y,
    speedX: Math.sin(angle) * speed,
    speedY: -Math.cos(angle) * speed,
    pushX: 80 * chance(2) - 40,
    pushY: 80 + 20 * chance(3) + falls,
    phase: chance(4),
  };
}

function drawNugget(node: SceneNode, emitter: PelkoSprayEmitter, from: Nugget, age: number): void {
  const { texture, size, columns, rows, cycles, life } = emitter;
  const x = from.x + from.speedX * age + (from.pushX * age * age) / 2;
  const y = from.y + from.speedY * age + (from.pushY * age * age) / 2;
  const nth = Math.floor(((age / life) * cycles + from.phase) * columns * rows);
  drawTile(node, texture, nth, x, y, size, columns, rows);
}

/** A number from 0 to 1 that looks like chance, and is always the same for the same place. */
function scattered(place: number): number {
  const value = Math.sin(127.1 * place + 311.7) * 43_758.5453;
  return value - Math.floor(value);
}
