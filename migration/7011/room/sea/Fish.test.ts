import { expect, test, vi } from 'vitest';
import { Node } from '../../../../hosted/engine';
import type { Mirror7011Fish } from '../../../../v2/src/mirror7011/records';
import type { Mirror7011OmbrelMotion } from '../ombrel/Motion';
import { Fish, type FishHooks } from './Fish';

// Only `placeArt` is replaced, by one that adds a bare node, so no prefab has to be loaded; the
// other pieces stay as they are.
vi.mock(import('../art/pieces'), async (read) => ({
  ...(await read()),
  placeArt: (_, parent) => {
    const node = new Node();
    parent.addChild(node as never);
    return node as never;
  },
}));

const boss = (x: number) =>
  new Map([
    [
      'boss',
      {
        id: 'boss',
        symbolId: 100,
        position: { x, y: 0, z: 0 },
        rotationY: 0,
        bornAt: 0,
        expiresAt: 9e9,
      } as Mirror7011Fish,
    ],
  ]);

/** A sea whose boss performs 500 away from his entry, wherever the authority sees him. */
function open() {
  let hasClips = false;
  // Agrees only with a boss seen at 500, and moves the node only while it leads, so x tells who
  // has moved him.
  const perform = (node: Node) =>
    ({
      agrees: (_at: number, { x }: { x: number }) => x === 500,
      update: (_at: number, _now: number, leads: boolean) => leads && node.setPosition(500, 0, 0),
    }) as unknown as Mirror7011OmbrelMotion;
  const hooks = {
    art: { table: {}, symbols: new Map() },
    authorityNow: () => 1,
    perform: (node: Node) => (hasClips ? perform(node) : undefined),
  } as unknown as FishHooks;
  const fish = new Fish(new Node() as never, hooks);
  const x = () => fish.nodeOf('boss')!.position.x;
  return { fish, x, load: () => (hasClips = true) };
}

// The tick puts him at 500 while the glide still has him at 0. The state at 600 ends the
// agreement, and the glide covers the last 100 in 100 ms from 500, hence 550 halfway.
test('where the authority leads the boss away from his performance, he glides on from there', () => {
  const { fish, x, load } = open();
  load();
  fish.sync(boss(0), 0);
  fish.sync(boss(500), 0, 1);
  fish.tick(0, 0);
  fish.sync(boss(600), 1000, 2);
  const way = [1000, 1050, 1100].map((now) => (fish.tick(now, 0), x()));
  expect(way).toEqual([500, 550, 600]);
});

// At time 0 the glide towards 500 would still stand at 0, so reading 500 shows that the
// performance leads.
test('a boss who was there before his clips performs once they have come', () => {
  const { fish, x, load } = open();
  fish.sync(boss(0), 0, 1);
  fish.perform(boss(0));
  expect([...fish.motions()]).toEqual([]);
  load();
  fish.perform(boss(0));
  fish.sync(boss(500), 0, 2);
  fish.tick(0, 0);
  expect([[...fish.motions()].length, x()]).toEqual([1, 500]);
});
