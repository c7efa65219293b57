/*
 * Loads written bundles to check what becomes of an asset when something it needs is broken,
 * missing or put off. Spies on `reportError` and `console.warn` tell real faults from pictures
 * that merely don't come. The last test swaps the shared manager's `.png` handler to record what
 * is fetched, and puts the old one back at the end.
 */
import { expect, test, vi } from 'vitest';
import { BundleWriter, component, link, node } from '../../../v2/src/packages/write';
import { assetManager, Prefab, SpriteFrame, type Component, type JsonAsset } from '..';
import { registerEngineClasses } from '../classes';
import { openWritten } from '../testing/written-bundle';

test('a broken asset is reported and leaves its field empty', async () => {
  registerEngineClasses();
  const bundle = new BundleWriter('sea');
  const shoal = component('Shoal', {
    rows: bundle.json('rows', [1, 2]),
    // A file that holds something else, one that was never there, and an asset of no bundle.
    swim: bundle.clipFile('swim', new Uint8Array(20)),
    roar: bundle.native('roar', 'cc.JsonAsset', { suffix: '.json' }),
    light: link('5d1f0c5a-11aa-4f0e-9d55-3f6f0a1b2c3d'),
  });
  bundle.prefab('stage', node('stage', { components: [shoal] }));
  const told: Error[] = [];
  const report = vi.spyOn(globalThis, 'reportError').mockImplementation((error: Error) => void told.push(error));
  const { data } = await (await openWritten(bundle)).read('stage', Prefab);
  report.mockRestore();

  const found = data.getComponent<Component & Record<string, JsonAsset | null>>('Shoal')!;
  expect([found.rows!.json, found.swim, found.light]).toEqual([[1, 2], null, null]);
  // What an asset needs is loaded side by side, so the codes are sorted to keep the order of
  // arrival from mattering.
  expect(told.map(({ message }) => message.split(' ')[0]).toSorted()).toEqual([
    'HOSTED_ASSET:',
    'MISSING',
    'PACKAGE_CCON_HEADER',
  ]);
});

test('a missing picture is told once, is no error of the page, and fails only what can’t do without it', async () => {
  const bundle = new BundleWriter('pool');
  const image = bundle.image('coins', new Uint8Array(20));
  for (const name of ['one', 'other']) bundle.frame(name, image, { rect: { x: 0, y: 0, width: 4, height: 4 } });
  const [report, warn] = [vi.spyOn(globalThis, 'reportError'), vi.spyOn(console, 'warn').mockReturnValue()];
  const pool = await openWritten(bundle);
  // A failed image forgets its attempt, so the second read tries it again; the store has already
  // noted the same message, so it warns only once.
  const frames = [await pool.read('one', SpriteFrame), await pool.read('other', SpriteFrame)];
  const told = [report, warn].map(({ mock }) => mock.calls.length);
  // The one image that the frame needs is lost, so "needed" rejects, where "wanted" above gave a
  // frame without its texture.
  await expect(pool.read('one', SpriteFrame, 'needed')).rejects.toThrow();
  report.mockRestore();
  warn.mockRestore();
  expect(frames.map(({ rect, texture }) => [rect.width, texture])).toEqual([
    [4, undefined],
    [4, undefined],
  ]);
  expect(told).toEqual([0, 1]);
});

test('a prefab may come before its pictures: those of what it shows come when they are asked for, all others last', async () => {
  const reef = new BundleWriter('reef');
  const sprite = (name: string) => {
    const frame = reef.frame(name, reef.image(`${name}/image`, new Uint8Array(20)), {
      rect: { x: 0, y: 0, width: 4, height: 4 },
    });
    return component('cc.Sprite', { spriteFrame: frame });
  };
  const hidden = node('hidden', { active: false, components: [sprite('shark')] });
  reef.prefab('stage', node('stage', { components: [sprite('coral')], children: [hidden] }));
  const fetched: string[] = [];
  const { '.png': png } = assetManager.downloader._downloaders;
  assetManager.downloader.register('.png', (url, _options, done) => {
    fetched.push(url);
    done(null, {});
  });

  const bundle = await openWritten(reef);
  const files = await bundle.filesOf('stage', Prefab);
  const { data } = await bundle.read('stage', Prefab, 'late');
  expect([files.length, fetched]).toEqual([2, []]);
  await assetManager.loadSeenImages(data);
  // `hidden` isn't active, so the walk over the nodes never reaches the shark's frame: one of the
  // two files is fetched.
  expect(fetched).toHaveLength(1);
  // The coral's image is still listed as late, but its finished work is kept, so it isn't fetched
  // twice. The store stays in this mode: later loads start late pictures too.
  await assetManager.loadLateImages();
  expect(fetched.toSorted()).toEqual(files.toSorted());
  assetManager.downloader.register('.png', png!);
});
