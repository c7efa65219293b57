/*
 * Builds the content of game 7011, disguises its package, and plays the lobby and the room from
 * the result under fake timers. One reading of the package is shared by the tests; each installs
 * its own disguised form before it calls play, which enters the sea and hands back what was told
 * and the means to press nodes. The first test also demands that nothing was warned about, so art
 * that is lost in silence is not enough to pass.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { M7011DepthWorld } from '../../client/src/depth';
import { makeContent } from '../../content/main';
import { frames, SceneNode } from '../../engine/index';
import { FakeSea } from '../../v2/client/keel/m7011/testing/FakeSea';
import { prepareNative7011Lobby } from '../../v2/native-client/m7011/lobby';
import { enterSea } from '../../v2/native-client/m7011/room/testing/enter-sea';
import { MIRROR7011_SYMBOLS } from '../../v2/src/mirror7011/art';
import { disguisedWord, unlist } from './bundles';
import { installPackage } from './install';
import { bare7011, renamed7011 } from './m7011';
import { nestCopies } from './nest-copies';
import { readPackage, type PackageFiles } from './package-files';

let samples: PackageFiles;
// The samples are read once for all cases, so a disguise that changed this map or its bytes in
// place would spoil the next case.
beforeAll(async () => {
  await makeContent('m7011/');
  samples = readPackage('dist/assets/games/7011');
}, 600_000);
beforeEach(() => {
  vi.useFakeTimers();
  // Only a page draws models with depth.
  vi.spyOn(M7011DepthWorld, 'create').mockReturnValue(undefined);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Lets all kinds of fish swim for a while. */
async function play() {
  const sea = new FakeSea();
  const root = new SceneNode('root');
  const { told, follow } = await enterSea(sea, root);
  for (const symbol of MIRROR7011_SYMBOLS) sea.addFish(symbol);
  for (let i = 0; i < 10; i++) {
    // The room's clock and the timers must advance together: ten steps of 50 bring both 500 ms on.
    sea.room.at += 50;
    await vi.advanceTimersByTimeAsync(50);
    follow();
    frames.run(performance.now());
  }
  // Searches depth first and gives undefined where no node has the name.
  const find = (name: string, node = root): SceneNode | undefined =>
    node.name === name ? node : node.children.map((child) => find(name, child)).find(Boolean);
  // Clicks the node's direct child whose input is 'box', and throws if there is none; the 50 ms
  // and the frame let the click take effect.
  const press = async (name: string) => {
    find(name)!
      .children.find(({ input }) => input === 'box')!
      .click();
    await vi.advanceTimersByTimeAsync(50);
    frames.run(performance.now());
  };
  return { told, press, find };
}

test.each([
  { what: 'other names', disguise: renamed7011 },
  { what: 'no more than it must have', disguise: bare7011 },
  { what: 'nodes that have no names', disguise: (files: PackageFiles) => renamed7011(nestCopies(files)) },
])('a room opens from a package with $what, shows its help, and leads out', async ({ disguise }) => {
  const missing = vi.spyOn(console, 'warn').mockImplementation(() => {});
  installPackage(disguise(samples));
  const halls = (await prepareNative7011Lobby([]))(new SceneNode(), () => {});
  expect(halls.slots).toHaveLength(3);

  const { told, press, find } = await play();
  await press('Off_Tag_Area');
  // Off_Tag_Area is among the kept names, but Help_Area and Home_Area are not, so they are sought
  // by their new words.
  await press(disguisedWord('Help_Area'));
  await vi.waitFor(() => expect(find('help'), JSON.stringify(missing.mock.calls.map(String))).toBeDefined());
  expect([missing.mock.calls.map(String), told]).toEqual([[], []]);
  await press(disguisedWord('Home_Area'));
  expect(told.at(-1)).toBe('closed ');
});

test('there is a way home where the menu can’t be found', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  installPackage(renamed7011(unlist(samples, (path) => path === 'json/Data')));
  const { told, press } = await play();
  await press('home');
  expect(told.at(-1)).toBe('closed ');
});
