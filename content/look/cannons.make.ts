import { FISHING_CATALOG } from '../../client/src/shared/fish/fishingCatalog';
import type { CannonImageNode } from '../../client/src/shared/records/catalogue';
import { button, glow, mix, picture, type Canvas, type Colour, type Output } from '../kit';
import { drawPosed } from '../rig/posed';
import type { GunLook } from '../weapons/gun-look';
import { gun, PLAIN_CLIPS } from '../weapons/rigs';
import { board } from './painters';

/** The cannons' colours and shapes, by id. */
const LOOKS: Readonly<Record<number, GunLook>> = {
  1: { metal: '#7f95ab', trim: '#f0b43c', light: '#ffe08a' },
  2: { metal: '#5a2a6e', trim: '#ff5a3c', light: '#ff7a5c', wings: 'horns' },
  3: { metal: '#e8f0fa', trim: '#f2c04a', light: '#a8ecff', wings: 'fins' },
  4: { metal: '#6d7c8c', trim: '#3fa7e8', light: '#7fe8ff', barrels: 2 },
  5: { metal: '#c9303a', trim: '#7fd8ff', light: '#9fe8ff' },
  6: { metal: '#e0a42c', trim: '#5fae3c', light: '#fff0a0' },
  7: { metal: '#4d6a86', trim: '#d9e6f0', light: '#8fd8ff', barrels: 3 },
  8: { metal: '#ff8fc8', trim: '#8fe8ff', light: '#ffd0f0' },
  9: { metal: '#5c6670', trim: '#e8b23c', light: '#ffc25c', barrels: 3 },
  10: { metal: '#2f4a8c', trim: '#9fd0ff', light: '#7fb0ff', wings: 'blades' },
  11: { metal: '#e8b02c', trim: '#b5202c', light: '#fff0b0', head: 'dragon' },
  12: { metal: '#3a3440', trim: '#ff6a2c', light: '#ff9a4c', wings: 'blades' },
  13: { metal: '#4a5ad8', trim: '#ffe04a', light: '#d8f0ff', wings: 'horns' },
  14: { metal: '#8fd8f8', trim: '#ffffff', light: '#d8fbff', head: 'crystal' },
  15: { metal: '#46525e', trim: '#8fa6b8', light: '#9fffd0', head: 'rocket', wings: 'blades' },
};

const everyLayer = (node: CannonImageNode): CannonImageNode[] => [node, ...node.children.flatMap(everyLayer)];

/** The picture that shows the whole cannon, where it isn't the largest. */
const BODIES: Readonly<Record<number, string>> = { 6: 'jinchan.png', 9: 'jtl_05.png' };

/** A whole cannon, its muzzle at the picture's top and its house at the foot. */
function cannon(id: number, width: number, height: number): Canvas {
  // The toad's body is one half, which the tree mirrors.
  const whole = id === 6 ? width * 2 : width;
  return picture(width, height, (pen) => {
    const size = Math.min(whole / 96, height / 116);
    pen.translate(whole / 2, height - 32 * size);
    pen.scale(size, size);
    drawPosed(pen, gun(`cannon-${id}`, LOOKS[id]!, PLAIN_CLIPS), undefined);
  });
}

/** The other pictures lie on the body: a shimmer each, so that the cannon stays clear. */
const shimmer = (id: number, width: number, height: number): Canvas =>
  picture(width, height, (pen) =>
    glow(pen, width / 2, height / 2, Math.min(width, height) * 0.4, LOOKS[id]!.light, 0.3),
  );

/** Mounts and bodies of the first generation's cannons. */
export function make(output: Output): void {
  for (const { id, base, tree } of FISHING_CATALOG.weapons) {
    const layers = new Map(everyLayer(tree).flatMap((layer) => (layer.image ? [[layer.image, layer] as const] : [])));
    const area = ({ width, height }: CannonImageNode) => width * height;
    const largest = [...layers].toSorted(([, a], [, b]) => area(b) - area(a))[0]![0];
    const body = [...layers.keys()].find((url) => url.endsWith(`/${BODIES[id]}`)) ?? largest;
    for (const [url, { width, height }] of layers) {
      output.image(url as `${string}.png`, (url === body ? cannon : shimmer)(id, width, height));
    }
    output.image(base as `${string}.png`, mount(LOOKS[id]!.trim));
  }
}

/** The round stand under a cannon. */
const mount = (trim: Colour): Canvas =>
  picture(200, 130, (pen) => {
    const disc = { x: 8, y: 14, w: 184, h: 106 };
    board('deep', 60)(pen, { x: 0, y: 0, w: 200, h: 130 });
    button(pen, disc, { skin: { top: mix(trim, '#3a5a80', 0.5), bottom: '#0b2344', frame: trim }, radius: 53, rim: 7 });
  });
