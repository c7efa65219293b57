import { Mirror7011FireIntents } from '../../../src/mirror7011';
import type { Mirror7011BattleSnapshot } from '../../../src/mirror7011/records';
import type { PageMessage } from '../../hosts/dialects';
import type { Mirror7011RoomHost } from '../../hosts/Mirror7011RoomHost';
import { state } from '../../main';

/** The fifth family's room while a page shows it. */
export interface Mirror7011Room {
  readonly host: Mirror7011RoomHost;
  /** False once the player has left this room, whatever still waits for an answer. */
  readonly isCurrent: () => boolean;
  /** An own shot awaits its answer. */
  isFiring: boolean;
}

export const mirror7011 = {
  room: undefined as Mirror7011Room | undefined,
  intents: new Mirror7011FireIntents(),
  snapshot: undefined as Mirror7011BattleSnapshot | undefined,
  /** For a look behind the scenes: kept until the next entry. */
  events: 0,
  errors: [] as string[],
};

/** Answers the page, unless the room has changed while the answer was on its way. */
export function answer({ host, isCurrent }: Mirror7011Room, message: PageMessage): void {
  if (isCurrent() && state.route) host.receive(message);
}
