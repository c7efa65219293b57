import { afterEach, beforeAll, beforeEach, vi } from 'vitest';
import { seededRandom } from '../../authority/random';
import { makeContent } from '../../content/main';
import { CorvoModelProjection } from '../../v2/native-client/corvo/model/CorvoModelProjection';
import { M7011Actor } from '../../v2/native-client/m7011/art/actor/M7011Actor';
import { VoskPelkoProjection } from '../../v2/native-client/vosk/art/models/VoskPelkoProjection';

/** Lets a test file's tables stand in a page without a browser, in virtual time. */
export function useVirtualPage(): void {
  beforeAll(() => makeContent(), 600_000);

  beforeEach(() => {
    vi.useFakeTimers({ now: 1_700_000_000_000 });
    vi.spyOn(Math, 'random').mockImplementation(seededRandom(1));
    vi.spyOn(console, 'log').mockReturnValue();
    vi.stubGlobal('HarnelNative', {});
    vi.stubGlobal('HarnelNativeStorage', { getItem: () => null, setItem() {}, removeItem() {} });
    // Nobody sees the models, and to lay out their triangles would take most of the time.
    for (const { prototype } of [CorvoModelProjection, VoskPelkoProjection])
      vi.spyOn(prototype, 'draw').mockReturnValue();
    vi.spyOn(M7011Actor.prototype, 'pose').mockReturnValue();
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });
}
