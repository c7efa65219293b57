import type { VoskImpactEvent, VoskRefundEvent, VoskRoomEvent } from '../../../src/vosk/records';
import { showLaunch } from '../room/events/launch';
import { Waves } from '../room/events/Waves';
import type { RoomFeatures } from '../room/joins';
import type { VoskBattle } from '../room/VoskBattle';
import { autoFire } from './auto/auto-fire';
import { Awards } from './awards/Awards';
import { bonusKinds } from './bonus-kinds';
import { BonusGames } from './bonus/BonusGames';
import { GameSteps } from './bonus/GameSteps';
import { OwnGames } from './bonus/OwnGames';
import { Captures } from './captures/Captures';
import { showShotEnd } from './captures/shot-end';
import { Backpack } from './inventory/Backpack';
import { Panels } from './Panels';
import { ItemBombs } from './strikes/ItemBomb';
import { Treasure } from './Treasure';

/**
 * Everything that happens in a room of the first family: what is hit and won, bonus games, automatic fire, the backpack.
 * Game 38003 joins with its props (`prop`), what its attacks show (`captures`) and its panel (`auto/auto-fire`).
 */
export function voskFeatures(room: VoskBattle): RoomFeatures {
  const awards = new Awards(room);
  const captures = new Captures(room, awards);
  const panels = new Panels(room.layers.panels);
  const games = new OwnGames();
  const steps = new GameSteps(room, games);
  const kinds = bonusKinds(room, awards, games, steps);
  const desk = new BonusGames(room, awards, panels, games, steps, kinds);
  const bombs = new ItemBombs(room, captures, awards);
  const treasure = new Treasure(room, awards);
  const waves = new Waves(room);
  const fire = autoFire(room);
  const hasBackpack = room.art.sourceId === 38001 || room.art.sourceId === 38002;
  const backpack = hasBackpack ? new Backpack(room, panels) : undefined;

  const end = (event: VoskImpactEvent | VoskRefundEvent) => showShotEnd(room, captures, event);
  const announce = (event: VoskRoomEvent) => waves.announce(event);
  const play: RoomFeatures['events']['feature'] = (event, resume) => desk.follow(event, resume);
  const fill = (event: VoskRoomEvent) => treasure.follow(event);
  return {
    events: {
      launch: (event) => showLaunch(room, event),
      impact: end,
      refund: end,
      wave: announce,
      'boss-warning': announce,
      feature: play,
      item: play,
      'item-bomb': (event, resume) => bombs.follow(event, resume),
      lucky: fill,
      'lucky-progress': fill,
    },
    parts: [
      desk,
      ...Object.values(kinds),
      waves,
      ...treasure.parts,
      { layout: (safe, full) => fire.layout?.(safe, full) },
    ],
    desk,
    autoFire: fire,
    ...(backpack && { openInventory: () => room.run(backpack.open()) }),
  };
}
