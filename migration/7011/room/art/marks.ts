import { engineNamesOf, remove } from '../../page/engine/classes';
import type { Button, Component, Node, PickBox, Place } from '../../page/engine/members';

export interface BubbleGroup {
  readonly positions: readonly Place[];
  /** Seconds from bubble to bubble. */
  readonly delay: number;
  readonly immediateStart: boolean;
}

/** What the game's own scripts said of a piece of art. */
export interface ArtMarks {
  /** By which a fish is touched, in each node's own space. */
  readonly pickBoxes: Pick<PickBox, 'node' | 'center' | 'size'>[];
  /** Extra effects, which players may switch off. */
  readonly extras: Node[];
  readonly bubbleGroups: BubbleGroup[];
  /** Nodes whose text has a number in the game's own table. */
  readonly texts: { readonly node: Node; readonly key: number }[];
  bowls?: { readonly blue: Node; readonly green: Node };
  bubbles?: { readonly positions: Node; readonly effects: Node };
  lockNode?: Node;
}

type Fields = Readonly<Record<string, unknown>>;

/** By the names of the scripts' classes. */
const MARKED: Readonly<Record<string, (marks: ArtMarks, node: Node, fields: Fields) => void>> = {
  JuBaoPenLayerComponent(marks, _, { juBaoBlue, juBaoGreen }) {
    if (juBaoBlue && juBaoGreen) marks.bowls = { blue: juBaoBlue as Node, green: juBaoGreen as Node };
  },
  LockSymbolComponent(marks, node) {
    marks.lockNode = node;
  },
  ExComponent(marks, node) {
    marks.extras.push(node);
  },
  BattleBackgroundEffectLayerComponent(marks, _, { posNode, effectNode }) {
    if (posNode && effectNode) marks.bubbles = { positions: posNode as Node, effects: effectNode as Node };
  },
  BubblePosComponent(marks, _, { posRoot, postPlayDelay = 0.5, immediateStart = false }) {
    const places = (posRoot as Node | null)?.children.map(({ position: { x, y, z } }): Place => ({ x, y, z })) ?? [];
    marks.bubbleGroups.push({
      positions: places,
      delay: postPlayDelay as number,
      immediateStart: immediateStart as boolean,
    });
  },
};

/** The cover of a scratch card, by its class. */
export const SCRATCH_COVER = 'ScratchComponent';

/** What art has no use for. */
const IDLE = /Collider|RigidBody|Widget/;

/**
 * Takes the game's scripts off a new piece of art and keeps what they said. Nothing of the game runs, and none of its buttons
 * answers. A scratch card that the player rubs himself keeps its cover's script.
 */
export function sanitizeMirror7011AuthorityArt(root: Node, keepScratch: boolean, marks: ArtMarks): void {
  const components = Array.from(root.components, (component) => [component, engineNamesOf(component)] as const);
  const scripts = components.flatMap(([component, names]) => (names.length === 0 ? [component] : []));
  if (scripts.length > 0) readScripts(root, scripts, marks);
  const cover = keepScratch ? root.getComponent<Component>(SCRATCH_COVER) : null;
  for (const [component, names] of components) {
    if (names.includes('BoxCollider')) {
      const { center, size } = component as PickBox;
      marks.pickBoxes.push({ node: root, center, size });
    }
    const isScript = names.length === 0;
    if (isScript ? component !== cover : names.some((name) => IDLE.test(name))) remove(component);
    else if (names.includes('Button') || names.includes('Toggle')) silence(component as Button);
  }
  for (const child of root.children) sanitizeMirror7011AuthorityArt(child, keepScratch, marks);
}

function readScripts(node: Node, scripts: readonly Component[], marks: ArtMarks): void {
  for (const [name, read] of Object.entries(MARKED)) {
    const script = node.getComponent<Fields>(name);
    if (script) read(marks, node, script);
  }
  for (const script of scripts) {
    const { key } = script as unknown as Fields;
    if (typeof key === 'number') marks.texts.push({ node, key });
  }
}

function silence(button: Button): void {
  button.interactable = false;
  button.enabled = false;
}
