import { originalPymWinks } from '../../../v2/src/pym/weapons';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import { tell } from '../../rooms/events';
import type { Feature, FireOrder, Room, Shot, Weapon } from '../../rooms/room';
import { shotFields } from '../../rooms/shooting';

/** What makes a shot be at its target at once. */
export const winkOf = (pack: SourcePackId, type: number, { targetFishId }: FireOrder): Partial<Weapon> =>
  targetFishId !== undefined && originalPymWinks(pack, type) ? { winks: true, launch: { pymMovement: 'wink' } } : {};

/** A winking shot whose target was caught a moment before flies on from the muzzle, for all to see. */
export class Winks implements Feature {
  private readonly hidden = new Set<Shot>();

  constructor(private readonly room: Room) {}

  launched(shot: Shot): void {
    if (shot.weapon.winks) this.hidden.add(shot);
  }

  step(): void {
    const { room, hidden } = this;
    for (const shot of hidden) {
      hidden.delete(shot);
      if (!room.shots.has(shot)) continue;
      const { from: position, direction, since: at } = shot.flight;
      tell(room, { kind: 'pym-wink-release', ...shotFields(shot), position, direction, at });
    }
  }
}
