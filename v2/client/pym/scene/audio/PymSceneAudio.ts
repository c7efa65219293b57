/*
 * Turns room events into sound and drops those that come while no stay is open. A stay, opened by
 * configure for a known pack, holds one RoomSound, whose seen keys, counters and player session
 * are shared by the music, seat, flight and impact parts. Launches, impacts and tide warnings must
 * pass its once check before they count or sound. Music calls only set what is wanted; a loop
 * starts or changes in tick, which therefore has to run every frame. Clear ends the stay and its
 * seen keys with it.
 */
import { SOURCE_PACKS } from '../../../../src/numeric/source-packs';
import { isInteger } from '../../../../src/primitives';
import { packRow } from '../../../../src/pym/capture/dispatch';
import { speciesKey } from '../../../../src/pym/capture/species';
import { TIDE_MS } from '../../../../src/pym/path-delay';
import { PYM_DRILL } from '../../../../src/pym/weapons';
import type { ServerMs } from '../../../../src/records/authority';
import type { ViewFish } from '../../../../src/records/view-fish';
import type { ImpactBody, LaunchBody, SpecialShot } from '../../../battle-base/records';
import { dragonData, dragonSoundChannel } from '../../art';
import { pymGame } from '../../games';
import { pymImportedWeapon } from '../../weapons/PymWeaponPresentation';
import { FlightSounds } from './FlightSounds';
import { ImpactSounds } from './ImpactSounds';
import { newCounts, RoomSound, type ScenePort } from './room-sound';
import { SceneMusic } from './SceneMusic';
import { SeatSounds, type SeatMember } from './SeatSounds';

const TIDE_SOUND = 1701;
const FRESH_MS = 5000;

interface SwimmingFish {
  readonly data: Pick<ViewFish, 'species' | 'bornAt' | 'expiresAt'>;
}

interface Warning {
  readonly kind: string;
  readonly id: string;
  readonly at: ServerMs;
  readonly endsAt?: ServerMs;
}

type Mechanic = Readonly<Partial<Record<'dragon7001' | 'sourcePack', Pick<SpecialShot, 'type'>>>>;

const bulletType = ({ dragon7001, sourcePack }: Mechanic): number => dragon7001?.type ?? sourcePack?.type ?? 0;

/**
 * All that a second-family room sounds like beside the clicks of its controls: music, cannons, shots, catches. Times are
 * the server's. What comes twice sounds once.
 */
export class PymSceneAudio {
  /**
   * Handed to each stay's RoomSound, so the counts run on through clear and a change of room.
   */
  readonly evidence = newCounts();
  private stay: RoomStay | undefined;

  constructor(private readonly port: ScenePort = { tables: dragonData, play: dragonSoundChannel }) {}

  /** A pack of another family silences the scene; another room or session begins anew. */
  configure(pack: number, own: string): void {
    const { room } = this.stay ?? {};
    const known = SOURCE_PACKS.get(pack)?.sourceId;
    // A repeated call with the same pack and session must return here: a new stay would restart
    // the music and forget which packets were already heard.
    if (room?.pack === known && (!room || room.own === own)) return;
    this.clear();
    if (known) this.stay = new RoomStay(new RoomSound(known, own, this.port, this.evidence));
  }

  /** The scene shows another sea. */
  background(id: number): void {
    if (!this.stay || !isInteger(id, 1)) return;
    this.stay.music.sea(Number(packRow(this.port.tables(), 'BattleBG', id)?.soundID ?? 0));
  }

  /** Looks for a boss among the fish. */
  symbols(fish: Iterable<SwimmingFish>, serverNow: ServerMs): void {
    if (!this.stay) return;
    const { room, music } = this.stay;
    const symbol = pymGame(room.pack).sounds.boss;
    if (symbol === undefined) return;
    const species = speciesKey(room.pack, symbol);
    // Stays 0 when no living boss is found, and passing that on gives the music back to the sea.
    let sound = 0;
    for (const { data } of fish) {
      // Life is half-open: with bornAt 1000 and expiresAt 5000 the boss counts from 1000 to 4999;
      // without expiresAt he has no end.
      if (data.species !== species || data.bornAt > serverNow || serverNow >= (data.expiresAt ?? Infinity)) continue;
      sound = Number(packRow(this.port.tables(), 'Symbol', symbol)?.bgmSoundID ?? 0);
      break;
    }
    music.boss(sound);
  }

  /** A tide drowns the music. */
  world({ kind, id, at, endsAt = at + TIDE_MS }: Warning, serverNow: ServerMs): void {
    const { room, music } = this.stay ?? {};
    // The once check stands last because it records the key: a warning turned down for its kind or
    // age must not use it up.
    if (!room || kind !== 'tide-warning' || !id || serverNow - at > FRESH_MS || !room.once(`world:${id}`)) return;
    // Only the rest of the tide is silent: with endsAt 15000 and serverNow 12000 the pause lasts
    // 3000 ms, and a tide already over pauses nothing.
    music!.pause(Math.max(0, endsAt - serverNow), serverNow);
    room.speak(TIDE_SOUND);
    room.counts.worldTransitions += 1;
  }

  pauseBackground(durationMs: number, serverNow: ServerMs): void {
    this.stay?.music.pause(durationMs, serverNow);
  }

  /** A bonus game plays above the sea. */
  setOverlayActive(active: boolean): void {
    this.stay?.music.setOverlay(active);
  }

  members({ members }: { readonly members: readonly SeatMember[] }): void {
    this.stay?.seats.members(members);
  }

  launch({ epoch, sessionId, seq, at, combat }: LaunchBody & { epoch?: number }): void {
    const { room, seats, flights } = this.stay ?? {};
    if (!room || !room.once(`fire:${epoch}:${sessionId}:${seq}`)) return;
    room.counts.shots += 1;
    const type = bulletType(combat.mechanic);
    // Asked once per launch, before the loop, so a shot with several projectiles sounds its cannon
    // once.
    const heard = seats!.fire(sessionId, type);
    const { bullet } = pymImportedWeapon(room.pack, type) ?? {};
    for (const shot of combat.projectiles) {
      // A bullet row takes precedence over the drill path, and for other players' shots its own
      // isSoundByOther is passed beside the cannon's answer.
      if (bullet) flights!.launchImported(shot, at, bullet, heard, sessionId === room.own || bullet.isSoundByOther);
      else if (type === PYM_DRILL && heard) flights!.launchDrill(shot, at);
    }
  }

  impact(packet: ImpactBody): void {
    const { room, impacts } = this.stay ?? {};
    if (!room?.once(`impact:${packet.sessionId}:${packet.roomSeq}`)) return;
    impacts!.impact(packet, bulletType(packet.combat.mechanic));
  }

  tick(serverNow: ServerMs): void {
    const { flights, impacts, music } = this.stay ?? {};
    flights?.tickImported(serverNow);
    impacts?.tickCues(serverNow);
    music?.tick(serverNow);
    flights?.tickDrills(serverNow);
    impacts?.tickFrost(serverNow);
  }

  clear(): void {
    this.stay?.dispose();
    this.stay = undefined;
  }
}

/** One stay in a room, from its first snapshot until the player leaves. */
class RoomStay {
  readonly music: SceneMusic;
  readonly seats: SeatSounds;
  readonly flights: FlightSounds;
  readonly impacts: ImpactSounds;

  constructor(readonly room: RoomSound) {
    this.music = new SceneMusic(room);
    this.seats = new SeatSounds(room);
    this.flights = new FlightSounds(room);
    // Needs this.flights, so it has to be built after it.
    this.impacts = new ImpactSounds(room, this.flights);
  }

  dispose(): void {
    this.music.stop();
    this.flights.dispose();
    this.room.dispose();
  }
}
