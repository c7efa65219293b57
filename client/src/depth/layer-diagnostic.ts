/*
 * Draws a panel of buttons that hide one group of the room's picture or bring everything back. A
 * click stores the choice with hideGroup, where the tests in layers.ts find it, and sets the
 * visibility of whole scene nodes through switchLayers. The status line and button colours are
 * then worked out from the stored choice, so the panel keeps no copy of it.
 */
import { SceneNode } from '../../../engine/index';
import { text } from '../ui/Theme';
import { DIAGNOSTIC, hiddenGroup, hideGroup, type HiddenGroup } from './layers';

/** The layers of a room that the panel switches. */
export interface DiagnosedLayers {
  readonly world: SceneNode;
  readonly backdrop: SceneNode;
  readonly effect: SceneNode;
  readonly hud: SceneNode;
  readonly reward: SceneNode;
  readonly overlay: SceneNode;
  readonly ownerOverlay: SceneNode;
}

/**
 * Row 0 has no group: its undefined clears the choice on a click, and is also what the search in
 * refresh finds while nothing is hidden. Each HiddenGroup needs a row here, or that search gives
 * -1 and reading the label throws.
 */
const ROWS: readonly (readonly [label: string, group?: HiddenGroup])[] = [
  ['全部恢复'],
  ['关全部3D', 'all3d'],
  ['关全部2D', 'all2d'],
  ['关全部画面', 'allscene'],
  ['关普通3D', 'base3d'],
  ['关3D背景', 'background'],
  ['关鱼体粒子', 'attached'],
  ['关鱼身流光', 'flow'],
  ['关光束', 'beam'],
  ['关动态粒子', 'dynamic'],
  ['关3D金币', 'coins'],
  ['关盆3D效果', 'bowl'],
  ['关局部2D', 'overlay2d'],
  ['关鱼影', 'shadow'],
];
const A_LINE = 7;
const BUTTON = { width: 168, height: 34 };

/**
 * A tester's panel that hides one group of the room's picture at a time, and says whether the depth pass runs. In ordinary
 * builds nothing happens.
 */
export function mountM7011LayerDiagnostic(
  parent: SceneNode,
  layers: DiagnosedLayers,
  available: () => boolean,
  failure: () => string,
): void {
  if (!DIAGNOSTIC) return;
  hideGroup(undefined);
  const panel = parent.add(new SceneNode('M7011LayerDiagnostic')).at(160, 4).size(1244, 115);
  panel.z = 30000;
  panel.input = 'box';
  panel.draw.rect(0, 0, panel.width, panel.height, { fill: '#102031f5' });
  panel.on('down', (event) => event.stop());
  panel.on('click', (event) => event.stop());
  const status = text(panel, '', 10, 3, 19, '#ffffff', 1220);
  status.height = 26;

  const buttons = ROWS.map(([label, group], i) => {
    const button = panel.add(new SceneNode(label)).size(BUTTON.width, BUTTON.height);
    // Button 8 falls in column 1 of the second line, at 9 + 175 = 184 and 31 + 39 = 70.
    button.at(9 + (i % A_LINE) * 175, 31 + Math.floor(i / A_LINE) * 39);
    button.input = 'box';
    const caption = text(button, label, 0, 0, 19, '#ffffff', BUTTON.width);
    caption.restyle({ align: 'center', valign: 'middle' }).height = BUTTON.height;
    button.on('click', (event) => {
      event.stop();
      hideGroup(group);
      switchLayers(layers, group);
      refresh();
    });
    return button;
  });

  const refresh = () => {
    const chosen = ROWS.findIndex(([, group]) => group === hiddenGroup());
    status.text = available()
      ? `诊断第二版：${ROWS[chosen]![0]}｜一次仅关闭一组；先试“关全部3D”和“关全部2D”`
      : `深度渲染未启用：${failure() || '原因未知'}；3D 细分不可靠`;
    buttons.forEach(({ draw }, i) => {
      draw.clear().rect(0, 0, BUTTON.width, BUTTON.height, { fill: i === chosen ? '#126d56' : '#314354' });
    });
  };
  refresh();
}

/**
 * Sets all seven nodes anew, so a new choice also brings back what the last one hid. A single kind
 * such as 'coins' leaves them all visible; hiding it is up to m7011LayerShown.
 */
function switchLayers(layers: DiagnosedLayers, group: HiddenGroup | undefined): void {
  const has3d = group !== 'all3d' && group !== 'allscene';
  const has2d = group !== 'all2d' && group !== 'allscene';
  layers.world.visible = layers.backdrop.visible = has3d;
  layers.effect.visible = has2d && group !== 'overlay2d';
  layers.hud.visible = layers.reward.visible = layers.overlay.visible = layers.ownerOverlay.visible = has2d;
}
