import type { EventName } from '../framework/mvc';
import { AssetsEvent, BundleUrlEnum } from './events';

/** How many files a bundle may fetch side by side and begin to fetch in one frame. Higher priorities come first. */
interface DownloadOptions {
  readonly maxConcurrency: number;
  readonly maxRequestsPerFrame: number;
  readonly priority: number;
}

export const DOWNLOAD_SCHEDULER_CONFIG = {
  default: { maxConcurrency: 6, maxRequestsPerFrame: 6, priority: 0 },
  batch_0: { maxConcurrency: 6, maxRequestsPerFrame: 2, priority: 2 },
  batch_1: { maxConcurrency: 20, maxRequestsPerFrame: 6, priority: 1 },
  batch_2: { maxConcurrency: 14, maxRequestsPerFrame: 4, priority: 1 },
  sound: { maxConcurrency: 6, maxRequestsPerFrame: 2, priority: -1 },
} as const satisfies Record<string, DownloadOptions>;

type Preset = keyof typeof DOWNLOAD_SCHEDULER_CONFIG;

/** Good and poor networks take more or fewer files side by side than the presets say. */
export const DOWNLOAD_PROFILE_POLICY = {
  GOOD: { default: 8, batch_0: 6, batch_1: 24, batch_2: 18, sound: 8 },
  POOR: { default: 3, batch_0: 3, batch_1: 10, batch_2: 7, sound: 3 },
} as const satisfies Record<string, Record<Preset, number>>;

export type NetworkQuality = keyof typeof DOWNLOAD_PROFILE_POLICY | 'NORMAL';

const PRESETS: Readonly<Record<string, Preset>> = {
  preload: 'batch_0',
  batch0: 'batch_0',
  batch1: 'batch_1',
  batch2: 'batch_2',
  sound: 'sound',
};

/** Bundles are known to the engine by the last part of their paths. */
export const bundleName = (path: string): string => path.slice(path.lastIndexOf('/') + 1);

export function downloadOptions(path: string, quality: NetworkQuality): DownloadOptions & { readonly preset: Preset } {
  const preset = PRESETS[bundleName(path)] ?? 'default';
  const own = DOWNLOAD_SCHEDULER_CONFIG[preset];
  const maxConcurrency = quality === 'NORMAL' ? own.maxConcurrency : DOWNLOAD_PROFILE_POLICY[quality][preset];
  return { ...own, preset, maxConcurrency };
}

interface BundleRow {
  readonly path: string;
  /** It also comes in languages and for holidays. */
  readonly hasVariants?: boolean;
  readonly start?: EventName;
  readonly progress?: EventName;
  readonly done: EventName;
}

/** By `BundleIndexEnum`. */
export const BUNDLES: readonly BundleRow[] = [
  { path: BundleUrlEnum.PRELOAD, done: AssetsEvent.ON_LOAD_BATCH_PRELOAD_DONE },
  ...([0, 1, 2] as const).map((batch) => ({
    path: BundleUrlEnum[`BATCH_${batch}`],
    hasVariants: true,
    start: AssetsEvent[`ON_LOAD_BATCH_${batch}_START`],
    progress: AssetsEvent[`ON_LOAD_BATCH_${batch}_PROGRESS`],
    done: AssetsEvent[`ON_LOAD_BATCH_${batch}_DONE`],
  })),
  { path: BundleUrlEnum.BONUS_1, done: AssetsEvent.ON_LOAD_BATCH_BONUS_DONE },
  { path: BundleUrlEnum.BONUS_2, done: AssetsEvent.ON_LOAD_BATCH_BONUS_DONE },
];

export const bundleAt = (index: number): BundleRow | undefined => BUNDLES[index];
export const bundleOf = (path: string): BundleRow | undefined => BUNDLES.find((bundle) => bundle.path === path);
