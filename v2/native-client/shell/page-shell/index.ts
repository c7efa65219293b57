import { fetchJson } from '../../../../files/fetch-file';
import { hostStorage } from '../../../../client/src/platform/RuntimeHost';
import { BUILD } from '../../build';
import { remembered } from '../../platform/remembered';
import { sealedCredentials } from '../../platform/sealed-credentials';
import { rememberedClass } from '../../platform/WindowsPlatform';
import type { NativeShell, ShellClass } from '../native-shell';
import { PageAudio } from './PageAudio';
import { PageCorvoHelp } from './PageCorvoHelp';
import { PageFiles, type PackedTexts } from './PageFiles';
import { PageGameCache } from './PageGameCache';
import { PageHttp } from './PageHttp';
import { PageInsets } from './PageInsets';
import { PagePackages } from './PagePackages';

/**
 * Stands in for the native shell in an ordinary browser page. The published site holds all files. An address that ends in
 * "?packed" shows the app as it is with all games inside, which a desktop always has; otherwise it installs them as they
 * are opened.
 */
export async function pageShell(): Promise<NativeShell> {
  const isPacked = BUILD.isWindows || new URLSearchParams(location.search).has('packed');
  const texts = isPacked && (await fetchJson(`${import.meta.env.BASE_URL}packed-texts.json`, { cache: 'no-cache' }));
  const packages = new PagePackages();
  const files = new PageFiles(texts ? (texts as PackedTexts) : {}, packages);
  const classes: Readonly<Record<string, () => ShellClass>> = {
    'demo.TidewynGameCache': () => new PageGameCache(packages),
    'demo.TidewynHttp': () => new PageHttp(files, BUILD.server),
    'demo.TidewynLocalAudio': () => new PageAudio(files),
    'demo.TidewynCorvoHelp': () => new PageCorvoHelp(files),
    'demo.TidewynDisplayInsets': () => new PageInsets(),
    'demo.TidewynRememberedLogin': () => rememberedClass(remembered(hostStorage, sealedCredentials)),
  };
  return {
    createClass: (name) => classes[name]?.() ?? { call: () => undefined },
    readText: (asset) => files.texts[asset],
    readAsset: (asset) => files.read(asset),
    readFile: (path, signal) => files.read(path, signal),
    writeFile: (path, bytes) => files.write(path, bytes),
  };
}
