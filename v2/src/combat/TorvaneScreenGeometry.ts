import { SOURCE_SCALE } from '../records/source-pack';
import { requireValue } from '../primitives';
import type { Point } from '../records/geometry';
import type { FishCourse } from '../records/view-fish';
import { type Keys, TORVANE_AIM_DATA } from './TorvaneAimData';

/** Collision radius of a full-screen dragon at visual scale 1: every shot on the screen can reach it. */
export const TORVANE_BODY_RADIUS = 2000;

const CENTRE: Readonly<Point> = { x: 640, y: 360 };
/** The games' own scale, and the dragon reaching past the screen's edges. */
const SCALE = SOURCE_SCALE * 1.5;
/** The dragon flies at this share of its animation's own speed. */
const TIME_SCALE = 0.65;

const { frameRate, duration, rows: bones, slots } = TORVANE_AIM_DATA;
const ANIMATION_SECONDS = duration / frameRate;
const SCREEN_MS = (ANIMATION_SECONDS / TIME_SCALE) * 1000;
/** Frames between two keys of a full track. */
const KEY_FRAMES = 5;

/** The four screen paths are one flight, turned by half a turn, mirrored top to bottom, or both. */
const ORIENTATIONS: ReadonlyMap<string, { rotation: 0 | 180; flipY: boolean }> = new Map([
  ['dragon7004_p8001', { rotation: 0, flipY: false }],
  ['dragon7004_p8002', { rotation: 180, flipY: false }],
  ['dragon7004_p8003', { rotation: 180, flipY: true }],
  ['dragon7004_p8004', { rotation: 0, flipY: true }],
]);

type DragonFlight = Pick<FishCourse, 'pathKey' | 'bornAt' | 'expiresAt' | 'visualScale' | 'dragonFrost'>;

export interface TorvanePose extends Point {
  rotation: 0 | 180;
  scaleX: number;
  scaleY: number;
  animationTimeSeconds: number;
  frameRate: number;
  ended: boolean;
}

export interface TorvaneSlot extends Point {
  name: string;
  angle: number;
}

/** The full-screen dragons of 7004, symbols 301 to 305. */
export const isTorvaneScreenFish = (species: string) => /^dragon7004_30[1-5]$/.test(species);

export function torvaneOrientation(pathKey: string): { rotation: 0 | 180; flipY: boolean } {
  const orientation = ORIENTATIONS.get(pathKey);
  requireValue(orientation, '7004_FULL_SCREEN_DRAGON_PATH_REQUIRED');
  return orientation;
}

/** Milliseconds of the flight that have been shown by `now`, freezes taken off. */
export function torvaneEffectiveAge({ bornAt, dragonFrost: frost }: DragonFlight, now: number): number {
  const passed = frost ? Math.min(Math.max(0, now - frost.startedAt), frost.until - frost.startedAt) : 0;
  const delay = frost ? frost.priorDelay + passed * (1 - frost.speedFactor) : 0;
  return Math.max(0, now - bornAt - delay);
}

/** Milliseconds from birth to the end of the flight. */
export function torvaneLifetimeMs({ dragonFrost: frost }: Pick<DragonFlight, 'dragonFrost'>): number {
  if (!frost) return SCREEN_MS;
  return SCREEN_MS + frost.priorDelay + Math.max(0, frost.until - frost.startedAt) * (1 - frost.speedFactor);
}

export function torvaneScreenPose(fish: DragonFlight, now: number): TorvanePose {
  const { rotation, flipY } = torvaneOrientation(fish.pathKey);
  const scale = SCALE * (fish.visualScale ?? 1);
  const age = torvaneEffectiveAge(fish, now);
  return {
    ...CENTRE,
    rotation,
    scaleX: scale,
    scaleY: flipY ? -scale : scale,
    animationTimeSeconds: Math.min(ANIMATION_SECONDS, (age * TIME_SCALE) / 1000),
    frameRate,
    ended: age >= SCREEN_MS || (fish.expiresAt !== undefined && now >= fish.expiresAt),
  };
}

/** The shorter way round, from -180 up to but not including 180. */
const shortTurn = (degrees: number) => ((((degrees + 180) % 360) + 360) % 360) - 180;

/** The value of a track at a frame. `component` counts the values of a key from 0. */
export function sample(keys: Keys, frame: number, component: number, angular: boolean): number {
  if (keys.length === 0) return 0;
  const value = (index: number) => keys[index]![component + 1]!;
  let index = Math.min(keys.length - 1, Math.floor(frame / KEY_FRAMES));
  while (index > 0 && keys[index]![0] > frame) index--;
  while (index < keys.length - 1 && keys[index + 1]![0] <= frame) index++;
  if (index === keys.length - 1) return value(index);
  const [from, to] = [keys[index]![0], keys[index + 1]![0]];
  const share = Math.min(1, Math.max(0, (frame - from) / (to - from)));
  const difference = value(index + 1) - value(index);
  return value(index) + (angular ? shortTurn(difference) : difference) * share;
}

/** Every slot of the aim skeleton, in its own space. */
export function torvaneLocalSlots(animationTimeSeconds: number): TorvaneSlot[] {
  const frame = Math.min(duration, Math.max(0, animationTimeSeconds * frameRate));
  const placed: (Point & { angle: number })[] = [];
  for (const bone of bones) {
    const parent = placed[bone.parent] ?? { x: 0, y: 0, angle: 0 };
    const x = bone.x + sample(bone.translation, frame, 0, false);
    const y = bone.y + sample(bone.translation, frame, 1, false);
    const turn = (parent.angle * Math.PI) / 180;
    placed.push({
      x: parent.x + x * Math.cos(turn) - y * Math.sin(turn),
      y: parent.y + x * Math.sin(turn) + y * Math.cos(turn),
      angle: parent.angle + bone.angle + sample(bone.rotation, frame, 0, true),
    });
  }
  return slots.map(({ name, bone }) => ({ name, ...placed[bone]! }));
}

/** The one point of a dragon that shots, locks and captures aim at. */
export function torvaneAimPoint(fish: DragonFlight, now: number): Point {
  const pose = torvaneScreenPose(fish, now);
  const aim = torvaneLocalSlots(pose.animationTimeSeconds)[0]!;
  const sign = pose.rotation === 180 ? -1 : 1;
  return { x: pose.x + aim.x * pose.scaleX * sign, y: pose.y + aim.y * pose.scaleY * sign };
}
