import type { HeldMagazine } from '../../battle-base/records';
import type { TableMember } from '../../battle-base/records';
import { state } from '../../main';
import { pymMagazineActive } from '../../pym/magazines/PymMagazineState';
import { driver } from '../driver';

export const memberOf = (sessionId: string): TableMember | undefined =>
  state.room?.members.find((member) => member.sessionId === sessionId) as TableMember | undefined;

export const ownMember = (): TableMember | undefined =>
  state.room?.members.find(({ userId }) => userId === state.me) as TableMember | undefined;

/** The player's free weapon, while it is in force. */
export function ownMagazine(): HeldMagazine | undefined {
  const magazine = ownMember()?.magazine;
  return magazine && pymMagazineActive(magazine) ? magazine : undefined;
}

/** The special weapon that the player's next shot comes from: a free one, else the paid cannon in use, else none. */
export const nextWeapon = (): number => ownMagazine()?.type ?? driver.scene?.parts.specials?.selected ?? 0;
