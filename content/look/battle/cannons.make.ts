/*
 * Draws the pictures of the cannons and a stand for each weapon into the output. Frames from the
 * picture libraries come first; the weapons' trees of layers are then searched for images that
 * those libraries lack, and these get frames of their own. One call draws all of them with
 * painters found by name, after which each stand goes to the path in its weapon's `base`.
 */
import { picture as pictureOf } from '../../../client/src/shared/build/sprites';
import { CANNON_PARTS, FLAMES } from '../../../client/src/shared/effects/cannons/pictures';
import { BODY_PARTS } from '../../../client/src/shared/effects/weapons/motion-pictures';
import { FISHING_CATALOG } from '../../../client/src/shared/fish/fishingCatalog';
import type { CannonImageNode } from '../../../client/src/shared/records/catalogue';
import { button, mix, picture, type Canvas, type Colour, type Output } from '../../kit';
import { board } from '../painters';
import { drawSprites } from '../sprites';
import { CANNON_PAINTERS, TRIMS } from './cannon-parts';
import { SHOT_PAINTERS } from './shot-parts';

const everyLayer = (node: CannonImageNode): CannonImageNode[] => [node, ...node.children.flatMap(everyLayer)];

/** The pictures of a still whose images no library names. */
function stills(known: ReadonlySet<string>) {
  const layers = FISHING_CATALOG.weapons.flatMap(({ tree }) => everyLayer(tree));
  const frames = layers.flatMap(({ image: url, width, height }) => {
    if (!url || known.has(url)) return [];
    // The name is what the painters are found by: "a/b/x.png" gives "x". The last four characters
    // are cut unseen, so the address has to end in an extension of that length.
    const name = url.slice(url.lastIndexOf('/') + 1, -'.png'.length);
    return pictureOf({ set: 'still', name, url, size: [width, height], origin: 'still' });
  });
  return new Map(frames.map((frame) => [frame.url, frame]));
}

/** Mounts and bodies of the first generation's cannons. */
export function make(output: Output): void {
  const parts = [...Object.values(CANNON_PARTS), ...FLAMES, ...Object.values(BODY_PARTS)];
  const more = stills(new Set(parts.map(({ url }) => url)));
  // A cannon's painter wins where both tables have the name. A name must be in one of them, as the
  // mark at the end only quiets the type checker.
  drawSprites(output, [...parts, ...more.values()], ({ name }) => CANNON_PAINTERS[name] ?? SHOT_PAINTERS[name]!);
  for (const { id, base } of FISHING_CATALOG.weapons) output.image(base as `${string}.png`, mount(TRIMS[id]!));
}

/** The round stand under a cannon. */
const mount = (trim: Colour): Canvas =>
  picture(200, 130, (pen) => {
    const disc = { x: 8, y: 14, w: 184, h: 106 };
    board('deep', 60)(pen, { x: 0, y: 0, w: 200, h: 130 });
    button(pen, disc, { skin: { top: mix(trim, '#3a5a80', 0.5), bottom: '#0b2344', frame: trim }, radius: 53, rim: 7 });
  });
