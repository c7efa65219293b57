import type { Fields } from '../../../../src/primitives';
import { assertPelkoHarmless } from '../../../../src/vosk/bridge/pelko-harmless';
import { openExchange, requestExchange } from '../exchange';
import type { PelkoRoom } from '../PelkoRoom';
import { integer } from '../values';
import { shoot } from './shoot';

/** What the client hears of every intent besides its own fields. */
export interface RequestScope {
  readonly protocol: 1;
  readonly gameType: number;
  readonly roomId: string;
  readonly epoch: number;
  readonly sequence: number;
}

type Command = (room: PelkoRoom, payload: Fields, scope: RequestScope) => boolean;

const leave: Command = ({ emit }, _payload, scope) => {
  emit({ type: 'vosk.intent.leave', ...scope });
  return true;
};

const HANDLER = 'fp.fpHandler.';

const COMMANDS: ReadonlyMap<string, Command> = new Map<string, Command>([
  ['Shoot', shoot],
  ['UseProp', useProp],
  // The game counts for itself here; the authority needs no word of it.
  ['Spin', () => false],
  ['LeaveRoom', leave],
  ['Recompensate', leave],
  ['GetBalance', openExchange],
  ['Exchange', requestExchange],
]);

/** The game's requests, as it would have sent them to its own server. */
export class Requests {
  private sequence = 0;

  constructor(private readonly room: PelkoRoom) {}

  /** True when the authority is asked for something, or the exchange opens. */
  take(route: string, payload: Fields): boolean {
    const { room } = this;
    if (room.isClosed) return false;
    assertPelkoHarmless(payload);
    this.sequence += 1;
    const { gameType, roomId, epoch } = room.init;
    const command = route.startsWith(HANDLER) ? COMMANDS.get(route.slice(HANDLER.length)) : undefined;
    if (command) return command(room, payload, { protocol: 1, gameType, roomId, epoch, sequence: this.sequence });
    room.emit({ type: 'vosk.bridge.unsupported', protocol: 1, gameType, feature: route });
    return false;
  }
}

/** Props are counted by themselves. */
function useProp(room: PelkoRoom, { pt }: Fields, scope: RequestScope): boolean {
  const propType = integer(pt, 1, 3);
  room.propSequence += 1;
  room.emit({ type: 'vosk.intent.special', ...scope, sequence: room.propSequence, action: 'prop', propType });
  return true;
}
