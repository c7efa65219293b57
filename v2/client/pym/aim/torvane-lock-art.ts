/*
 * Builds the light figures of a lock from the active pack, movie clips for one kind and armatures
 * for the other, and tells how large the lower light must be. Rows are found by id and then
 * checked by name before anything is built, so a failed check leaves nothing to dispose of. The
 * caller places the figures and has to dispose of them.
 */
import type { SceneNode } from '../../../../engine/index';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { PymDisplayRecord, PymMovieClipRecord } from '../../../src/records/pym-art';
import type { LockLights } from '../../battle-base/part';
import { dragonData, dragonMovie, dragonSourceArmature } from '../art';

/**
 * Written by scale and spread out by symbol: 1.3 with 2, 11 and 104 becomes three entries. If a
 * symbol stood in two groups, the later one would win.
 */
const LOWER_SCALE: ReadonlyMap<number, number> = new Map(
  (
    [
      [1.1, [9]],
      [1.3, [2, 11, 104]],
      [1.4, [100]],
      [1.5, [12]],
      [1.6, [3, 101]],
      [1.8, [4, 13, 102, 900, 901, 902, 903]],
      [2, [14, 15, 301, 302, 303, 304, 305]],
      [2.3, [201]],
      [2.5, [16, 200]],
      [2.8, [103]],
    ] as const
  ).flatMap(([scale, symbols]) => symbols.map((symbol) => [symbol, scale] as const)),
);

/** How large the light below a fish has to be to show around it. */
export const lowerScale = (symbol: number): number => LOWER_SCALE.get(symbol) ?? 1;

interface Light {
  readonly node: SceneNode;
  /**
   * Gets the seconds since the lock began, not the step since the last frame.
   */
  tick?(seconds: number): void;
  dispose(): void;
}

export interface LockFigures {
  readonly line: Light;
  /** At the fish, and below it. */
  readonly top: Light;
  readonly bottom?: Light;
}

/**
 * Each pair is a row id and the name which that row has to bear.
 */
const LINE = [4, 'AimGun_FireLine'] as const;
const POINT = [3, 'AimGun_FirePoint'] as const;
const BEAM = [117, 'FRZ_EX_Effect'] as const;
const BALL = [118, 'FRZ_EX_Ball'] as const;

/** Nothing where the pack has other pictures in their place. */
export function createLockFigures(lights: Exclude<LockLights, 'none'>): LockFigures | undefined {
  const tables = dragonData();
  if (lights === 'frost') {
    const records = [BEAM, BALL].map(([id, name]) => {
      const row = packRow(tables, 'DragonBones', id) as unknown as PymDisplayRecord | undefined;
      return row?.armatureName === name ? row : undefined;
    });
    const [beam, ball] = records;
    if (!beam || !ball) return undefined;
    // There is no bottom light here, so users of the figures have to allow for its absence.
    return { line: dragonSourceArmature(beam, 'newAnimation'), top: dragonSourceArmature(ball, 'newAnimation') };
  }
  const records = [LINE, POINT].map(([id, name]) => {
    const row = packRow(tables, 'MovieClipData', id) as unknown as PymMovieClipRecord | undefined;
    return row?.clipName === name ? row : undefined;
  });
  const [line, point] = records;
  if (!line || !point) return undefined;
  // The point is built twice because the two lights need nodes of their own, in different layers
  // and at different scales.
  return { line: dragonMovie(line), top: dragonMovie(point), bottom: dragonMovie(point) };
}
