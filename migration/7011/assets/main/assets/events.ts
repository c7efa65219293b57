import { catalogue } from '../framework/mvc';

/** The game's bundles in the order in which they load. */
export const BundleUrlEnum = {
  PRELOAD: 'bundles/preload',
  BATCH_0: 'bundles/batch0',
  BATCH_1: 'bundles/batch1',
  BATCH_2: 'bundles/batch2',
  BONUS_1: 'bundles/bonus1',
  BONUS_2: 'bundles/bonus2',
} as const;

export const BundleIndexEnum = { preload: 0, batch_0: 1, batch_1: 2, batch_2: 3, bonus: 4 } as const;
export const ExtendBundleIndexEnum = { bonus_1: 4, bonus_2: 5 } as const;

/** The body names the bundle by its path in `type`. */
export interface BundleNews {
  readonly type: string;
}

export const AssetsEvent = catalogue('AssetEvent', {
  UNLOAD_BUNDLE: 'unloadBundle',
  ON_LOAD_ERROR: 'ON_LOAD_ERROR',
  ON_LOAD_DIR_START: 'ON_LOAD_DIR_START',
  ON_LOAD_DIR_PROGRESS: 'ON_LOAD_DIR_PROGRESS',
  ON_LOAD_DIR_DONE: 'ON_LOAD_DIR_DONE',
  /** Tables can be read from now on. */
  ON_TABLE_INJECTED: 'ON_TABLE_INJECTED',
  ON_LOAD_BATCH_PRELOAD_DONE: 'ON_LOAD_BATCH_Preload_Done',
  ON_LOAD_BATCH_0_START: 'ON_LOAD_BATCH_0_START',
  ON_LOAD_BATCH_0_PROGRESS: 'ON_LOAD_BATCH_0_PROGRESS',
  ON_LOAD_BATCH_0_DONE: 'ON_LOAD_BATCH_0_DONE',
  ON_LOAD_BATCH_1_START: 'ON_LOAD_BATCH_1_START',
  ON_LOAD_BATCH_1_PROGRESS: 'ON_LOAD_BATCH_1_PROGRESS',
  ON_LOAD_BATCH_1_DONE: 'ON_LOAD_BATCH_1_DONE',
  ON_LOAD_BATCH_2_START: 'ON_LOAD_BATCH_2_START',
  ON_LOAD_BATCH_2_PROGRESS: 'ON_LOAD_BATCH_2_PROGRESS',
  ON_LOAD_BATCH_2_DONE: 'ON_LOAD_BATCH_2_DONE',
  ON_LOAD_BATCH_BONUS_DONE: 'ON_LOAD_BATCH_BONUS_DONE',
  /** The language code. */
  ON_SET_LANG_DONE: 'ON_SET_LANG_DONE',
  /** [holiday, its row] */
  ON_SET_HOLIDAY_DONE: 'ON_SET_HOLIDAY_DONE',
});
