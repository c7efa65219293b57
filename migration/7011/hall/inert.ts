/*
 * Walks a prefab's tree and takes from each node every component whose engine names are not in a
 * short list of visual ones. Buttons stay but are switched off, labels stay but are emptied. One
 * counts object goes down through the recursion, so the result covers the whole tree.
 */
import { cc } from '../page/engine/cc';
import { engineNamesOf, remove } from '../page/engine/classes';
import type { Node } from '../page/engine/members';

const KEPT: ReadonlySet<string> = new Set([
  'UITransform',
  'UIOpacity',
  'Sprite',
  'Mask',
  'Widget',
  'Animation',
  'Label',
  'Layout',
]);

export interface Sanitized {
  scriptsRemoved: number;
  buttonsDisabled: number;
  labelsCleared: number;
}

/** Leaves only the looks of a prefab: nothing of the game runs, no button answers, and no text stands where none was set. */
export function sanitizeMirror7011PreviewNode(
  node: Node,
  counts: Sanitized = { scriptsRemoved: 0, buttonsDisabled: 0, labelsCleared: 0 },
): Sanitized {
  // A copy, because remove may shorten the node's own list during the loop.
  for (const component of Array.from(node.components)) {
    if (component instanceof cc.Button) {
      component.interactable = false;
      component.enabled = false;
      counts.buttonsDisabled++;
    } else if (!engineNamesOf(component).some((name) => KEPT.has(name))) {
      remove(component);
      counts.scriptsRemoved++;
    } else if (component instanceof cc.Label) {
      component.string = '';
      counts.labelsCleared++;
    } else if (component instanceof cc.Animation && component.clips.some((clip) => clip?.events?.length)) {
      // Clip events would call into scripts that are gone; playHall turns the one it needs on
      // again.
      component.enabled = false;
    }
  }
  for (const child of node.children) sanitizeMirror7011PreviewNode(child, counts);
  return counts;
}
