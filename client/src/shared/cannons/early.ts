/*
 * Builds the layer trees for the bodies of cannons 1 to 5 once, when the module loads. Each
 * picture folder has its own builder, and the last argument of a call holds the layers that hang
 * on that layer, so nested calls make the tree. The record is merged with the bodies of the later
 * cannons and read by cannon number. `pair` calls its maker with -1 and then 1: for cannon 2, `12
 * * side` puts the wings at x -12 and 12, and the scale mirrors the first.
 */
import type { CannonImageNode } from '../records/catalogue';
import { GAME, RECOVERED_BODIES } from './folders';
import { framedLayersOf, layersOf, pair, PIVOT } from './layers';

const plain = layersOf(`${GAME}/wp1`);
const demon = layersOf(`${GAME}/wp2`);
/**
 * Unlike the other four, this builder also writes `frame` and `trimmed`, and gives a layer without
 * a picture a null `image` and `frame`. The others leave `image` out, so code that reads the trees
 * has to accept both forms.
 */
const angel = framedLayersOf(`${RECOVERED_BODIES}/wp3`);
const machine = layersOf(`${GAME}/wp4`);
const water = layersOf(`${GAME}/wp5`);

/** The bodies of the cannons 1 to 5. Upwards, towards the tip, y falls. */
export const EARLY_BODIES: Readonly<Record<number, CannonImageNode>> = {
  1: plain('01putongpao01', [150, 180], PIVOT),
  2: demon('02emopao01', [98, 206], PIVOT, [
    ...pair((side) => demon('02emopao02', [116, 68], { at: [12 * side, -66], anchor: [0, 0.5], scale: [side, 1] })),
    demon('02emopao03', [44, 66], { at: [0.3, -83.8] }, [demon('02emopao04', [74, 83], { at: [1.2, 6.6] })]),
  ]),
  3: angel('03tianshi01', [85, 166], PIVOT, [
    angel('03tianshi02', [131, 104], { at: [0, -60], anchor: [1, 0.5] }),
    angel('03tianshi02', [131, 104], { at: [0, -60], anchor: [1, 0.5], scale: [-1, 1] }),
    angel('03tianshi03', [74, 84], { at: [0, -57] }),
    angel(undefined, [100, 100], { at: [4.3, -14.4], anchor: [0.5, 0.9], scale: [1.5, 1.5] }),
  ]),
  // Only the first picture shows; the others are the parts that it was put together from.
  4: machine(undefined, [160, 230], PIVOT, [
    machine('04jixiepao01', [160, 260], { at: [0, -110] }),
    machine('04jixiepao02', [120, 150], { at: [0, -70], hidden: true }),
    machine('04jixiepao06', [60, 120], { at: [0, -150], hidden: true }, [
      machine('04jixiepao07', [50, 60], { at: [0, -40] }, [machine('04jixiepao08', [40, 40], { at: [0, -30] })]),
    ]),
    machine('04jixiepao04', [60, 90], { at: [-50, -70], hidden: true }),
    machine('04jixiepao03', [60, 90], { at: [50, -70], hidden: true }),
    machine('04jixiepao05', [80, 60], { at: [0, -20], hidden: true }),
  ]),
  5: water('05hongpao01', [134, 228], PIVOT, [
    water('05hongpao03', [110, 70], { at: [0, -30] }),
    water('05hongpao02', [70, 96], { at: [0, -96] }),
    water('05hongpao04', [52, 52], { at: [0, -44] }),
  ]),
};
