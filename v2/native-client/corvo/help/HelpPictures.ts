/*
 * Fetches the help pictures from the native shell as base64 text, decodes them and keeps one
 * texture promise for each name. Closing frees the textures that have loaded and makes unfinished
 * loads fail, so a texture isn't left behind when the book closes early.
 */
import { freeSurfaceTexture, surfaceTexture, type Texture } from '../../../../engine/index';
import { CORVO_SOURCE_ID } from '../../../src/mirror-corvo/geometry';
import { fail } from '../../../src/primitives';
import { BUILD } from '../../build';
import { subgameAssetCacheKey } from '../../files/SceneAssets';
import { readOnce } from '../../kit/package/read-once';
import { nativeShell, shellClass } from '../../shell/native-shell';

const LONGEST_TEXT = 131_072;
/**
 * The pattern also matches an empty text, which is why that is ruled out separately.
 */
const BASE64 = /^(?:[A-Za-z0-9+/]{4})*(?:[A-Za-z0-9+/]{2}==|[A-Za-z0-9+/]{3}=)?$/;

function decodePng64(text: unknown): Uint8Array<ArrayBuffer> {
  const isPicture = typeof text === 'string' && text !== '' && text.length <= LONGEST_TEXT && BASE64.test(text);
  if (!isPicture) return fail('CORVO_HELP_PNG');
  return Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
}

/** The pictures of the help book. The shell hands them over one by one, as text. */
export class HelpPictures {
  private readonly shell = shellClass(nativeShell(), 'demo.TidewynCorvoHelp');
  private readonly loads = new Map<string, Promise<Texture>>();
  private isClosed = false;

  load(name: string): Promise<Texture> {
    return readOnce(this.loads, name, async () => {
      if (this.isClosed) return fail('CORVO_HELP_CLOSED');
      const texture = await surfaceTexture(decodePng64(await this.read(name)));
      // Closing may happen during the decoding. The load then frees its own texture and rejects,
      // so `dispose`, which frees only what resolves, doesn't free it a second time.
      if (!this.isClosed) return texture;
      freeSurfaceTexture(texture);
      return fail('CORVO_HELP_CLOSED');
    });
  }

  private read(name: string): unknown {
    if (BUILD.embeddedSubgames) return this.shell.call('readAssetPng', name);
    // Drops the source id and its colon from the front of the cache key; the rest is what the
    // shell takes as the version.
    const version = subgameAssetCacheKey(CORVO_SOURCE_ID).slice(`${CORVO_SOURCE_ID}:`.length);
    return this.shell.call('readPng', version, name);
  }

  dispose(): void {
    this.isClosed = true;
    // The empty handler keeps failed loads from being reported as unhandled here.
    for (const load of this.loads.values()) load.then(freeSurfaceTexture, () => {});
  }
}
