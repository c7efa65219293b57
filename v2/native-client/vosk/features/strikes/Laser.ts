/*
 * Draws a laser beam from a seat's cannon while its free time lasts, and shows the fish it took
 * when it ends. `follow` sounds the start, and once the shot is aimed `shine` puts up the beam;
 * sound and spark follow only if a beam was really drawn. `end` takes the beam away and, in games
 * with bonus rules, shows ghosts and prizes. The beams are kept by event id, which is how later
 * news finds the one to replace or remove.
 */
import { SeenEvents } from '../../../../src/projection/seen-events';
import { BEAM_MS, freeRemainingMs } from '../../../../src/vosk/page/free-time';
import { isFiniteNumber, isPoint, toDegrees, toRadians } from '../../../../src/vosk/numbers';
import type { VoskFeatureEvent } from '../../../../src/vosk/records';
import { seatSide } from '../../../../src/vosk/weapons';
import type { VoskClip } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import type { TimedPicture } from '../../../room/TimedPictures';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';
import type { BonusKind, BonusNews } from '../bonus/bonus-kind';
import { showGhost } from './ghost';

const BEAM_LENGTH = 2200;
const MOST_STARTS = 64;

/** A beam from the cannon, which takes what lies in its way. */
export class Laser implements BonusKind {
  private readonly beams = new Map<number, TimedPicture>();
  private readonly started = new SeenEvents(MOST_STARTS);

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
  ) {}

  follow({ event, resume, isOwn }: BonusNews): void {
    const { state, sessionId, rotation } = event;
    const { art, play } = this.room;
    // On resume the key isn't even taken, so the sound stays free for live news of the same event.
    if (!resume && this.started.take(`${sessionId}:${state.eventId}`)) play(art.laserStartSound);
    if (state.phase !== 'aimed' || !isFiniteNumber(rotation)) return;
    const cannon = this.shine(event, rotation);
    // A resumed beam is drawn, but silently and without its spark.
    if (!cannon || resume) return;
    if (isOwn) play(art.laserShootSound);
    const spark = art.effects.get('laser-spark');
    if (spark) this.room.effects.animate(this.room.effects.layer, spark, cannon);
  }

  end({ event: { state, hits, seat } }: BonusNews): undefined {
    this.putOut(state.eventId);
    const { room, awards } = this;
    // One that comes out of a backpack alone pays for all fish together.
    if (!room.game.bonus) return;
    for (const hit of hits) {
      const { position } = hit.fish.vosk;
      if (!hit.captured || !isPoint(position)) continue;
      showGhost(room, hit, position);
      awards.show(position, hit.reward, seat, { rate: hit.rate, special: true });
    }
  }

  /** Gives the cannon that it comes from; nothing where it isn't seen. */
  private shine({ seat, state, beamExpiresAt, at }: VoskFeatureEvent, rotation: number) {
    const { art, effects, view, time } = this.room;
    const cannon = view.cannonAt(seat);
    const clip = art.effects.get('laser');
    const now = time.now();
    // A missing cannon, a missing clip and no time left all come out falsy, so the one check below
    // covers them.
    const left = cannon && clip && freeRemainingMs(beamExpiresAt, at, time.receivedAt, now);
    if (!left) return undefined;
    // This must come before the new beam is stored: `putOut` looks up by event id and would
    // otherwise remove the new one.
    this.putOut(state.eventId);
    const node = view.placeFx(effectNode(effects.layer, 'laser'), cannon);
    const side = seatSide(seat);
    const angle = toRadians(rotation);
    // Where the side is -1 the angle stays as it is, so 30 gives 30; where it is 1 the beam turns
    // half round, and 30 gives -150.
    node.rotation = toDegrees(Math.atan2(-side * Math.sin(angle), -side * Math.cos(angle)));
    const beam = effectNode(node).at(BEAM_LENGTH / 2, 0);
    // Stretches the clip to the beam's length: a frame 550 wide is scaled by 4. If the width isn't
    // known, the scale stays 1.
    beam.scaleX = BEAM_LENGTH / (widthOf(clip) ?? BEAM_LENGTH);
    // A beam that is seen late shows only its end.
    const length = Math.min(BEAM_MS, left);
    // With a quarter of `BEAM_MS` left, the clip runs from three quarters of its time to its end.
    const update = (fraction: number) => drawClip(beam, clip, BEAM_MS - length + fraction * length, true);
    const ended = () => void this.beams.delete(state.eventId);
    const effect = { node, born: now, until: now + length, update, ended };
    update(0);
    effects.add(effect);
    this.beams.set(state.eventId, effect);
    return cannon;
  }

  private putOut(eventId: number): void {
    const beam = this.beams.get(eventId);
    if (beam) this.room.effects.remove(beam);
  }
}

const widthOf = ({ tracks }: VoskClip): number | undefined => tracks[0]?.frames[0]?.art?.width;
