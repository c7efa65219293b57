import {
  BoxCollider,
  Button,
  classNameOf,
  PageView,
  Toggle,
  type Component,
  type Node,
  type Vec3,
} from '../../../../hosted/engine';

/** A box by which a fish is touched. */
export interface PickBox {
  readonly node: Node;
  readonly center: Readonly<Vec3>;
  readonly size: Readonly<Vec3>;
}

export interface BubbleGroup {
  readonly positions: readonly Vec3[];
  /** Seconds from bubble to bubble. */
  readonly delay: number;
  readonly immediateStart: boolean;
}

/** What the game's own scripts said of a piece of art. */
export interface ArtMarks {
  readonly pickBoxes: PickBox[];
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
    const positions = (posRoot as Node | null)?.children.map(({ position }) => position.clone()) ?? [];
    marks.bubbleGroups.push({
      positions,
      delay: postPlayDelay as number,
      immediateStart: immediateStart as boolean,
    });
  },
};

/**
 * Takes the game's scripts off a new piece of art and keeps what they said. Nothing of the game runs, and none of its buttons
 * answers. A scratch card that the player rubs himself keeps its cover's script.
 */
export function sanitizeMirror7011AuthorityArt(root: Node, keepScratch: boolean, marks: ArtMarks): void {
  for (const component of root.components) {
    const name = classNameOf(component);
    const fields = component as unknown as Fields;
    if (component instanceof BoxCollider)
      marks.pickBoxes.push({ node: root, center: component.center, size: component.size });
    MARKED[name]?.(marks, root, fields);
    if (typeof fields.key === 'number') marks.texts.push({ node: root, key: fields.key });
    if (isForeign(name, keepScratch)) drop(root, component);
    else if (component instanceof Button || component instanceof Toggle) silence(component);
    else if (component instanceof PageView) component.pageHandlers = [];
  }
  for (const child of root.children) sanitizeMirror7011AuthorityArt(child, keepScratch, marks);
}

const isForeign = (name: string, keepScratch: boolean) =>
  /Collider|RigidBody|Widget/.test(name) || (!/^(cc|sp)\./.test(name) && !(keepScratch && name === 'ScratchComponent'));

function drop(node: Node, component: Component): void {
  component.enabled = false;
  node.removeComponent(component);
}

function silence(button: Button): void {
  button.handlers = [];
  button.interactable = false;
  button.enabled = false;
}
