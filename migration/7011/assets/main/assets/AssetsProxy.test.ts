/*
 * Runs the loading of bundles from the notification that asks for it to the events that come out,
 * with a small set of published bundles that hold nothing. A mediator writes each asset event and
 * shown error into `told`. Loading is asynchronous, so the tests poll the last entry before they
 * look at the rest. The other tests ask directly for download limits and for the picture that a
 * language gets.
 */
import { beforeEach, expect, test } from 'vitest';
import { assetManager, SpriteFrame } from '../../../../../hosted/engine';
import { BundleWriter } from '../../../../../v2/src/packages/write';
import { Facade } from '../../../../shared/mvc';
import { ErrorMessageEvent } from '../errors/events';
import { registerCommands } from '../framework/modules';
import { notify, RootMediator } from '../framework/mvc';
import { DataProxy } from '../host/DataProxy';
import { TableProxy } from '../tables/TableProxy';
import {
  AssetsProxy,
  LoadResourceCommand,
  OnLoadDirDoneCommand,
  OnLoadDirProgressCommand,
  OnLoadDirStartCommand,
} from './AssetsProxy';
import { frameOf } from '../util/table-art';
import { downloadOptions } from './bundles';
import { AssetsEvent, BundleIndexEnum } from './events';

/** The configuration of a bundle that holds nothing. */
const empty = (name: string): unknown => {
  const [config] = new BundleWriter(name).files().values();
  return JSON.parse(config as string);
};

/**
 * Filled in the order of the notifications, so its last entry is the latest news. Each test begins
 * with a new array.
 */
let told: [name: string, body: unknown][];

class Witness extends RootMediator {
  static override readonly NAME = 'Witness';

  override registerNotification() {
    const names = [...Object.values(AssetsEvent), ErrorMessageEvent.SHOW_ERROR];
    // A body doesn't say which event it came with, so each handler keeps its own name.
    return Object.fromEntries(names.map((name) => [name, (body: unknown) => void told.push([name, body])]));
  }
}

beforeEach(() => {
  told = [];
  const facade = Facade.getInstance();
  // A bundle with variants looks up the holiday's row while it loads, so the tables must be filled
  // before a test asks for one.
  const tables = new TableProxy();
  tables.injectData();
  for (const proxy of [tables, new DataProxy(), new AssetsProxy()]) facade.registerProxy(proxy);
  facade.registerMediator(new Witness());
  registerCommands([LoadResourceCommand, OnLoadDirStartCommand, OnLoadDirProgressCommand, OnLoadDirDoneCommand]);
  const names = ['batch0', 'batch0_en', 'batch0_pt', 'batch1', 'batch1_en', 'batch1_pt'];
  // `batch2` is published although it can't be fetched: an unpublished bundle counts as nothing to
  // load and would end as done. No holiday variant is published, so that part of each set is null.
  assetManager.publish(Object.fromEntries([...names, 'batch2'].map((name) => [name, `${name}/config.json`])));
  assetManager.downloader.register('.json', (url, _options, done) =>
    url.startsWith('batch2') ? done(new Error('no line'), null) : done(null, empty(url.split('/')[0]!)),
  );
});

test.each([
  { language: 'pt', spoken: 'pt' },
  { language: 'xx', spoken: 'en' },
])('a player who speaks $language reads $spoken, and is told once', async ({ language, spoken }) => {
  DataProxy.getInstance().language = language;
  for (const index of [BundleIndexEnum.batch_0, BundleIndexEnum.batch_1]) {
    notify('LoadResourceCommand', index);
    // `batch_0` has index 1 and waits for `ON_LOAD_BATCH_0_DONE`; `batch_1` has index 2 and waits
    // for `ON_LOAD_BATCH_1_DONE`. The second is asked for only when the first is done.
    await expect.poll(() => told.at(-1)?.[0]).toBe(AssetsEvent[`ON_LOAD_BATCH_${index === 1 ? 0 : 1}_DONE`]);
  }
  const languages = told.filter(([name]) => name === AssetsEvent.ON_SET_LANG_DONE);
  const opened = [...assetManager.bundles.keys()].filter((name) => name.endsWith(`_${spoken}`));
  expect([languages, opened]).toEqual([
    [[AssetsEvent.ON_SET_LANG_DONE, spoken]],
    [`batch0_${spoken}`, `batch1_${spoken}`],
  ]);
});

test('a bundle that can’t be fetched is no bundle that is done, and the player learns of it', async () => {
  notify('LoadResourceCommand', BundleIndexEnum.batch_2);
  await expect.poll(() => told.at(-1)?.[0]).toBe(ErrorMessageEvent.SHOW_ERROR);
  expect(told.map(([name]) => name)).not.toContain(AssetsEvent.ON_LOAD_BATCH_2_DONE);
});

// The quality changes only the files side by side: `batch1` goes from 20 to 24 on a good line and
// still begins 6 in a frame. `bonus1` has no preset and takes the default, 6 and 6.
test.each([
  ['bundles/batch1', 'GOOD', 24, 6],
  ['bundles/batch1', 'NORMAL', 20, 6],
  ['bundles/sound', 'POOR', 3, 2],
  ['bundles/bonus1', 'NORMAL', 6, 6],
] as const)('%s on a line that is %s', (path, quality, maxConcurrency, maxRequestsPerFrame) => {
  expect(downloadOptions(path, quality)).toMatchObject({ maxConcurrency, maxRequestsPerFrame });
});

test.each([
  ['pt', 'own', 'title_pt'],
  ['pt', 'none', 'title_en'],
])('who speaks %s and has %s words sees the picture %s', (language, has, shown) => {
  DataProxy.getInstance().language = language;
  const names = ['title_cn', 'title_en', ...(has === 'own' ? ['title_pt'] : [])];
  const frames = new Map(names.map((name) => [name, {} as SpriteFrame]));
  // Each frame is an object of its own, so `toBe` can tell which name was picked.
  for (const [name, frame] of frames) AssetsProxy.getInstance().addResource(SpriteFrame, name, frame);
  expect(frameOf('title_{0}')).toBe(frames.get(shown));
});
