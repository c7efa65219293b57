/*
 * Describes the pirate's visit: a board with two progress counters, the pirate with a speech
 * bubble, and a hidden chest. The root is anchored at its lower left corner, so the large groups
 * are placed from there through MIDDLE. Three motions address the bubble and two parts of the
 * chest by number. The panel record is made from tree and motions, and the effects then from that
 * record.
 */
import { evenKeys, panelClips, panelEffects, panelNodes, part, type PanelMotion } from '../build/panels';
import type { OriginalPanelSpec } from '../records/panel';
import { HOST } from './hostPictures';

/** The panel hangs on its lower left corner, so this is its middle. */
const MIDDLE = [640, -360] as const;

/**
 * Uses four numbers: holder, holder + 1, icon and icon + 3, so the left counter takes 16, 17, 18
 * and 21. The text is anchored at its right edge, 10 inside the box of 180, and grows to the left.
 */
const progress = (holder: number, side: string, icon: number, x: number) =>
  part(holder, 'New Node', [x, -30], [180, 70], {}, [
    part(holder + 1, side, [0, 0], [180, 70], {}, [
      part(icon, 'icon', [-44, 0], [40, 42], { scale: 1.5, picture: HOST.yu0 }),
      part(icon + 3, 'progress', [80, 0], [90, 28], { anchor: [1, 0.5], text: ['', 24] }),
    ]),
  ]);

/**
 * The bubble's scale is the inverse of the figure's: -0.65 times -1.5384614 is practically 1, so a
 * change to one needs a change to the other. Places inside the figure are flipped and shrunk as
 * well: the bubble's x of -94.3 lands about 61 to the right of the figure's anchor. The chest's
 * two effects are hidden on their own account, so showing node 59 does not show them.
 */
const tree = part(1, 'pirate_layer', [0, 720], [1280, 720], { anchor: [0, 1] }, [
  part(2, 'bg', MIDDLE, [1280, 720], { alpha: 180 / 255, picture: HOST.haidaobeijing, hidden: true }),
  part(6, 'detail', MIDDLE, [421, 201], {}, [
    part(7, 'bg3', [0, 0], [421, 201], { picture: HOST.detail_bg3 }),
    part(10, 'detail_bg', [0, -26], [400, 110], { picture: HOST.detail_bg }),
    part(13, 'bg1', [-98, -30], [180, 80], { picture: HOST.detail_bg1 }),
    progress(16, 'left', 18, -98),
    part(27, 'bg2', [98, -30], [180, 80], { picture: HOST.detail_bg1 }),
    progress(30, 'right', 32, 98),
    part(41, 'pirate_tip', [0, 66], [400, 44], { text: ['Săn đủ cá nhận RƯƠNG QUÀ', 40] }),
  ]),
  // The figure is mirrored; its body and its speech are mirrored back, and the speech regains its own size.
  part(46, 'pirate', [377, -274], [349, 370], { anchor: [0.5, 1], scale: [-0.65, 0.65] }, [
    part(47, 'bg', [-9.8, 114.5], [324, 453], { anchor: [0.4, 1], scale: [-1, 1], picture: HOST.haidao }),
    part(
      50,
      'speaking',
      [-94.3, -335.8],
      [240, 120],
      { anchor: [0.12, 1], scale: [-1.5384614, 1.5384614], picture: HOST.qipao },
      [
        part(51, 'tip', [91, -66], [200, 80], {
          text: ['Bảo rương là của bạn, nhưng tôi còn sẽ Quay lại', 24],
        }),
      ],
    ),
  ]),
  part(59, 'box', MIDDLE, [188, 188], { hidden: true }, [
    part(60, 'box_effect1', [0, 0], [188, 188], { scale: 0.85, hidden: true }),
    part(64, 'box_effect2', [0, 0], [0, 0], { hidden: true, particle: 'resources/dialog/pirate_layer.prefab#65' }),
    part(67, 'New Node', [0, 0], [150, 150], {}, [
      part(68, 'icon', [0, 0], [293, 277], { scale: 0.3, picture: HOST.baoxiang3 }),
    ]),
  ]),
]);

/**
 * The two repeating motions end where they began, the turn at 360 degrees and the hop back at y 0.
 * Negative y is upwards here, so the chest rises by 14.
 */
const MOTIONS: Readonly<Record<string, PanelMotion>> = {
  xinshouyuyin: { node: 50, duration: 0.3, props: { opacity: evenKeys(0.3, 0, 255) } },
  xuanzhuanxiaoguo: { node: 60, duration: 4, repeats: true, props: { rotation: evenKeys(4, 0, 360) } },
  xiangzitiaodong: { node: 68, duration: 0.8, repeats: true, props: { y: evenKeys(0.8, 0, -14, 0) } },
};

export const PIRATE_PANEL: OriginalPanelSpec = {
  source: 'resources/dialog/pirate_layer.prefab',
  root: 1,
  nodes: panelNodes(tree),
  clips: panelClips('pirate', MOTIONS),
};

export const PIRATE_CLIPS = panelEffects('pirate', PIRATE_PANEL, 'res/ani_clip/dialog', MOTIONS);
