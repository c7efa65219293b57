/*
 * Starts what can move on a lobby's active nodes and reports what was started. One walk over the
 * tree asks each active node for its clip players, skeletons and particle systems; the two helpers
 * pick a name, play it and hand it back in a list, which is empty where nothing was played. A
 * lobby in which nothing could be started is refused.
 */
import { requireValue } from '../../src/primitives';
import type { ClipPlayer, LobbyEngine, LobbyNode, SkeletonPlayer } from './engine';
import { walkLobby } from './tree';

/** What moves in a lobby before the player chooses. */
export interface LobbyMotion {
  readonly animations: number;
  readonly spines: number;
  readonly particles: number;
  readonly clips: readonly string[];
  readonly skeletons: readonly string[];
}

/** Clips of these names show how something ends. */
const ENDS = /hide|close|down/i;
/**
 * Matches whole names: "Idle" fits, "idle_2" doesn't.
 */
const IDLE = /^(?:animation|idle|loop)$/i;

export function playOriginalLobbyAnimations(engine: LobbyEngine, lobby: LobbyNode): LobbyMotion {
  const clips: string[] = [];
  const skeletons: string[] = [];
  let particles = 0;
  for (const node of walkLobby(lobby)) {
    // Nodes count as active within the running scene, so the lobby must be shown before this is
    // called.
    if (!node.activeInHierarchy) continue;
    for (const player of node.getComponents(engine.Animation)) clips.push(...playClip(player));
    for (const skeleton of engine.sp ? node.getComponents(engine.sp.Skeleton) : [])
      skeletons.push(...playSkeleton(skeleton));
    for (const system of engine.ParticleSystem2D ? node.getComponents(engine.ParticleSystem2D) : []) {
      system.enabled = true;
      system.resetSystem();
      particles++;
    }
  }
  // A lobby where nothing moves has lost its art.
  requireValue(clips.length + skeletons.length + particles > 0, 'VOSK_LOBBY_NO_ACTIVE_ORIGINAL_ANIMATION');
  // The counts are lengths of the name lists, so a clip played on two nodes counts twice.
  return { animations: clips.length, spines: skeletons.length, particles, clips, skeletons };
}

/** Gives the name of what it plays. */
function playClip(player: ClipPlayer): string[] {
  const clip = player.defaultClip ?? player.clips[0];
  if (!clip || ENDS.test(clip.name)) return [];
  player.play(clip.name);
  return [clip.name];
}

function playSkeleton(skeleton: SkeletonPlayer): string[] {
  const names = skeleton.skeletonData?.animations?.map(({ name }) => name) ?? [];
  // An empty default falls through to the first idle-like name, then to the first name of all.
  const name = skeleton.defaultAnimation || (names.find((each) => IDLE.test(each)) ?? names[0]);
  if (!name) return [];
  skeleton.setAnimation(0, name, true);
  return [name];
}
