import { classNamed, classNameOf, type Class, type Constructor } from '../class-registry';
import { Emitter, type Callback } from '../emitter';
import { Component } from './component';
import { disable, enable, end, load, newLife, run, type Life } from './life';
import { Placement } from './placement';
import { isTouch, TOUCH, TouchInput, type NodeTouch, type TouchName } from './touch';

type Type<T> = Class<T> | string;

/** Everything in a scene. Components give it its looks and behaviour. */
export class Node extends Placement {
  static readonly EventType = { ...TOUCH, SIZE_CHANGED: 'size-changed' } as const;

  private above: Node | null = null;
  private nodes: Node[] = [];
  private lives: Life[] = [];
  private activated = true;
  private running = false;
  private alive = true;
  private readonly events = new Emitter();
  private touch: TouchInput | undefined;

  constructor(public name = '') {
    super();
  }

  // ── Tree ───────────────────────────────────────────────────────────────────────────────────────────────────────

  get parent(): Node | null {
    return this.above;
  }
  set parent(parent: Node | null) {
    this.setParent(parent);
  }

  get children(): readonly Node[] {
    return this.nodes;
  }

  /** False once it is destroyed, also by an ancestor. */
  get isValid(): boolean {
    return this.alive;
  }

  setParent(parent: Node | null, keepWorldPosition = false): void {
    const point = keepWorldPosition ? this.worldPosition : undefined;
    if (parent) parent.addChild(this);
    else this.removeFromParent();
    if (point) this.setWorldPosition(point);
  }

  addChild(child: Node): void {
    if (child.above !== this) this.insertChild(child, this.nodes.length);
  }

  insertChild(child: Node, index: number): void {
    if (!this.alive || !child.alive) return;
    const place = Math.min(Math.max(index, 0), this.nodes.length - (child.above === this ? 1 : 0));
    // Refuses a node that holds this one, before anything has changed.
    this.view.add(child.view, place + this.view.under);
    child.leave();
    this.nodes.splice(place, 0, child);
    child.above = this;
    child.follow();
  }

  removeChild(child: Node): void {
    if (child.above === this) child.removeFromParent();
  }

  removeFromParent(): void {
    if (!this.above) return;
    this.view.detach();
    this.leave();
    this.follow();
  }

  removeAllChildren(): void {
    for (const child of this.nodes.slice()) child.removeFromParent();
  }

  destroyAllChildren(): void {
    for (const child of this.nodes.slice()) child.destroy();
  }

  private leave(): void {
    const siblings = this.above?.nodes;
    siblings?.splice(siblings.indexOf(this), 1);
    this.above = null;
  }

  /** Its place among its parent's children, the lowest first. */
  get siblingIndex(): number {
    return this.above ? this.above.nodes.indexOf(this) : 0;
  }
  set siblingIndex(index: number) {
    this.above?.insertChild(this, index);
  }

  getChildByName(name: string): Node | null {
    return this.nodes.find((child) => child.name === name) ?? null;
  }

  /** The first of that name on this node or below it, inactive ones included. */
  findByName(name: string): Node | null {
    if (this.name === name) return this;
    for (const child of this.nodes) {
      const found = child.findByName(name);
      if (found) return found;
    }
    return null;
  }

  /** Puts the node and all below it on a layer. */
  spreadLayer(layer: number): void {
    this.layer = layer;
    for (const child of this.nodes) child.spreadLayer(layer);
  }

  /** Names from a child downwards, with "/" between them. */
  getChildByPath(path: string): Node | null {
    return path.split('/').reduce<Node | null>((node, name) => node && node.getChildByName(name), this);
  }

  /** At once, with all below it. */
  destroy(): void {
    if (!this.alive) return;
    const lives: Life[] = [];
    this.die(lives);
    for (const life of lives) disable(life);
    for (const life of lives) end(life);
    this.leave();
    this.view.destroy();
  }

  /** First of all, so that no script puts it anywhere again. */
  private die(lives: Life[]): void {
    this.alive = this.running = false;
    lives.push(...this.lives);
    for (const child of this.nodes) child.die(lives);
  }

  /** The node without its components and children. */
  copyAlone(): Node {
    const copy = this.alone();
    copy.name = this.name;
    copy.copyPlacement(this);
    copy.active = this.activated;
    return copy;
  }

  protected alone(): Node {
    return new Node();
  }

  // ── Life ───────────────────────────────────────────────────────────────────────────────────────────────────────

  get active(): boolean {
    return this.activated;
  }
  set active(value: boolean) {
    if (value === this.activated) return;
    this.activated = value;
    this.view.visible = value;
    this.follow();
  }

  /** Whether it and all above it are active in the running scene. */
  get activeInHierarchy(): boolean {
    return this.running;
  }

  /** Whether the topmost node of a tree is the running scene. */
  protected get launched(): boolean {
    return false;
  }

  protected follow(): void {
    const running = this.alive && this.activated && (this.above ? this.above.running : this.launched);
    if (running === this.running) return;
    const lives: Life[] = [];
    this.mark(running, lives);
    // All are loaded before any is enabled: they look each other up. And any of them may change the tree again.
    if (running) {
      for (const life of lives) load(life);
      for (const life of lives) enable(life);
    } else {
      for (const life of lives) if (!life.component.enabledInHierarchy) disable(life);
    }
  }

  private mark(running: boolean, lives: Life[]): void {
    this.running = running;
    lives.push(...this.lives);
    for (const child of this.nodes) if (child.activated) child.mark(running, lives);
  }

  // ── Components ─────────────────────────────────────────────────────────────────────────────────────────────────

  get components(): readonly Component[] {
    return this.lives.map(({ component }) => component);
  }

  addComponent<T extends object>(type: Constructor<T> | string): T {
    const known = typeof type === 'string' ? (classNamed(type) as Constructor<T> | undefined) : type;
    const made = known && new known();
    if (!(made instanceof Component))
      throw new Error(`HOSTED_CLASS_MISSING: ${typeof type === 'string' ? type : classNameOf(type)}`);
    return this.attach(made);
  }

  /** Takes over a new component. */
  attach<T extends Component>(component: T): T {
    component.node = this;
    const life = newLife(component);
    this.lives.push(life);
    this.touch?.fit();
    load(life);
    enable(life);
    return component;
  }

  removeComponent(component: Component | null): void {
    const life = this.lives.find((each) => each.component === component);
    if (!life) return;
    end(life);
    this.lives = this.lives.filter((each) => each !== life);
  }

  /** By class, those below it included, or by the name that the class is registered under. */
  getComponent<T>(type: Type<T>): T | null {
    for (const { component } of this.lives) if (isOf(component, type)) return component;
    return null;
  }

  getComponents<T>(type: Type<T>): T[] {
    return this.components.filter((component): component is Component & T => isOf(component, type));
  }

  /** The first on this node or below it. */
  getComponentInChildren<T>(type: Type<T>): T | null {
    let found = this.getComponent(type);
    for (const child of this.nodes) found ??= child.getComponentInChildren(type);
    return found;
  }

  getComponentsInChildren<T>(type: Type<T>): T[] {
    return [...this.getComponents(type), ...this.nodes.flatMap((child) => child.getComponentsInChildren(type))];
  }

  /** A component was enabled or disabled. */
  refresh(component: Component): void {
    const life = this.lives.find((each) => each.component === component);
    if (!life) return;
    if (component.enabled) enable(life);
    else disable(life);
  }

  boxChanged(): void {
    this.touch?.fit();
    for (const { component } of this.lives) if (component.onBoxChanged) run(component, 'onBoxChanged');
    this.emit(Node.EventType.SIZE_CHANGED, this);
  }

  // ── Events ─────────────────────────────────────────────────────────────────────────────────────────────────────

  /** A node takes the pointer while it has listeners for it, and lets it through to what lies below otherwise. */
  on(type: TouchName, callback: (touch: NodeTouch) => unknown, target?: unknown): void;
  on(type: string, callback: Callback, target?: unknown): void;
  on(type: string, callback: Callback, target?: unknown): void {
    this.events.on(type, callback, target);
    this.followTouch(type);
  }

  once(type: string, callback: Callback, target?: unknown): void {
    this.events.once(type, callback, target);
    this.followTouch(type);
  }

  /** Without a callback all listeners of the event go. */
  off(type: string, callback?: Callback, target?: unknown): void {
    this.events.off(type, callback, target);
    this.followTouch(type);
  }

  targetOff(target: unknown): void {
    this.events.targetOff(target);
    this.touch?.follow();
  }

  hasEventListener(type: string): boolean {
    return this.events.hasEventListener(type);
  }

  emit(type: string, ...parameters: unknown[]): void {
    this.events.emit(type, ...parameters);
  }

  private followTouch(type: string): void {
    if (isTouch(type)) this.input.follow();
  }

  /** How the pointer reaches the node. */
  get input(): TouchInput {
    return (this.touch ??= new TouchInput(this));
  }
}

function isOf<T>(component: unknown, type: Type<T>): component is T {
  return typeof type === 'string' ? classNameOf(component) === type : component instanceof type;
}
