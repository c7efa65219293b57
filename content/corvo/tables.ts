/*
 * Writes two JSON tables: a row for each symbol id and a row of coin-rain settings for each level.
 * A symbol row joins the look from FLEET with the pay, speed and size from corvoSymbol, and its
 * coinLevel matches a key of COINS.
 */
import { CORVO_CLIPS, CORVO_TABLES } from '../../v2/src/mirror-corvo/art';
import { corvoSymbol, corvoSymbols } from '../../v2/src/mirror-corvo/source';
import type { Data } from '../../v2/src/packages/write';
import { piece } from './build/pieces';
import { FLEET } from './fish/fleet';

/** How richly a catch rains, by what it pays; the sounds of catches go by the same levels. */
const RICHES = [4, 10, 25, 60];
const BOSS_LEVEL = 5;

/** Bosses have a table of their own on the server; the client knows them by these speeds. */
const BOSS_SPEED = 1;

function symbolRow(id: number): Data {
  // An id in corvoSymbols that FLEET lacks throws here.
  const { name, scale, length, thickness } = FLEET[id]!;
  const symbol = corvoSymbol(id);
  // Without a symbol the box comes from the look: a length of 100 gives a height of 60 and a depth
  // of 100.
  const [w, h, d] = symbol?.size ?? [thickness, length * 0.6, length];
  const [x, y, z] = symbol?.center ?? [0, 0, 0];
  // The comparison is strict: a multiple of 25 passes 4 and 10 and gives level 3, while 61 gives
  // 5.
  const level = symbol ? 1 + RICHES.filter((multiple) => symbol.multiple > multiple).length : BOSS_LEVEL;
  const hasLargeMedal = CORVO_CLIPS.medalB.includes(`symbol${String(id).padStart(3, '0')}`);
  // A medalB clip wins at any level.
  return {
    name,
    speed: symbol?.speed ?? BOSS_SPEED,
    scale,
    coinLevel: level,
    medalPrefab: hasLargeMedal ? 'MedalB' : level >= 3 && id < 100 ? 'MedalD' : '',
    colliderCenterX: x,
    colliderCenterY: y,
    colliderCenterZ: z,
    colliderW: w,
    colliderH: h,
    colliderD: d,
  };
}

const coins = (
  count: number,
  scope: number,
  [first, second, collect]: readonly [number, number, number],
  fadeOut = false,
): Data => ({
  count,
  scope,
  firstMoveTiming: first,
  secondMoveTiming: second,
  collectMoveTiming: collect,
  fadeOut,
});

const COINS: Data = {
  1: coins(4, 26, [0.22, 0.25, 0.4]),
  2: coins(7, 38, [0.25, 0.3, 0.45]),
  3: coins(14, 56, [0.3, 0.35, 0.5]),
  4: coins(26, 84, [0.32, 0.4, 0.55]),
  5: coins(44, 120, [0.35, 0.5, 0.6]),
  6: coins(60, 170, [0.4, 0.7, 0.7], true),
};

export const TABLES = piece(
  'tables',
  () => null,
  (writer) => {
    writer.json(CORVO_TABLES.symbols, Object.fromEntries(corvoSymbols.map((id) => [id, symbolRow(id)])));
    writer.json(CORVO_TABLES.coins, COINS);
  },
);
