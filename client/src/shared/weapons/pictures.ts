/*
 * Holds the picture records that the weapon dialog and its skin page draw. Some have an image of
 * their own, some are borrowed from the shared panel pictures, and the rest lie together in one
 * sheet. A row of the sheet gives width and height, then the nine-slice insets where the picture
 * is to be stretched.
 */
import { picture, spriteSheet } from '../build/sprites';
import { UI } from '../uiPictures';

const origin = 'original-weapons-ui';

/** The background of every standard button. Its insets leave room for buttons 44 high. */
export const BUTTON_SKIN = picture({
  set: 'ui',
  name: 'grounding29',
  url: 'fishing/weapons-ui/original/res/images/common/ui/grounding29.png',
  size: [170, 74],
  border: [26, 18, 26, 22],
  origin,
});

/**
 * The spread makes a copy with insets, so the shared records stay without them while the id
 * remains the same. The tab bar keeps 170 pixels at either end, which leaves 522 - 340 = 182 in
 * the middle to stretch.
 */
export const FRAME = {
  close: UI.close3,
  panel: { ...UI.shangchenggrounding, border: [30, 90, 30, 40] },
  tabBar: { ...UI.btdk_2, border: [170, 0, 170, 0] },
  corner: UI.tydk1,
} as const;

/** No screen draws these yet, so they are small. */
export const WEAPONS = spriteSheet(
  { set: 'weapons', url: 'fishing/weapons-ui/original/weapons.webp', width: 512, origin },
  {
    guangxiao: [119, 119],
    shengjiicon: [166, 70],
    beilvfront: [112, 18],
    jiantou: [35, 28],
    mlzfront: [52, 18],
    wuqi_0: [81, 39],
    wuqi_1: [87, 45],
    pifu_0: [81, 39],
    pifu_1: [87, 45],
    tishi: [27, 27],
    tydk5: [4, 67],
    tydk6: [76, 22],
    tydk7: [67, 67, [20, 20, 20, 20]],
    bggrounding: [60, 60, [20, 20, 20, 20]],
    jiazai: [95, 96],
    layer1: [160, 90],
    paotai: [113, 63],
    jiguangtiao: [97, 20],
    jian: [68, 63, [20, 20, 20, 20]],
    jia: [68, 63, [20, 20, 20, 20]],
    wqpfgrounding: [80, 80, [24, 24, 24, 24]],
    cqljicon: [85, 88],
    tpcion: [80, 88],
    tubiaodi: [59, 59],
    tubiao: [81, 86],
    xuanzhong: [57, 57],
    yiyongyou: [59, 48],
    shetou: [21, 13],
    shetoujian: [33, 51],
    biaotidi: [60, 60, [20, 20, 20, 20]],
    zidan: [33, 72],
    mingzidi: [60, 47, [20, 10, 20, 10]],
    yu: [82, 65],
    yeqian_0: [60, 55, [20, 16, 20, 16]],
    yeqian_1: [60, 55, [20, 16, 20, 16]],
    shuxing_0: [62, 35],
    shuxing_1: [58, 31],
    shengxing_0: [61, 33],
    shengxing_1: [57, 29],
    jinbi: [47, 47],
    xingxing: [43, 42],
    jszjmlz: [134, 26],
    wuqilj_13: [74, 60],
    jindudi: [60, 34, [16, 12, 16, 12]],
    jindu: [128, 13],
    zuanshi: [44, 39],
  },
);
