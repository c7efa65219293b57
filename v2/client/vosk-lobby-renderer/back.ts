/*
 * Supplies the button that leads back to the hall, in two steps: prepareOriginalLobbyBack finds or
 * builds the node and puts it into the lobby, and bindOriginalLobbyBack later gives it its touch
 * handler. A game that names a close node uses the one in its lobby, with its place and size
 * untouched. Otherwise game 38003 gets a button built from four pictures, and other games need the
 * exit that was loaded with the scene.
 */
import { fail, requireValue } from '../../src/primitives';
import type { VoskSourceId } from '../../src/vosk/products';
import type { LobbyBundle, LobbyEngine, LobbyNode } from './engine';
import { LOBBY_GAMES } from './games';
import { loadAsset } from '../vosk-page/loading';
import { forgetClicks, sanitizeLobbyTree } from './sanitize';
import { flatNode } from './stage';
import { nodeNamed } from './tree';

export interface LobbyBack {
  readonly node: LobbyNode;
  maintain(): void;
}

/** The upper right corner of the stage, from its middle, and how far the button stays away from it. */
const CORNER = { x: 960, y: 540 };
const MARGIN = { x: 40, y: 32 };
const LARGEST = 128;

const CLOSE_ART = 'prefab/textures/fishPelkoPopup/btn_close_';

/** The button that leads back to the hall: the lobby's own, or one that the game has elsewhere. */
export async function prepareOriginalLobbyBack(
  engine: LobbyEngine,
  lobby: LobbyNode,
  sourceId: VoskSourceId,
  rootBundle: LobbyBundle,
  exit?: LobbyNode,
): Promise<LobbyNode> {
  const { close } = LOBBY_GAMES[sourceId];
  if (close !== undefined) return nodeNamed(lobby, close) ?? fail('VOSK_LOBBY_ORIGINAL_BACK_MISSING');
  const back = sourceId === 38003 ? await closeButton(engine, rootBundle) : exit;
  requireValue(back, 'VOSK_LOBBY_QV_EXIT_ASSET');
  // A button built here holds nothing but the components added below, and the lobby's own was
  // sanitized along with the lobby. Only the borrowed exit still has to go through it.
  if (back === exit) sanitizeLobbyTree(engine, back);
  back.active = true;
  // A node without a UITransform counts as 0 by 0 and fails below, since it could be neither
  // scaled nor placed.
  const { width = 0, height = 0 } = back.getComponent(engine.UITransform) ?? {};
  requireValue(width > 0 && height > 0, 'VOSK_LOBBY_EXIT_SIZE');
  // Shrinks but never enlarges. A button of 256 by 128 gets scale 0.5, becomes 128 by 64, and is
  // put at x = 960 - 40 - 64 = 856 and y = 540 - 32 - 32 = 476.
  const scale = Math.min(1, LARGEST / Math.max(width, height));
  back.scale = { x: scale, y: scale, z: 1 };
  back.setPosition(CORNER.x - MARGIN.x - (width * scale) / 2, CORNER.y - MARGIN.y - (height * scale) / 2);
  lobby.addChild(back);
  return back;
}

async function closeButton(engine: LobbyEngine, bundle: LobbyBundle): Promise<LobbyNode> {
  // Promise.all keeps the order of the list, so the four names must stay in step with the four
  // states.
  const [up, down, over, off] = await Promise.all(
    ['up', 'down', 'over', 'no'].map((state) => loadAsset(bundle, CLOSE_ART + state, engine.SpriteFrame)),
  );
  const node = flatNode(engine, 'OriginalLobbyExit');
  const { width, height } = up!.originalSize;
  node.addComponent(engine.UITransform).setContentSize(width, height);
  const sprite = node.addComponent(engine.Sprite);
  // RAW goes by the untrimmed size of a picture, which agrees with the originalSize used above.
  sprite.sizeMode = engine.Sprite.SizeMode.RAW;
  sprite.spriteFrame = up!;
  Object.assign(node.addComponent(engine.Button), {
    transition: engine.Button.Transition.SPRITE,
    normalSprite: up,
    pressedSprite: down,
    hoverSprite: over,
    disabledSprite: off,
  });
  return node;
}

/** Has the button lead back while it may. */
export function bindOriginalLobbyBack(
  engine: LobbyEngine,
  node: LobbyNode | undefined,
  mayGoBack: () => boolean,
  goBack: () => void,
): LobbyBack {
  requireValue(node, 'VOSK_LOBBY_ORIGINAL_BACK_MISSING');
  node.active = true;
  const button = node.getComponent(engine.Button) ?? node.addComponent(engine.Button);
  forgetClicks(button);
  // The listener sits on the node, which still gets touches while the button isn't interactable,
  // so permission is asked again at the press itself.
  node.on(engine.Node.EventType.TOUCH_END, () => {
    if (mayGoBack()) goBack();
  });
  const maintain = () => {
    button.interactable = mayGoBack();
  };
  // Sets the button right at once, without waiting for the first frame.
  maintain();
  return { node, maintain };
}
