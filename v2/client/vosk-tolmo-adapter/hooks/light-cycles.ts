import { requireValue } from '../../../src/primitives';
import { integer } from '../../../src/vosk/bridge';
import type { NodePool } from '../../vosk-page/game-engine';

/** Shows a circle of lights around a cannon with free bullets, one kind for each of the first six weapon levels. */
export interface LightCyclePanel {
  readonly lightCycleArr?: readonly unknown[];
  readonly lightCyclePoolArr?: readonly Omit<NodePool, 'clear'>[];
  checkStandbyLightCycleNode?(seat: number, weaponLevel: number): unknown;
  reCycleLightCycleNode?(seat: number): void;
}

const KINDS = 6;
const installed = new WeakSet<LightCyclePanel>();

/** Game 38002 has weapons above the last kind of lights: they take that one. */
export function installWdFreeBulletLightCycles(panel: LightCyclePanel): void {
  if (installed.has(panel)) return;
  const { lightCycleArr: prefabs, lightCyclePoolArr: pools, checkStandbyLightCycleNode: check } = panel;
  const isWhole = prefabs?.length === KINDS && prefabs.every(Boolean) && pools?.length === KINDS && pools.every(isPool);
  requireValue(isWhole, 'VOSK_WD_FREE_LIGHT_CYCLE_ASSETS');
  const isAble = typeof check === 'function' && typeof panel.reCycleLightCycleNode === 'function';
  requireValue(isAble, 'VOSK_WD_FREE_LIGHT_CYCLE_HANDLER');
  panel.checkStandbyLightCycleNode = (seat, weaponLevel) =>
    check.call(panel, integer(seat, 0, 3), Math.min(KINDS - 1, integer(weaponLevel, 0, 8)));
  installed.add(panel);
}

const isPool = (pool: Partial<NodePool> | undefined) =>
  pool?.size !== undefined && typeof pool.get === 'function' && typeof pool.put === 'function';
