import { spriteSheet } from '../build/sprites';
import { UI } from '../uiPictures';

const origin = 'original-hall';

/** The dialog frame of every screen, cut so that its edges keep their width. */
export const DIALOG = {
  close: UI.close3,
  panel: { ...UI.shangchenggrounding, border: [30, 90, 30, 40] },
  title: { ...UI.btdk_2, border: [170, 0, 170, 0] },
} as const;

/** The player bar, at twice its size for sharp edges on large screens. */
export const TOP = spriteSheet(
  { set: 'hall-top', url: 'fishing/original/hall-top.webp', width: 1024, origin },
  {
    name_plate: [472, 104],
    purse: [480, 104],
    head_frame: [176, 176],
    head: [144, 144],
    coin: [132, 132],
    diamond: [132, 132],
    charm: [132, 132],
    add: [80, 80],
    help: [80, 80],
  },
);

/** Every other picture of the hall. The product catalogue covers that part of it, so they are small. */
export const HALL = spriteSheet(
  { set: 'hall', url: 'fishing/original/hall.webp', width: 512, origin },
  {
    tishi: [30, 30],
    layer0: [160, 90],
    kuaisukaishi: [123, 63],
    youjian: [76, 87],
    fankui: [77, 88],
    jiangli: [96, 100],
    wuqi: [96, 100],
    beibao: [96, 100],
    paihang: [98, 100],
    vip: [96, 100],
    shangcheng: [96, 100],
    xianshi: [71, 71],
    duorenka: [120, 120, [40, 40, 40, 40]],
    drmsgrounding_1: [120, 100],
    drmsgrounding_2: [120, 80],
    drmsgrounding_3: [140, 60],
    demsfront: [130, 40],
    nvshenka: [142, 112],
    bwnsgrounding_1: [80, 96],
    bwnsgrounding_3: [80, 60],
    mingyunnvshen: [120, 36],
    jsqp: [120, 36],
    grxxsuo: [44, 56],
    byqfront: [142, 100],
    szggrounding_1: [80, 60],
    szggrounding_2: [80, 60],
    bisaika: [172, 210],
    fish1: [110, 90],
    ka1jiangbei: [90, 110],
    bsmsfront: [130, 40],
    hbgrounding: [80, 90],
    huobaofront: [90, 34],
    xinshou: [92, 82],
    guangxiao: [119, 119],
    shouchong: [73, 82],
    yueka: [57, 81],
    huodong: [71, 88],
    haoyou: [40, 100],
    suo: [44, 56],
    jrtjgrounding: [64, 34, [14, 12, 14, 12]],
    qiehuandi: [60, 60, [28, 28, 28, 28]],
    duoren: [90, 36],
    danren: [90, 36],
    huakuai: [60, 60, [28, 28, 28, 28]],
  },
);
