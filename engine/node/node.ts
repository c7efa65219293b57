/**
 * For the rest of the engine (screens never touch these):
 * - `view` is the node's PixiJS container. `renderer.render(root.view)` draws a tree; the renderer has to be WebGL's.
 * - `isRoot = true` on the stage's root starts "displayed" for its whole tree; false ends it. Stage coordinates are the
 *   root's own space: a transform that fits the root into the window doesn't count.
 * - `painted` gives the children in paint order, for hit tests from the last to the first.
 * - `emit(type, event)` runs one node's listeners, `bubble()` of node-events.ts those of its ancestors too.
 * - `width` and `height` have accessors, so that a subclass can follow changes.
 * - `runScripts(now)` of node-script.ts updates the scripts; call it once a frame.
 */
import { rectOf, subtreeBounds } from './bounds';
import { combined, type ColorMatrixFilter } from '../render/color-filter';
import { Drawing } from '../drawing';
import { follow, identity, invert, transform, type Matrix, type Point, type Rect } from '../geometry';
import { bubble, Listeners, type NodeEvents } from './events';
import { NodeMasks } from './masks';
import { NodeScripts, type NodeScript } from './script';
import { Placement } from './placement';
import { edited, enterBatch, leaveBatch } from '../render/batch-edit';
import '../render/drawing-pipe';

/**
 * How a node takes the pointer: over its whole box; through it, so that only its children are hit; or not at all,
 * its subtree included.
 */
export type InputMode = 'box' | 'through' | 'off';

/** Limits only its own node, edges included, in the node's coordinates; never its children. */
export type HitArea = Rect | ((x: number, y: number) => boolean);

const NONE: SceneNode[] = [];

/** The one kind of node: its own retained drawing, and children above that drawing. */
export class SceneNode extends Placement {
  /** The node's own drawing, beneath its children. */
  readonly draw = new Drawing(this.view);
  input: InputMode = 'through';
  hitArea: HitArea | undefined;

  private above: SceneNode | undefined;
  private nodes: SceneNode[] = NONE;
  private sorted: readonly SceneNode[] | undefined;
  private root = false;
  private onStage = false;
  private alive = true;
  private activated = true;
  private running = false;
  // Most nodes need none of these, and a small node is a fast node: thousands of them are read in every frame.
  private listeners: Listeners<NodeEvents> | undefined;
  private scripts: NodeScripts | undefined;
  private masks: NodeMasks | undefined;
  private masking: Set<NodeMasks> | undefined;
  private filterList: readonly ColorMatrixFilter[] | undefined;

  constructor(public name = '') {
    super();
    this.view.node = this;
  }

  // ── Tree ───────────────────────────────────────────────────────────────────────────────────────────────────────

  get parent(): SceneNode | undefined {
    return this.above;
  }

  get children(): readonly SceneNode[] {
    return this.nodes;
  }

  /** Order among siblings; ties by child index. */
  get z(): number {
    return this.view.zIndex;
  }
  set z(value: number) {
    this.view.zIndex = value;
    if (this.above) this.above.sorted = undefined;
  }

  /** The children from the lowest to the topmost. */
  get painted(): readonly SceneNode[] {
    if (!this.view.sortableChildren) return this.nodes;
    return (this.sorted ??= this.nodes.slice().sort((one, other) => one.z - other.z));
  }

  /**
   * Adds on top, or at an index. A node that has a parent already moves, keeping its own x, y and scale. Nothing happens
   * when either node is destroyed.
   */
  add<T extends SceneNode>(child: T, index = Infinity): T {
    if (this.destroyed || child.destroyed) return child;
    if (child.contains(this)) throw new Error('NODE_INSIDE_ITSELF');
    child.leaveParent();
    const at = Math.min(Math.max(index, 0), this.nodes.length);
    const join = () => {
      this.view.addChildAt(child.view, this.firstChildView + at);
      if (child.z) child.view.depthOfChildModified();
      if (this.nodes === NONE) this.nodes = [];
      this.nodes.splice(at, 0, child);
      this.sorted = undefined;
      child.above = this;
    };
    edited(this.view, join, () => enterBatch(child.view));
    child.follow();
    return child;
  }

  addBelow<T extends SceneNode>(child: T, sibling: SceneNode): T {
    return this.addBeside(child, sibling, 0);
  }

  addAbove<T extends SceneNode>(child: T, sibling: SceneNode): T {
    return this.addBeside(child, sibling, 1);
  }

  private addBeside<T extends SceneNode>(child: T, sibling: SceneNode, offset: number): T {
    if (child === sibling) return child;
    const index = this.nodes.filter((each) => each !== child).indexOf(sibling);
    return this.add(child, index < 0 ? undefined : index + offset);
  }

  /** Takes the node out of its parent without destroying it. */
  detach(): void {
    this.leaveParent();
    this.follow();
  }

  private leaveParent(): void {
    const parent = this.above;
    if (!parent) return;
    parent.nodes.splice(parent.nodes.indexOf(this), 1);
    parent.sorted = undefined;
    edited(
      parent.view,
      () => parent.view.removeChild(this.view),
      () => leaveBatch(this.view),
    );
    this.above = undefined;
    this.placeMask();
  }

  /** The first direct child of that name. */
  child(name: string): SceneNode | undefined {
    return this.nodes.find((each) => each.name === name);
  }

  /** This node and everything below it, parents first. */
  *walk(): IterableIterator<SceneNode> {
    const left: SceneNode[] = [this];
    for (let node = left.pop(); node; node = left.pop()) {
      yield node;
      for (let i = node.nodes.length; i--;) left.push(node.nodes[i]!);
    }
  }

  /** Also true for the node itself. */
  contains(node: SceneNode): boolean {
    for (let each: SceneNode | undefined = node; each; each = each.above) if (each === this) return true;
    return false;
  }

  destroyChildren(): void {
    for (const child of this.nodes.slice()) child.destroy();
  }

  /** Destroys the subtree, spares textures, may be repeated. `destroyed` stays readable on every node of it. */
  destroy(): void {
    if (this.destroyed) return;
    this.detach();
    const subtree = [...this.walk()];
    for (const node of subtree) node.alive = false;
    for (const node of subtree) {
      node.scripts?.destroy();
      node.emit('destroyed', undefined);
    }
    this.release();
  }

  get destroyed(): boolean {
    return !this.alive;
  }

  /** The view stays usable: owners may still move a node that another has destroyed. */
  private release(): void {
    for (const child of this.nodes) child.release();
    this.listeners?.clear();
    this.clip = this.mask = undefined;
    for (const masks of this.masking ?? []) masks.mask = undefined;
    this.view.free();
    this.nodes = NONE;
    this.above = undefined;
  }

  // ── Stage and scripts ──────────────────────────────────────────────────────────────────────────────────────────

  get displayed(): boolean {
    return this.onStage;
  }

  set isRoot(value: boolean) {
    this.root = value;
    this.follow();
  }

  /** Scripts run while this is true here and on all ancestors; apart from `visible`. */
  get active(): boolean {
    return this.activated;
  }
  set active(value: boolean) {
    this.activated = value;
    this.follow();
  }

  /** Reads the truth anew at every node: listeners may move and destroy nodes while this runs. */
  private follow(): void {
    const onStage = this.above ? this.above.onStage : this.root;
    const running = onStage && this.activated && (this.above?.running ?? true);
    if (onStage === this.onStage && running === this.running) return;
    const entered = onStage !== this.onStage;
    this.onStage = onStage;
    this.running = running;
    this.scripts?.run(running);
    if (entered) this.emit(onStage ? 'displayed' : 'undisplayed', undefined);
    for (const child of this.nodes.slice()) child.follow();
  }

  addScript<T extends NodeScript>(script: T): T {
    return (this.scripts ??= new NodeScripts(this)).add(script, this.running);
  }

  script<T extends NodeScript>(type: abstract new (...parameters: never[]) => T): T | undefined {
    return this.scripts?.find(type);
  }

  // ── Picture ────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Shows only what lies in this rectangle of the node's space. May change every frame. */
  get clip(): Rect | undefined {
    return this.masks?.clip;
  }
  set clip(rect: Rect | undefined) {
    if (rect || this.masks) (this.masks ??= new NodeMasks(this.view)).clip = rect;
  }

  /**
   * Shows the node only where the mask draws; the mask itself doesn't appear. It may stand anywhere in the tree. Without
   * a parent it lies in this node's space.
   */
  get mask(): SceneNode | undefined {
    return this.masks?.mask;
  }
  set mask(node: SceneNode | undefined) {
    if (node?.contains(this)) throw new Error('NODE_MASKS_ITSELF');
    if (node || this.masks) (this.masks ??= new NodeMasks(this.view)).mask = node;
  }

  /** Shows the node where its mask doesn't draw. Its clip has to be upright meanwhile. */
  invertMask(inverted: boolean): void {
    if (inverted || this.masks) (this.masks ??= new NodeMasks(this.view)).inverted = inverted;
  }

  startMasking(masks: NodeMasks): void {
    (this.masking ??= new Set()).add(masks);
    this.placeMask();
  }

  stopMasking(masks: NodeMasks): void {
    this.masking?.delete(masks);
    if (!this.above) this.view.removeFromParent();
    this.placeMask();
  }

  private placeMask(): void {
    if (!this.masking || this.above) return;
    for (const masks of this.masking) masks.adopt(this.view);
  }

  /** Reading gives back the very list that was set. */
  get filters(): readonly ColorMatrixFilter[] | undefined {
    return this.filterList;
  }
  set filters(list: readonly ColorMatrixFilter[] | undefined) {
    if (list === this.filterList) return;
    this.filterList = list;
    this.view.recolor(list?.length ? combined(list) : undefined);
  }

  /** Masks stand before the children's views. */
  private get firstChildView(): number {
    return this.view.children.length - this.nodes.length;
  }

  // ── Events ─────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Returns what takes the listener off again. */
  on<K extends keyof NodeEvents>(type: K, listener: (event: NodeEvents[K]) => void): () => void {
    return (this.listeners ??= new Listeners()).on(type, listener);
  }

  once<K extends keyof NodeEvents>(type: K, listener: (event: NodeEvents[K]) => void): () => void {
    const off = this.on(type, (event) => {
      off();
      listener(event);
    });
    return off;
  }

  emit<K extends keyof NodeEvents>(type: K, event: NodeEvents[K]): void {
    this.listeners?.emit(type, event);
  }

  /** Runs the ordinary click listeners, ancestors included, as a canvas click would. */
  click(): void {
    bubble(this, 'click', { trusted: false });
  }

  // ── Points and bounds ──────────────────────────────────────────────────────────────────────────────────────────

  /** From this node's space to the stage's, or to the outermost ancestor's parent where it isn't displayed. */
  get stageMatrix(): Matrix {
    const whole = this.root ? identity() : this.matrix;
    for (let node = this.above; node; node = node.above) {
      if (node.root) continue;
      node.view.updateLocalTransform();
      follow(whole, node.view.localTransform);
    }
    return whole;
  }

  toStage(point: Point): Point {
    return transform(this.stageMatrix, point);
  }

  fromStage(point: Point): Point {
    return transform(invert(this.stageMatrix), point);
  }

  /** Converts a point of this node's space into another node's. */
  toNode(point: Point, other: SceneNode): Point {
    return other.fromStage(this.toStage(point));
  }

  /** Bounds of the own drawing alone, in the node's space. */
  drawingBounds(): Rect {
    return rectOf(this.view.bounds);
  }

  /** Bounds of all visible drawing of the subtree, in this node's space or another's. */
  bounds(space: SceneNode = this): Rect {
    return subtreeBounds(this, space);
  }
}
