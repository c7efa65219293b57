/*
 * Loads a game's lobby and hands it out as an inactive copy, cut loose from whatever it was stored
 * in. Companion bundles come first, then the root asset takes one of two ways: a prefab is copied
 * and searched for the lobby, while a scene yields the lobby together with an exit button and a
 * background. Both ways end in takeLobby, which sanitizes the copy before anything is shown. The
 * loaded originals serve only as patterns to copy from.
 */
import { fail } from '../../src/primitives';
import type { VoskSourceId } from '../../src/vosk/products';
import type { VoskLobbySource } from '../vosk/lobby/sources';
import { loadAsset, loadBundle, loaded, loadUnseen } from '../vosk-page/loading';
import type { LobbyBundle, LobbyEngine, LobbyNode, SceneAsset } from './engine';
import { LOBBY_GAMES } from './games';
import { sanitizeLobbyTree, type LobbyScripts } from './sanitize';
import { findLobbyNode, nodeNamed } from './tree';

const BACKGROUND = 'texture/bg/bg_lobby_land/spriteFrame';

/** A scene or a prefab that holds a lobby. */
export type LobbyAsset = SceneAsset | { readonly data: LobbyNode };

/** A game's lobby, whose pictures may still have to come, with what it needs from elsewhere in the game's scene. */
export interface LobbyArt {
  readonly bundle: LobbyBundle;
  readonly lobby: LobbyNode;
  readonly scripts: LobbyScripts;
  /**
   * Present only for a lobby that came from a scene, as is the exit below.
   */
  readonly background?: LobbyNode;
  readonly exit?: LobbyNode;
}

export async function loadLobbyRootBundle(
  engine: LobbyEngine,
  { sourceId, root }: VoskLobbySource,
): Promise<LobbyBundle> {
  // One at a time in the listed order, and all of them before the root bundle, so that it finds
  // its companions already loaded.
  for (const name of LOBBY_GAMES[sourceId].companions) await loadBundle(engine, name);
  return loadBundle(engine, root.bundle);
}

export async function loadLobby(engine: LobbyEngine, source: VoskLobbySource): Promise<LobbyArt> {
  const { sourceId, root } = source;
  const bundle = await loadLobbyRootBundle(engine, source);
  if (root.type !== 'cc.SceneAsset') {
    const prefab = await loadUnseen(bundle, root.path, engine.Prefab);
    return { bundle, ...takeLobby(engine, cloneOriginalLobbyAsset(engine, prefab, false, sourceId), sourceId) };
  }
  // This way presumes the scene of game 14003: the two Quill helpers look for that scene's nodes,
  // and fail with a code of their own if the exit or the background isn't there.
  const asset = await loadScene(engine, bundle, root.path);
  const copy = cloneOriginalLobbyAsset(engine, asset, true, sourceId);
  const exit = cloneQuillLobbyExit(engine, asset.scene);
  const background = cloneQuillLobbyBackground(engine, asset.scene);
  // Checked before the picture is fetched, so a background without a sprite fails without a
  // needless load.
  const picture = background.getComponent(engine.Sprite) ?? fail('VOSK_LOBBY_QV_BACKGROUND_SPRITE');
  picture.spriteFrame = await loadAsset(bundle, BACKGROUND, engine.SpriteFrame);
  return { bundle, exit, background, ...takeLobby(engine, copy, sourceId) };
}

function loadScene({ SceneAsset }: LobbyEngine, bundle: LobbyBundle, path: string): Promise<SceneAsset> {
  if (!bundle.loadScene) return loadUnseen(bundle, path, SceneAsset);
  // The engine wants the bare scene name here: "scenes/Main" gives "Main". A path without a slash
  // passes whole, because lastIndexOf then gives -1 and the slice starts at 0.
  return loaded((done) => bundle.loadScene!(path.slice(path.lastIndexOf('/') + 1), done));
}

/** Takes the lobby out of what was copied with it. */
function takeLobby(engine: LobbyEngine, copy: LobbyNode, sourceId: VoskSourceId): Pick<LobbyArt, 'lobby' | 'scripts'> {
  // Inactive from here until boot has the nodes on the canvas, so that adding them there doesn't
  // yet start their components.
  copy.active = false;
  const lobby = findLobbyNode(copy, sourceId);
  lobby.removeFromParent();
  lobby.active = false;
  const scripts = sanitizeLobbyTree(engine, lobby);
  // Destroying a node takes its children with it, so the lobby has to be out of the copy by now.
  // Where the copy is the lobby itself, nothing is left over to destroy.
  if (copy !== lobby) copy.destroy();
  return { lobby, scripts };
}

const copyOf = ({ instantiate }: LobbyEngine, original: unknown, code: string): LobbyNode =>
  (instantiate(original) as LobbyNode | null) ?? fail(code);

/** A copy of a prefab, or of the lobby in a scene. */
export function cloneOriginalLobbyAsset(
  engine: LobbyEngine,
  asset: LobbyAsset,
  isScene: boolean,
  sourceId: VoskSourceId,
): LobbyNode {
  // From a scene only the lobby's own branch is copied; a prefab is copied whole, and takeLobby
  // searches it afterwards.
  const original = isScene && 'scene' in asset ? findLobbyNode(asset.scene, sourceId) : asset;
  return copyOf(engine, original, 'VOSK_LOBBY_ORIGINAL_CLONE_FAILED');
}

/** The button that leaves the room in game 14003, whose lobby has none. */
export function cloneQuillLobbyExit(engine: LobbyEngine, scene: LobbyNode): LobbyNode {
  // A gap anywhere along this path leaves exit undefined and ends in the same code. The copy isn't
  // sanitized here; prepareOriginalLobbyBack does that.
  const menu = nodeNamed(scene, 'GameUI');
  const exit = menu?.getChildByName('SettingUI')?.getChildByName('Button')?.getChildByName('Exit');
  return copyOf(engine, exit ?? fail('VOSK_LOBBY_QV_EXIT_ASSET'), 'VOSK_LOBBY_QV_EXIT_ASSET');
}

/** What lies behind the lobby of game 14003. */
export function cloneQuillLobbyBackground(engine: LobbyEngine, scene: LobbyNode): LobbyNode {
  // Looked up beside the lobby in the scene itself, since a copied lobby has no parent through
  // which to reach its neighbours.
  const original = findLobbyNode(scene, 14003).parent?.getChildByName('BG') ?? fail('VOSK_LOBBY_QV_BACKGROUND_ASSET');
  const background = copyOf(engine, original, 'VOSK_LOBBY_QV_BACKGROUND_CLONE');
  background.active = false;
  sanitizeLobbyTree(engine, background);
  return background;
}
