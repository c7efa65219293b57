import { assets, SceneNode } from '../../../../engine';
import { FISHING_PLAYER_UI } from '../../shared/panels/fishingPlayerUi';
import type { ActionButton } from '../../ui/Theme';
import { recoveredTexture } from '../clips/RecoveredTextureCache';

const { menu, sprites } = FISHING_PLAYER_UI;

export const PLAYER_UI_ASSETS: readonly string[] = [...new Set(Object.values(sprites).map(({ url }) => url))];

/** Markers for news, and a progress ring that rooms don't use. */
const UNUSED = ['mission', 'tishidian', 'pro'];

/** Dresses a button as one of the room's round menu entries; its caption comes back if the art can't be loaded. */
export function originalRoomMenu({ node, label }: Pick<ActionButton, 'node' | 'label'>, kind: keyof typeof menu): void {
  const host = new SceneNode(`original-${kind}`).at(node.width / 2, node.height / 2);
  host.input = 'off';
  node.add(host);

  const paint = () => {
    if (host.destroyed) return;
    node.draw.clear();
    label.visible = false;
    host.destroyChildren();
    const made = new Map<number, SceneNode>();
    for (const { id, name, parent, x, y, w, h, ax, ay, sx, sy, frame } of menu[kind]) {
      if (UNUSED.includes(name)) continue;
      const part = new SceneNode(name).at(x, y).scale(sx, sy);
      part.input = 'off';
      (made.get(parent) ?? host).add(part);
      made.set(id, part);
      if (frame) playerUiImage(part, frame, -w * ax, -h * ay, w, h);
    }
  };
  paint();
  void assets.load(PLAYER_UI_ASSETS).then((failed) => {
    if (failed.length === 0) paint();
    else if (!host.destroyed) label.visible = true;
  });
}

/** Draws a picture of the player's menus; nothing while its image isn't loaded. */
export function playerUiImage(node: SceneNode, id: string, x: number, y: number, w: number, h: number): void {
  const sprite = sprites[id];
  if (sprite) node.draw.image(recoveredTexture(sprite), x, y, w, h);
}
