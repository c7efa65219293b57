import type { RuleLine } from '../../client/keel/rules';

/** What the app's rules say of their own. What the browser says too: `v2/client/rule-lines.ts`. */

export const RULES = '游戏规则与概率说明';
export const NOTICE = '游戏结果具有随机性。长期理论返还率不保证个人盈利或每段时间的实际收益。';
export const CLOSE = '关闭';
export const TIER_RULES = '场次规则';
export const BASICS = '基本说明';
export const READ_ANEW = '重新查询';
export const PREVIOUS = '上一页';
export const NEXT = '下一页';
export const NOT_READ = '暂未读取到服务端场次规则，请重新查询。';
export const NONE_PUBLISHED = '服务端当前未提供场次规则。';
export const rulesVersion = (revision: string): string => `服务端规则版本 ${revision}`;

/** What holds in every game. The figures of each tier come from the server. */
export const BASIC_RULES: readonly RuleLine[] = [
  [
    '捕获、奖励和结算',
    '命中、捕获和奖励都由服务端判定。开炮先保留本炮金币，首次有效命中才算作实际消耗；' +
      '未命中到期或正常离桌时，保留的金币会退还。免费技能的预算在获得时就已确定，演出和选择不会再次增加奖励。',
  ],
  [
    '共享池与个人池',
    '每个游戏、每个场次各有自己的共享统计；玩家个人的净输赢随账号延续。统计水位和初始基数不是账户余额。' +
      '这些调整是否启用、何时触发、幅度多大，以服务端当前的场次规则为准。',
  ],
  [
    '返水与退出',
    '付费炮首次有效命中的实际消耗另外累计 1% 返水，离桌后可领取到账户金币；免费炮、未命中退还和上下分不累计。' +
      '普通断线会正常离桌并结算。金币精确到万分之一。',
  ],
];
