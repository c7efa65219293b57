import { isPymFree } from '../../../../src/pym/weapons';
import type { PymMagazine } from '../../../../src/records/pym';
import { pymOrdinaryFort } from '../../cannons/PymNativeCannonRules';
import { pymMagazineActive } from '../../magazines/PymMagazineState';
import { pymNativeSpecialCannon } from '../../weapons/PymNativeSpecialCannon';
import type { PymFortRow } from '../../weapons/weapon-rows';
import type { RoomSound } from './room-sound';

export interface SeatMember {
  readonly sessionId: string;
  readonly magazine?: Partial<PymMagazine> | null;
}

/** What a cannon sounds like; other players' may be silent. */
type FortSound = Pick<PymFortRow, 'bulletType' | 'changeFortSoundID' | 'fireSoundID' | 'isSoundByOther'>;

/** The cannons at the table: each is heard firing, and when it becomes another one. */
export class SeatSounds {
  /** Bullet type by session. */
  private readonly types = new Map<string, number>();

  constructor(private readonly room: RoomSound) {}

  members(members: readonly SeatMember[]): void {
    for (const { sessionId, magazine } of members) {
      const held = magazine as Parameters<typeof pymMagazineActive>[0];
      const type = held && pymMagazineActive(held) ? held.type : 0;
      const known = this.types.get(sessionId);
      // A paid cannon is known from its shots only: an empty magazine says nothing about it.
      if (type || known === undefined || this.isFree(known)) this.change(sessionId, type);
    }
    const present = new Set(members.map(({ sessionId }) => sessionId));
    for (const session of this.types.keys()) if (!present.has(session)) this.types.delete(session);
  }

  /** The first cannon that a seat shows is silent. */
  change(session: string, type: number): void {
    const known = this.types.get(session);
    if (known === type) return;
    this.types.set(session, type);
    const fort = this.fort(type);
    if (known === undefined || !fort?.changeFortSoundID || !this.isHeard(session, fort)) return;
    this.room.play(fort.changeFortSoundID);
    this.room.counts.changes += 1;
  }

  /** True when the seat's cannon is heard. */
  fire(session: string, type: number): boolean {
    this.change(session, type);
    const fort = this.fort(type);
    const heard = this.isHeard(session, fort);
    if (heard && fort?.fireSoundID) this.room.play(fort.fireSoundID);
    return heard;
  }

  private isHeard(session: string, fort: FortSound | undefined): boolean {
    return session === this.room.own || fort?.isSoundByOther === true;
  }

  private isFree(type: number): boolean {
    return isPymFree(this.room.pack, type);
  }

  private fort(type: number): FortSound | undefined {
    const { pack, port } = this.room;
    const rows = port.tables().Fort as unknown as readonly FortSound[] | undefined;
    if (rows) return rows.find(({ bulletType }) => bulletType === type);
    return type ? pymNativeSpecialCannon(pack, type)?.fort : pymOrdinaryFort(pack);
  }
}
