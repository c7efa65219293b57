/*
 * Turns recorded node trees into scene nodes with pictures, labels and click targets, and
 * remembers which record each node came from. `instantiate` walks a tree from the root down: a
 * node is placed and sized before its children, because they align to its box, while its click
 * target and the `built` callback follow after them. The owner's rules decide what is shown and
 * receive the presses. Later, clips use `draw`, `specOf` and `boxOf` on the same nodes, and
 * `followVisibility` has to run after each change of visibility.
 */
import { Label, SceneNode } from '../../../../engine/index';
import { FISHING_ORIGINAL_HALL } from '../../shared/hall/fishingOriginalHall';
import type { OriginalColor, OriginalNodeEvent, OriginalNodeLabel, OriginalNodeSpec } from '../../shared/records/look';
import { attachAccessibleButton } from '../../ui/AccessibleButton';
import { visibleInTree } from '../../ui/nodeChain';
import { recoveredTexture } from '../clips/RecoveredTextureCache';
import { alignment, boxOf, originalHallButtonBounds, type AnchoredBox } from './node-layout';
import { hexOf } from '../../../../v2/src/primitives';

export interface BuiltTree {
  readonly root: SceneNode;
  readonly nodes: ReadonlyMap<number, SceneNode>;
  /**
   * Keyed by the id of the label's own record, not by that of its node.
   */
  readonly labels: ReadonlyMap<number, Label>;
}

/** What the owner of the nodes decides about them. */
export interface RecordedNodeRules {
  /** 'absent' leaves out everything below the node too; 'hidden' builds it unseen. */
  shows(spec: OriginalNodeSpec): 'shown' | 'hidden' | 'absent';
  caption(event: OriginalNodeEvent, name: string): string;
  press(event: OriginalNodeEvent): void;
  /**
   * Called once a node's children and click target exist, so children come before their parents.
   * Hidden nodes are reported too, absent ones are not.
   */
  built(node: SceneNode, spec: OriginalNodeSpec): void;
}

/** Builds nodes from the hall's recorded trees and knows their records afterwards. A node's origin is its anchor point. */
export class RecordedNodes {
  /**
   * Gathers the targets of all trees built by this instance.
   */
  readonly clickTargets: SceneNode[] = [];
  private readonly specs = new WeakMap<SceneNode, OriginalNodeSpec>();
  /**
   * The picture each node shows now. Clips ask for a drawing on each tick, and this keeps them
   * from repeating the same one.
   */
  private readonly shownFrames = new WeakMap<SceneNode, string>();

  constructor(private readonly rules: RecordedNodeRules) {}

  specOf(node: SceneNode): OriginalNodeSpec | undefined {
    return this.specs.get(node);
  }

  instantiate(spec: OriginalNodeSpec, parent: SceneNode, ignoreRootPosition = false): BuiltTree {
    const nodes = new Map<number, SceneNode>();
    const labels = new Map<number, Label>();
    const root = this.add(spec, parent, { nodes, labels }, !ignoreRootPosition);
    return { root, nodes, labels };
  }

  /** Draws a picture over the node's recorded box. One that isn't loaded changes nothing. */
  draw(node: SceneNode, spec: OriginalNodeSpec, frameId: string): void {
    const frame = FISHING_ORIGINAL_HALL.sprites[frameId];
    const texture = frame && recoveredTexture(frame);
    // The frame is noted only after it has been drawn, so a picture that was not loaded is tried
    // again at the next call. Until then the earlier one stays.
    if (!texture || this.shownFrames.get(node) === frameId) return;
    const { x, y, width, height } = boxOf(spec);
    const { border } = frame;
    // Slicing needs a picture that is not rotated and has at least one border above 0; otherwise
    // the picture is stretched whole. Only the whole picture gets the record's tint.
    const isSliced = spec.draw[0]?.type === 1 && !frame.rotated && border?.some((inset) => inset > 0);
    node.draw.clear();
    if (isSliced) node.draw.nineSlice(texture, border!, x, y, width, height);
    else node.draw.image(texture, x, y, width, height, { tint: colorText(spec.color) });
    this.shownFrames.set(node, frameId);
  }

  /** The box that a node's children align to. Nodes without a record count as anchored at their centre. */
  boxOf(node: SceneNode): AnchoredBox {
    const { ax = 0.5, ay = 0.5 } = this.specs.get(node) ?? {};
    // The node's present size, not the recorded one, since a widget may have stretched it.
    return { width: node.width, height: node.height, ax, ay };
  }

  /** Buttons that fade out or are hidden let the pointer through. */
  followVisibility(): void {
    for (const target of this.clickTargets) {
      // The parent is asked because it is the button itself. The result overwrites the target's
      // input each time, so a value set elsewhere does not last.
      const isSeen = target.parent !== undefined && visibleInTree(target.parent);
      target.input = isSeen ? 'box' : 'off';
    }
  }

  private add(
    spec: OriginalNodeSpec,
    parent: SceneNode,
    found: { nodes: Map<number, SceneNode>; labels: Map<number, Label> },
    placed: boolean,
  ): SceneNode {
    const node = parent.add(new SceneNode(spec.name)).size(spec.w, spec.h).scale(spec.sx, spec.sy);
    node.rotation = spec.angle;
    node.alpha = spec.alpha;
    node.visible = spec.active;
    found.nodes.set(spec.id, node);
    // Has to happen before the children are added: their alignment reads this node's anchor
    // through `boxOf`.
    this.specs.set(node, spec);
    if (placed) this.widget(node, spec, parent);
    const picture = spec.draw[0];
    if (picture) this.draw(node, spec, picture.frame);

    const shows = this.rules.shows(spec);
    if (shows !== 'shown') {
      node.visible = false;
      node.input = 'off';
    }
    // An absent node still exists, unseen and listed under its id, but gets no label, children,
    // click target or `built` call, so its automatic clips don't start.
    if (shows === 'absent') return node;

    if (spec.label) found.labels.set(spec.label.id, node.add(label(spec, spec.label)));
    // Sorts a copy, as `sort` would reorder the shared record. Children of equal z keep their
    // recorded order.
    const children = spec.children.slice().sort((one, other) => one.z - other.z);
    for (const child of children) this.add(child, node, found, true);
    // Only the first event gets a click target, though `shows` may judge by all of them.
    const [event] = spec.events;
    if (event) this.addClickTarget(node, spec, event);
    this.rules.built(node, spec);
    return node;
  }

  private widget(node: SceneNode, spec: OriginalNodeSpec, parent: SceneNode): void {
    const aligned = alignment(spec, this.boxOf(parent));
    // Each axis falls back to the recorded position by itself, so a widget may fix x alone. The
    // sign turns y from upwards to downwards.
    node.at(aligned?.x ?? spec.x, -(aligned?.y ?? spec.y));
    if (aligned) node.size(aligned.width, aligned.height);
  }

  private addClickTarget(node: SceneNode, spec: OriginalNodeSpec, event: OriginalNodeEvent): void {
    const { x, y, width, height } = originalHallButtonBounds(spec);
    const target = node.add(new SceneNode('original-click-target')).at(x, y).size(width, height);
    target.input = 'box';
    target.on('click', (click) => {
      // Keeps the click from going on to a button around this one.
      click.stop();
      this.rules.press(event);
    });
    attachAccessibleButton(target, this.rules.caption(event, spec.name));
    this.clickTargets.push(target);
  }
}

const HORIZONTAL = ['left', 'center', 'right'] as const;
const VERTICAL = ['top', 'middle', 'bottom'] as const;

function label(spec: OriginalNodeSpec, record: OriginalNodeLabel): Label {
  // Without a recorded line height the size is taken, which leaves no extra leading. Size 24 with
  // a line of 30 gives a leading of 6.
  const { text, font, size, line = size, align, valign, wrap, outline } = record;
  const { x, y, width, height } = boxOf(spec);
  // Markup is stripped, so `<b>5</b>` becomes "5". The height leaves at least 2 more than the font
  // size, however small the recorded box is.
  const node = new Label(text.replace(/<[^>]+>/g, ''), {
    width: Math.max(width, 1),
    height: Math.max(height, size + 2),
    font,
    size,
    wrap,
    color: colorText(spec.color),
    align: HORIZONTAL[align] ?? 'left',
    valign: VERTICAL[valign] ?? 'middle',
    leading: Math.max(0, line - size),
    overflow: 'shrink',
    ...(outline && { outline: { width: outline.width, color: colorText(outline.color) } }),
  }).at(x, y);
  // Lets the pointer through to the click target.
  node.input = 'off';
  return node;
}

export function colorText({ r, g, b }: Pick<OriginalColor, 'r' | 'g' | 'b'>): `#${string}` {
  return `#${hexOf([r, g, b])}`;
}
