/*
 * Describes the pictures that the cannon bodies are made of, as sprite records with a size, a path
 * and, where the image was trimmed, its place in the untrimmed picture. Most are built by part
 * from the cannon's folder, while shot reuses the record of a weapon effect under a second path.
 * Node builders look the pictures up by key, and the flames stay in a list of their own because
 * they are played in order.
 */
import { picture, type Trim } from '../../build/sprites';
import { GAME } from '../../cannons/folders';
import type { RecoveredSpriteFrame } from '../../records/sprite';
import { WEAPON_EFFECTS } from '../weapons/effect-pictures';

type Size = readonly [width: number, height: number];

const origin = 'exact-original-cannon-body';

/** A picture in the folder of its cannon. */
const part = (id: number, name: string, size: Size, trim: Trim = {}): RecoveredSpriteFrame =>
  picture({ set: 'cannon-body', name, url: `${GAME}/wp${id}/${name}.png`, size, origin, ...trim });

/** Shots that also are a part of their cannon: one picture under two paths. */
const shot = (id: number, frame: RecoveredSpriteFrame): RecoveredSpriteFrame => ({
  ...frame,
  url: `${GAME}/wp${id}/${frame.name}.png`,
  origin,
});

/**
 * This image lies outside the folders of the cannons, so its url has to come after the spread to
 * replace the one from part. The trim is an even border of one pixel: 1 + 150 + 1 = 152.
 */
const plain: RecoveredSpriteFrame = {
  ...part(1, '01putongpao01', [150, 180], { at: [1, 1], raw: [152, 182] }),
  url: 'fishing/cannon.png',
};

/** The flames around cannon 12. */
export const FLAMES: readonly RecoveredSpriteFrame[] = Array.from({ length: 12 }, (_, index) =>
  part(12, `12body_${String(index + 1).padStart(2, '0')}`, [210, 220], { at: [20, 15], raw: [250, 250] }),
);

/**
 * A key must equal the file name without its extension, since nodesFromStill derives the key from
 * the image path. The offset runs from the centre of the raw picture to that of the trimmed one,
 * with y upward. For 04jixiepao01 that is 3 + 155 / 2 - 160 / 2 = 0.5 across, and 23 + 218 / 2 -
 * 260 / 2 = 2 down, written as -2.
 */
export const CANNON_PARTS = {
  '01putongpao01': plain,
  '02emopao01': part(2, '02emopao01', [98, 206]),
  '02emopao02': part(2, '02emopao02', [116, 68]),
  '02emopao03': part(2, '02emopao03', [44, 66]),
  '02emopao04': part(2, '02emopao04', [74, 83]),
  '04jixiepao01': part(4, '04jixiepao01', [155, 218], { at: [3, 23], raw: [160, 260], offset: [0.5, -2] }),
  '04jixiepao02': part(4, '04jixiepao02', [120, 150]),
  '04jixiepao03': part(4, '04jixiepao03', [60, 90]),
  '04jixiepao04': part(4, '04jixiepao04', [60, 90]),
  '04jixiepao05': part(4, '04jixiepao05', [80, 60]),
  '04jixiepao06': part(4, '04jixiepao06', [60, 120]),
  '04jixiepao07': part(4, '04jixiepao07', [50, 60]),
  '04jixiepao08': part(4, '04jixiepao08', [40, 40]),
  '05hongpao01': part(5, '05hongpao01', [134, 228]),
  '05hongpao02': part(5, '05hongpao02', [70, 96]),
  '05hongpao03': part(5, '05hongpao03', [110, 70]),
  '05hongpao04': part(5, '05hongpao04', [52, 52]),
  jinchan: part(6, 'jinchan', [75, 150]),
  jinchan_qiantui: part(6, 'jinchan_qiantui', [60, 70]),
  jinchan_houtui: part(6, 'jinchan_houtui', [150, 70]),
  jinchan_zi: part(6, 'jinchan_zi', [50, 46]),
  jinchan_yanjing: part(6, 'jinchan_yanjing', [46, 46]),
  paozj: part(7, 'paozj', [198, 201]),
  guangxiao: part(7, 'guangxiao', [166, 99]),
  paopaotang01: part(8, 'paopaotang01', [96, 90]),
  paopaotang02: part(8, 'paopaotang02', [103, 112]),
  paopaotang03: part(8, 'paopaotang03', [56, 80]),
  zidanppt: shot(8, WEAPON_EFFECTS.zidanppt),
  jtl_01: part(9, 'jtl_01', [58, 96]),
  jtl_02: part(9, 'jtl_02', [42, 90]),
  jtl_03: part(9, 'jtl_03', [44, 80]),
  jtl_04: part(9, 'jtl_04', [15, 28]),
  jtl_05: part(9, 'jtl_05', [102, 113]),
  jtl_06: part(9, 'jtl_06', [58, 91]),
  jtl_07: part(9, 'jtl_07', [10, 127]),
  dwbody_01: part(11, 'dwbody_01', [210, 136]),
  '12body': part(12, '12body', [120, 190]),
  '12zidan': shot(12, WEAPON_EFFECTS['12zidan']),
  '13body': part(13, '13body', [110, 130]),
  '13body_01': part(13, '13body_01', [110, 130]),
  qian20: part(15, 'qian20', [150, 150]),
};
