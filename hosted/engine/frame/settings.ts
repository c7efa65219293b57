import { assetManager } from '../assets/asset-manager';
import type { CustomLayer } from '../node/layers';

/** What a package's "src/settings.<hash>.json" says. All paths are those of the page. */
export interface Settings {
  readonly screen: {
    readonly designResolution: { readonly width: number; readonly height: number };
    /** 'auto' never turns the picture; otherwise an upright window has it lying on its side. */
    readonly orientation: string;
  };
  readonly engine: { readonly customLayers: readonly CustomLayer[] };
  readonly profiling: { readonly showFPS: boolean };
  /** By path, or the last part of it; empty launches none. */
  readonly launch: { readonly launchScene: string };
  /** The configuration file of each bundle, by the bundle's name. */
  readonly bundles: Readonly<Record<string, string>>;
  /** Bundles that are opened before the launch. */
  readonly preload: readonly string[];
}

/** Any of the settings; sections are changed member by member. What this engine doesn't know is left alone. */
export type SettingsChanges = Readonly<Record<string, unknown>>;

const PLAIN: Settings = {
  screen: { designResolution: { width: 1920, height: 1080 }, orientation: 'landscape' },
  engine: { customLayers: [] },
  profiling: { showFPS: false },
  launch: { launchScene: '' },
  bundles: {},
  preload: [],
};

export async function readSettings(path: string | undefined, changes: SettingsChanges = {}): Promise<Settings> {
  const read = path === undefined ? {} : await assetManager.downloader.download(path);
  return merged(merged(PLAIN, read), changes) as Settings;
}

function merged(settings: unknown, changes: unknown): unknown {
  if (!isSection(settings) || !isSection(changes)) return changes;
  const names = Object.keys(changes).filter((name) => changes[name] !== undefined);
  return { ...settings, ...Object.fromEntries(names.map((name) => [name, merged(settings[name], changes[name])])) };
}

const isSection = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
