/*
 * Describes the player's information dialog: a header with portrait, name and level, two volume
 * sliders and a table of captions and values. Small builders place the table by column and row, so
 * a caption and its value share the same coordinates. The finished tree goes through panelNodes
 * into PLAYER_PANEL, whose bindings give names to the numbered parts. The panel has no motions, so
 * its clips are empty and no effects are derived.
 */
import { panelNodes, part, type PanelTree } from '../build/panels';
import type { OriginalPanelSpec } from '../records/panel';
import { PLAYER } from './playerPictures';

const PURPLE = [69, 4, 255] as const;
const BLUE = [0, 75, 159] as const;
const BROWN = [107, 40, 0] as const;
const DIMMED = [167, 167, 167] as const;

/** The middle of each column's values; captions end 100 to the left of it. */
const COLUMNS = [-288, 296] as const;
/**
 * Heights of the rows from top to bottom. The stripes behind them carry their own numbers, each 1
 * less, such as -86 for -85, so a moved row needs its stripe moved too.
 */
const ROWS = [-85, -37, 13, 62, 111] as const;

/**
 * Literal types instead of plain numbers let the compiler reject a column or row that has no entry
 * in the tables above.
 */
type Place = readonly [column: 0 | 1, row: 0 | 1 | 2 | 3 | 4];

/**
 * Anchored at its right edge so that captions of any length end on one line. In column 1 that edge
 * is 296 - 100 = 196, while the value's box of 180 starts at 206, which leaves a gap of 10.
 */
const caption = (id: number, [column, row]: Place, text: string) =>
  part(id, 'id_field', [COLUMNS[column] - 100, ROWS[row]], [110, 28], {
    anchor: [1, 0.5],
    text: [text, 22],
    rightAligned: true,
  });

/**
 * Centred on the column. Most values share the default name and are found by number; the horn and
 * flower counts have names of their own.
 */
const value = (id: number, [column, row]: Place, text: string, name = 'New Label') =>
  part(id, name, [COLUMNS[column], ROWS[row]], [180, 30], { text: [text, 24], colour: PURPLE });

const stripe = (id: number, y: number) => part(id, 'bg1', [0, y], [1030, 36], { picture: PLAYER.phbbiaoqian1 });

/**
 * The last argument holds the numbers of the ground, the bar and the icon, in that order. Its type
 * does not check the length, so exactly three must be given; a missing one would pass undefined as
 * a part's number. The bar is 255 wide around x 40 and ends at 167.5, so the icon at 167 stands at
 * its full end.
 */
const slider = (id: number, name: string, x: number, text: string, [ground, bar, icon]: readonly number[]) =>
  part(id, name, [x, 175], [400, 60], { colour: DIMMED }, [
    part(id + 1, 'tip', [-160, 0], [70, 36], { text: [text, 30], colour: BROWN }),
    part(ground!, 'tsbg', [40, 0], [270, 34], { picture: PLAYER.rcrwjingdutiao_3 }),
    part(bar!, 'ts', [40, 0], [255, 26], { picture: PLAYER.cjjingyantiao }),
    part(icon!, 'tts', [167, 0], [75, 60], { picture: PLAYER.ylicon }),
  ]);

/**
 * One picture serves all four corners. It is drawn for the upper right, where the scale is [1, 1];
 * the left corners flip x and the lower ones flip y.
 */
const corner = (id: number, at: PanelTree['at'], scale: readonly [number, number]) =>
  part(id, 'tydk1', at, [78, 70], { scale, picture: PLAYER.tydk1 });

/**
 * The location row, node 29, is hidden and holds its own caption and value, so it appears and
 * disappears as one; its children take x from the same columns but count y from the row. The
 * experience bar is anchored at its left edge at -95, so narrowing it from 190 keeps the start in
 * place.
 */
const tree = part(1, 'player_info', [640, 360], [1280, 720], {}, [
  part(2, 'closeBtn', [580, -300], [65, 65], { picture: PLAYER.close3 }),
  part(8, 'bg', [0, 14], [1068, 620], { picture: PLAYER.shangchenggrounding }),
  part(11, 'title', [0, -259], [1068, 74], { picture: PLAYER.btdk_2 }),
  part(14, 'tiele_text', [0, -259], [170, 45], { picture: PLAYER.grxxfront }),
  stripe(17, -86),
  stripe(20, -38),
  stripe(23, 12),
  stripe(26, 61),
  part(29, 'bg1', [0, 110], [1030, 36], { picture: PLAYER.phbbiaoqian1, hidden: true }, [
    part(30, 'New Label', [COLUMNS[0], 0], [180, 30], { text: ['weizhi', 24], colour: PURPLE }),
    part(35, 'id_field', [COLUMNS[0] - 100, 0], [110, 28], {
      anchor: [1, 0.5],
      text: ['所在位置：', 22],
      rightAligned: true,
    }),
    part(39, 'dwicon', [-500, 0], [22, 30], { picture: PLAYER.dwicon }),
  ]),
  part(44, 'touxianggrounding', [-430, -165], [100, 100], { picture: PLAYER.grounding43 }),
  part(47, 'head_box', [-430, -165], [92, 92], {}, [part(48, 'head', [0, 0], [81, 86], { picture: PLAYER.yu0 })]),
  part(53, 'boy', [-350, -190], [35, 35], { picture: PLAYER.boy }),
  part(56, 'name', [-220, -190], [220, 40], {}, [
    part(57, 'meilizhi', [120, 0], [0, 0]),
    part(59, 'val', [0, 0], [220, 40], { text: ['name', 30], colour: BLUE }),
  ]),
  part(64, 'vip0', [-80, -190], [80, 40], { scale: 0.7 }),
  part(67, 'New Label', [-345, -140], [40, 30], { text: ['Lv.', 24], colour: BLUE }),
  part(70, 'val', [-305, -140], [40, 30], { text: ['12', 24], colour: BLUE }),
  part(73, 'exp_bar', [-170, -140], [200, 29], { picture: PLAYER.jindu3 }, [
    part(74, 'bar', [-95, 0], [190, 22], { anchor: [0, 0.5], picture: PLAYER.gerenxinxi1 }),
  ]),
  part(80, 'exp_val', [-170, -140], [190, 24], { text: ['11111', 20] }),
  slider(83, 'music', -250, '音乐', [89, 92, 95]),
  slider(101, 'sound', 250, '音效', [107, 110, 113]),
  part(119, 'btn_back', [0, 265], [170, 74], { picture: PLAYER.grounding29 }, [
    part(120, 'New Label', [0, 0], [150, 40], { text: ['返回登录', 32], colour: [0, 0, 0] }),
  ]),
  part(128, 'grxxhuan', [-430, -165], [0, 0]),
  caption(131, [0, 0], '用户标识：'),
  caption(135, [1, 0], '炮台等级：'),
  caption(139, [0, 1], 'VIP等级：'),
  caption(143, [1, 1], '成就点：'),
  caption(147, [0, 2], '最高金币：'),
  value(151, [0, 0], '23456'),
  value(154, [1, 0], '1pao'),
  value(157, [0, 1], 'vip'),
  value(160, [1, 1], 'chengjiu'),
  value(163, [0, 2], 'zuigaojinbi'),
  caption(166, [1, 2], '魅力值：'),
  value(170, [1, 2], 'meili'),
  part(175, 'meilixqicon', [410, ROWS[2]], [28, 30], { picture: PLAYER.meilixqicon }),
  part(178, 'New Node', [410, ROWS[2]], [60, 40]),
  caption(182, [0, 3], '使用喇叭：'),
  caption(186, [1, 3], '收到鲜花：'),
  value(190, [0, 3], 'laba', 'horn_used'),
  corner(193, [-485, -200], [-1, 1]),
  value(196, [1, 3], 'xianhua', 'flower_received'),
  corner(199, [-485, 260], [-1, -1]),
  corner(202, [485, 260], [1, -1]),
  corner(205, [485, -200], [1, 1]),
]);

/**
 * Some bindings name a group and not the visible part: expBar is the ground whose child 74 is the
 * fill, and each slider is the whole group with its caption. The name vip means the value in the
 * table, while playerVip is the node beside the name. placeLabel lies inside locationPanel, so it
 * stays unseen until that row is shown.
 */
export const PLAYER_PANEL: OriginalPanelSpec = {
  source: 'resources/dialog/player_info.prefab',
  root: 1,
  nodes: panelNodes(tree, true),
  clips: {},
  bindings: {
    node: 1,
    nickName: 59,
    level: 70,
    expBar: 73,
    expVal: 80,
    userId: 151,
    gold: 163,
    charm: 170,
    weapon: 154,
    vip: 157,
    head: 48,
    musicSlider: 83,
    soundSlider: 101,
    acheivePoint: 160,
    btnName: 119,
    placeLabel: 30,
    hornLabel: 190,
    flowerLabel: 196,
    playerVip: 64,
    locationPanel: 29,
  },
};
