/*
 * Draws two showers of coins over one another as a pure function of the effect's age. Places,
 * speeds and phases are drawn from `random` once, at creation; after that nothing is stored
 * between frames, so `draw` can be called with any age and works out which coins are in the air
 * and where. The texture must be a sheet of three columns and two rows, from which `drawTile`
 * picks the picture.
 */
import type { SceneNode, Texture } from '../../../../../../engine/index';
import { ownerId } from '../../../../../src/packages';
import { IMAGE_FILE } from '../../../../../src/packages/model/asset-source';
import { fail } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { STAGE } from '../../stage';
import { effectNode, type VoskRoomEffect } from '../room-effect';

const PREFAB = 'prefab/aniEffect/particleCoins';
const RATE = 80;
/**
 * At 80 a second, 280 coins take 3.5 seconds to appear, and the last lives one more. The second
 * shower starts at 3.5, so it ends at 8 seconds, which is the effect's duration; change one of
 * these and the others must follow.
 */
const COUNT = 280;
const SIZE = 100;
const COLUMNS = 3;
const ROWS = 2;
const BEYOND = 50;

/** Pictures of a coin that turns, three in a row. */
export async function preparePelkoCoinRain(source: VoskSourceArt): Promise<Texture> {
  const { dependencies } = await source.prefab(PREFAB);
  const link = dependencies.find(({ field }) => field === '_mainTexture') ?? fail('VOSK_PELKO_COIN_RAIN_TEXTURE');
  return source.texture(source.nativeFile(ownerId(link.uuid), IMAGE_FILE));
}

interface Coin {
  readonly x: number;
  readonly speedX: number;
  readonly speedY: number;
  readonly phase: number;
}

interface Shower {
  readonly after: number;
  readonly y: number;
  readonly gravity: number;
  readonly coins: readonly Coin[];
}

/** First coins fall from above, then they shoot up from below. */
export function createPelkoCoinRain(
  parent: SceneNode,
  texture: Texture,
  random: () => number = Math.random,
): VoskRoomEffect {
  const node = effectNode(parent, 'coin-rain');
  const phase = () => 1 + 5 * random();
  const falling = (): Coin => ({ x: 1000 * (random() - 0.5), speedX: 0, speedY: 600 + 600 * random(), phase: phase() });
  const showers: readonly Shower[] = [
    { after: 2.5, y: 0, gravity: 2450, coins: Array.from({ length: COUNT }, falling) },
    {
      after: 3.5,
      y: STAGE.height + 80,
      gravity: 1960,
      coins: Array.from({ length: COUNT }, () => rising(random, phase())),
    },
  ];
  return {
    node,
    duration: 8000,
    draw(age) {
      node.draw.clear();
      for (const shower of showers) drawShower(node, texture, shower, age / 1000 - shower.after);
    },
  };
}

const CONE = (50 * Math.PI) / 180;

/** From a wide ring, outwards. */
function rising(random: () => number, phase: number): Coin {
  const radius = 350 * random();
  const x = radius * Math.cos(2 * Math.PI * random());
  const [out, up] = [Math.sin(CONE), -350 * Math.cos(CONE)];
  // The speed divided by the length of the slanted way, so that a coin covers 2500 to 3000 dots a
  // second in space. Radius 0 goes straight up; radius 350 leans 50 degrees. The sideways part is
  // then multiplied by the cosine within `x`, so coins from the front or back of the ring seem to
  // rise steeply.
  const speed = (2500 + 500 * random()) / Math.hypot(up, radius * out);
  return { x, speedX: x * out * speed, speedY: up * speed, phase };
}

function drawShower(node: SceneNode, texture: Texture, { y: from, gravity, coins }: Shower, seconds: number): void {
  const last = Math.min(COUNT, Math.floor(seconds * RATE));
  // Coin i appears at (i + 1) / 80 seconds and lives one second, so just the living ones are
  // visited: at 2 seconds that is 80 to 159. Before the shower starts `last` is negative and the
  // loop doesn't run.
  for (let i = Math.max(0, Math.floor((seconds - 1) * RATE)); i < last; i++) {
    const { x: start, speedX, speedY, phase } = coins[i]!;
    const age = seconds - (i + 1) / RATE;
    if (age >= 1) continue;
    const x = STAGE.width / 2 + start + speedX * age;
    const y = from + speedY * age + (gravity * age * age) / 2;
    if (x < -BEYOND || x > STAGE.width + BEYOND || y < -BEYOND || y > STAGE.height + BEYOND) continue;
    drawTile(node, texture, Math.floor(COLUMNS * (6 * age + phase)), x, y, SIZE, COLUMNS, ROWS);
  }
}

/** One picture of a sheet; counting goes on at its end. */
export function drawTile(
  node: SceneNode,
  texture: Texture,
  nth: number,
  x: number,
  y: number,
  size: number,
  columns: number,
  rows: number,
): void {
  // For three columns and two rows, 10 becomes tile 4: second column, second row. `nth` must be
  // whole and not negative, or the cut falls outside a tile or between two.
  const tile = nth % (columns * rows);
  const [width, height] = [texture.width / columns, texture.height / rows];
  const place = { x: (tile % columns) * width, y: Math.floor(tile / columns) * height, width, height };
  node.draw.image(texture, x - size / 2, y - size / 2, size, size, { uvs: texture.corners(place) });
}
