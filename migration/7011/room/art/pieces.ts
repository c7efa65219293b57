import { cc } from '../../page/engine/cc';
import type { Animation, AnimationState, Node, Prefab } from '../../page/engine/members';
import { componentsIn } from '../../page/engine/tree';
import { sanitizeMirror7011AuthorityArt, type ArtMarks } from './marks';

const marksByNode = new WeakMap<Node, ArtMarks>();

/** A new piece of art, still hidden, that does nothing by itself. */
export function makeArt(prefab: Prefab, keepScratch = false): Node {
  const node = cc.instantiate(prefab);
  node.active = false;
  const marks: ArtMarks = { pickBoxes: [], extras: [], bubbleGroups: [], texts: [] };
  sanitizeMirror7011AuthorityArt(node, keepScratch, marks);
  marksByNode.set(node, marks);
  return node;
}

/** The same, at its place and to be seen. */
export function placeArt(prefab: Prefab, parent: Node): Node {
  const node = makeArt(prefab);
  parent.addChild(node);
  node.active = true;
  return node;
}

export const marksOf = (node: Node): ArtMarks => marksByNode.get(node)!;

const isNamed = (wanted: string) => (name: string | undefined) => name?.toLowerCase() === wanted.toLowerCase();

function stateNamed(animation: Animation, label: string): AnimationState | undefined {
  const names = animation.clips.flatMap((clip) => clip?.name ?? []);
  const name =
    names.find(isNamed(label)) ??
    // Some fish only have ways of waiting.
    (label.toLowerCase() === 'move' ? names.find((each) => /^idle/i.test(each)) : undefined);
  return name === undefined ? undefined : (animation.getState(name) ?? undefined);
}

/** Plays a clip wherever the art has it. Gives its length in seconds, 0 where it has none. */
export function mirror7011PlayAnimation(node: Node, label: string, loop = false): number {
  const { Loop, Normal } = cc.AnimationClip.WrapMode;
  let seconds = 0;
  for (const animation of componentsIn(node, cc.Animation)) {
    const state = stateNamed(animation, label);
    if (!state) continue;
    state.wrapMode = loop ? Loop : Normal;
    animation.play(state.name);
    seconds = Math.max(seconds, state.duration / (state.speed || 1));
  }
  return seconds;
}

/** How long a clip of exactly that name lasts. */
export const clipDuration = (node: Node, name: string): number =>
  Math.max(0, ...componentsIn(node, cc.Animation).map((animation) => animation.getState(name)?.duration ?? 0));

/** Plays whatever clip comes first. */
export function playFirst(node: Node): void {
  for (const animation of componentsIn(node, cc.Animation)) {
    const name = animation.clips.find((clip) => clip !== null)?.name;
    if (name !== undefined) animation.play(name);
  }
}

/** Goes back to waiting after each shot. */
export function mirror7011SetupGunAnimation(gun: Node, idle = 'Idle', fire = 'Fire'): void {
  mirror7011PlayAnimation(gun, idle, true);
  for (const animation of componentsIn(gun, cc.Animation))
    animation.on(cc.Animation.EventType.FINISHED, (_, { name }) => {
      if (isNamed(fire)(name)) mirror7011PlayAnimation(gun, idle, true);
    });
}
