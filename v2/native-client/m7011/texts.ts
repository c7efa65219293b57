/*
 * What players of the app read in this game. The words that the browser's page has as well stand in `v2/src/mirror7011`:
 * `texts.ts`, `auto-fire.ts` and `art/help-texts.ts`.
 */
import type { M7011MenuButton } from '../../src/mirror7011/art';
import { MIRROR7011_ROOM_TEXTS } from '../../src/mirror7011/texts';

/** For the room's own codes. The app has words for the others. */
export const ROOM_TEXTS: Readonly<Record<string, string>> = {
  M7011_SELF_SEAT: '座位信息已变化，请退出后重新进入',
  M7011_SNAPSHOT_SCOPE: '场次信息已变化，请退出后重新进入',
  M7011_FIRE_RECEIPT: '开炮回执异常，已停止开炮',
};

export const LOBBY_TEXTS = {
  closed: '暂未开放',
  noHalls: 'Ombrel选场节点缺失',
  noCard: 'Ombrel选场触控区域缺失',
  noDigits: 'Ombrel选场缺少炮倍字形',
} as const;

/** For the codes of what reads the game's own screen. */
export const LOBBY_CODES: Readonly<Record<string, string>> = {
  M7011_ART_TIMELINE: 'Ombrel选场动画缺失',
  M7011_CLIP: 'Ombrel选场动画读取失败',
  M7011_ART_SPRITE_RECT: 'Ombrel选场贴图范围无效',
  M7011_ART_SPRITE: 'Ombrel选场贴图数据无效',
  M7011_ART_TEXTURE: 'Ombrel选场贴图读取失败',
  M7011_ART_FONT_: 'Ombrel选场字形无效',
  M7011_ART_FONT: 'Ombrel选场字体无效',
};

export const CONTROL_TEXTS = {
  lock: '锁定',
  unlock: '取消锁定',
  auto: '自动',
  /** With the number of shots that are left, where there is an end. */
  stop: (left: string) => `停止${left}`,
  freeShots: (left: number) => `机关炮 ${left}`,
  critical: '暴击',
  cannon: '普通炮',
  tiger: '虎炮',
  dragon: '龙炮',
  range: '范围炮',
} as const;

export const MENU_TEXTS: Readonly<Record<M7011MenuButton['enumName'] | 'open' | 'close', string>> = {
  HOME: MIRROR7011_ROOM_TEXTS.home,
  SOUND: '声音',
  EX: '特效',
  HELP: '帮助',
  open: '菜单',
  close: '收起菜单',
};

export const HELP_TEXTS = {
  back: '上一页',
  next: '下一页',
  leave: '返回游戏',
  /** The plain help: what stands below pages of the game's own texts. */
  note: '原版历史说明 · 本服金额以当前规则和结算为准',
  extras: '关闭装饰金币效果可减少绘制。',
  controls: '界面说明',
  prizes: '本服当前鱼种倍率',
  noPrizes: '当前场次尚未提供鱼种倍率。',
  fish: (symbol: string) => `鱼种 ${symbol}`,
  prize: (fish: string, multiple: string) => `${fish}  ${multiple} 倍`,
  room: '当前场次',
  rules: (name: string, minimumCoins: string, bets: string) => [
    name,
    `入场金币 ≥ ${minimumCoins}`,
    `炮倍 ${bets}`,
    '离场金额以服务端结算回执为准。',
  ],
} as const;
