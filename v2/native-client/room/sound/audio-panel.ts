import { ActionButton, panel, text } from '../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../engine/index';
import { STAGE } from '../../vosk/art/stage';
import { steppedVolume, type Volumes } from './volumes';

const ROWS = [
  { key: 'music', title: '背景音乐', y: 112 },
  { key: 'effects', title: '游戏音效', y: 190 },
] as const satisfies readonly { key: keyof Volumes; title: string; y: number }[];

const STEP = 0.1;

/** Shows the sound settings over the room, which takes no presses meanwhile. */
export function showAudioPanel(
  parent: SceneNode,
  volumes: Volumes,
  changed: () => void,
  closed: () => void,
): SceneNode {
  const layer = parent.add(new SceneNode('sounds')).size(STAGE.width, STAGE.height);
  layer.input = 'box';
  for (const type of ['down', 'click'] as const) layer.on(type, (event) => event.stop());
  layer.draw.rect(0, 0, STAGE.width, STAGE.height, { fill: '#00192ba0' });

  const box = panel(layer, 656, 320, 608, 394, '#12374e');
  const title = text(box, '声音设置', 36, 28, 37, '#ffe5a0', 500);
  title.height = 52;
  for (const row of ROWS) addRow(box, row, volumes, changed);
  new ActionButton(box, '返回鱼场', 204, 290, 200, () => {
    layer.destroy();
    closed();
  });
  return layer;
}

function addRow(box: SceneNode, { key, title, y }: (typeof ROWS)[number], volumes: Volumes, changed: () => void): void {
  const value = text(box, '', 241, y, 29, '#fff2cc', 126).restyle({ align: 'center', valign: 'middle' });
  value.height = 52;
  const name = text(box, title, 42, y + 8, 26, '#ffffff', 170);
  name.height = 44;
  const set = (volume: number) => {
    volumes[key] = steppedVolume(volume);
    show();
    changed();
  };
  new ActionButton(box, '−', 177, y, 62, () => set(volumes[key] - STEP), false);
  new ActionButton(box, '+', 369, y, 62, () => set(volumes[key] + STEP), false);
  const mute = new ActionButton(box, '静音', 450, y, 112, () => set(volumes[key] > 0 ? 0 : 1), false);
  const show = () => {
    value.text = `${Math.round(volumes[key] * 100)}%`;
    mute.setCaption(volumes[key] > 0 ? '静音' : '开启');
  };
  show();
}
