/*
 * Turns a bundle's load with a callback into a promise of one typed asset.
 */
import { loaded } from '../vosk-page/loading';
import type { AssetBundle, Constructor } from '../vosk-page/game-engine';

export const loadAsset = <Type>(bundle: AssetBundle, path: string, type: Constructor<Type>): Promise<Type> =>
  loaded((done) => bundle.load(path, type, done));
