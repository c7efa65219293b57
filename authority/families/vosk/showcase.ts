import type { ServerMs } from '../../../v2/src/records/authority';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { oneOf } from '../../random';
import type { Room } from '../../rooms/room';
import { CARRIERS, isShown } from './bonuses';
import { release, speciesOf } from './newcomers';
import type { TablePart } from './table';

/** Games without carriers in the table have their features' fish here. */
const OTHERS: Partial<Record<VoskSourceId, Readonly<Record<string, number>>>> = {
  38003: { Lightning: 22, Bomb: 23 },
};

const PAUSE_MS = 4000;

/** For development: keeps the fish around that brings the feature to be shown. */
export class Showcase implements TablePart {
  private readonly symbolId: number | undefined;
  private nextAt = 0;

  constructor(private readonly room: Room) {
    const sourceId = room.rules.sourceId as VoskSourceId;
    const carriers = Object.entries(CARRIERS[sourceId]).flatMap(([symbolId, bonuses]) =>
      bonuses.map(({ kind }): [string, number] => [kind, Number(symbolId)]),
    );
    const all = [...carriers, ...Object.entries(OTHERS[sourceId] ?? {})];
    this.symbolId = all.find(([kind]) => isShown(room, kind))?.[1];
  }

  step(now: ServerMs): void {
    const { room, symbolId } = this;
    if (symbolId === undefined || now < this.nextAt) return;
    const species = speciesOf(room, symbolId);
    const isHere = [...room.fish.values()].some((fish) => fish.species === species);
    // Bosses come by themselves.
    if (isHere || species.kind === 'boss') return;
    release(room, species, oneOf(room.random, species.paths), now);
    this.nextAt = now + PAUSE_MS;
  }
}
