import type { ServerMs } from '../../../v2/src/records/authority';
import { carrierRows } from '../../../v2/src/vosk/carriers';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { oneOf } from '../../random';
import { tell } from '../../rooms/events';
import type { Room } from '../../rooms/room';
import { isShown } from './bonuses';
import { isTaken, release, speciesOf } from './newcomers';
import type { TablePart } from './table';

const PAUSE_MS = 4000;

/** For development: keeps the fish around that brings the feature to be shown. */
export class Showcase implements TablePart {
  private nextAt = 0;

  constructor(private readonly room: Room) {}

  step(now: ServerMs): void {
    const { room } = this;
    if (room.show === undefined || now < this.nextAt) return;
    const shown = carrierRows(room.rules.sourceId as VoskSourceId).find(([kind]) => isShown(room, kind));
    const species = shown && speciesOf(room, shown[1][0]!);
    // Bosses come by themselves, and have the pond for themselves.
    if (!species || species.kind === 'boss' || isTaken(room, now)) return;
    if ([...room.fish.values()].some((fish) => fish.species === species)) return;
    // Money comes with the fish that pay most.
    const prize = isShown(room, 'Money') ? species.prizes.at(-1) : undefined;
    const fish = release(room, species, oneOf(room.random, species.paths), now, prize);
    tell(room, { kind: 'spawn', at: now, fish: [room.rules.fishRow(fish, now)] });
    this.nextAt = now + PAUSE_MS;
  }
}
