/*
 * Ties the keys of fish to functions that draw them at one moment of their swimming stroke. Most
 * entries wrap a creature builder or an animal from the folk modules, so that all share one
 * signature of pen, width, height and share. The share is a fraction of the stroke, and pictures
 * without movement simply ignore it. Wrappers such as the golden one take a finished frame
 * function and change the pen before calling it.
 */
import { BIG_FISH } from '../../creatures/fish/big-fish';
import type { Creature } from '../../creatures/creature';
import { fish } from '../../creatures/fish/fish';
import type { FishLook } from '../../creatures/fish/fish-look';
import { manta } from '../../creatures/fish/manta';
import { REEF_FISH } from '../../creatures/fish/reef-fish';
import { SMALL_FISH } from '../../creatures/fish/small-fish';
import { turtle, TURTLES } from '../../creatures/animals/turtle';
import type { Pen } from '../../kit';
import { drawCreature } from '../creature';
import { board, shine } from '../painters';
import { chest, mermaid, shield } from './scene-folk';
import { bomb, drawFolk, jellyfish, octopus, seahorse, type Folk } from './sea-folk';

/** Draws a fish into w x h at a part of its swimming stroke. */
export type FishFrame = (pen: Pen, w: number, h: number, share: number) => void;

/**
 * A name found in more than one list takes its look from the last, so big fish win over reef fish
 * and those over small ones.
 */
const LOOKS: Readonly<Record<string, FishLook>> = { ...SMALL_FISH, ...REEF_FISH, ...BIG_FISH };

/** A creature's picture must hold its fins and its tail's swing, so it takes a little less than the box. */
const swimming =
  (make: (length: number) => Creature, room = 0.9): FishFrame =>
  (pen, w, h, share) =>
    drawCreature(pen, make(Math.min(w, h * 2) * room), { x: w / 2, y: h / 2, share });

/**
 * Without a room, `undefined` is passed on and the default of 0.9 applies. A box of 200 x 80 then
 * gives a length of min(200, 160) * 0.9 = 144. The look is found only when the fish is drawn, so a
 * wrong name does not show while the table is built.
 */
const kind = (name: string, room?: number) => swimming((length) => fish(LOOKS[name]!, length), room);

const folk =
  (animal: Folk): FishFrame =>
  (pen, w, h, share) =>
    drawFolk(pen, animal, w, h, share);

/** Several small fish on one plate. */
const group =
  (name: string, places: readonly (readonly [x: number, y: number])[]): FishFrame =>
  (pen, w, h) => {
    // The plate has to come first, as it fills the whole box. Each fish is 0.44 of the width long,
    // and no share is passed on, so the group keeps still.
    board('blue', 40)(pen, { x: 0, y: 0, w, h });
    for (const [x, y] of places) drawCreature(pen, fish(LOOKS[name]!, w * 0.44), { x: w * x, y: h * y });
  };

/** The same fish of gold. */
const golden =
  (frame: FishFrame): FishFrame =>
  (pen, w, h, share) => {
    // Going grey first removes the fish's own hues, so the sepia that follows tints all of it
    // alike. The filter stays on the pen afterwards; whoever calls must reset it before drawing
    // something else.
    pen.filter = 'grayscale(1) sepia(1) saturate(3.4) brightness(1.05)';
    frame(pen, w, h, share);
  };

/** They swim in bubbles: the catalogue has only those. */
const BUBBLE_FISH = [
  'feicuiyu_shandian_yc',
  'hetun_shandian1_yc',
  'hetun_shandian_yc',
  'jinqiangyu_shandian_yc',
  'shandian_100',
  'yuanpansd_yc',
  'yuanpanyu_yc',
];

/**
 * The shape comes from the spread look and `colours` is replaced as a whole, so every colour has
 * to be given here.
 */
const dolphin: FishLook = {
  ...LOOKS['黄金鲸']!,
  colours: { back: '#1f5f96', flank: '#5fb4e0', belly: '#f0fbff', fin: '#3d8fc4', line: '#0a2c4c' },
};

/** What the fish of the catalogues look like. */
export const FISH_FRAMES: Readonly<Record<string, FishFrame>> = {
  denglongyu_boss: kind('灯笼鱼', 0.8),
  haima_boss: folk(seahorse('#f0a92c')),
  zhangyu_boss: folk(octopus('#b5409c')),
  longgui_boss: swimming((length) => turtle(TURTLES['宝石神龟']!, length), 0.74),
  sanshengyu_jj: group('小丑鱼', [
    [0.5, 0.25],
    [0.3, 0.65],
    [0.7, 0.65],
  ]),
  shuangshengyu_jj: group('小丑鱼', [
    [0.5, 0.32],
    [0.5, 0.68],
  ]),
  suolianyu_jj: group('蝴蝶鱼', [
    [0.27, 0.5],
    [0.73, 0.5],
  ]),
  dapanyu_jj: group('小河豚', [
    [0.5, 0.2],
    [0.28, 0.5],
    [0.72, 0.5],
    [0.5, 0.8],
  ]),
  shuimu_jj: folk(jellyfish('#ffc23c')),
  shuimu: folk(jellyfish('#5fb8ff')),
  haitun: swimming((length) => fish(dolphin, length), 0.76),
  haitun_jj: kind('黄金鲸'),
  baofangfu_lan: kind('刺豚', 0.7),
  haigui: swimming((length) => turtle(TURTLES['海龟']!, length), 0.8),
  haigui_jj: swimming((length) => turtle(TURTLES['黄金龟']!, length), 0.8),
  jianyu: kind('剑鱼'),
  jiaodie_huang: kind('蝴蝶鱼', 0.8),
  baoshiyu_lan: kind('蓝倒吊'),
  duanhuibiyu_huang: kind('小黄鱼'),
  xiaochouyu_huang: kind('小丑鱼'),
  jinqiangyu: kind('银鳕鱼'),
  dinianyu_zi: kind('粉雀鲷'),
  diaoyu: kind('红鲷鱼'),
  hetun_huang: kind('小河豚', 0.8),
  caomeiyu: kind('金鱼'),
  pipashuyu: swimming(manta, 0.75),
  cheqiyu: kind('神仙鱼', 0.55),
  shuijingyu: kind('冰灯鱼'),
  dabaisha: kind('大白鲨', 0.78),
  hujing: kind('虎鲸', 0.62),
  hetun_hong_yc: kind('小河豚', 0.8),
  hetun_huang_yc: kind('小河豚', 0.8),
  hujing_jj: kind('黄金鲸'),
  jiaodie_huang_yc: kind('蝴蝶鱼', 0.8),
  moguiyu_lan: swimming(manta, 0.75),
  chuitousha: kind('锤头鲨', 0.64),
  caomeiyu_yc: kind('金鱼'),
  baoshiyu_lan_yc: kind('蓝倒吊'),
  jinqiangyu_yc: kind('银鳕鱼'),
  haitun_jj_yc: swimming((length) => fish(dolphin, length), 0.76),
  dinianyu_lan: kind('霓虹鱼'),
  cheqiyu_jj: golden(kind('神仙鱼', 0.55)),
  moguiyu_jj: golden(swimming(manta, 0.75)),
  dabaisha_jj: kind('黄金鲨', 0.78),
  meirenyu_boss: mermaid,
  baoxiangyu: chest,
  ...Object.fromEntries(BUBBLE_FISH.map((key) => [key, shield])),
  // The share is left out, so all frames of this key look the same.
  bossfx_100: (pen, w, h) => shine('#7fe0ff')(pen, { x: 0, y: 0, w, h }),
  dianman: kind('电鳗'),
  baozhay: folk(bomb),
};
