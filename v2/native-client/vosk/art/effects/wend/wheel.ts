import type { Point } from '../../../../../../engine/index';
import { fail } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { withPose } from '../../../../kit/picture/changed-pose';
import type { VoskClip, VoskTrack } from '../../../../kit/picture/clip-art';
import { loadVoskPrefabVisual } from '../../prefab/prefab-visual';
import { pointWithin } from '../../stage';
import { isActiveAt, readActiveTracks, type ActiveTracks } from './active-tracks';

/** The wheel of game 38002, which multiplies a win. */
export interface VoskWendWheelArt {
  /** By what it multiplies with. */
  readonly clips: ReadonlyMap<number, VoskClip>;
  readonly sound?: string;
}

const PREFAB = 'prefab/bonus/FishWheel_anyGame';
const RATIOS = [2, 3, 4, 5];
const TURNS_MS = 4200;

export async function prepareVoskWendWheel(source: VoskSourceArt): Promise<VoskWendWheelArt> {
  const clips = RATIOS.map(async (ratio) => [ratio, await readRatio(source, `Fish_Wheel_winx${ratio}`)] as const);
  return { clips: new Map(await Promise.all(clips)), sound: source.audio('audio/BonusFish') };
}

async function readRatio(source: VoskSourceArt, motion: string): Promise<VoskClip> {
  const { dependencies } = await source.prefab(PREFAB);
  const link = dependencies.find(({ uuid }) => source.assetName(uuid)?.endsWith(`/${motion}`));
  const file = link && source.animationFile(link.uuid, 'Wendlow');
  if (!file) return fail(`VOSK_WEND_WHEEL_CLIP: ${motion}`);
  const active = readActiveTracks(await source.binary(file));
  const options = { motion, loop: false, centerRoot: true, activate: [...active.keys()] };
  const visual = await loadVoskPrefabVisual(source, PREFAB, options);
  return { ...visual, tracks: visual.tracks.map((track) => switched(track, active, visual.speed)) };
}

/** The track, hidden while one of the nodes that it lies in is switched off. */
function switched(track: VoskTrack, active: ActiveTracks, speed: number): VoskTrack {
  const { layer } = track;
  const gates = [...active].filter(([path]) => layer === path || layer.startsWith(`${path}/`)).map(([, keys]) => keys);
  if (!gates.length) return track;
  const gated = withPose(track, (pose, elapsedMs) => {
    const seconds = (elapsedMs * speed) / 1000;
    for (const gate of gates) if (!isActiveAt(gate, seconds)) pose.alpha = 0;
  });
  return { ...gated, animatedPose: true };
}

export interface VoskWendWheel {
  readonly clip: VoskClip;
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
