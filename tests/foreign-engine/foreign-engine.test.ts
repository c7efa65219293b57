/*
 * Checks foreignEngine on a tiny engine with one class and one single object. Each test opens a
 * fresh view with its own list of missed members, but both share the engine, so children added to
 * the scene stay there. One test plays through listed members, the other provokes refusals.
 */
import { expect, test } from 'vitest';
import { foreignEngine } from './foreign-engine';

class Node {
  readonly children: Node[] = [];
  readonly view = 'of ours';
  /**
   * A proxy has no private fields, so on and emit work for the script only if they are called on
   * the real node.
   */
  readonly #heard = new Map<string, (node: Node) => void>();
  parent: Node | null = null;
  static readonly Events = { Down: 'down' };

  addChild(node: Node): void {
    this.children.push(node);
    node.parent = this;
  }
  on(event: string, take: (node: Node) => void): void {
    this.#heard.set(event, take);
  }
  emit(event: string): void {
    this.#heard.get(event)?.(this);
  }
  load(): Promise<Node> {
    return Promise.resolve(this);
  }
}

class Fish extends Node {
  speed = 3;
}

const engine = { Node, director: { scene: new Node(), pause: () => 1 } };
const open = () => {
  const missed: string[] = [];
  const members = {
    cc: ['Node', 'director'],
    Node: ['addChild', 'children', 'load', 'on', 'emit', 'parent', 'layer?'],
    'typeof Node': ['Events'],
    director: ['scene'],
  };
  const foreign = foreignEngine(members, (member) => missed.push(member));
  foreign.know(engine);
  return { ...foreign, missed, cc: foreign.show(engine) };
};

test('what is listed works as ever, for objects of the engine, the game and the script', async () => {
  const { cc, show, missed } = open();
  const { scene } = cc.director;
  class Ours extends cc.Node {
    readonly mark = 5;
  }
  const [fish, ours] = [show(new Fish()), new Ours()];
  scene.addChild(fish);
  scene.addChild(ours);
  const heard: unknown[] = [];
  ours.on(cc.Node.Events.Down, (node) => heard.push(node, (node as Ours).mark));
  // The engine's side emits on the real object behind ours, which was added second; the listener
  // must still get the script's view of it.
  engine.director.scene.children[1]!.emit('down');
  expect(heard).toEqual([ours, 5]);
  expect([...scene.children]).toEqual([fish, ours]);
  expect([fish.speed, fish instanceof cc.Node, ours.parent === scene, (await fish.load()) === fish]).toEqual([
    3,
    true,
    true,
    true,
  ]);
  // Neither a member listed with "?" nor a question by `in` counts as missed.
  expect([(ours as { layer?: number }).layer, 'view' in fish, missed]).toEqual([undefined, false, []]);
});

test('any other member throws with its name', () => {
  const { cc, show, missed } = open();
  const { scene } = cc.director;
  expect(() => scene.view).toThrow('Node.view');
  expect(() => show(new Fish()).view).toThrow('Node.view');
  // A plain Node is refused even what it never had; on a Fish, tag would pass as the game's own.
  expect(() => Object.assign(scene, { tag: 1 })).toThrow('Node.tag');
  expect(() => cc.director.pause()).toThrow('director.pause');
  expect(() => (cc as { find?: unknown }).find).toThrow('cc.find');
  // Fish has no row, so its refusal bears the name of Node, and repeated refusals are told again.
  expect(missed).toEqual(['Node.view', 'Node.view', 'Node.tag', 'director.pause', 'cc.find']);
});
