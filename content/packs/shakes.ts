import type { Row, Tables } from './pack';

/** How the sea can shake, by the names that effects use. Lengths in milliseconds, reach in the game's own units. */
const SHAKES = {
  nudge: { id: 1, className: 'BackgroundMoveShake', onceTime: 130, repeat: 3, range: 7 },
  quake: { id: 2, className: 'BackgroundMoveShake', onceTime: 110, repeat: 5, range: 16 },
  pulse: { id: 3, className: 'BackgroundScaleShake', onceTime: 260, repeat: 2, range: -0.025 },
  bossStep: { id: 4, className: 'AbyssSwimShake', onceTime: 240, repeat: 1, range: 6 },
  bossRoar: { id: 5, className: 'AbyssAttackShake', onceTime: 90, repeat: 10, range: 6 },
  bossDeath: { id: 6, className: 'AbyssDieShake', onceTime: 110, repeat: 14, range: 6 },
} as const;

export type Shake = keyof typeof SHAKES;

export const SHAKE_TABLE: Tables = {
  ShakeFX: Object.values(SHAKES).map((shake) => ({ alpha: 1, isShowByOther: true, ...shake })),
};

/** The shaking columns of a row of the `Effect` table; delays in milliseconds. */
export const shaking = (id: number, shakes: Partial<Record<Shake, number>>): Row => ({
  id,
  isShowByOther: true,
  shakeFXIDArray: Object.keys(shakes).map((name) => SHAKES[name as Shake].id),
  shakeFXElapsedTimeArray: Object.values(shakes),
});
