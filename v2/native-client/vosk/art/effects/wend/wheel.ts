import type { Point } from '../../../../../../engine/index';
import { lastKeyAt, type SwitchTrack } from '../../../../../src/packages';
import { fail } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { withPose } from '../../../../kit/picture/changed-pose';
import type { ClipArt, ClipTrack } from '../../../../kit/picture/clip-art';
import { loadPrefabVisual } from '../../../../kit/prefab/prefab-visual';
import { pointWithin } from '../../stage';

/** The wheel of game 38002, which multiplies a win. */
export interface VoskWendWheelArt {
  /** By what it multiplies with. */
  readonly clips: ReadonlyMap<number, ClipArt>;
  readonly sound?: string;
}

const PREFAB = 'prefab/bonus/FishWheel_anyGame';
const RATIOS = [2, 3, 4, 5];
const TURNS_MS = 4200;

export async function prepareVoskWendWheel(source: VoskSourceArt): Promise<VoskWendWheelArt> {
  const clips = RATIOS.map(async (ratio) => [ratio, await readRatio(source, `Fish_Wheel_winx${ratio}`)] as const);
  return { clips: new Map(await Promise.all(clips)), sound: source.audio('audio/BonusFish') };
}

async function readRatio(source: VoskSourceArt, motion: string): Promise<ClipArt> {
  const { dependencies } = await source.prefab(PREFAB);
  const link = dependencies.find(({ uuid }) => source.assetName(uuid)?.endsWith(`/${motion}`));
  if (!link || !source.animationFile(link.uuid)) return fail(`VOSK_WEND_WHEEL_CLIP: ${motion}`);
  const { switches = fail('VOSK_WEND_WHEEL_ACTIVE') } = await source.clipUuid(link.uuid);
  const options = { motion, loop: false, centerRoot: true, activate: switches.map(({ path }) => path) };
  const visual = await loadPrefabVisual(source, PREFAB, options);
  return { ...visual, tracks: visual.tracks.map((track) => switched(track, switches, visual.speed)) };
}

/** The track, hidden while one of the nodes that it lies in is switched off. */
function switched(track: ClipTrack, switches: readonly SwitchTrack[], speed: number): ClipTrack {
  const { layer } = track;
  const gates = switches.filter(({ path }) => layer === path || layer.startsWith(`${path}/`));
  if (!gates.length) return track;
  const gated = withPose(track, (pose, elapsedMs) => {
    const seconds = (elapsedMs * speed) / 1000;
    for (const { keys } of gates) if (!isOnAt(keys, seconds)) pose.alpha = 0;
  });
  return { ...gated, animatedPose: true };
}

/** Before its first key a node is what that makes it. */
const isOnAt = (keys: SwitchTrack['keys'], seconds: number): boolean => keys[Math.max(0, lastKeyAt(keys, seconds))]!.on;

export interface VoskWendWheel {
  readonly clip: ClipArt;
  /** Y upwards. */
  readonly position: Point;
  /** Milliseconds. */
  readonly duration: number;
}

/** The wheel for a capture at that point; nothing where there is none for its ratio. */
export function resolveVoskWendWheel(art: VoskWendWheelArt, point: Point, ratio?: number): VoskWendWheel | undefined {
  const clip = ratio === undefined ? undefined : art.clips.get(ratio);
  return clip && { clip, position: pointWithin(point, [100, 1800], [100, 900]), duration: TURNS_MS };
}
