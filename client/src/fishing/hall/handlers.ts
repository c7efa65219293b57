import { FISHING_HALL_CATALOG } from '../../shared/hall/fishingHallCatalog';

/** Buttons that are never shown. */
export const HIDDEN_HALL_HANDLERS: ReadonlySet<string> = new Set(['go2Mail', 'go2FeedBack', 'go2Rank', 'go2Vip']);

/** The only buttons of a hall for many players. */
export const V2_HALL_HANDLERS: ReadonlySet<string> = new Set([
  'go2Mutiple',
  'go2Weapon',
  'go2quickGame',
  'go2PlayerInfo',
  'go2StoreGold',
  'onSwitchPage',
]);

/** Buttons of the bottom bar that are spread over the screen's width. */
export const BOTTOM_HALL_NAMES = ['btn_reward', 'btn_weapon', 'btn_bag', 'btn_shop'] as const;

const CAPTIONS: ReadonlyMap<string, string> = new Map([
  ['go2Mutiple', '多人捕鱼'],
  ['go2God', '命运女神'],
  ['go2Match', '比赛模式'],
  ['go2Pet', '水族馆'],
  ['go2quickGame', '快速开始'],
  ['onSwitchPage', '返回大厅'],
  ['go2Mail', '邮件'],
  ['go2FeedBack', '意见反馈'],
  ['go2Reward', '奖励'],
  ['go2Weapon', '炮台'],
  ['go2Package', '背包'],
  ['go2Rank', '排行榜'],
  ['go2Vip', 'VIP'],
  ['go2Store', '商城'],
  ['go2RookieCarnival', '新手狂欢'],
  ['go2FirstPayed', '首充'],
  ['go2MonthCard', '月卡'],
  ['go2Activity', '活动'],
  ['go2Friends', '好友'],
  ['go2PlayerInfo', '个人信息'],
  ['go2StoreGold', '金币'],
  ['go2StoreDiamond', '钻石'],
  ['go2CharmDescript', '魅力说明'],
  ['onMutipleCheck', '切换单人多人'],
]);

/** What a screen reader calls a button. */
export function hallCaption(handler: string, data: string, fallback: string): string {
  if (handler === 'goScene') return `场景 · ${FISHING_HALL_CATALOG.scenes[Number(data)]?.name ?? fallback}`;
  return CAPTIONS.get(handler) ?? fallback;
}
