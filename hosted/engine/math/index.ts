export { byte, Color } from './color';
export { easingOf, easings } from './easing';
export type { Easing } from './easing';
export { Quat } from './quat';
export type { XYZW } from './quat';
export { Ray } from './ray';
export { Rect, Size, Vec2, Vec3 } from './vectors';
export type { XY, XYZ } from './vectors';
