/*
 * Builds the parts of one room, hands them to each other through their constructors and registers
 * them with the table. Construction runs from what others need to what needs it: the sea before
 * the targets, the targets before the gunner, the gunner before seats, menus and reticle. The
 * order of registration is a separate one. The gunner is returned so that the caller can steer the
 * same cannon that the finger does.
 */
import type { Mirror7011SpecialChange } from '../../../src/mirror7011/specials/Mirror7011SpecialModel';
import { Coins } from './catches/Coins';
import { Dying } from './catches/Dying';
import { Prizes } from './catches/Prizes';
import { AutoMenu } from './fire/AutoMenu';
import { Gunner } from './fire/Gunner';
import { Reticle } from './fire/Reticle';
import { Targets } from './fire/Targets';
import { followFinger } from './fire/touch';
import type { M7011Table } from './M7011Table';
import { Guide } from './menu/Guide';
import { Options } from './menu/Options';
import { Bowls } from './owned/Bowls';
import { Claims } from './owned/claims';
import { Duel } from './owned/Duel';
import { Jackpots } from './owned/Jackpots';
import { Receipt } from './owned/Receipt';
import { Backdrop } from './sea/Backdrop';
import { Guns } from './sea/Guns';
import { Impacts } from './sea/Impacts';
import { Ombrel } from './sea/Ombrel';
import { Reactions } from './sea/Reactions';
import { Sea } from './sea/Sea';
import { Controls } from './seats/Controls';
import { Seats } from './seats/Seats';
import { Choices } from './specials/Choices';
import { Firecracker } from './specials/Firecracker';
import { Hammer } from './specials/Hammer';
import { OwnPanels } from './specials/OwnPanels';
import { Props } from './specials/Props';
import { rewardMaker } from './specials/rewards';
import { ScratchCards } from './specials/ScratchCards';
import { TableBoards } from './specials/TableBoards';

/** Makes all parts of the room. They hear of what happens in the order in which they stand here. */
export function joinParts(table: M7011Table, present: (change: Mirror7011SpecialChange) => void): Gunner {
  // Made first because targets and dying need it, yet it stands fourth in the list below, behind
  // the parts that must still find a fish in it.
  const sea = new Sea(table);
  const guns = new Guns(table);
  const targets = new Targets(table, sea);
  const gunner = new Gunner(table, targets, guns);
  const impacts = new Impacts(table);
  const seats = new Seats(table, gunner);
  const autoMenu = new AutoMenu(table, gunner);
  const coins = new Coins(table);
  const prizes = new Prizes(table, coins);
  const dying = new Dying(table, sea, impacts);
  const props = new Props(table);
  const rewardOf = rewardMaker(table, coins, prizes);
  const choices = new Choices(table, present);
  const claims = new Claims(table, choices);
  const panels = new OwnPanels(table, choices);
  const cards = new ScratchCards(table, choices);
  const guide = new Guide(table);
  // Set before the list below, whose remaining parts are constructed as arguments of add and so
  // find the fronts in place. Parts made above can't read them in their constructors. Guide,
  // choices and claims are reachable here but are not registered as parts themselves.
  table.fronts = { cards, panels, autoMenu, guide, choices, claims };
  table.parts.add(
    // What answers a hit still finds the fish in the sea.
    new Ombrel(table, sea, coins, prizes),
    new Backdrop(table),
    new Reactions(table, sea, impacts),
    sea,
    dying,
    guns,
    impacts,
    prizes,
    coins,
    props,
    new Firecracker(table, props, rewardOf),
    new Hammer(table, props, dying, impacts, rewardOf),
    new TableBoards(table, prizes, seats.across),
    panels,
    cards,
    new Bowls(table, claims),
    new Jackpots(table),
    new Receipt(table),
    new Duel(table, claims),
    seats,
    gunner,
    autoMenu,
    new Controls(table, gunner, autoMenu, seats.across),
    new Reticle(table, gunner, targets),
    new Options(table, guide),
  );
  // Touches are connected last, when the gunner and all that it works with exist.
  followFinger(table, gunner);
  return gunner;
}
