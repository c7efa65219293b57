/*
 * Holds the picture records from which the special shots and fish marks are drawn. Each entry
 * joins an id, a file and the trimming that lets a node put the cut back into its untrimmed box.
 * Clips point to a picture by its uuid, while code picks it by its key in the table.
 */
import { cutOf, type Cut, type Untrimmed } from '../../build/sprites';
import type { RecoveredSpriteFrame } from '../../records/sprite';

/**
 * `cut` is left, top, width and height; `untrimmed` is the full width and height, then the offset
 * between the two centres, counted upwards in the second direction. For `jinchan_shetou_01` that
 * is 0 + 31 / 2 - 33 / 2 = -1 across and 51 / 2 - (3 + 48 / 2) = -1.5 upwards. A changed cut needs
 * a new offset, or the picture shifts. The name is also the file's name, so it can't be changed
 * alone.
 */
const effect = (name: string, uuid: string, folder: string, cut: Cut, untrimmed: Untrimmed): RecoveredSpriteFrame => ({
  uuid,
  name,
  url: `fishing/original-effects-v2/${folder}/${name}.png`,
  ...cutOf(cut, untrimmed),
  origin: 'exact-original-current-static-weapon-effects-v2',
});

const IMAGES = 'resources/game/images';

/** The pictures of the shots that look like no other cannon's. */
export const WEAPON_EFFECTS = {
  jinchan_shetou_03: effect(
    'jinchan_shetou_03',
    '25c4cf99-faed-493a-a5c2-f244f645b00f',
    `${IMAGES}/wp6`,
    [0, 0, 46, 25],
    [46, 25, 0, 0],
  ),
  jinchan_shetou_02: effect(
    'jinchan_shetou_02',
    '34dd1a27-2c68-4f8e-be7b-3b6d734f3aae',
    `${IMAGES}/wp6`,
    [0, 0, 21, 13],
    [21, 13, 0, 0],
  ),
  jinchan_shetou_01: effect(
    'jinchan_shetou_01',
    '8f00290d-7f07-41a4-9534-ebbc745604d7',
    `${IMAGES}/wp6`,
    [0, 3, 31, 48],
    [33, 51, -1, -1.5],
  ),
  zidanzj: effect('zidanzj', '95b36a69-da8a-4351-ac27-11b5a8ff29db', `${IMAGES}/wp7`, [0, 0, 57, 99], [57, 99, 0, 0]),
  zidanppt: effect(
    'zidanppt',
    '7de1b6df-a75c-4d31-accc-ee2a6980c5e7',
    `${IMAGES}/wp8`,
    [1, 0, 76, 90],
    [79, 93, -0.5, 1.5],
  ),
  jiatelinzidan: effect(
    'jiatelinzidan',
    '3498a70a-c701-4648-bda3-b8dc2e207b9d',
    `${IMAGES}/wp9`,
    [0, 0, 15, 107],
    [15, 107, 0, 0],
  ),
  dwzidan_01: effect(
    'dwzidan_01',
    'b75b6078-7011-40b5-8fe8-44e00e8ca4ad',
    `${IMAGES}/wp11`,
    [0, 0, 29, 30],
    [29, 30, 0, 0],
  ),
  '12zidan': effect(
    '12zidan',
    '4b52269c-49c0-45bc-9b3b-6436bc9a05e5',
    `${IMAGES}/wp12`,
    [1, 7, 99, 94],
    [105, 106, -2, -1],
  ),
  '13zidan': effect(
    '13zidan',
    'b1821909-fde9-4547-846c-4fd24d5aee8b',
    `${IMAGES}/wp13`,
    [0, 0, 62, 125],
    [62, 125, 0, 0],
  ),
  bingkuai: effect(
    'bingkuai',
    'b6248f5d-65d3-470d-82ae-cf7bdbee02d5',
    'resources/game/atlas',
    [1, 1, 201, 148],
    [202, 149, 0.5, -0.5],
  ),
  jineng_jiansu_02: effect(
    'jineng_jiansu_02',
    '5932a26d-0182-46af-8aa8-18839119d952',
    'res/images/game/nvshen',
    [8, 8, 125, 127],
    [140, 140, 0.5, -1.5],
  ),
  jiangjinicon_4: effect(
    'jiangjinicon_4',
    '627cf67b-f4bf-450b-9b33-479ac2c05a72',
    'res/images/game/ui',
    [4, 3, 26, 26],
    [34, 33, 0, 0.5],
  ),
};
