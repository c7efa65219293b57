import { SceneNode } from '../../../../../engine/index';
import { PictureButton } from '../../../kit/controls/PictureButton';
import { picture } from '../../../kit/controls/pictures';
import type { VoskHudActions } from '../room-controls';
import type { WendSeatArt } from './seat-art';

const ENTRIES = [
  { action: 'settings', caption: '设置', y: 375 },
  { action: 'exit', caption: '退出', y: 825 },
] as const;

/** The menu of game 38002: a button that opens and closes a drawer beside it. */
export function addWendMenu(parent: SceneNode, art: WendSeatArt, actions: VoskHudActions): void {
  const drawer = parent.add(new SceneNode('drawer'));
  const open = (isOpen: boolean) => {
    drawer.visible = isOpen;
    menu.switch(isOpen);
    menu.title!.visible = !isOpen;
  };
  const menu = new PictureButton(parent, {
    caption: '菜单',
    title: { at: [0, 24], box: [98, 30], size: 20, color: '#fffdcd' },
    at: [100, 449],
    size: [98, 98],
    faces: { up: art.menu, on: art.menuClose },
    press: () => open(!drawer.visible),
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
