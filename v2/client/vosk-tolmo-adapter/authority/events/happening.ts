import { isRecord, type Fields } from '../../../../src/primitives';
import { displayBalance, integer } from '../../../../src/vosk/bridge';
import type { VoskMember } from '../../../../src/vosk/records';
import type { AdapterParts } from '../parts';

/** An event of the room, and what is known of its player when it comes. */
export interface Happening {
  readonly event: Fields;
  /** The players that its envelope tells of. */
  readonly updates: readonly VoskMember[];
  readonly seat: number;
  readonly member: VoskMember | undefined;
  /** The player's balance in coins. */
  readonly credit: number;
  readonly weapon: number;
  readonly presentation: Fields;
}

export type Teller = (parts: AdapterParts, happening: Happening) => void;

export function happeningOf({ room, members }: AdapterParts, event: Fields, updates: readonly VoskMember[]): Happening {
  const seat = integer(event.seat ?? room.ownSeat, 0, 3);
  const member = updates.find((row) => row.seat === seat) ?? members.get(seat);
  const firstLevel = room.gameType === 38002 ? 1 : 0;
  return {
    event,
    updates,
    seat,
    member,
    credit: member ? displayBalance(member.balance) : 0,
    weapon: (event.weaponLevel as number | undefined) ?? member?.weaponLevel ?? firstLevel,
    presentation: isRecord(event.presentation) ? event.presentation : {},
  };
}
