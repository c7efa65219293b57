import { SemanticStatus } from '../../../client/src/platform/BrowserSemantics';
import { LoginArtwork } from '../../../client/src/ui/LoginArtwork';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { ViewportLayout } from '../../../client/src/ui/ViewportLayout';
import { assets, fallbackFont, provideChineseFont, SceneNode, sound, startStage } from '../../../engine/index';
import { keepArt, readInStay } from '../../../files/stay';
import { usePackageAccess } from '../pym/art/package-access';
import { installPymAudioGesture } from '../pym/scene/audio/PymAudioGesture';
import { registry } from '../SubgameAssets';
import { calls } from './calls';
import { publishClientStatus } from './client-status';
import { diagnostics } from './diagnostics';
import { bindPart } from './index';
import { watchLine } from './line-watch';
import { loadPart } from './parts';
import { NO_PICTURE } from './player-texts';
import { state } from './state';

/** Opens the canvas with the login backdrop, and loads what the hall needs, so that it shows at once after the login. */
export async function openStage(): Promise<void> {
  bindPart();
  usePackageAccess({
    url: (game, path) => registry.url(game, path),
    cacheKey: (game) => registry.cacheKey(game),
    meta: async (game) => registry.meta(game),
  });
  endFilesWithStay();
  provideChineseFont();
  lendLettersToPage();
  const stage = await startStage({ orientation: 'landscape', background: '#083553' }).catch((error: unknown) => {
    throw new Error(NO_PICTURE, { cause: error });
  });
  installPymAudioGesture(document, () => sound);
  state.design = stage.root.add(new SceneNode('design').size(DESIGN.width, DESIGN.height));
  new ViewportLayout(state.design);
  state.loginArt = new LoginArtwork(state.design);

  await loadPart('hall');
  const pictures = new Set(calls.hallAssets());
  diagnostics.assetsMissing = (await assets.load(pictures)).length;

  state.semantic = new SemanticStatus();
  state.semantic.id = 'tidewyn-accessible-status';
  state.semantic.dataset.uiReady = 'ready';
  publishClientStatus();
  watchLine();
}

const isOfGame = (url: string) => url.startsWith('/__games/');
const drainGames = () => assets.drainAll(isOfGame);

/** Nobody waits for the pictures of a game that the player has left, and they don't outlast his choice of another one. */
function endFilesWithStay(): void {
  const { source } = assets;
  assets.source = {
    async bytes(url, signal) {
      if (!isOfGame(url)) return source.bytes(url, signal);
      keepArt(drainGames);
      return readInStay(url, (life) => source.bytes(url, life), signal);
    },
  };
}

/** Where the machine has no Chinese letters, the page's own texts use those that are fetched for the canvas. */
function lendLettersToPage(): void {
  void fallbackFont.arrived.then(() => (document.documentElement.dataset.letters = 'fetched'));
  fallbackFont.source('鱼');
}
