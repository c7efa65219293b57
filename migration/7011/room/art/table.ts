import type { M7011RoomArtDescriptor, M7011WeaponRow } from '../../../../v2/src/mirror7011/art';

type Needed = 'symbolAssets' | 'bulletBoundary';

/** A cannon with what it fires. */
export type Weapon = Pick<M7011WeaponRow, 'gun' | 'bullet'> & Partial<M7011WeaponRow>;

/** "room-art.json" as packages have it. What isn't needed for a shot may be missing, and costs nothing but itself. */
export interface RoomTable
  extends
    Pick<M7011RoomArtDescriptor, Needed>,
    Partial<Omit<M7011RoomArtDescriptor, Needed | 'weaponAssets' | 'ombrelScene'>> {
  readonly weaponAssets: Readonly<Record<string, Weapon>>;
  readonly ombrelScene?: Partial<M7011RoomArtDescriptor['ombrelScene']>;
}
