import { instantiate } from '../node/instantiate';
import type { Component } from '../node/component';
import type { Node } from '../node/node';
import type { Scene } from '../node/scene';
import { Asset, SceneAsset } from './asset';
import { AssetStore } from './asset-store';
import { Bundle } from './bundle';
import { answer, Downloader, type Loaded } from './downloader';

/** Everything that a package holds, by bundles. */
export class AssetManager {
  readonly downloader = new Downloader();
  readonly bundles = new Map<string, Bundle>();

  /** What stands in the name of each bundle's configuration, for bundles that are opened by their address. */
  versions: Readonly<Record<string, string>> = {};

  private readonly opening = new Map<string, Promise<Bundle>>();
  private readonly store = new AssetStore(() => this.bundles.values());
  private configs: Readonly<Record<string, string>> = {};

  /** Where each bundle's configuration lies, by the bundle's name. */
  publish(configs: Readonly<Record<string, string>>): void {
    this.configs = { ...this.configs, ...configs };
  }

  /** The names of all bundles that the game's settings list, loaded or not. */
  get published(): string[] {
    return Object.keys(this.configs);
  }

  /** Nothing while the bundle isn't loaded. */
  getBundle(name: string): Bundle | null {
    return this.bundles.get(name) ?? null;
  }

  loadBundle(name: string, done: Loaded<Bundle>): void {
    void answer(this.openBundle(name), done);
  }

  /** Runs plain scripts one after another. */
  async loadScripts(urls: readonly string[]): Promise<void> {
    for (const url of urls) {
      const script = document.createElement('script');
      script.src = url;
      const loaded = new Promise((resolve, reject) => {
        script.onload = resolve;
        script.onerror = () => reject(new Error(`HOSTED_SCRIPT: ${url}`));
      });
      document.body.append(script);
      await loaded;
    }
  }

  /** Reads a bundle's configuration. Its assets come when they are asked for. A bundle may also be named by its address. */
  openBundle(address: string): Promise<Bundle> {
    const name = address.slice(address.lastIndexOf('/') + 1);
    if (name !== address && !Object.hasOwn(this.configs, name)) {
      const version = this.versions[name];
      this.publish({ [name]: `${address}/config.${version === undefined ? '' : `${version}.`}json` });
    }
    let bundle = this.opening.get(name);
    if (!bundle) {
      this.opening.set(name, (bundle = this.readBundle(name)));
      // May be asked for again.
      bundle.catch(() => this.opening.delete(name));
    }
    return bundle;
  }

  /** From now on the pictures come that assets were loaded without, in the order in which those were asked for. */
  loadLateImages(): Promise<void> {
    return this.store.finishLate();
  }

  /** Loads the pictures of all that a node shows at once. What is hidden below it may wait. */
  async loadSeenImages(node: Node): Promise<void> {
    // What is broken has been reported before.
    await Promise.all(Array.from(assetsShownBy(node), ({ uuid }) => this.store.load(uuid).catch(() => {})));
  }

  private async readBundle(name: string): Promise<Bundle> {
    const url = Object.hasOwn(this.configs, name) ? this.configs[name] : undefined;
    if (url === undefined) throw new Error(`HOSTED_BUNDLE: ${name}`);
    const bundle = new Bundle(url, await this.downloader.download(url), this.downloader, this.store);
    this.bundles.set(name, bundle);
    return bundle;
  }

  /** Any asset of the open bundles, by its id. */
  async readAsset<Type>(id: string): Promise<Type> {
    return (await this.store.load(id)) as Type;
  }

  /**
   * A new copy of a scene of any open bundle, by its path or the last part of it. With `lateImages` it doesn't wait for
   * pictures of what is hidden at first.
   */
  async newScene(name: string, lateImages = false): Promise<Scene> {
    for (const bundle of this.bundles.values()) {
      const path = bundle.index.matching('cc.SceneAsset', /^/).find((each) => `/${each}`.endsWith(`/${name}`));
      if (path === undefined) continue;
      const scene = instantiate((await bundle.read(path, SceneAsset, lateImages ? 'late' : 'wanted')).scene);
      if (lateImages) await this.loadSeenImages(scene);
      return scene;
    }
    throw new Error(`HOSTED_SCENE: ${name}`);
  }
}

function assetsShownBy(node: Node, found = new Set<Asset>()): Set<Asset> {
  for (const component of node.components) {
    const { saved } = component.constructor as typeof Component;
    for (const name of [...saved, ...Object.keys(component)]) {
      const value = (component as unknown as Record<string, unknown>)[name];
      for (const each of Array.isArray(value) ? (value as unknown[]) : [value]) {
        if (each instanceof Asset && each.uuid) found.add(each);
      }
    }
  }
  for (const child of node.children) if (child.active) assetsShownBy(child, found);
  return found;
}

export const assetManager = new AssetManager();
