import type { PymMode } from '../../src/records/pym';
import type { HeldMagazine } from '../battle-base/records';
import type { BattleMember } from '../battle-base/records';
import type { PymCannonState } from '../pym/cannons/PymNativeCannonRules';
import { pymMagazineActive } from '../pym/magazines/PymMagazineState';
import type { BattleRoom } from './records';

/** What the view knows of the table. Bets are the room's own amounts; players read them divided by the credit scale. */
export interface Table {
  /** 0 in a first-generation room. */
  pack: number;
  creditScale: number;
  /** In the order of the tier. */
  powers: readonly number[];
  /** The own bet. */
  selected: number;
  mode: PymMode;
  room: BattleRoom | undefined;
  ownId: string;
  ownSeat: number;
  /** A dialog covers the battle. */
  modal: boolean;
  /** The room is being left. */
  disabled: boolean;
}

export const emptyTable = (): Table => ({
  pack: 0,
  creditScale: 1,
  powers: [],
  selected: 1,
  mode: 'normal',
  room: undefined,
  ownId: '',
  ownSeat: 0,
  modal: false,
  disabled: false,
});

export const ownMember = ({ room, ownId }: Table): BattleMember | undefined =>
  room?.members.find(({ userId }) => userId === ownId);

/** The free weapon of the player, while it is in force. */
export function ownMagazine(table: Table): HeldMagazine | undefined {
  const magazine = ownMember(table)?.magazine;
  return magazine && pymMagazineActive(magazine) ? magazine : undefined;
}

const memberAt = ({ room }: Table, seat: number) => room?.members.find((member) => member.seat === seat);

/** A seat's bet, as far as the room has told it. */
export const seatPower = (table: Table, seat: number): number =>
  seat === table.ownSeat ? table.selected : (memberAt(table, seat)?.power ?? table.powers[0] ?? 1);

/** What a seat fires with. What is given overrules what the room says. */
export function cannonState(table: Table, seat: number, power?: number, mode?: PymMode): PymCannonState {
  const { powers, selected, creditScale, ownSeat } = table;
  const bets = powers.length > 0 ? powers : [power ?? selected];
  return {
    power: (power ?? seatPower(table, seat)) / creditScale,
    powers: bets.map((bet) => bet / creditScale),
    mode: mode ?? (seat === ownSeat ? table.mode : memberAt(table, seat)?.pymMode) ?? 'normal',
  };
}

/** The bet one step up or down. The second family's go round; the first generation's end at both ends. */
export function neighbourBet({ pack, powers, selected }: Table, direction: 1 | -1): number | undefined {
  const at = powers.indexOf(selected);
  if (at < 0 || powers.length < 2) return undefined;
  return pack ? powers.at((at + direction) % powers.length) : powers[at + direction];
}
