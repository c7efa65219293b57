/** What the app's choice of a tier says. */

export const BACK = '返回';
export const LOADING_SCENE = '正在加载原版场次…';
export const sceneFailed = (reason: string): string => `原版选场画面载入失败，可以继续选择场次。(${reason})`;
export const termsOf = (lowest: string, highest: string, minimum: string): string =>
  `炮倍 ${lowest}–${highest}    入场 ${minimum} 金币`;
