/*
 * Holds three tables that give each picture name of the hall, the weapon screen and the host
 * panels something simple to draw. Calls such as `badge(...)` or `chest(...)` run once, when the
 * module loads, and return the function that paints later. The keys are tied to the picture lists
 * by type, so adding a name to a list breaks compilation until it gets an entry here. `water`,
 * `goldStar` and `chest` serve several entries and must therefore work from the box alone, without
 * fixed sizes.
 */
import type { HALL } from '../../client/src/shared/hall/pictures';
import type { HOST } from '../../client/src/shared/panels/hostPictures';
import type { UI } from '../../client/src/shared/uiPictures';
import type { WEAPONS } from '../../client/src/shared/weapons/pictures';
import { ship, SHIPS } from '../creatures/treasures';
import { coin, diamond, signButton, star } from './icons';
import { animal, arrow, badge, bar, board, newsDot, padlock, pale, shine, words } from './painters';
import { sea } from './sea';
import type { Drawing } from './sprites';

/** Pictures of screens that nothing opens yet: plain, but one can tell them apart. */

const water: Drawing = (pen, box) => {
  // `sea` makes new dice from the seed on each call, so one use does not influence another. With
  // three stops, the ridges' haze at 0.6 takes the middle one, since 2 × 0.6 rounds to 1, and the
  // ground takes the last. Settings left out, such as ridges and growth, fall back to the defaults
  // in `sea`.
  sea(pen, box, { seed: 'small', water: ['#3fb0e6', '#1262a8', '#06305f'], light: '#c8f6ff', bubbles: 4 });
};

/**
 * `star` only lays down the path. Filling before stroking keeps the inner half of the outline
 * visible, and the outline takes whatever line width the pen has at that moment.
 */
const goldStar: Drawing = (pen, { w, h }) => {
  star(pen, w / 2, h * 0.54, Math.min(w, h) * 0.48);
  pen.fillStyle = '#ffc93c';
  pen.fill();
  pen.strokeStyle = '#8a4a00';
  pen.stroke();
};

/**
 * Takes the skin first and returns the drawing, so a table entry can name its colour while the box
 * arrives later.
 */
const chest =
  (skin: 'gold' | 'blue' | 'green' | 'purple' | 'red' | 'grey'): Drawing =>
  (pen, box) => {
    const lid = { x: box.w * 0.06, y: box.h * 0.1, w: box.w * 0.88, h: box.h * 0.42 };
    const body = { x: box.w * 0.06, y: box.h * 0.46, w: box.w * 0.88, h: box.h * 0.46 };
    // The body is painted before the lid because they overlap: the lid covers 10% to 52% of the
    // height, the body 46% to 92%. In the other order the body would cut into the lid's lower
    // edge.
    for (const part of [body, lid]) {
      pen.save();
      // `board` is handed a box at 0, 0, so the origin has to move to the part first; save and
      // restore keep the second move from adding to the first.
      pen.translate(part.x, part.y);
      board(skin, part === lid ? 30 : 8)(pen, { x: 0, y: 0, w: part.w, h: part.h });
      pen.restore();
    }
    // The clasp comes last and straddles the lid's lower edge. In a box of 100 by 100 it runs from
    // 42 to 60 down, with the edge at 52.
    pen.fillStyle = '#ffe08a';
    pen.fillRect(box.w * 0.44, box.h * 0.42, box.w * 0.12, box.h * 0.18);
  };

export const HALL_PAINTERS: Readonly<Record<keyof typeof HALL, Drawing>> = {
  tishi: newsDot,
  layer0: water,
  kuaisukaishi: badge('快速开始', 'gold'),
  youjian: badge('邮件'),
  fankui: badge('反馈'),
  jiangli: badge('奖励', 'gold'),
  wuqi: badge('武器', 'red'),
  beibao: badge('背包', 'green'),
  paihang: badge('排行', 'purple'),
  vip: badge('VIP', 'gold'),
  shangcheng: badge('商城', 'red'),
  xianshi: badge('限时', 'red'),
  duorenka: board('blue', 22),
  drmsgrounding_1: animal('大白鲨'),
  drmsgrounding_2: animal('黄金鲨'),
  drmsgrounding_3: animal('锦鲤'),
  demsfront: words('多人捕鱼'),
  nvshenka: board('purple', 16),
  bwnsgrounding_1: shine('#d9b8ff'),
  bwnsgrounding_3: animal('神仙鱼'),
  mingyunnvshen: words('命运女神'),
  jsqp: words('武器解锁'),
  grxxsuo: padlock,
  byqfront: badge('水族馆', 'green'),
  szggrounding_1: animal('小丑鱼'),
  szggrounding_2: animal('蝴蝶鱼'),
  bisaika: board('red', 20),
  fish1: animal('剑鱼'),
  ka1jiangbei: goldStar,
  bsmsfront: words('比赛模式'),
  hbgrounding: board('red'),
  huobaofront: words('火爆'),
  xinshou: badge('新手', 'green'),
  guangxiao: shine(),
  shouchong: badge('首充', 'red'),
  yueka: badge('月卡', 'purple'),
  huodong: badge('活动', 'gold'),
  haoyou: board('blue'),
  suo: padlock,
  jrtjgrounding: board('deep'),
  qiehuandi: board('deep', 30),
  duoren: words('多人'),
  danren: words('单人'),
  huakuai: board('gold', 30),
};

/**
 * Entries may be plain drawings or the results of calls, as long as they accept a pen and a box.
 */
export const WEAPON_PAINTERS: Readonly<Record<keyof typeof WEAPONS, Drawing>> = {
  guangxiao: shine(),
  shengjiicon: board('green', 24),
  beilvfront: words('炮台倍率'),
  jiantou: arrow,
  mlzfront: words('魅力值'),
  wuqi_0: words('武器'),
  wuqi_1: words('武器'),
  pifu_0: words('皮肤'),
  pifu_1: words('皮肤'),
  tishi: newsDot,
  tydk5: bar('#e9ad3c'),
  tydk6: bar('#ffd76a'),
  tydk7: board('blue'),
  bggrounding: pale,
  jiazai: goldStar,
  layer1: water,
  paotai: board('grey', 30),
  jiguangtiao: bar('#4fe0ff'),
  // Wrapped because `signButton` also needs the sign and a pair of colours, which a table entry is
  // not given when it is called.
  jian: (pen, box) => signButton(pen, box, 'minus', ['#ff9a6c', '#c2301f']),
  jia: (pen, box) => signButton(pen, box, 'plus', ['#8bf06a', '#1d8a2f']),
  wqpfgrounding: board('deep', 18),
  cqljicon: badge('抽奖', 'gold'),
  tpcion: badge('投票', 'purple'),
  tubiaodi: board('deep', 14),
  tubiao: badge('炮', 'gold'),
  xuanzhong: shine(),
  yiyongyou: words('拥有'),
  shetou: bar('#ff6f8f'),
  shetoujian: bar('#ff4f74'),
  biaotidi: board('blue'),
  zidan: bar('#ffd23c'),
  mingzidi: board('deep'),
  yu: animal('小黄鱼'),
  yeqian_0: board('grey'),
  yeqian_1: board('blue'),
  shuxing_0: words('属性'),
  shuxing_1: words('属性'),
  shengxing_0: words('升星'),
  shengxing_1: words('升星'),
  jinbi: coin,
  xingxing: goldStar,
  jszjmlz: words('解锁增加魅力'),
  wuqilj_13: badge('零件', 'grey'),
  jindudi: board('deep'),
  jindu: bar('#43c95a'),
  // The wrapper passes on just pen and box. `drawSprites` hands its painters a frame as third
  // argument, and this keeps it away from `diamond`.
  zuanshi: (pen, box) => diamond(pen, box),
};

/**
 * Names that `UI` also has are excluded, so listing one here is a compile error. The eight chests
 * share six skins: 3 and 7 are both gold, 5 and 8 both purple. The ship is looked up and built
 * while the module loads, so its name must exist in `SHIPS`.
 */
export const HOST_PAINTERS: Readonly<Record<Exclude<keyof typeof HOST, keyof typeof UI>, Drawing>> = {
  baoxiangbeijing: water,
  kapian: board('purple', 16),
  tishi: newsDot,
  baoxiang1: chest('grey'),
  baoxiang2: chest('green'),
  baoxiang3: chest('gold'),
  baoxiang4: chest('blue'),
  baoxiang5: chest('purple'),
  baoxiang6: chest('red'),
  baoxiang7: chest('gold'),
  baoxiang8: chest('purple'),
  haidaobeijing: water,
  detail_bg3: board('deep'),
  detail_bg: pale,
  detail_bg1: board('blue'),
  haidao: animal(ship(SHIPS['幽灵宝船']!, 150)),
  qipao: pale,
  duanzaoka: board('purple'),
  duanzaokuang: board('deep'),
  yunshiicon: badge('陨石', 'grey'),
  dizuo: board('grey', 26),
  wuqisj2: goldStar,
  up: shine('#8fd8ff'),
  wpBullet: bar('#ffd23c'),
  jrtjgrounding1: board('deep'),
  duanzaoxinxi: pale,
  wuqipifu1: board('blue'),
  shengjiicon: board('green', 18),
  wqdzdzfront: words('锻造'),
  wuqipifu3: pale,
  zuanshi: (pen, box) => diamond(pen, box),
  xuanzedi: board('deep'),
  xuanze: badge('√', 'green'),
  meilizhi: words('魅力值'),
  mlzjt: arrow,
  xiaymeilizhi: words('下一级'),
};
