/*
 * Joins the pictures, body and firing interval of each cannon into one catalogue record. The
 * pictures stand in a table whose order gives the ids; each id then selects a body from the merged
 * body records and an interval from the combat catalogue. This happens once at load, so the table,
 * the bodies and the combat catalogue have to agree on the ids by then.
 */
import { WEAPON_COMBAT_CATALOG } from '../../../../v2/src/numeric/weapon-catalog';
import type { CatalogWeapon } from '../records/catalogue';
import { EARLY_BODIES } from './early';
import { GAME, numbered, RECOVERED, RECOVERED_BODIES } from './folders';
import { LATE_BODIES } from './late';

/**
 * Cannon 1's net, which is also the default. Cannons 6, 8, 9, 11 and 12 to 15 name no net and so
 * get this one; 6 and 8 still bring net frames of their own.
 */
const NET = `${GAME}/wp1/putongyuwangyuwang.png`;
/**
 * Cannons 5 and 6 fire the same picture, although it lies in the folder of 5.
 */
const BULLET_OF_5 = `${GAME}/wp5/zidanshuipao.png`;
/**
 * Serves cannon 3 both as its net and as the single frame of its net animation.
 */
const ANGEL_NET = `${RECOVERED}/bulletnet/tianshipaozidan_03.png`;

/**
 * The three fields left out are filled in when `CANNONS` is built, so a row can't set an id that
 * disagrees with its place.
 */
type Row = Omit<CatalogWeapon, 'id' | 'tree' | 'originalInterval'>;

interface Shot {
  base: string;
  bullet: string;
  net?: string;
  netFrames?: string[];
  muzzle?: string[];
}

/**
 * The defaults have to stand before `...shot`, so that whatever a shot names replaces them. Leave
 * a key out to get its default: a key set to undefined would be copied over it.
 */
const row = (name: string, originalScale: number, shot: Shot): Row => ({
  name,
  net: NET,
  netFrames: [],
  muzzle: [],
  ...shot,
  originalScale,
});

/** Of the cannon's own folder. */
const own = (id: number, picture: string) => `${GAME}/wp${id}/${picture}`;

/**
 * Order matters: the first row is cannon 1 and the row at index 8 is cannon 9. A row put in the
 * middle would shift the id of each one after it, and with it the body and interval, while the
 * numbers given to `own` would stay as they are. Add new cannons at the end.
 */
const ROWS: readonly Row[] = [
  row('普通炮', 0.6, {
    base: own(1, 'pao1jizuo.png'),
    bullet: own(1, 'zidanyellow.png'),
    netFrames: numbered(own(1, 'yuwangbaozha'), 1, 2, 3, 4, 5, 6),
  }),
  row('恶魔炮', 0.6, {
    base: own(2, 'jizuoemo.png'),
    bullet: own(2, 'zidanemo.png'),
    net: own(2, 'emowang.png'),
    muzzle: numbered(own(2, 'emokaipao'), 1, 3, 5, 7, 9),
  }),
  row('天使之眼', 0.6, {
    base: `${RECOVERED}/weapon/tianshidizuo.png`,
    bullet: `${RECOVERED}/bulletnet/tianshizidan.png`,
    net: ANGEL_NET,
    netFrames: [ANGEL_NET],
    muzzle: numbered(`${RECOVERED_BODIES}/bullet3/jixeipaokaihuo`, 1, 3, 5, 7, 9),
  }),
  row('机械炮', 0.6, {
    base: own(4, 'jizuojixie.png'),
    bullet: own(4, 'zidanjixie.png'),
    net: own(4, 'wangjixie.png'),
    muzzle: numbered(own(4, 'tianshikaihuo'), 1, 3, 5, 7, 9),
  }),
  row('红水炮', 0.55, {
    base: own(5, 'jizuoshuiqiang.png'),
    bullet: BULLET_OF_5,
    net: own(5, 'wangshui.png'),
    muzzle: numbered(own(5, 'hongpaokaipao'), 1, 3, 5, 7, 9),
  }),
  row('金蟾炮', 0.6, {
    base: own(6, 'jizuojinchan.png'),
    bullet: BULLET_OF_5,
    netFrames: numbered(own(6, 'jinshanmingzhong'), 1, 2, 3, 4, 5, 6),
    muzzle: numbered(own(6, 'jinchankaipao'), 1, 2, 3, 4, 5),
  }),
  row('战舰炮', 0.6, {
    base: own(7, 'jizuozj.png'),
    bullet: own(7, 'zidanzj.png'),
    net: own(7, 'zhanjianwang.png'),
    muzzle: numbered(own(7, 'zhanjiankaipao'), 1, 2, 3, 4, 5, 6),
  }),
  row('泡泡糖炮', 0.6, {
    base: own(8, 'jizuoppt.png'),
    bullet: own(8, 'zidanppt.png'),
    netFrames: numbered(own(8, 'paopaotangmingzhong'), 1, 2, 3, 4, 5, 6),
    muzzle: numbered(own(8, 'paopaotangkaipao'), 1, 2, 3, 4, 5, 6, 7),
  }),
  row('加特林', 0.6, {
    base: own(9, 'jiatelin.png'),
    bullet: own(9, 'jiatelinzidan.png'),
    muzzle: [own(9, 'jiatelinkaihuo.png')],
  }),
  row('星舰·孤狼', 0.7, {
    base: `${RECOVERED}/weapon/xjdizuo.png`,
    bullet: `${RECOVERED}/bulletnet/10zidan_08.png`,
    net: `${RECOVERED}/bulletnet/10wang_01.png`,
    netFrames: numbered(`${RECOVERED}/bulletnet/10wang`, 1, 2, 3, 7, 8, 9, 10, 11, 12),
    muzzle: numbered(`${RECOVERED_BODIES}/bullet10/10kaipao`, 1, 2, 3, 4, 5, 6, 7, 8, 9),
  }),
  row('帝王炮', 0.65, {
    base: own(11, 'dwdizuo.png'),
    bullet: own(11, 'dwzidan_01.png'),
    muzzle: numbered(own(11, '11dwkaipao'), 1, 2, 3, 4, 5, 6, 7, 8),
  }),
  row('忍之焰', 0.6, { base: own(12, 'renzhiyandizuo.png'), bullet: own(12, 'renzhiyanzidan.png') }),
  row('雷霆炮', 1, { base: own(13, 'leitingdizuo.png'), bullet: own(13, 'leitingzidan.png') }),
  row('玄冰炮', 0.9, { base: own(14, 'xuanbingdizuo.png'), bullet: own(14, 'xuanbingzidan.png') }),
  row('隐翼', 0.8, { base: own(15, 'yinyidizuo.png'), bullet: own(15, 'yinyizidan.png') }),
];

/**
 * On a shared key the later record would win, but the keys 1 to 5 and 6 to 15 don't meet.
 */
const BODIES = { ...EARLY_BODIES, ...LATE_BODIES };

/** The cannons 1 to 15. */
export const CANNONS: readonly CatalogWeapon[] = ROWS.map(({ originalScale, ...art }, index) => {
  const id = index + 1;
  // The `!` just quiets the type checker. If the combat catalogue has no entry for the id, taking
  // `interval` from undefined throws while the module loads.
  const { interval } = WEAPON_COMBAT_CATALOG.get(id)!;
  // A new row needs a body under the same number too; without one `tree` is undefined and nothing
  // throws here.
  return { id, ...art, tree: BODIES[id]!, originalInterval: interval, originalScale };
});
