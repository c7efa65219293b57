/*
 * Puts the info bar, side menu and speed button under one parent and hands each call on to the
 * part it concerns. The panel keeps no state of its own. `draw` has to be called for each frame,
 * as the menu's slides and the button's light move only there.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { VoskHudActions } from '../room-controls';
import { InfoBar, type VoskQuillInfo } from './InfoBar';
import type { VoskQuillPanelArt } from './panel-art';
import { SideMenu } from './SideMenu';
import { SpeedButton } from './SpeedButton';

/** What game 14003 has around its seats. */
export interface VoskQuillPanel {
  updateInfo(info: VoskQuillInfo): void;
  setSpeedEnabled(enabled: boolean): void;
  draw(now: number): void;
}

export function createVoskQuillPanel(
  parent: SceneNode,
  art: VoskQuillPanelArt,
  actions: VoskHudActions,
): VoskQuillPanel {
  const bar = new InfoBar(parent, art.info);
  const menu = new SideMenu(parent, art, actions);
  const speed = new SpeedButton(parent, art, actions.speed);
  return {
    updateInfo: (info) => bar.show(info),
    setSpeedEnabled: (enabled) => speed.enable(enabled),
    draw(now) {
      menu.draw(now);
      speed.draw(now);
    },
  };
}
