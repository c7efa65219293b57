/** The help's four parts, by the names of its nodes. */
export const MIRROR7011_HELP_TABS = [
  { tab: 'PayTable_1', pages: 'PayTablePageView', caption: '鱼种倍率' },
  { tab: 'Feature_2', pages: 'FeaturePageView', caption: '特殊玩法' },
  { tab: 'Interface_3', pages: 'InterfacePageView', caption: '界面说明' },
  { tab: 'Rule_4', pages: 'RulePageView', caption: '游戏规则' },
] as const;

export const MIRROR7011_HELP_TITLE = '原版玩法图鉴';

/** Readers take the mark of the chosen tab from this place among the prefab's dependencies, whatever its node says. */
export const MIRROR7011_HELP_MARK = 9;
