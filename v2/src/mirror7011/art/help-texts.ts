import { MIRROR7011_HELP_TABS, MIRROR7011_HELP_TITLE } from './help-book';

/** A bonus game or special fish: its name and what it does. Pages follow each other in this order. */
const FEATURES: readonly (readonly [title: string, text: string])[] = [
  ['深渊之主 Ombrel', '每隔一段时间，深渊之主会巡游海面。\\n击中它可能赢得最高的派彩。'],
  ['发 / 财 聚宝盆', '付费炮弹打中鱼时，会为发盆或财盆积累彩金。\\n盆满后点击即可领取，两盆同时满时任选一种。'],
  ['红包抽奖', '翻开五个红包中的一个，立即获得其中的彩金。'],
  ['黄金红包', '连续翻开三个黄金红包，彩金全部累加。'],
  ['幸运转盘', '点击转盘，指针停下的倍数乘以当前炮倍即为彩金。'],
  ['黄金转盘', '黄金转盘连转两次，两次彩金累加。'],
  ['JACKPOT 彩池', 'MINI、MAJOR、GRAND 三级彩池随全场开炮累积，\\n可能在聚宝盆的红包或转盘最后一次中开出。'],
  ['刮刮乐珍珠贝', '捕获珍珠贝获得一张刮刮卡，\\n刮开涂层或直接点击按钮查看中奖格。'],
  ['爆竹桶', '捕获爆竹桶后它会连跳三次，每次落地喷出金币。\\n暴击时多跳一次，最后由福袋加倍。'],
  ['雷神锤蟹', '捕获锤蟹召来雷神锤，逐一敲击鱼群。\\n暴击时敲击十次，最后由福袋加倍。'],
  ['黄金宝螺', '倍数可观的珍宝，\\n捕获后可开启黄金红包或黄金转盘。'],
  ['机关炮补给', '捕获弹药箱获得免费机关炮子弹，\\n按获得时的炮倍结算，打完自动恢复普通炮。'],
  ['范围炮', '机关炮弹匣中可能带有一发范围炮，\\n命中时对圆圈内的小鱼同时生效。'],
  ['虎炮', '六倍炮费，锁定后必中目标，\\n可攻击飞翼鱼以上的鱼种。'],
  ['龙炮', '二十倍炮费，锁定后必中目标，\\n可攻击深渊电鳗以上的鱼种。'],
];

/** A control and what it does, by the id of its name; its text has the next one. */
const CONTROLS: Readonly<Record<number, readonly [name: string, text: string]>> = {
  811: ['＋ / －', '调整炮倍，每发子弹消耗相应金币。'],
  813: ['锁定', '点选一条鱼后持续向它开炮，它离开后接着打同类的鱼。'],
  815: ['自动', '选择鱼种和子弹数量后自动开炮。'],
  817: ['声音', '打开或关闭音乐与音效。'],
  819: ['特效', '打开或关闭装饰特效。'],
  821: ['图鉴', '查看鱼种倍率与玩法。'],
  823: ['返回大厅', '结算后离开房间，余额保留在账户中。'],
  825: ['金币余额', '炮台下方显示每位玩家的当前金币。'],
  827: ['炮台切换', '点击右侧炮台图标选择普通炮、虎炮或龙炮。'],
  829: ['弹药', '机关炮启用时显示剩余的免费子弹。'],
  831: ['聚宝盆', '两侧宝盆显示积累进度，可领取时点击。'],
};

const numbered = (from: number, texts: readonly string[]) => texts.map((text, i) => [from + i, text] as const);

/** The game's own texts by the ids that its prefabs and guides name. "\n" stands in them as two characters. */
export const MIRROR7011_TEXTS: Readonly<Record<number, string>> = Object.fromEntries([
  ...numbered(500, [MIRROR7011_HELP_TITLE, ...MIRROR7011_HELP_TABS.map(({ caption }) => caption)]),
  ...numbered(
    711,
    FEATURES.map(([title]) => title),
  ),
  ...numbered(
    751,
    FEATURES.map(([, text]) => text),
  ),
  ...Object.entries(CONTROLS).flatMap(([id, texts]) => numbered(Number(id), texts)),
  [
    901,
    '每发子弹按当前炮倍扣除金币。捕获鱼时，派彩为鱼的倍率乘以炮倍。\\n特殊玩法的结果在触发时已由服务端决定，玩家的操作不会改变总额。\\n断线或离开时未完成的玩法按默认选择结算。',
  ],
]);

export const MIRROR7011_FEATURE_PAGES = FEATURES.length;
/** Ids of the controls' names, in the order in which they are explained. */
export const MIRROR7011_CONTROL_TEXTS: readonly number[] = Object.keys(CONTROLS).map(Number);
