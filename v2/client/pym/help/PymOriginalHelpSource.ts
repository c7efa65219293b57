/*
 * Keeps the texts, pictures and places of three games' help pages and hands out one finished
 * record per game. pymOriginalHelpSource() finds the game's factory, which passes the content to
 * helpSource(). The result is frozen all the way down and kept in `made`, so later calls for that
 * game share a record that nobody can alter.
 */
import { fail } from '../../../src/primitives';
import { byGame } from '../../../src/pym/by-game';
import { helpSource, type HelpContent } from './help-content';
import type { PymHelpSource } from './help-record';
import type { FeaturePlace } from './help-skins';

/** The picture at the left, the text beside it. */
const WEAPON: FeaturePlace = { picture: [70, 160], text: [270, 110, 360, 290] };
const ANIMAL: FeaturePlace = { picture: [60, 160], text: [330, 92, 300, 320] };
/** A wide picture above its text. */
const WIDE: FeaturePlace = { picture: [120, 100], text: [70, 310, 550, 100], align: 'center' };

/**
 * The price sentence is added straight after this text. It has no line break at its end, so the
 * price follows on the same line, unlike in 7003, whose cannon texts end in one.
 */
const ICE_CANNON = '打中而没有捕获的鱼会被冻住约1秒，方便连续命中。\n炮弹会穿过最小的鱼。';
const GREAT_ICE_CANNON = '打中的鱼会被冻住更久，约2秒，专门对付大鱼。\n炮弹会穿过所有小鱼。';
/**
 * Has no full stop, since 7003 ends the sentence there and 7004 goes on with another clause.
 */
const GUESTS = '每个节日都有自己的来客，会提前到海里做客。\n捕获来客可得50倍到300倍奖金';

/**
 * Image numbers become keys of the game's image table, so they must be unique within it, but their
 * order is free. The features follow the two cannons as listed, which makes the first of them the
 * third page.
 */
const HELP_7001: HelpContent<7001> = {
  cannons: {
    12: { title: '冰霜炮', text: ICE_CANNON, image: [610, 'Battle_Help_GameFeature7_01_png'] },
    13: { title: '超级冰霜炮', text: GREAT_ICE_CANNON, image: [611, 'Battle_Help_GameFeature7_02_png'] },
  },
  features: [
    {
      title: '免费炮弹',
      text: '捕获火炮蟹可赢得免费火箭炮；再捕获升级炮蟹，火箭炮会升级。\n免费炮弹不扣金币，没有打中鱼的会退回弹匣。',
      image: [601, 'Battle_Help_GameFeature1_01_7001_png'],
      place: WEAPON,
    },
    {
      title: '免费钻头',
      text: '捕获钻头蟹可赢得钻头。\n钻头会一路穿过鱼群，碰到的每条鱼都有机会被捕获，直到次数用完。',
      image: [612, 'Battle_Help_GameFeature1_02_7001_png'],
      place: { ...WEAPON, align: 'left', stroke: 1 },
    },
    {
      title: '招财首领',
      text: '捕获龙珠蚌、幽灵宝船或深渊巨兽后，奖金会一轮一轮往上加；轮数越多，最后的倍率越高。',
      image: [609, 'Battle_Help_GameFeature4_01_png'],
      place: { picture: [70, 150], text: [280, 90, 350, 300] },
    },
    {
      title: '幸运转盘（一）',
      text: '捕获幸运转盘后进入转盘游戏：指针停在哪一格，就赢得那一格的倍率。',
      image: [606, 'Battle_Help_GameFeature3_01_png'],
      place: ANIMAL,
    },
    {
      title: '幸运转盘（二）',
      text: '停在升级格时，转盘上所有的倍率都会提高，并且可以再转一次。',
      image: [607, 'Battle_Help_GameFeature3_02_png'],
      place: { picture: [220, 100], text: [70, 310, 550, 100], align: 'center' },
    },
    {
      title: '幸运转盘（三）',
      text: '最多连续升级三次，最后停下的倍率就是这次的奖金倍率。',
      image: [608, 'Battle_Help_GameFeature3_03_png'],
      place: WIDE,
    },
  ],
};

/**
 * The order in which the cannons stand here has no effect, as their pages follow pymPaidTypes().
 * With three of them ahead, the first feature is page 4 and gets title number 704 and text number
 * 754.
 */
const HELP_7003: HelpContent<7003> = {
  cannons: {
    13: {
      title: '烟花炮',
      text: '炮弹命中后绽开成烟花，每发打一条鱼。\n',
      image: [601, 'Battle_Help_GameFeature1_png'],
    },
    11: { title: '白虎炮', text: '白虎扑向目标，专门对付大鱼。\n', image: [602, 'Battle_Help_GameFeature2_png'] },
    12: { title: '青龙炮', text: '青龙腾空而过，威力最强。\n', image: [603, 'Battle_Help_GameFeature3_png'] },
  },
  features: [
    {
      title: '聚宝盆',
      text: '捕获聚宝盆后开始摇奖，盆中滚出的宝物越多，奖金越高。',
      image: [604, 'Battle_Help_GameFeature4_png'],
      place: ANIMAL,
    },
    {
      title: '幸运轮盘',
      text: '捕获幸运轮盘后选择一格，轮盘停下时揭晓奖金。',
      image: [605, 'Battle_Help_GameFeature5_png'],
      place: ANIMAL,
    },
    {
      title: '免费炮弹',
      text: '捕获火炮蟹赢得免费火箭炮，捕获钻头蟹赢得钻头。\n用火箭炮再捕获火炮蟹，炮弹会再补20发。',
      image: [606, 'Battle_Help_GameFeature6_png'],
      place: ANIMAL,
    },
    {
      title: '连锁鱼',
      text: '捕获鞭炮鱼、闪电鱼或泡泡鱼时，附近的鱼会一起被捕获，合成一份奖金。',
      image: [607, 'Battle_Help_GameFeature7_png'],
      place: ANIMAL,
    },
    {
      title: '聚宝连连',
      text: '每发打中鱼的付费炮弹都会往罐里存一点金币。\n罐子发光时按一下就能领取；离桌时也会自动结算。',
      image: [608, 'Battle_Help_GameFeature8_png'],
      place: ANIMAL,
    },
    { title: '节日来客', text: `${GUESTS}。`, image: [609, 'Battle_Help_GameFeature9_png'], place: ANIMAL },
  ],
};

/**
 * Two cannons and five features make seven pages, with title numbers 701 to 707 and text numbers
 * 751 to 757.
 */
const HELP_7004: HelpContent<7004> = {
  cannons: {
    11: { title: '冰霜炮', text: ICE_CANNON, image: [601, 'Battle_Help_GameFeature1_png'] },
    12: { title: '超级冰霜炮', text: GREAT_ICE_CANNON, image: [602, 'Battle_Help_GameFeature2_png'] },
  },
  features: [
    {
      title: '五大龙神',
      text: '龙神会横越整个海面，倍率最高可达800倍。',
      image: [603, 'Battle_Help_GameFeature3_png'],
      place: WIDE,
    },
    {
      title: '宝石神龟',
      text: '捕获神龟后，逐个敲开石头，取出龙珠。\n集齐两颗龙珠的龙会送出奖金；倍数珠会让奖金成倍增加。',
      image: [604, 'Battle_Help_GameFeature4_png'],
      place: ANIMAL,
    },
    {
      title: '灯笼水母',
      text: '捕获水母后，奖金会分到几个灯笼泡里，最后合在一起。',
      image: [605, 'Battle_Help_GameFeature5_png'],
      place: ANIMAL,
    },
    {
      title: '免费炮弹',
      text: '捕获火炮蟹或连珠炮蟹可赢得免费炮弹。\n用免费炮再捕获同一种蟹，炮弹会继续增加。',
      image: [606, 'Battle_Help_GameFeature6_png'],
      place: ANIMAL,
    },
    {
      title: '节日来客',
      text: `${GUESTS}，还可能再加倍。`,
      image: [607, 'Battle_Help_GameFeature7_png'],
      place: ANIMAL,
    },
  ],
};

/**
 * Holds functions, so a record is built when it is asked for and not when the module loads.
 */
const PYM_ORIGINAL_HELP_SOURCE = byGame<() => PymHelpSource>({
  7001: () => helpSource(7001, HELP_7001),
  7003: () => helpSource(7003, HELP_7003),
  7004: () => helpSource(7004, HELP_7004),
});

const made = new Map<number, PymHelpSource>();

/** A game's record, made when its help is first asked for and never changed. */
export function pymOriginalHelpSource(pack: number): PymHelpSource {
  const make = PYM_ORIGINAL_HELP_SOURCE.get(pack) ?? fail('PYM_HELP_SOURCE_UNAVAILABLE');
  // If building throws, nothing has been stored and the next call tries again.
  const source = made.get(pack) ?? freeze(make());
  made.set(pack, source);
  return source;
}

function freeze<Value>(value: Value): Value {
  // Parts are frozen before the whole. The value must hold no null, whose type is 'object' too,
  // and no cycle, which would recurse without end. Games share the interface rows, and freezing
  // those again changes nothing.
  if (typeof value === 'object') for (const part of Object.values(value as object)) freeze(part);
  return Object.freeze(value);
}
