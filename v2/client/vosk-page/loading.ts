import type { AssetBundle, EngineNode, HostedEngine } from './game-engine';

type Start<Type> = (done: (error: Error | null, asset: Type) => void) => void;

/** The engine calls back when something has been loaded. */
export const loaded = <Type>(start: Start<Type>): Promise<Type> =>
  new Promise((resolve, reject) => start((error, asset) => (error ? reject(error) : resolve(asset))));

export const loadBundle = ({ assetManager }: HostedEngine, name: string): Promise<AssetBundle> =>
  loaded((done) => assetManager.loadBundle(name, done));

/** Loads a prefab and makes a node of it. */
export async function loadNode(engine: HostedEngine, bundle: AssetBundle, path: string): Promise<EngineNode> {
  const prefab = await loaded((done) => bundle.load(path, engine.Prefab, done));
  return engine.instantiate(prefab) as unknown as EngineNode;
}
