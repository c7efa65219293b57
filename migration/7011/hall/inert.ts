import { Animation, Button, classNameOf, Label, type Node } from '../../../hosted/engine';

const KEPT = new Set(
  ['UITransform', 'UIOpacity', 'Sprite', 'Mask', 'Widget', 'Animation', 'Label', 'Layout'].map((name) => `cc.${name}`),
);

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
  for (const component of node.components) {
    if (component instanceof Button) {
      component.interactable = false;
      component.handlers = [];
      component.enabled = false;
      counts.buttonsDisabled++;
    } else if (!KEPT.has(classNameOf(component))) {
      component.enabled = false;
      node.removeComponent(component);
      counts.scriptsRemoved++;
    } else if (component instanceof Label) {
      component.string = '';
      counts.labelsCleared++;
    } else if (component instanceof Animation && component.clips.some((clip) => clip?.events.length)) {
      component.enabled = false;
    }
  }
  for (const child of node.children) sanitizeMirror7011PreviewNode(child, counts);
  return counts;
}
