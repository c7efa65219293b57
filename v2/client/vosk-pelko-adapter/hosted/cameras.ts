import type { Point } from '../../../src/records/geometry';
import type { ModuleRegistry } from '../../vosk-page/modules';
import type { Point3, StageNode } from './engine';
import { exportOf } from './modules';

/** Paths of the two cameras: one sees the scene, the other what lies over it. */
export const MAIN_CAMERA = 'Main Camera';
export const UI_CAMERA = 'Canvas/Camera';

/** Where a point of the scene is seen, in the space of a node that lies over it. Nothing while the game can't tell. */
export const seenFrom = (registry: ModuleRegistry, anchor: StageNode, point: Point3): Point | undefined =>
  exportOf(registry, 'GameUtils')?.conver3dposTo2dpos?.(anchor, UI_CAMERA, MAIN_CAMERA, point);
