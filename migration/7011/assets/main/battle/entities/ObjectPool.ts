/*
 * Keeps nodes for reuse, so that a row's node is built only when none of its kind lies idle.
 * reuseObject hands out a node and counts it as used, and unusedObject takes it off its parent and
 * puts it back among the idle ones. Both maps go by the row's key, which each component carries as
 * poolKey.
 */
import { Component, Node } from '../../../../../../hosted/engine';
import { JsUtil } from '../../framework/mvc';
import { Logger } from '../../util/Logger';

/** Of a node that is needed again and again: it shows one record after the other. */
export class PoolComponent<Data = unknown> extends Component {
  hasLog = false;
  data!: Data;
  poolKey = 0;

  reuse(data: Data): void {
    this.data = data;
  }

  /**
   * play starts from here, so the record must be set before the node is switched on.
   */
  override onEnable(): void {
    this.play();
  }

  play(): void {}

  stop(): void {
    this.onComplete();
  }

  onComplete(): void {}
}

/** Nodes by the rows of a table that they show. */
export class ObjectPool {
  private readonly idle = new Map<number, Node[]>();
  private readonly used = new Map<number, Set<Node>>();

  /** A node of that row shows a record below `parent`. Nothing where the row names no class. */
  reuseObject<Data>(key: number, componentName: string, data: Data, parent: Node, layer: number): Node | undefined {
    const node = this.idle.get(key)?.pop() ?? this.make(key, componentName);
    if (!node) return undefined;
    // The record goes in while the node is still inactive: onEnable calls play, which would
    // otherwise see the last record.
    node.getComponent(PoolComponent)!.reuse(data);
    node.spreadLayer(layer);
    const nodes = this.used.get(key) ?? new Set();
    this.used.set(key, nodes.add(node));
    parent.addChild(node);
    node.active = true;
    return node;
  }

  private make(key: number, componentName: string): Node | undefined {
    const type = JsUtil.getClassByName<PoolComponent>(componentName);
    if (!type) return void Logger.e(`${componentName} is no class of the game`);
    const node = new Node(componentName);
    node.active = false;
    node.addComponent(type).poolKey = key;
    return node;
  }

  unusedObject(node: Node): void {
    const key = node.getComponent(PoolComponent)?.poolKey;
    // Deleting from the used set doubles as a check: a node handed back twice fails here and can't
    // lie idle twice.
    if (key === undefined || !this.used.get(key)?.delete(node)) return;
    node.active = false;
    node.removeFromParent();
    const nodes = this.idle.get(key) ?? [];
    nodes.push(node);
    this.idle.set(key, nodes);
  }

  /**
   * Only forgets the node: it is neither hidden nor kept for reuse.
   */
  deleteUsedNode(key: number, node: Node): void {
    this.used.get(key)?.delete(node);
  }

  getIdlePoolMapLength(): number {
    return count(this.idle.values(), ({ length }) => length);
  }

  /** [idle, used] */
  get counts(): readonly [idle: number, used: number] {
    return [this.getIdlePoolMapLength(), count(this.used.values(), ({ size }) => size)];
  }
}

const count = <Nodes>(groups: Iterable<Nodes>, size: (nodes: Nodes) => number) =>
  Array.from(groups, size).reduce((sum, each) => sum + each, 0);
