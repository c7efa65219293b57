import { vi } from 'vitest';
import { PacketLine } from '../../authority/wire/packet-line';
import type { OtherAuthority } from '../matches/habits';

/** From now on all that our authority sends goes through the other one. */
export function speakAs(other: OtherAuthority): void {
  const { send, sendState } = PacketLine.prototype;
  vi.spyOn(PacketLine.prototype, 'send').mockImplementation(function (this: PacketLine, ...messages) {
    send.apply(this, messages.map(other.say));
  });
  vi.spyOn(PacketLine.prototype, 'sendState').mockImplementation(function (this: PacketLine, state, ...replies) {
    if (other.shows(state.at)) sendState.call(this, state, ...replies);
    else if (replies.length > 0) this.send(...replies);
  });
}
