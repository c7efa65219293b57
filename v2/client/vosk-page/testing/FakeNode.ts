/*
 * Stands in for an engine node in tests, keeping its tree, position and validity as plain fields.
 * Scripts come from a factory that runs once per node, which is why `copy` passes the factory on
 * and not the scripts; children, position and angle start afresh.
 */
import type { Constructor, EngineNode } from '../engine';

/** A node of the hosted engine with scripts on it. A copy gets scripts of its own. */
export class FakeNode implements EngineNode {
  active = true;
  angle = 0;
  parent: FakeNode | null = null;
  readonly children: FakeNode[] = [];
  isValid = true;
  position = { x: 0, y: 0 };
  private readonly scripts: readonly object[];

  constructor(
    public name = '',
    readonly makeScripts: (node: FakeNode) => readonly object[] = () => [],
  ) {
    // The factory gets the node before `scripts` is set, so it must not call `getComponent` yet.
    this.scripts = makeScripts(this);
  }

  static readonly copy = (node: EngineNode): FakeNode => new FakeNode(node.name, (node as FakeNode).makeScripts);

  setPosition(x: number, y: number): void {
    this.position = { x, y };
  }

  addChild(node: EngineNode): void {
    this.children.push(node as FakeNode);
    (node as FakeNode).parent = this;
  }

  getChildByName(name: string): FakeNode | null {
    return this.children.find((child) => child.name === name) ?? null;
  }

  getComponent<Type>(type: Constructor<Type> | string): Type | null {
    // A type given by name matches nothing, so the lookup ends in null.
    const isWanted = (script: object) => typeof type !== 'string' && script instanceof type;
    return (this.scripts.find(isWanted) as Type | undefined) ?? null;
  }

  destroy(): void {
    this.isValid = false;
  }
}
