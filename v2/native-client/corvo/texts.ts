/** All that the player of this game reads, or hears from his screen reader, and that isn't painted in its pictures. */
export const TEXTS = {
  lobby: { enter: '进入鱼场', closed: '暂未开放' },
  controls: {
    auto: '自动',
    lock: '锁定',
    lightning: '闪电炮',
    notCharged: '闪电炮充能未满',
    lessBet: '减少押注',
    moreBet: '增加押注',
    extraBet: (times: number) => `额外押注×${times}`,
  },
  menu: { open: '菜单', close: '关闭菜单', help: '帮助', sound: '声音', leave: '离开', effects: '特效' },
  help: {
    chapter: (number: number) => `第${number}章`,
    next: '下一页',
    previous: '上一页',
    close: '关闭帮助',
    notice: '游戏出现故障时，所有赔付与游戏都视为无效',
  },
  guide: {
    title: '操作指南',
    words:
      '点按或长按鱼场开炮，拖动改变瞄准方向。\n用加减按钮调整炮倍，选择自动或锁定模式。\n右侧选择额外押注档位。获得高斯或闪电后按提示使用。',
    close: '关闭指南',
  },
  incomplete: { data: 'Quenmar原版选场数据不完整', file: 'Quenmar原版选场文件缺失' },
} as const;

/** For the codes of what reads the game's own lobby. */
export const LOBBY_CODES: Readonly<Record<string, string>> = {
  CORVO_NATIVE_SPINE_LAYOUT: 'Quenmar选场骨骼数据无效',
  CORVO_NATIVE_SPINE_PAGES: 'Quenmar选场骨骼贴图缺失',
  CORVO_NATIVE_TEXTURE: 'Quenmar选场贴图读取失败',
};

/** What he reads for the game's own codes. */
export const CODE_TEXTS: Readonly<Record<string, string>> = {
  INSUFFICIENT_COINS: '余额不足，操作失败',
  MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE: '锁定目标已离开，请重新选择。',
  CORVO_FIRE_UNCONFIRMED: '发炮未确认',
  CORVO_NATIVE_EXIT_UNCONFIRMED: '离场未确认，请再试一次。',
};
