/** What the player reads in his backpack, where the package has no picture of it. */
export const TEXTS = {
  title: '道具背包',
  empty: '未获得任何道具',
  pageBefore: '上一页',
  nextPage: '下一页',
  close: '关闭',
  use: '使用',
  prompt: '提示',
  ask: (item: string) => `确定使用「${item}」？`,
  confirm: '确认',
  cancel: '取消',
} as const;
