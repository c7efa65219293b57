import {
  AnimationClip,
  assetManager,
  AudioClip,
  BitmapFont,
  ImageAsset,
  JsonAsset,
  Material,
  Prefab,
  SceneAsset,
  sp,
  SpriteAtlas,
  SpriteFrame,
  type Asset,
  type Bundle,
} from '../../../../../hosted/engine';
import type { Constructor } from '../../../../../hosted/engine/class-registry';
import { ErrorMessageEvent, TypeErrorMessageEnum } from '../errors/events';
import { BaseCommand, BaseProxy, notify, RootMediator, type CommandName, type EventMap } from '../framework/mvc';
import { GameCoreDefine } from '../framework/settings';
import { DataProxy } from '../host/DataProxy';
import { tables } from '../tables/TableProxy';
import { Logger } from '../util/Logger';
import { bundleAt, bundleName, bundleOf, downloadOptions } from './bundles';
import { AssetsEvent, type BundleNews } from './events';
import { networkQualityService } from './network-quality';

/** What is loaded of every bundle; scenes come last. */
const KINDS: Readonly<Record<string, Constructor<Asset>>> = {
  Skeleton: sp.SkeletonData,
  SpriteAtlas,
  BitmapFont,
  SpriteFrame,
  AnimationClip,
  AudioClip,
  Prefab,
  JsonAsset,
  Material,
  ImageAsset,
};

/** The last part of its path; a picture's frame is known as the picture. */
const assetName = (path: string) =>
  path
    .replace(/\/spriteFrame$/, '')
    .split('/')
    .at(-1)!;

interface BundleSet {
  readonly gameBundle: Bundle | null;
  readonly languageBundle: Bundle | null;
  readonly holidayBundle: Bundle | null;
}

export const AssetsUtil = {
  /** Whether the game's package has it. */
  checkBundleExist: (path: string): boolean => assetManager.published.includes(bundleName(path)),

  /** Nothing where the package has none. It is fetched once. A variant loads like its bundle. */
  async loadBundle(path: string, like = path): Promise<Bundle | null> {
    if (!AssetsUtil.checkBundleExist(path)) return null;
    try {
      const bundle = await assetManager.openBundle(bundleName(path));
      bundle.limits = downloadOptions(like, networkQualityService.currentQuality);
      Logger.i(`loadBundle '${path}' success.`);
      return bundle;
    } catch (error) {
      Logger.e(`loadBundle '${path}' error!`);
      throw error;
    }
  },
};

/** Loads the game's bundles, and finds what they hold by kind and name. */
export class AssetsProxy extends BaseProxy {
  static override readonly NAME = 'AssetsProxy';

  readonly resourceDirIsLoaded: Record<string, true> = {};
  private readonly resources = new Map<unknown, Map<string, Asset>>();
  private initByLang = false;
  private initByHoliday = false;

  /** The first of a name counts: a language's own come before the game's. */
  addResource(type: Constructor<Asset>, name: string, asset: Asset): void {
    const named = this.resources.get(type) ?? new Map<string, Asset>();
    if (!named.has(name)) named.set(name, asset);
    this.resources.set(type, named);
  }

  /** Nothing while no loaded bundle has it. */
  getResource<Type extends Asset>(type: Constructor<Type>, name: string): Type | undefined {
    return this.resources.get(type)?.get(name) as Type | undefined;
  }

  /** Loads all of a bundle with its variants. What fails is told to the player, and the phase that waits for it goes no further. */
  async loadResourceDir(path: string, withVariants: boolean): Promise<void> {
    notify(OnLoadDirStartCommand.NAME, { type: path });
    try {
      const { gameBundle, languageBundle, holidayBundle } = await this.loadBundleSet(path, withVariants);
      const progress = this.countProgress(path, [languageBundle, holidayBundle, gameBundle]);
      for (const bundle of [languageBundle, holidayBundle, gameBundle])
        await this.loadBundleDir(path, bundle, KINDS, progress);
      await this.loadBundleDir(path, gameBundle, { Scene: SceneAsset }, progress);
    } catch (error) {
      Logger.e(`${path}: ${String(error)}`, this);
      notify(ErrorMessageEvent.SHOW_ERROR, [TypeErrorMessageEnum.LoadGroupError, 0, path]);
      return;
    }
    this.resourceDirIsLoaded[path] = true;
    notify(OnLoadDirDoneCommand.NAME, { type: path });
  }

  private async loadBundleSet(path: string, withVariants: boolean): Promise<BundleSet> {
    const gameBundle = await AssetsUtil.loadBundle(path);
    if (!withVariants) return { gameBundle, languageBundle: null, holidayBundle: null };
    const data = DataProxy.getInstance();
    if (!AssetsUtil.checkBundleExist(`${path}_${data.language}`)) data.language = GameCoreDefine.DEFAULT_LANGUAGE;
    if (!this.initByLang) notify(AssetsEvent.ON_SET_LANG_DONE, data.language);
    this.initByLang = true;
    const languageBundle = await AssetsUtil.loadBundle(`${path}_${data.language}`, path);
    if (!AssetsUtil.checkBundleExist(`${path}__${data.holiday}`)) data.holiday = GameCoreDefine.DEFAULT_HOLIDAY;
    if (!this.initByHoliday) notify(AssetsEvent.ON_SET_HOLIDAY_DONE, [data.holiday, this.getHolidayTableData()]);
    this.initByHoliday = true;
    return { gameBundle, languageBundle, holidayBundle: await AssetsUtil.loadBundle(`${path}__${data.holiday}`, path) };
  }

  getHolidayTableData() {
    const { holiday } = DataProxy.getInstance();
    return tables().holidayTableDataArray.find(({ name }) => name === holiday);
  }

  /** Tells the share of a bundle's assets that are there, each time that one has come. */
  private countProgress(type: string, bundles: readonly (Bundle | null)[]): () => void {
    const kinds = [...Object.values(KINDS), SceneAsset];
    const total = bundles.reduce(
      (sum, bundle) => sum + (bundle ? kinds.reduce((all, kind) => all + bundle.pathsOf(kind).length, 0) : 0),
      0,
    );
    let finished = 0;
    return () => notify(OnLoadDirProgressCommand.NAME, { type, progress: ++finished / total });
  }

  /** All kinds at once. The first that fails ends it; the others come all the same. */
  private async loadBundleDir(
    type: string,
    bundle: Bundle | null,
    kinds: typeof KINDS,
    progress: () => void,
  ): Promise<void> {
    if (!bundle) return;
    const url = `${bundle.name}/`;
    notify(AssetsEvent.ON_LOAD_DIR_START, { type, path: url });
    const load = (kind: Constructor<Asset>) =>
      new Promise<readonly Asset[]>((resolve, reject) =>
        bundle.loadDir('', kind, (error, assets) => (error ? reject(error) : resolve(assets)), progress),
      );
    await Promise.all(
      Object.entries(kinds).map(async ([name, kind]) => {
        try {
          const assets = await load(kind);
          if (assets.length === 0) return;
          const paths = bundle.pathsOf(kind);
          for (const [i, asset] of assets.entries()) this.addResource(kind, assetName(paths[i]!), asset);
          Logger.i(`${url} ${name} success`, this);
          notify(AssetsEvent.ON_LOAD_DIR_DONE, { type, url });
        } catch (error) {
          Logger.e(`${url} ${name} ${String(error)}`, this);
          notify(AssetsEvent.ON_LOAD_ERROR, { type, url, data: String(error) });
          throw error;
        }
      }),
    );
  }
}

/** Its body is the number of a bundle. */
export class LoadResourceCommand extends BaseCommand {
  static override readonly NAME = 'LoadResourceCommand';

  override execute(notification: { getBody(): unknown }): void {
    const { path = '', hasVariants = false } = bundleAt(notification.getBody() as number) ?? {};
    void AssetsProxy.getInstance().loadResourceDir(path, hasVariants);
  }
}

/** Makes a phase's own notification of what is told of all bundles alike. */
const phaseCommand = (NAME: CommandName, phase: 'start' | 'progress' | 'done') =>
  class extends BaseCommand {
    static override readonly NAME = NAME;

    override execute(notification: { getBody(): unknown }): void {
      const news = notification.getBody() as BundleNews;
      Logger.d(`${NAME}, ${news.type}`, this);
      const event = bundleOf(news.type)?.[phase];
      if (event) notify(event, news);
    }
  };

export const OnLoadDirStartCommand = phaseCommand('OnLoadDirStartCommand', 'start');
export const OnLoadDirProgressCommand = phaseCommand('OnLoadDirProgressCommand', 'progress');
export const OnLoadDirDoneCommand = phaseCommand('OnLoadDirDoneCommand', 'done');

/** The holiday is known before the first bundle that has variants. */
export class AssetsMediator extends RootMediator {
  static override readonly NAME = 'AssetsMediator';

  override registerNotification(): EventMap {
    return { [AssetsEvent.ON_TABLE_INJECTED]: () => DataProxy.getInstance().getHolidayName() };
  }
}
