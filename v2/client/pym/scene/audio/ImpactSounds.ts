/*
 * Plays what follows from an impact packet: the hit, the end of the shots, freezing, calls for
 * caught fish and season wins. Sounds that come later are kept as cues until `tickCues` finds them
 * due. Shots in the air belong to `FlightSounds`, which is told here which of them have ended, and
 * the calls are left to `CaptureVoices`.
 */
import type { ServerMs } from '../../../../src/records/authority';
import type { PymCapture } from '../../../../src/records/pym';
import type { ImpactBody } from '../../../battle-base/records';
import { pymSeasonWinSounds } from '../../art/audio/PymSeasonAudio';
import { pymGame } from '../../games';
import { pymImportedWeapon } from '../../weapons/PymWeaponPresentation';
import { CaptureVoices } from './CaptureVoices';
import type { FlightSounds } from './FlightSounds';
import type { RoomSound } from './room-sound';

/** What a shot sounds like where it hits, and what is heard of those whom it catches or freezes. */
export class ImpactSounds {
  private readonly voices: CaptureVoices;
  /** Until when each fish stays frozen. */
  private readonly frozen = new Map<string, ServerMs>();
  /**
   * In the order they were added, not sorted by time.
   */
  private cues: { at: ServerMs; sound: number }[] = [];

  constructor(
    private readonly room: RoomSound,
    private readonly flights: FlightSounds,
  ) {
    this.voices = new CaptureVoices(room);
  }

  impact(packet: ImpactBody, type: number): void {
    const { sessionId, combat, at } = packet;
    const ended = combat.mechanic.endedProjectileIds ?? [];
    const weapon = pymImportedWeapon(this.room.pack, type);
    if (weapon) {
      const { bullet } = weapon;
      const audible = sessionId === this.room.own || bullet.isSoundByOther;
      // One sound for each point that was hit.
      if (audible) combat.impacts.forEach(() => this.room.play(bullet.hitSoundID));
      // Passed on even when it isn't audible, because a hum that was started must still stop.
      for (const id of ended) this.flights.endImported(id, bullet, audible);
    }
    if (pymGame(this.room.pack).sounds.freeze) this.freeze(packet);
    for (const capture of combat.captures) {
      this.voices.voice(packet, capture, type);
      this.celebrate(capture, at);
    }
    // Done for every weapon: ids that aren't drills in flight are ignored.
    for (const id of ended) this.flights.stopDrill(id, true);
  }

  private freeze({ combat, at }: ImpactBody): void {
    for (const { fishId, until } of combat.mechanic.frost ?? []) {
      // A fish that is still frozen makes no sound again, and its time isn't extended: frozen
      // until 5000, a frost at 4000 that lasts until 7000 is passed over, while one at 5000 is
      // heard.
      if (until <= at || (this.frozen.get(fishId) ?? 0) > at) continue;
      this.frozen.set(fishId, until);
      this.room.port.play('FrzSlow');
      this.room.counts.freeze += 1;
    }
  }

  private celebrate(capture: PymCapture, at: ServerMs): void {
    const { pack, port, counts } = this.room;
    const sounds = pymSeasonWinSounds(pack, port.tables(), capture);
    // `once` comes last, so a capture without season sounds doesn't use up its key. A repeated
    // packet adds neither sounds nor cues.
    if (sounds.length === 0 || !capture.fishId || !this.room.once(`capture:${capture.fishId}`)) return;
    counts.seasonWins += 1;
    for (const { soundID, elapsedTime } of sounds) {
      // A delay of 300 in a packet of 1000 becomes a cue for 1300.
      if (elapsedTime === 0) this.room.play(soundID);
      else this.cues.push({ at: at + elapsedTime, sound: soundID });
    }
  }

  tickCues(now: ServerMs): void {
    const due = this.cues.filter((cue) => cue.at <= now);
    if (due.length === 0) return;
    // Taken off the list before they play, so each cue is heard once. After a long gap all that
    // are due sound in the same tick.
    this.cues = this.cues.filter((cue) => cue.at > now);
    for (const { sound } of due) this.room.play(sound);
  }

  tickFrost(now: ServerMs): void {
    // Keeps the map from growing. `freeze` compares the times itself, so an entry that has run out
    // doesn't block a new frost.
    for (const [fish, until] of this.frozen) if (until <= now) this.frozen.delete(fish);
  }
}
