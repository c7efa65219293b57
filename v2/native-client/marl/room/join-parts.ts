import { Catches } from './catches/Catches';
import { Coins } from './catches/Coins';
import { Deaths } from './catches/Deaths';
import { joinMenu } from './controls/Menu';
import { ModeButtons } from './controls/ModeButtons';
import { AutoFishing } from './extras/AutoFishing';
import { LockLine } from './fire/LockLine';
import { Shots } from './fire/Shots';
import type { MarlTable } from './MarlTable';
import { Backdrop } from './sea/Backdrop';
import { Shoal } from './sea/Shoal';
import { Seats } from './seats/Seats';
import { spare } from './spare';

/** Makes all that a game's room consists of. The order is that in which the parts hear of what happens. */
export async function joinParts(room: MarlTable): Promise<void> {
  const { art, parts, game } = room;
  const modes = await game.prepareModes?.(art);
  room.seats = await Seats.build(room, room.bets, (step) => room.changeBet(step), modes);
  const [backdrop, shots, coins, deaths, line, buttons] = await Promise.all([
    Backdrop.build(room),
    Shots.build(room),
    Coins.build(room),
    Deaths.build(room),
    spare('lock line', LockLine.build(room)),
    ModeButtons.build(room),
  ]);
  const extras = await game.extras({ room, coins, buttons, modes });
  const menu = await joinMenu(room);
  // It lies over the menu.
  const panel = await spare('panel of automatic fishing', AutoFishing.join(room));
  room.claims.by = { ...extras, panel };
  // Whoever needs the caught fish alive comes before their deaths.
  parts.add(backdrop, ...Object.values(extras), shots, room.seats, new Catches(room), coins, deaths);
  parts.add(new Shoal(room), buttons, menu, ...[line, panel].filter((part) => part !== undefined));
}
