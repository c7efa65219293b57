/*
 * Builds the layer trees for the bodies of cannons 6 to 15 once, when the module loads, keyed by
 * cannon number like the earlier ones. Repeated parts are mapped from small tables or made by
 * `pair`, and spread into the list of children in place, which keeps the order of the layers as
 * written. Cannons 12 to 15 are one picture each, so their builders are made on the spot.
 */
import type { CannonImageNode } from '../records/catalogue';
import { GAME, RECOVERED_BODIES } from './folders';
import { framedLayersOf, layersOf, pair, PIVOT } from './layers';

/**
 * The hind legs both stand at x 0 with their anchor on the picture's right edge, so a scale of
 * -1.1 folds the second one out to the other side. The eyes are mirrored through `side`: -1 gives
 * x -46 with scale 0.7, and 1 gives x 46 with scale -0.7.
 */
const toad = layersOf(`${GAME}/wp6`);
const warship = layersOf(`${GAME}/wp7`);
/**
 * Here the root is a picture itself, while the roots of 6, 7, 9, 10 and 11 are bare and just carry
 * the size and the pivot.
 */
const bubbles = layersOf(`${GAME}/wp8`);
/**
 * The barrels share a picture 10 wide, so their widening draws them 12, 10, 14, 10 and 12 wide.
 * The tables are `as const` because `at` takes a pair and not a number list of unknown length. An
 * alpha of 155 / 255, about 0.61, brings a value counted up to 255 into the range 0 to 1.
 */
const gatling = layersOf(`${GAME}/wp9`);
const starship = framedLayersOf(`${RECOVERED_BODIES}/wp10`);
const emperor = layersOf(`${GAME}/wp11`);

/** x places and widening of the gatling's barrels, from the outer left to the outer right. */
const BARRELS = [
  [-16.8, 1.2],
  [-8.4, 1],
  [0, 1.4],
  [8.4, 1],
  [16.8, 1.2],
] as const;

/** The small parts around the gatling's barrels: six below, five above. */
const CLAMPS = [
  ...[-30, -18, -6, 6, 18, 30].map((x) => [x, -84] as const),
  ...[-24, -12, 0, 12, 24].map((x) => [x, -112] as const),
];

/** The bodies of the cannons from 6 on. */
export const LATE_BODIES: Readonly<Record<number, CannonImageNode>> = {
  6: toad(undefined, [144, 180], PIVOT, [
    ...pair((side) => toad('jinchan_qiantui', [60, 70], { at: [60 * side, -60], anchor: [1, 1], scale: [-side, 1] })),
    toad('jinchan_houtui', [150, 70], { at: [0, 22], anchor: [1, 0.5], scale: [1.1, 1.1] }),
    toad('jinchan_houtui', [150, 70], { at: [0, 22], anchor: [1, 0.5], scale: [-1.1, 1.1] }),
    // Half a body; its mirrored copy meets it on the centre line.
    toad('jinchan', [75, 150], { anchor: [1, 0.9] }, [
      toad('jinchan', [75, 150], { anchor: [1, 0.9], scale: [-1, 1] }),
    ]),
    toad('jinchan_zi', [50, 46], { at: [0, -31.8] }),
    ...pair((side) => toad('jinchan_yanjing', [46, 46], { at: [46 * side, -94], scale: [-0.7 * side, 0.7] })),
  ]),
  7: warship(undefined, [144, 180], PIVOT, [
    warship('paozj', [198, 201], { at: [0, -72] }),
    warship('guangxiao', [166, 99], { at: [0, -60] }),
  ]),
  8: bubbles('paopaotang02', [103, 112], PIVOT, [
    bubbles('zidanppt', [60, 60], { at: [0, -139.8] }),
    bubbles('paopaotang01', [96, 90], { at: [0, -120.9] }),
    ...pair((side) => bubbles('paopaotang03', [56, 80], { at: [68 * side, -50], scale: [-side, 1] })),
  ]),
  9: gatling(undefined, [103, 220], PIVOT, [
    ...BARRELS.map(([x, widened]) => gatling('jtl_07', [10, 127], { at: [x, -140], scale: [widened, 1] })),
    ...pair((side) => gatling('jtl_01', [58, 96], { at: [77.5 * side, -30], scale: [-side, 1] })),
    ...pair((side) => gatling('jtl_03', [44, 80], { at: [55 * side, -40], scale: [-side, 1] })),
    ...CLAMPS.map((at) => gatling('jtl_04', [15, 28], { at })),
    gatling('jtl_05', [102, 113], { at: [0, -25] }),
    gatling('jtl_06', [58, 91], { at: [0, -142] }),
    gatling(undefined, [44, 90], { at: [0, -132], alpha: 155 / 255 }, [
      gatling('jtl_02', [42, 90], { at: [-21, 0], anchor: [0, 0.5] }),
    ]),
  ]),
  10: starship(undefined, [103, 160], PIVOT, [
    starship('xjbody2', [160, 156], { at: [0, -11] }),
    starship('xjbody', [135, 117], { at: [0, -92] }),
    starship(undefined, [100, 100], { at: [0, -92] }),
  ]),
  11: emperor(undefined, [104, 150], PIVOT, [emperor('dwbody_01', [210, 136], { at: [0, -63.8] })]),
  12: layersOf(`${GAME}/wp12`)('12body', [120, 190], PIVOT),
  13: layersOf(`${GAME}/wp13`)('13body', [110, 130], PIVOT),
  14: layersOf(`${GAME}/wp14`)('14xuanbing', [120, 140], PIVOT),
  15: layersOf(`${GAME}/wp15`)('qian20', [150, 150], PIVOT),
};
