/*
 * Checks two promises of the module loader: setters hear of every export, even between modules
 * that need each other, and a wrapped `register` can alter a class before the caller gets it. The
 * first test uses a loader of its own, the second the page's shared one.
 */
import { expect, test } from 'vitest';
import { moduleLoader, modules, type Exports } from './module-loader';
import { script } from './script';
import { Component } from './node/component';

test('importers follow what a module exports, in rings too', async () => {
  const loader = moduleLoader({ cc: async () => ({ Node: 'a node' }) });
  const seen: unknown[] = [];
  let grow = () => {};
  loader.register('fish', ['cc', 'sea'], (give) => ({
    setters: [(cc) => seen.push(cc.Node), (sea) => seen.push(sea.depth)],
    execute: () => void give({ Fish: 'fish' }),
  }));
  loader.register('sea', ['fish'], (give) => ({
    setters: [(fish: Exports) => seen.push(fish.Fish)],
    execute: () => {
      give('depth', 1);
      grow = () => void give('depth', 2);
    },
  }));
  expect(await loader.import('fish')).toEqual({ Fish: 'fish' });
  grow();
  // Each of the three setters first runs while linking, when the exports are still empty; the
  // filter drops those undefined values. Then cc runs, then sea, then fish, which was asked for
  // first, and `grow` gives the 2.
  expect(seen.filter(Boolean)).toEqual(['a node', 1, 'fish', 2]);
  await expect(loader.import('shore')).rejects.toThrow('MODULE_MISSING: shore');
});

test('whoever wraps the module system changes a game’s class before others get it', () => {
  class Bullet extends Component {
    speed = () => 1;
    fly() {
      return 'far';
    }
  }
  const { register } = modules;
  modules.register = (name, dependencies, declare) =>
    register(name, dependencies, (give, context) =>
      declare((exports) => {
        const { QVBullet } = exports as { QVBullet: typeof Bullet };
        // `fly` lies on the prototype, so replacing it there reaches every instance. A field such
        // as `speed` would hide a replacement.
        QVBullet.prototype.fly = () => name;
        return give({ QVBullet, extra: true });
      }, context),
    );
  const exports = script('QVBullet', { QVBullet: Bullet });
  // The loader is shared, so the wrapper has to come off again.
  modules.register = register;
  expect(new Bullet().fly()).toBe('chunks:///_virtual/QVBullet.ts');
  expect(exports).toEqual({ QVBullet: Bullet, extra: true });
});
