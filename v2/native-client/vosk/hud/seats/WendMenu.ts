import { SceneNode } from '../../../../../engine/index';
import { PictureButton } from '../../../kit/controls/PictureButton';
import { picture } from '../../../kit/controls/pictures';
import type { VoskHudActions } from '../room-controls';
import type { WendSeatArt } from './seat-art';

const ENTRIES = [
  { action: 'settings', caption: '设置', y: 375 },
  { action: 'exit', caption: '退出', y: 825 },
] as const;

/**
 * The menu of game 38002: a button that opens a drawer beside it, and one in the same place that closes it. They are two, so
 * that the second press of a double tap doesn't undo the first one.
 */
export function addWendMenu(parent: SceneNode, art: WendSeatArt, actions: VoskHudActions): void {
  const drawer = parent.add(new SceneNode('drawer'));
  const open = (isOpen: boolean) => {
    drawer.visible = closer.node.visible = isOpen;
    opener.node.visible = !isOpen;
  };
  const place = { at: [100, 449], size: [98, 98] } as const;
  const opener = new PictureButton(parent, {
    ...place,
    caption: '菜单',
    title: { at: [0, 24], box: [98, 30], size: 20, color: '#fffdcd' },
    faces: { up: art.menu },
    press: () => open(true),
  });
  const closer = new PictureButton(parent, {
    ...place,
    caption: '收起菜单',
    faces: { up: art.menuClose },
    press: () => open(false),
  });
  open(false);
  picture(drawer, art.drawer, [180, 810], 260, 540);
  for (const { action, caption, y } of ENTRIES) {
    new PictureButton(drawer, {
      caption,
      title: { at: [0, 71], box: [145, 50], size: 32, color: '#fff2bc' },
      at: [260, y],
      size: [140, 140],
      faces: { up: art[action] },
      press() {
        open(false);
        actions[action]();
      },
    });
  }
}
