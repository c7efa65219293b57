import type { AssetBundle, Constructor, EngineNode, HostedEngine } from './game-engine';

type Start<Type> = (done: (error: Error | null, asset: Type) => void) => void;

/** The engine calls back when something has been loaded. */
export const loaded = <Type>(start: Start<Type>): Promise<Type> =>
  new Promise((resolve, reject) => start((error, asset) => (error ? reject(error) : resolve(asset))));

export const loadBundle = ({ assetManager }: HostedEngine, name: string): Promise<AssetBundle> =>
  loaded((done) => assetManager.loadBundle(name, done));

export const loadAsset = <Type>(bundle: AssetBundle, path: string, type: Constructor<Type>): Promise<Type> =>
  loaded((done) => bundle.load(path, type, done));

/** An asset of which only a part will be seen. Its pictures are there after `loadSeen`. */
export const loadUnseen = <Type>(bundle: AssetBundle, path: string, type: Constructor<Type>): Promise<Type> =>
  bundle.read?.(path, type, 'late') ?? loadAsset(bundle, path, type);

export const loadSeen = async ({ assetManager }: HostedEngine, node: EngineNode): Promise<void> =>
  assetManager.loadSeenImages?.(node);

/** Loads a prefab and makes a node of it, as soon as all is there that it shows at first. */
export async function loadNode(engine: HostedEngine, bundle: AssetBundle, path: string): Promise<EngineNode> {
  const prefab = await loadUnseen(bundle, path, engine.Prefab);
  const node = engine.instantiate(prefab) as unknown as EngineNode;
  await loadSeen(engine, node);
  return node;
}
