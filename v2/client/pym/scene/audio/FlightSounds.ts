/*
 * Keeps track of special shots in the air and plays what belongs to their way. At launch the path
 * is turned into a list of wall times and an end time; the ticks then compare these with the
 * current time. Imported weapons and drills have a map each, because their sounds come from
 * different places. A shot can end by its time or by an impact, whichever comes first, and either
 * way its end is heard once at most.
 */
import type { SoundChannel } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { ShotRecord } from '../../../battle-base/records';
import type { PymWeaponVisual } from '../../weapons/PymWeaponVisualSource';
import type { RoomSound } from './room-sound';

type Bullet = PymWeaponVisual['bullet'];

interface Flight {
  /**
   * Undefined when nothing hums; the shot is still tracked for its walls and its end.
   */
  readonly channel: SoundChannel | undefined;
  /** When the shot touches a wall, in order, and when its way ends. */
  readonly walls: ServerMs[];
  readonly end: ServerMs;
}

interface ImportedFlight extends Flight {
  readonly bullet: Bullet;
  readonly audible: boolean;
}

/** Special shots on their way: they hum or whirr, ring against the walls, and end with a sound. */
export class FlightSounds {
  private readonly imported = new Map<string, ImportedFlight>();
  private readonly drills = new Map<string, Flight>();

  constructor(private readonly room: RoomSound) {}

  /** `humming`: the cannon that fired it is heard. `audible`: the shot itself is. */
  launchImported(shot: ShotRecord, at: ServerMs, bullet: Bullet, humming: boolean, audible: boolean): void {
    // A speed of 0 would give no usable times. A single point is accepted here: such a shot ends
    // as soon as its start delay is over.
    if (!(shot.speed > 0) || shot.flight.length === 0) return;
    // The 0 asks for a loop, so the channel has to be stopped when the shot ends.
    const channel = humming ? this.room.play(bullet.moveSoundID, 0) : undefined;
    this.imported.set(shot.id, { ...timesOf(shot, at), channel, bullet, audible });
  }

  launchDrill(shot: ShotRecord, at: ServerMs): void {
    if (!(shot.speed > 0) || shot.flight.length < 2) return;
    this.drills.set(shot.id, { ...timesOf(shot, at), channel: this.room.port.play('MegaDrillFly', 0) });
    this.room.counts.drillStarts += 1;
  }

  /** Also for a shot that was never heard flying. */
  endImported(projectileId: string, { dieSoundID }: Bullet, audible: boolean): void {
    this.imported.get(projectileId)?.channel?.stop();
    this.imported.delete(projectileId);
    // The tick and the impact packet may both report the same end, and the shot may be gone from
    // the map by then, so `once` decides. It comes last, so an inaudible end doesn't use up the
    // key.
    if (audible && dieSoundID && this.room.once(`imported-end:${projectileId}`)) this.room.play(dieSoundID);
  }

  stopDrill(projectileId: string, completed: boolean): void {
    const drill = this.drills.get(projectileId);
    // Leaving the map is what makes the explosion sound once: a second call finds nothing. Ids of
    // other shots end here too.
    if (!drill) return;
    drill.channel?.stop();
    this.drills.delete(projectileId);
    this.room.counts.drillStops += 1;
    if (completed) this.room.port.play('MegaDrillExplosion');
  }

  tickImported(now: ServerMs): void {
    for (const [id, { walls, end, bullet, audible }] of this.imported) {
      // The walls come before the end, so a late tick still rings those that were passed. A 0
      // takes the times off the list without a sound.
      this.touchWalls(walls, now, audible ? bullet.hitWallSoundID : 0);
      if (now >= end) this.endImported(id, bullet, audible);
    }
  }

  tickDrills(now: ServerMs): void {
    for (const [id, { walls, end }] of this.drills) {
      this.touchWalls(walls, now, 'MegaDrillHit');
      if (now >= end) this.stopDrill(id, true);
    }
  }

  private touchWalls(walls: ServerMs[], now: ServerMs, sound: number | string): void {
    while (walls.length > 0 && walls[0]! <= now) {
      walls.shift();
      if (!sound) continue;
      this.room.port.play(sound);
      this.room.counts.wallSounds += 1;
    }
  }

  dispose(): void {
    for (const { channel } of this.imported.values()) channel?.stop();
    // Counted as stopped, but without the explosion.
    for (const id of this.drills.keys()) this.stopDrill(id, false);
  }
}

/**
 * Launched at 1000 with speed 1000 along x = 0, 500, 800, the points are reached at 1500 and 1800.
 * The last is the end and not a wall, so the walls are [1500] and the end is 1800.
 */
function timesOf({ flight, speed, startDelayMs }: ShotRecord, launchedAt: ServerMs): Pick<Flight, 'walls' | 'end'> {
  let at = launchedAt + startDelayMs;
  // `slice` shifts the index by one, so `flight[i]` is the point before this one.
  const walls = flight.slice(1).map(({ x, y }, i) => {
    at += (Math.hypot(x - flight[i]!.x, y - flight[i]!.y) / speed) * 1000;
    return at;
  });
  walls.pop();
  return { walls, end: at };
}
