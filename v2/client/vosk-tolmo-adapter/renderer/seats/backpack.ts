import { fail } from '../../../../src/primitives';
import type { HostedRoom } from '../room/HostedRoom';

type Item = Readonly<Record<string, unknown>>;

/** The tab of the achievement panel that holds the backpack. */
const BACKPACK = 4;

/** Fills the player's backpack. Game 14003 has none. */
export function fillBackpack({ game, main, info }: HostedRoom, items: readonly Item[]): void {
  const panel = (game !== 14003 && main.achievementMsg) || fail('VOSK_INVENTORY_RENDERER');
  info.items = items.map(({ display_id, title, content }) => ({ display_id, title, content }));
  const list = Object.fromEntries(items.map((item) => [item.id, item]));
  main._onGetAchievement?.({ c: BACKPACK, d: { list } }, true);
  panel.activeBagBtn();
  panel.hideTaskBtn();
  if (panel.backpack?.node.active) panel.backpack.updateBackpack();
}
