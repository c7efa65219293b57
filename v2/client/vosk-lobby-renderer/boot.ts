/*
 * Takes a lobby from a bare engine to a running presentation, and the order matters: engine,
 * stage, art, language, labels, back button, pictures, and only then the nodes on the canvas. The
 * nodes stay inactive while they are prepared, so the player sees them finished. A failing step
 * rejects the whole boot and leaves the report to the caller.
 */
import type { VoskLobbyModel } from '../vosk/lobby/model';
import { setUpEngine } from '../vosk-page/boot';
import type { PackagePage, PageMessage, VoskPackage } from '../vosk-page/page';
import { loadBundle, loadSeen } from '../vosk-page/loading';
import { installBrannFontFallback } from '../vosk-page/font-fallback';
import { loadLobby } from './assets';
import { prepareOriginalLobbyBack } from './back';
import { classNamed } from './class-names';
import type { LobbyEngine, LobbyNode } from './engine';
import { preparePelkoLobbyRatioArtwork, preparePelkoLobbyTitleArtwork } from './labels/pelko/prepare';
import { LobbyPresentation } from './LobbyPresentation';
import { DESIGN, openStage } from './stage';
import { walkLobby } from './tree';

/** Shows the whole design, with bars on the spare sides. */
const SHOW_ALL = 2;
const SET_UP = {
  screen: { orientation: 'landscape', designResolution: { ...DESIGN, policy: SHOW_ALL } },
  launchScene: '',
  badPath: 'VOSK_LOBBY_SETTINGS',
};
const LANGUAGE = 'cn';

/** Starts the engine without the game, and shows the game's lobby. */
export async function bootLobbyPresentation(
  page: PackagePage,
  descriptor: VoskPackage,
  model: VoskLobbyModel,
  emit: (message: PageMessage) => void,
): Promise<LobbyPresentation> {
  const { source } = model;
  const engine = await setUpEngine<LobbyEngine>(page, descriptor, SET_UP);
  installBrannFontFallback(engine, descriptor.sourceIds);
  // The engine has to be running before the end, because start waits for one of its updates.
  engine.game.run();
  const canvas = openStage(engine);

  const art = await loadLobby(engine, source);
  const { bundle, lobby, background, exit } = art;
  // Comes before the lobby is activated, so that scripts which ask for the language as they start
  // already find it.
  chooseLanguage(engine, page);
  // Only this game has titles and ratios to prepare, and its titles need a language bundle that
  // nothing else here loads.
  if (source.sourceId === 38003) {
    const language = await loadBundle(engine, 'Language_cn');
    await Promise.all([
      preparePelkoLobbyRatioArtwork(engine, lobby, bundle),
      preparePelkoLobbyTitleArtwork(engine, lobby, language),
    ]);
  }
  const back = await prepareOriginalLobbyBack(engine, lobby, source.sourceId, bundle, exit);
  const presentation = new LobbyPresentation(engine, page, model, art, back, emit);
  // Children added later are drawn on top, so the background has to come first.
  const shown = background ? [background, lobby] : [lobby];
  // Waits for the pictures of both nodes before either is shown.
  await Promise.all(shown.map((node) => loadSeen(engine, node)));
  for (const node of shown) {
    canvas.addChild(node);
    node.setPosition(0, 0);
    node.active = true;
  }
  engine.view.surroundings?.show(groundOf(engine, shown));
  await presentation.start();
  return presentation;
}

/** The picture that fills the lobby goes on beside it. */
function groundOf({ Sprite, UITransform }: LobbyEngine, nodes: readonly LobbyNode[]): object | undefined {
  // A node without a UITransform counts as 0 wide and drops out.
  const isWide = (node: LobbyNode) => (node.getComponent(UITransform)?.width ?? 0) >= DESIGN.width;
  const pictures = nodes.flatMap(walkLobby).filter(isWide);
  // The first wide picture with a texture wins. The background is walked before the lobby, so it
  // takes precedence; without any such picture the result is undefined.
  return pictures.map((node) => node.getComponent(Sprite)?.spriteFrame?.texture).find((texture) => texture);
}

/** The games' scripts look for it in either place. */
function chooseLanguage(engine: LobbyEngine, page: PackagePage & { i18nConfig?: object }): void {
  const localized = classNamed(engine, 'LocalizedUI') as { language?: string } | undefined;
  if (localized) localized.language = LANGUAGE;
  // Keeps whatever else the page has already set there and replaces only the language.
  page.i18nConfig = { ...page.i18nConfig, curLang: LANGUAGE };
}
