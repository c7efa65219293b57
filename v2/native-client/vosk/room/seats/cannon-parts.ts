import { SceneNode } from '../../../../../engine/index';
import { drawVoskArt, type VoskFrameArt } from '../../art';
import type { VoskWeaponArt } from '../../art/room/weapon-art';

/** The size of a part with its clear borders, and how far its middle lies below the cannon's pivot. */
type Part = readonly [width: number, height: number, y: number];

interface Cannon {
  readonly base: Part;
  readonly barrel: Part;
  readonly cap: Part;
}

const FIRST_LEVEL = -1;

// prettier-ignore
const CANNONS: readonly Cannon[] = [
  { base: [282, 180, -17], barrel: [62, 54, -71.3],    cap: [114, 96, -10] },
  { base: [282, 170, -12], barrel: [74, 74, -73.58],   cap: [132, 106, -10] },
  { base: [282, 170, -12], barrel: [82, 86, -81.58],   cap: [132, 106, -2] },
  { base: [282, 170, -12], barrel: [100, 124, -85.52], cap: [138, 118, -6] },
  { base: [282, 170, -12], barrel: [106, 126, -86.8],  cap: [136, 102, -6] },
  { base: [282, 170, -12], barrel: [108, 136, -108.8], cap: [136, 116, -6] },
];

/** How far barrels and caps lie below the pivot in a game that puts them together otherwise, by cannon. */
export interface CannonOffsets {
  readonly barrel: readonly number[];
  readonly cap: readonly number[];
}

/** How far the parts of plain cannons reach out, and of those on dishes. */
const PLAIN = { base: 0, barrel: -26 };
const ON_DISH = { dish: -27, base: -18, barrel: -48 };

/** What cannons stand on: the player's own, and those of others. */
export interface Dishes {
  readonly cannonDishOwn: VoskFrameArt;
  readonly cannonDish: VoskFrameArt;
}

export function drawDish(parent: SceneNode, { cannonDish, cannonDishOwn }: Dishes, isOwn: boolean): SceneNode {
  const node = parent.add(new SceneNode('dish'));
  drawVoskArt(node, isOwn ? cannonDishOwn : cannonDish, 0, ON_DISH.dish);
  return node;
}

/** Draws the cannon of a weapon level. Cap and barrel turn together. */
export function drawCannon(
  { base, barrel }: { readonly base: SceneNode; readonly barrel: SceneNode },
  art: VoskWeaponArt,
  level: number,
  offsets?: CannonOffsets,
  isOnDish = false,
): void {
  base.draw.clear();
  barrel.draw.clear();
  const nth = level - FIRST_LEVEL;
  const parts = art.cap && CANNONS[nth];
  if (!parts) {
    const place = isOnDish ? ON_DISH : PLAIN;
    drawVoskArt(base, art.base, 0, place.base);
    drawVoskArt(barrel, art.barrel, 0, place.barrel);
    return;
  }
  drawPart(base, art.base, parts.base);
  drawPart(barrel, art.barrel, parts.barrel, offsets?.barrel[nth]);
  drawPart(barrel, art.cap, parts.cap, offsets?.cap[nth]);
}

/** Scales the whole picture to the part's size. */
function drawPart(node: SceneNode, art: VoskFrameArt, [width, height, partY]: Part, y = partY): void {
  const [across, down] = [width / art.originalWidth, height / art.originalHeight];
  node.draw.image(
    art.atlas,
    (art.offsetX - art.width / 2) * across,
    y + (art.offsetY - art.height / 2) * down,
    art.width * across,
    art.height * down,
    { uvs: art.uv, blend: art.blend },
  );
}
