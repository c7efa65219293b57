/*
 * Patches the prototypes of the authority's wire classes, so that lines and links already open
 * change their habits too. Messages pass through other.say, states go out only if other.shows
 * agrees, and bonus steps fail while it is busy.
 */
import { vi } from 'vitest';
import { stateFor } from '../../authority/rooms/state';
import { FeatureSequence } from '../../authority/wire/feature-sequence';
import { PacketLine } from '../../authority/wire/packet-line';
import { PlayerLink } from '../../authority/wire/player-link';
import { fail } from '../../v2/src/primitives';
import type { OtherAuthority } from '../matches/habits';

/** From now on whoever plays at our authority meets the other one. */
export function speakAs(other: OtherAuthority): void {
  // Taken before the spies replace them: calling this.send inside its own spy would never end.
  const { send, sendState } = PacketLine.prototype;
  vi.spyOn(PacketLine.prototype, 'send').mockImplementation(function (this: PacketLine, ...messages) {
    // other.say is looked up at each send, so one assigned later takes effect.
    send.apply(this, messages.map(other.say));
  });
  vi.spyOn(PacketLine.prototype, 'sendState').mockImplementation(function (this: PacketLine, state, ...replies) {
    if (other.shows(state.at)) sendState.call(this, state, ...replies);
    else if (replies.length > 0) this.send(...replies);
  });
  const { answerTo } = FeatureSequence.prototype;
  vi.spyOn(FeatureSequence.prototype, 'answerTo').mockImplementation(function (this: FeatureSequence, ...step) {
    return other.isBusy() ? fail('SERVER_BUSY') : answerTo.apply(this, step);
  });
  const { seatTaken } = PlayerLink.prototype;
  vi.spyOn(PlayerLink.prototype, 'seatTaken').mockImplementation(function (this: PlayerLink, phase, sessionId) {
    if (!other.hidesEnds) seatTaken.call(this, phase, sessionId);
    else if (phase === 'settling') showOn(this);
  });
}

/** The player has lost his place, and the room goes on before his eyes. */
function showOn(link: PlayerLink): void {
  // Both are read before the link forgets its room, because the timer goes on using them.
  const line = link['line'];
  const { room, seat } = link['placement']!;
  link['forgetRoom']();
  const show = () => line.isFree && line.sendState(stateFor(room, seat, line.shownEvent));
  setInterval(show, room.rules.pushEveryMs);
}
