/*
 * Lists the pictures for muzzle fire, bursts, nets, the scratch and a few bodies. All are made by
 * one helper that derives the file's path from the cannon's number and the picture's name. Series
 * keep their pictures in playing order, since clips step through them by position.
 */
import { picture, type Trim } from '../../build/sprites';
import { GAME } from '../../cannons/folders';
import type { RecoveredSpriteFrame } from '../../records/sprite';

type Size = readonly [width: number, height: number];

/**
 * `trim` is spread last and is needed only where the picture was cut from a larger box.
 */
const one = (id: number, name: string, size: Size, trim: Trim = {}): RecoveredSpriteFrame =>
  picture({
    set: 'weapon',
    name,
    url: `${GAME}/wp${id}/${name}.png`,
    size,
    origin: 'original-current-weapon',
    ...trim,
  });

/**
 * Numbers are padded to two digits, so 1 of `emokaipao` becomes `emokaipao_01`. The size holds for
 * the whole series.
 */
const series = (id: number, stem: string, numbers: readonly number[], size: Size): RecoveredSpriteFrame[] =>
  numbers.map((number) => one(id, `${stem}_${String(number).padStart(2, '0')}`, size));

/**
 * The gaps don't slow the fire down: its timing follows the place in the list, not the number in
 * the name.
 */
const EVERY_OTHER = [1, 3, 5, 7, 9];
const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);

/** The fire at the muzzle, by cannon. */
export const MUZZLES = {
  1: [10014, 10020, 10026, 10032, 10038].map((number) => one(1, String(number), [128, 128])),
  2: series(2, 'emokaipao', EVERY_OTHER, [128, 128]),
  4: series(4, 'tianshikaihuo', EVERY_OTHER, [128, 128]),
  5: series(5, 'hongpaokaipao', EVERY_OTHER, [128, 128]),
  6: series(6, 'jinchankaipao', upTo(5), [140, 140]),
  7: series(7, 'zhanjiankaipao', upTo(6), [140, 140]),
  8: series(8, 'paopaotangkaipao', upTo(7), [180, 120]),
  11: series(11, '11dwkaipao', upTo(8), [80, 80]),
};

/** What bursts where a shot hits. */
export const BURSTS = {
  1: series(1, 'yuwangbaozha', upTo(6), [128, 128]),
  6: series(6, 'jinshanmingzhong', upTo(6), [308, 308]),
  8: series(8, 'paopaotangmingzhong', upTo(6), [190, 190]),
};

/**
 * Net 1 needs no offset because its cut is centred: 10 + 160 / 2 = 90 and 12 + 156 / 2 = 90, half
 * of 180. Net 4 lost one row at the foot, hence 0.5 upwards.
 */
export const NETS = {
  1: one(1, 'putongyuwangyuwang', [160, 156], { at: [10, 12], raw: [180, 180] }),
  2: one(2, 'emowang', [134, 134]),
  4: one(4, 'wangjixie', [119, 115], { at: [0, 0], raw: [119, 116], offset: [0, 0.5] }),
  5: one(5, 'wangshui', [137, 125]),
  7: one(7, 'zhanjianwang', [120, 120]),
};

/** Cannon 10 doesn't shoot: a beam sweeps over the field and leaves a cut. */
export const SCRATCH = {
  beam: one(10, '10guangshu', [64, 600]),
  cut: one(10, '10huahen', [120, 400]),
};

/** Bodies of the cannons that the body library lacks. */
export const BODY_PARTS = {
  '03tianshi01': one(3, '03tianshi01', [85, 166]),
  '03tianshi02': one(3, '03tianshi02', [131, 104]),
  '03tianshi03': one(3, '03tianshi03', [74, 84]),
  xjbody: one(10, 'xjbody', [135, 117]),
  xjbody2: one(10, 'xjbody2', [160, 156]),
  '14xuanbing': one(14, '14xuanbing', [120, 140]),
};
