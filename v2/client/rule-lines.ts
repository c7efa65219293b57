import { keelRuleLines, type RuleLine, type RulesRow } from './keel/rules';

export const READING_RULES = '正在读取服务端当前规则…';

/** All that a player can read about a room's rules. */
export const ruleLines = (row: RulesRow): RuleLine[] => [
  ['规则版本', row.releaseId],
  ...(row.available
    ? keelRuleLines(row)
    : [['当前状态', '该场次未提供可核对的参数，不能据此判断实际概率。'] satisfies RuleLine]),
];
