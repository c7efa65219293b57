/*
 * Builds the parts that react to what a room reports, and returns a table that leads each kind of
 * event to the part that shows it. The parts share one set of awards, panels and game steps, so
 * they have to be created in the order of what they need. Those that move by themselves are also
 * added to the room's parts.
 */
import type { VoskImpactEvent, VoskRefundEvent, VoskRoomEvent } from '../../../src/vosk/records';
import { showLaunch } from '../room/events/launch';
import { Waves } from '../room/events/Waves';
import type { RoomFeatures } from '../room/joins';
import type { VoskPond } from '../room/VoskPond';
import { Awards } from './awards/Awards';
import { bonusKinds } from './bonus-kinds';
import { BonusGames } from './bonus/BonusGames';
import { GameSteps } from './bonus/GameSteps';
import { Captures } from './captures/Captures';
import { showShotEnd } from './captures/shot-end';
import { showRoarPrize } from './dragon/roar-prize';
import { Backpack } from './inventory/Backpack';
import { Panels } from './Panels';
import { ItemBombs, type BombReceipt } from './strikes/ItemBomb';
import { Treasure } from './Treasure';

/**
 * Everything that happens in a room of the first family: what is hit and won, bonus games, automatic fire, the backpack.
 */
export function voskFeatures(room: VoskPond): RoomFeatures {
  const awards = new Awards(room);
  const captures = new Captures(room, awards);
  const panels = new Panels(room.layers.panels);
  const steps = new GameSteps(room);
  const kinds = bonusKinds(room, awards, steps);
  // Not every game has props. They are created before automatic fire, which is given them.
  const props = room.game.props?.(room);
  const autoFire = room.game.autoFire(room, props);
  const bonus = new BonusGames(room, awards, panels, steps, kinds);
  const bombs = new ItemBombs(room, captures, awards);
  const treasure = new Treasure(room, awards);
  const waves = new Waves(room);
  // Stays undefined in games without a backpack; the result then has no openInventory, and whoever
  // calls it must check for that.
  const backpack = room.game.hasBackpack ? new Backpack(room, panels) : undefined;

  const end = (event: VoskImpactEvent | VoskRefundEvent) => showShotEnd(room, captures, event);
  const announce = (event: VoskRoomEvent) => waves.announce(event);
  // Serves the events of items too, since an item can open a bonus game.
  const play: RoomFeatures['events']['feature'] = (event, resume) => bonus.follow(event, resume);
  const fill = (event: VoskRoomEvent) => treasure.follow(event);
  room.parts.add(...(props ? [props] : []), bonus, ...Object.values(kinds), waves, ...treasure.parts, autoFire);
  return {
    events: {
      launch: (event) => showLaunch(room, event),
      impact: end,
      refund: end,
      wave: announce,
      'boss-warning': announce,
      'boss-roar': (event) => showRoarPrize(room, awards, event),
      feature: play,
      item: play,
      'item-bomb'(event, resume) {
        // Both need the receipt: the one shows the bomb in the pond, the other drops the grant
        // from the bombs it keeps as not thrown.
        const receipt = event as BombReceipt;
        bombs.follow(receipt, resume);
        backpack?.follow(receipt);
      },
      ...(props && { prop: (event, resume) => props.follow(event, resume) }),
      lucky: fill,
      'lucky-progress': fill,
    },
    autoFire,
    // Goes through the same steps that the bonus kinds use, so what the player does and what a
    // game does by itself take one way.
    step: (state, op, aim) => steps.send(state, op, { aim }),
    ...(props && { props }),
    ...(backpack && { openInventory: () => room.run(backpack.open()) }),
  };
}
