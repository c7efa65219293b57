import type { SceneNode } from '../../../../../engine/index';
import { clipMs, type VoskClip, type VoskTrack } from '../../art';
import { createVoskWendBossParticles, type VoskWendBurstSpec } from '../../art/effects/wend/burst';
import { createVoskWendEmitter, type VoskWendParticleSpec } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { STAGE } from '../../art/stage';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { Effects } from './Effects';

/*
 * The announcements of game 38002 have bubbles between their pictures and their words.
 */

/** Draws a layer at an age in ms. */
type Draw = (ms: number) => void;

/** A wave is coming: its picture, bubbles, its words, and more bubbles above all. */
export function animateWendWave(
  effects: Effects,
  clip: VoskClip,
  [low, high]: readonly VoskWendParticleSpec[],
): SceneNode {
  const root = middle(effects);
  const isWords = within('text');
  const draws = [
    part(root, clip, (track) => !isWords(track)),
    createVoskWendEmitter(effectNode(root), low!),
    part(root, clip, isWords),
    createVoskWendEmitter(effectNode(root), high!),
  ];
  return run(effects, root, draws, clipMs(clip));
}

/** The boss is coming. Players who join late see the rest of it. `beside` is lit as the frame around the stage is. */
export function animateWendBossTitle(
  effects: Effects,
  clip: VoskClip,
  burst: VoskWendBurstSpec,
  beside: SceneNode,
  elapsedMs: number,
): SceneNode {
  const root = middle(effects);
  const isBase = within('base');
  const frame = clip.tracks.find(isBase);
  const draws = [
    part(root, clip, isBase),
    createVoskWendBossParticles(effectNode(root), burst),
    part(root, clip, (track) => !isBase(track)),
    (ms: number) => void (beside.alpha = frame?.pose?.(ms)?.alpha ?? 0),
  ];
  return run(effects, root, draws, clipMs(clip), elapsedMs);
}

const middle = ({ layer }: Effects): SceneNode =>
  effectNode(layer, 'announcement').at(STAGE.width / 2, STAGE.height / 2);

const within =
  (layer: string) =>
  (track: VoskTrack): boolean =>
    track.layer === layer || track.layer.startsWith(`${layer}/`);

function part(root: SceneNode, clip: VoskClip, shows: (track: VoskTrack) => boolean): Draw {
  const node = effectNode(root);
  const shown = { ...clip, tracks: clip.tracks.filter(shows) };
  return (ms) => drawClip(node, shown, ms);
}

function run(effects: Effects, node: SceneNode, draws: readonly Draw[], duration: number, elapsedMs = 0): SceneNode {
  const draw = (ms: number) => {
    for (const each of draws) each(ms);
  };
  effects.animateRoomEffect({ node, duration, draw }, elapsedMs);
  return node;
}
