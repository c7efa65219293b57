/*
 * Builds the node tree of the mode page from parts that are declared first and put together in
 * `MAIN`. Each part places its children around its own anchor and names the handler that a press
 * calls. Node numbers are written by hand and must stay unique in the tree, since the look table's
 * bindings find layouts by them. Node names matter too, because the clips reach moving pictures by
 * name.
 */
import { node } from '../build/nodes';
import type { RecoveredSpriteFrame } from '../records/sprite';
import { CLIPS } from './clips';
import { HALL } from './pictures';

const SCREEN = [1280, 720] as const;
const ALL_EDGES = { left: 0, right: 0, top: 0, bottom: 0 };
const DIMMED = [167, 167, 167] as const;

/**
 * Starts hidden. Names such as `active` occur on several buttons, so only the number tells the
 * dots apart.
 */
const newsDot = (id: number, name: string, at: readonly [number, number], untrimmed = false) =>
  node(id, name, [30, 30], { at, picture: HALL.tishi, hidden: true, untrimmed });

/** Swells over a card that was pressed. */
const pressed = (id: number, clip: (typeof CLIPS)['pressLarge']) =>
  node(id, 'press_ani', [0, 0], { scale: 2, holds: [clip] });

/**
 * Positions and margins describe the same place and must change together. For the mail button,
 * half of 76 at scale 0.85 is 32.3, and 640 - 593 - 32.3 leaves the margin of 14.7.
 */
const corner = node(2, 'top_layout', SCREEN, { edges: ALL_EDGES, holds: [CLIPS.topIn] }, [
  node(
    3,
    'brh_mail',
    [76, 87],
    { at: [593, -197], scale: 0.85, picture: HALL.youjian, edges: { right: 14.7 }, press: 'go2Mail' },
    [newsDot(4, 'mail', [28, 32])],
  ),
  node(
    12,
    'brh_liaotian',
    [77, 88],
    { at: [592.7, -120], scale: 0.85, picture: HALL.fankui, edges: { right: 14.575 }, press: 'go2FeedBack' },
    [node(13, 'fx', [29, 29], { at: [28, 32], picture: HALL.tishi, hidden: true })],
  ),
]);

/**
 * The dot takes the number after the button's, so `id + 1` must stay free; extra children bring
 * numbers of their own. The rank button is 98 wide because its picture is.
 */
const feature = (
  id: number,
  name: string,
  x: number,
  picture: RecoveredSpriteFrame,
  press: string,
  dot: string,
  more: readonly ReturnType<typeof node>[] = [],
) =>
  node(id, name, [name === 'btn_rank' ? 98 : 96, 100], { at: [x, 0], picture, press }, [
    newsDot(id + 1, dot, [34, 36]),
    ...more,
  ]);

/**
 * Anchored at its left end, so the buttons' x counts from there: 48 is the middle of a first
 * button 96 wide. The bar's own x of -522 is the screen's edge at -640 plus the margin of 118.
 */
const features = node(
  24,
  'bottom_layout',
  [750, 100],
  { at: [-522, -307], anchor: [0, 0.5], edges: { left: 118, bottom: 3 }, plays: [CLIPS.bottomIn] },
  [
    feature(25, 'btn_reward', 48, HALL.jiangli, 'go2Reward', 'reward'),
    feature(33, 'btn_weapon', 170, HALL.wuqi, 'go2Weapon', 'wp'),
    feature(41, 'btn_bag', 292, HALL.beibao, 'go2Package', 'bag'),
    feature(49, 'btn_rank', 415, HALL.paihang, 'go2Rank', 'rank'),
    feature(57, 'btn_vip', 538, HALL.vip, 'go2Vip', 'vip'),
    feature(65, 'btn_shop', 660, HALL.shangcheng, 'go2Store', 'store', [
      node(69, 'limit', [71, 71], { at: [-24, 6], anchor: [0.5, 0], picture: HALL.xianshi }),
    ]),
  ],
);

/**
 * `manySwim` finds its pictures under `btn_anim`, so that name and theirs must stay. The
 * children's x of -42 cancels the 42 of `btn_anim` and centres them on the card.
 */
const manyPlayers = node(
  82,
  'btn_mutiple',
  [341, 415],
  {
    at: [320, 0],
    picture: HALL.duorenka,
    fill: 'sliced',
    untrimmed: true,
    press: 'go2Mutiple',
    plays: [CLIPS.manySwim],
  },
  [
    node(83, 'btn_anim', [400, 480], { at: [42, 0], mask: true }, [
      node(84, 'drmsgrounding_1', [240, 200], { at: [-42, 40], picture: HALL.drmsgrounding_1 }),
      node(87, 'drmsgrounding_3', [280, 120], { at: [-42, -70], picture: HALL.drmsgrounding_3 }),
      node(90, 'demsfront', [260, 80], { at: [-42, -150], picture: HALL.demsfront }),
      node(93, 'drmsgrounding_2', [240, 160], {
        at: [-42, 110],
        scale: 1.05,
        angle: -10.4,
        picture: HALL.drmsgrounding_2,
      }),
    ]),
    pressed(98, CLIPS.pressLarge),
  ],
);

/**
 * Lays the card's own picture over it in black at about half opacity, then the condition and a
 * padlock. The visible text and the hidden `lv` each state the 100, so a new limit has to be
 * written in both.
 */
const lock = node(122, 'top_Btn_lock', [282, 214], {}, [
  node(123, 'bg', [284, 224], { colour: [0, 0, 0], alpha: 125 / 255, picture: HALL.nvshenka }),
  node(126, 'wq2000jsfront', [300, 40], {
    at: [0, -60],
    scale: 0.6,
    text: { text: '武器100 倍解锁', size: 40, valign: 0, wrap: true },
  }),
  node(130, 'lv', [40.04, 32], { at: [0, -60], hidden: true, text: { text: '100', size: 24, line: 32 } }),
  node(133, 'jsqp', [240, 72], { at: [0, -60], scale: 0.7, picture: HALL.jsqp }),
  node(136, 'grxxsuo', [88, 112], { at: [0, 24], scale: 0.7, picture: HALL.grxxsuo }),
]);

/**
 * The lock is the last child, so that it covers the card's pictures and the press effect.
 */
const goddess = node(
  108,
  'top_Btn',
  [284, 224],
  { at: [0, 115], picture: HALL.nvshenka, untrimmed: true, press: 'go2God', holds: [CLIPS.goddessGlow] },
  [
    node(109, 'bwnsgrounding_1', [160, 192], { at: [-40, 10], picture: HALL.bwnsgrounding_1, hidden: true }),
    node(112, 'bwnsgrounding_3', [160, 120], { at: [40, 20], picture: HALL.bwnsgrounding_3 }),
    node(115, 'mingyunnvshen', [240, 72], { at: [0, -76], picture: HALL.mingyunnvshen }),
    pressed(118, CLIPS.pressSmall),
    lock,
  ],
);

/**
 * `byqfront` is both the card's picture and a child of the same size. The child follows the two
 * `szggrounding` pictures, so it lies over the one that `poolSwim` rocks.
 */
const aquarium = node(
  146,
  'btn_single',
  [284, 200],
  { at: [0, -107.1], picture: HALL.byqfront, untrimmed: true, press: 'go2Pet', holds: [CLIPS.poolSwim] },
  [
    node(147, 'szggrounding_2', [160, 120], { at: [-50, 10], picture: HALL.szggrounding_2 }),
    node(150, 'szggrounding_1', [160, 120], { at: [50, 10], picture: HALL.szggrounding_1 }),
    node(153, 'byqfront', [284, 200], { picture: HALL.byqfront }),
    pressed(156, CLIPS.pressSmall),
  ],
);

/**
 * Being 344 wide at x -320, the card ends at -148, which leaves 6 to the middle cards, whose left
 * edge is at -142.
 */
const match = node(
  166,
  'left_Btn',
  [344, 420],
  { at: [-320, 0], picture: HALL.bisaika, untrimmed: true, press: 'go2Match', plays: [CLIPS.cupShine] },
  [
    node(167, 'fish1', [220, 180], { at: [-30, 60], picture: HALL.fish1 }),
    node(170, 'jinbi4', [30, 30], { at: [90, 100] }),
    node(173, 'ka1jiangbei', [180, 220], { at: [40, 0], picture: HALL.ka1jiangbei }),
    node(176, 'bsmsfront', [260, 80], { at: [0, -150], picture: HALL.bsmsfront }),
    pressed(179, CLIPS.pressLarge),
    node(183, 'hbgrounding', [80, 90], { at: [-120, 150], picture: HALL.hbgrounding, hidden: true }),
    node(186, 'huobaofront', [90, 34], { at: [-120, 150], scale: 1.2, picture: HALL.huobaofront, hidden: true }),
  ],
);

/**
 * At scale 0.6 it is about 142 wide, more than the buttons it stands in, so it shows around them.
 * It goes before the button's picture to lie behind it.
 */
const halo = (id: number) =>
  node(id, 'icon_texiao', [237, 237], { scale: 0.6, picture: HALL.guangxiao, holds: [CLIPS.halo] });

/**
 * The x of -592 is the screen's edge at -640 less 2, plus half the width of 100, and agrees with
 * the margin where `eventsIn` ends.
 */
const events = node(
  200,
  'info_layout',
  [100, 416],
  { at: [-592, 0], colour: DIMMED, edges: { left: -2, centreY: 0 }, holds: [CLIPS.eventsIn] },
  [
    node(201, 'btn_xinshou', [92, 82], { at: [0, -167], picture: HALL.xinshou, press: 'go2RookieCarnival' }, [
      newsDot(202, 'active', [34, 30], true),
      node(205, 'text', [70, 36], {
        at: [0, -30],
        anchor: [0.5, 1],
        colour: [96, 255, 0],
        text: { text: '明天登录送皮肤', size: 16, line: 18, wrap: true },
      }),
    ]),
    node(212, 'btn_first_payed', [95, 96], { at: [0, -58], press: 'go2FirstPayed' }, [
      halo(213),
      node(217, 'sp', [73, 82], { picture: HALL.shouchong }),
    ]),
    node(223, 'btn_card', [68, 90], { at: [0, 55], press: 'go2MonthCard' }, [
      halo(224),
      node(228, 'sp', [57, 81], { at: [8, 0], picture: HALL.yueka }),
      newsDot(231, 'active', [30, 34], true),
    ]),
    node(237, 'btn_activity', [71, 88], { at: [0, 164], picture: HALL.huodong, press: 'go2Activity' }, [
      newsDot(238, 'active', [30, 34], true),
    ]),
  ],
);

/** The mode page: corner buttons, feature bar, four mode cards and the column of events. */
export const MAIN = node(1, 'ui_layer', SCREEN, { at: [640, 360], colour: [252, 252, 252], edges: ALL_EDGES }, [
  corner,
  features,
  node(81, 'mode_layout', [1035, 420], { colour: DIMMED, edges: { centreX: 0, centreY: 0 }, plays: [CLIPS.modesIn] }, [
    manyPlayers,
    goddess,
    aquarium,
    match,
  ]),
  events,
  node(245, 'rightop_layout', [400, 60], { at: [440, 310], edges: { top: 20, right: 0 } }),
  node(
    250,
    'friend_haoyou',
    [40, 100],
    { at: [620, 0], picture: HALL.haoyou, edges: { centreY: 0, right: 0 }, press: 'go2Friends' },
    [node(254, 'text', [32, 72], { text: { text: '好友', size: 24, wrap: true } })],
  ),
]);
