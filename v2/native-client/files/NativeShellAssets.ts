import { isRecord, type Fields } from '../../src/primitives';
import { belowServer, BUILD } from '../build';
import { nativeShell, packedText } from '../shell/native-shell';
import { decodeUtf8, parseRecord, wholeBuffer } from './bytes';
import { EMBEDDED_SHELL_IMAGES, PACKED_SHELL_IMAGES } from './shell-lists';

const MANIFEST = 'tidewyn-shell/manifest.json';
const PACKED = 'tidewyn-';
const WITH_HOST = /^(?:https?:)?\/\/[^/]*\/?/i;

/** Packed asset by path. Read with the first question; a broken manifest is read again with the next one. */
let packed: Fields | undefined;

/** Forgets what the app's own package holds. */
export const forgetShellAssets = (): void => void (packed = undefined);

function packedAssets(): Fields {
  return (packed ??= readManifest(packedText(MANIFEST)));
}

function readManifest(text: string | undefined): Fields {
  if (text === undefined) return {};
  const { schema, assets } = parseRecord(text) ?? {};
  if (schema !== 'tidewyn-native-shell-v1' || !isRecord(assets)) throw new Error('包内共享资源清单无效');
  return assets;
}

/** The path that a url has below whichever host; nothing for what can't be a packed file. */
export function shellRelativePath(url: string): string | undefined {
  if (/^(?:file|data|blob):/i.test(url)) return undefined;
  const path = (belowServer(url) ?? url.replace(WITH_HOST, '')).replace(/^\/+/, '').replace(/[?#].*$/s, '');
  try {
    const plain = decodeURI(path);
    const isPlain = plain.split('/').every((part) => part !== '' && part !== '.' && part !== '..');
    return isPlain && !plain.includes('\\') ? plain : undefined;
  } catch {
    return undefined;
  }
}

/** Where the app's package holds the file of a url, by its manifest. */
export function shellAssetPath(url: string): string | undefined {
  const path = shellRelativePath(url);
  const assets = packedAssets();
  const asset = path !== undefined && Object.hasOwn(assets, path) ? assets[path] : undefined;
  return typeof asset === 'string' && asset.startsWith(PACKED) ? asset : undefined;
}

const packedImages = new Set(PACKED_SHELL_IMAGES);
const embeddedImages = new Set(EMBEDDED_SHELL_IMAGES);

/** The same for pictures, of which the screens' own are packed in every app. */
export function packedImagePath(url: string): string | undefined {
  const path = shellRelativePath(url) ?? '';
  const isPacked = packedImages.has(path) || (BUILD.embeddedSubgames && embeddedImages.has(path));
  return isPacked ? `tidewyn-shell/${path}` : shellAssetPath(url);
}

export async function readShellBytes(url: string): Promise<ArrayBuffer> {
  const asset = shellAssetPath(url);
  if (!asset) throw new Error('共享资源不在包内');
  return readPacked(asset);
}

export const readShellText = async (url: string): Promise<string> => decodeUtf8(await readShellBytes(url));

export async function readPacked(asset: string): Promise<ArrayBuffer> {
  const bytes = wholeBuffer(await nativeShell().readAsset(asset));
  if (!bytes) throw new Error('共享资源读取失败');
  return bytes;
}
