import type { BossAndWeaponFCTableData, SymbolPathTableData, WaveRow } from '../../tables/records';
import { getSeed, shuffleArrayBySeed } from './seeded';

/** The sea changes with it. */
export const WAVE_COMING_FC_ID = 10_000;
const BEFORE = 6;
const AFTER = 12;
const SALT = 137;

export interface WavePlan {
  /** The row of the room's table for each wave; the first wave is number 1. */
  readonly flowControlIDArray: readonly number[];
  /** Paths for teams that have none of their own, by the sea in which they may be taken. */
  readonly pathsByScene: ReadonlyMap<number, readonly number[]>;
}

export interface WaveTables {
  readonly fixed: readonly Pick<BossAndWeaponFCTableData, 'id' | 'flowControlID'>[];
  readonly room: readonly WaveRow[];
  readonly paths: readonly Pick<SymbolPathTableData, 'id' | 'isAuto' | 'sceneArray'>[];
}

const copyShuffled = (list: readonly number[], seed: number) => {
  const copy = [...list];
  if (seed) shuffleArrayBySeed(copy, seed);
  return copy;
};

const idsWithin = (rows: readonly WaveRow[], first: number, last: number) =>
  rows.map(({ id }) => id).filter((id) => id >= first && id <= last);

/** A list that begins anew where it is used up. */
const at = (list: readonly number[], index: number) => list[index % list.length] ?? 0;

export const lengthOfRun = ({ fixed }: Pick<WaveTables, 'fixed'>): number => Math.max(0, ...fixed.map(({ id }) => id));

export const SLOTS = [1, 2, 3, 4] as const;

/** What comes in each wave. All clients that are in a room work it out alike, from the run's turn and the room's number. */
export function planWaves(turn: number, roomID: number, { fixed, room, paths }: WaveTables): WavePlan {
  const seed = getSeed(turn + SALT + roomID);
  const general = copyShuffled(idsWithin(room, 1, 1000), seed);
  const before = idsWithin(room, 1001, 2000);
  const after = idsWithin(room, 2001, 3000);
  const comings = fixed.filter(({ flowControlID }) => flowControlID === WAVE_COMING_FC_ID).map(({ id }) => id);
  const count = { general: 0, before: 0, after: 0 };
  let ordinary = general;

  const flowControlIDArray: number[] = [];
  for (let wave = 1; wave <= lengthOfRun({ fixed }); wave++) {
    const row = fixed.find(({ id }) => id === wave);
    if (row) {
      flowControlIDArray.push(row.flowControlID);
      if (row.flowControlID === WAVE_COMING_FC_ID) ordinary = copyShuffled(general, wave);
    } else if (comings.some((coming) => wave > coming && wave <= coming + AFTER)) {
      flowControlIDArray.push(at(after, count.after++));
    } else if (comings.some((coming) => wave < coming && wave >= coming - BEFORE)) {
      // The first of them follows from what was there before.
      if (wave === comings[0]! - BEFORE)
        count.before = before.length && (flowControlIDArray.at(-1) ?? 0) % before.length;
      flowControlIDArray.push(at(before, count.before++));
    } else flowControlIDArray.push(at(ordinary, count.general++));
  }
  return { flowControlIDArray, pathsByScene: freePaths(room, paths, seed) };
}

function freePaths(room: readonly WaveRow[], paths: WaveTables['paths'], seed: number): Map<number, number[]> {
  const taken = new Set(
    room.flatMap((row) => SLOTS.map((slot) => (row[`teamID${slot}`] > 0 ? row[`symbolPathID${slot}`] : 0))),
  );
  const byScene = new Map<number, number[]>();
  for (const { id, isAuto, sceneArray } of paths) {
    if (!isAuto) continue;
    for (const scene of sceneArray) {
      const list = byScene.get(scene) ?? [];
      byScene.set(scene, list);
      if (!taken.has(id)) list.push(id);
    }
  }
  for (const list of byScene.values()) shuffleArrayBySeed(list, seed);
  return byScene;
}

/** The first run begins with turn 1. Turn 0 is the end of one that nobody has seen. */
export const waveOfTurn = (turn: number, waves: number): number => ((turn - 1 + waves) % waves) + 1;
/** All turns of a run are planned from its first one, so that whoever comes later plans the same. */
export const firstTurnOfRun = (turn: number, waves: number): number => turn + 1 - waveOfTurn(turn, waves);
