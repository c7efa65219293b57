/*
 * Mounts the battle menu and ties its entries to the host, gun and sounds; opening it or its
 * settings first puts the gun in normal mode.
 */
import { prepareMarlBattleMenu } from '../../features/menu/battle-menu';
import { MENU } from '../../texts';
import type { MarlPart } from '../MarlPart';
import type { MarlTable } from '../MarlTable';

/** The game's side menu: the way out, rules and sounds. */
export async function joinMenu(room: MarlTable): Promise<MarlPart> {
  const { host, gun, sounds, layers, seats } = room;
  const menu = await prepareMarlBattleMenu(room.art, room.game.menuScale);
  const leave = () => {
    const leaving = host.leave();
    host.run(leaving);
    return leaving;
  };
  const mounted = menu.mount(layers.menus, {
    beforeOpen: () => gun.setMode('normal'),
    exit: host.exit,
    rules: () => host.options.openRules(() => {}),
    settings: () => {
      gun.setMode('normal');
      sounds.openPanel(layers.scene, leave);
    },
    report: () => host.mention(MENU.noReport),
    // The menu must end above the player's purse only where it reaches past the purse's left edge;
    // otherwise Infinity sets no limit.
    floor(right) {
      const { minX, minY } = seats.ownPurse;
      return minX < right ? minY : Infinity;
    },
  });
  room.edges.left = mounted.reach;
  return { dispose: mounted.detach };
}
