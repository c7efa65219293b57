import type { MarlSourceId } from '../../../src/mirror-marl/sources';
import { marlPresenters } from '../features';
import { Catches } from './catches/Catches';
import { Coins } from './catches/Coins';
import { Deaths } from './catches/Deaths';
import { joinMenu } from './controls/Menu';
import { ModeButtons } from './controls/ModeButtons';
import { AutoFishing } from './extras/AutoFishing';
import { Festival } from './extras/Festival';
import { Laser } from './extras/Laser';
import { prepareNotice } from './extras/notice';
import { Payouts } from './extras/Payouts';
import { SecondStage } from './extras/SecondStage';
import { SpecialModes } from './extras/SpecialModes';
import { Weapons } from './extras/Weapons';
import { LockLine } from './fire/LockLine';
import { Shots } from './fire/Shots';
import type { Marl5009ModeHud } from './joins';
import type { MarlPart } from './MarlPart';
import type { MarlTable } from './MarlTable';
import { Backdrop } from './sea/Backdrop';
import { HealthBars } from './sea/HealthBars';
import { Shoal } from './sea/Shoal';
import { Seats } from './seats/Seats';

interface Joined {
  readonly room: MarlTable;
  readonly coins: Coins;
  readonly buttons: ModeButtons;
  readonly modes: Marl5009ModeHud | undefined;
}

/** What only some games have. */
const EXTRAS: Readonly<Record<MarlSourceId, (joined: Joined) => Promise<readonly MarlPart[]>>> = {
  5001: async ({ room, coins, buttons }) => [await Weapons.build(room, coins, buttons)],
  5004: ({ room }) => Promise.all([Festival.build(room), Laser.build(room), HealthBars.build(room)]),
  5005: async ({ room }) => [await Festival.build(room)],
  async 5009({ room, coins, buttons, modes }) {
    const payouts = await Payouts.build(room, coins);
    const weapons = await Weapons.build(room, coins, buttons);
    weapons.notice = await prepareNotice(room);
    const stage = await SecondStage.build(room, payouts);
    return [stage, payouts, weapons, ...(modes ? [new SpecialModes(room, modes, buttons)] : [])];
  },
};

/** Makes all that a game's room consists of. The order is that in which the parts hear of what happens. */
export async function joinParts(room: MarlTable): Promise<void> {
  const { art, parts, sourceId } = room;
  const modes = sourceId === 5009 ? await marlPresenters.prepareMarl5009ModeHud?.(art) : undefined;
  room.seats = await Seats.build(room, room.bets, (step) => room.changeBet(step), modes);
  const [backdrop, shots, coins, deaths, line, buttons] = await Promise.all([
    Backdrop.build(room),
    Shots.build(room),
    Coins.build(room),
    Deaths.build(room),
    LockLine.build(room),
    ModeButtons.build(room),
  ]);
  const extras = await EXTRAS[sourceId]({ room, coins, buttons, modes });
  // The panel lies over the menu.
  const over = [await joinMenu(room), await AutoFishing.join(room, buttons)];
  // Whoever needs the caught fish alive comes before their deaths.
  parts.add(backdrop, ...extras, shots, room.seats, new Catches(room), coins, deaths, new Shoal(room), buttons, line);
  parts.add(...over.filter((part) => part !== undefined));
}
