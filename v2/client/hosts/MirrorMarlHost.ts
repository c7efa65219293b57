/*
 * Hosts a game page for a known source and filters what that page says. Messages from the page
 * pass the check in take before the base class sees them, and hear answers a socket's opening.
 * deliver sends messages the other way, tagged with their socketId.
 */
import { assertMirrorMarlPublic } from '../../src/mirror-marl/bridge';
import type { MirrorMarlMessage } from '../../src/mirror-marl/records';
import { isMarlSource, type MarlSourceId } from '../../src/mirror-marl/sources';
import { isRecord, requireValue } from '../../src/primitives';
import { MIRROR_MARL } from './dialects';
import { gameName } from './game-name';
import { RoomPageHost } from './RoomPageHost';

export interface MirrorMarlInit {
  sourceId: number;
  /** These two in rooms of the authority. */
  shotIntervalMs?: number;
  amountScale?: 10000;
}

/** Shows a fourth-family game in its own page. */
export class MirrorMarlHost extends RoomPageHost {
  constructor(
    container: HTMLElement,
    init: MirrorMarlInit,
    onMessage: (message: unknown) => void,
    base = '/migration/marl/',
  ) {
    // Narrows the id before it becomes part of the page's address, so an unknown one stops
    // construction before a frame exists.
    const sourceId = knownSource(init.sourceId);
    const place = { container, address: `${base}${sourceId}/index.html`, title: gameName(sourceId) };
    super(place, MIRROR_MARL, { type: 'mirrorMarl.init', protocol: 1, ...init }, onMessage);
  }

  deliver(socketId: number, messages: readonly MirrorMarlMessage[]): void {
    this.receive({ type: 'mirrorMarl.messages', socketId, messages });
  }

  /** A message that may not pass is dropped. */
  protected override take(message: unknown): void {
    try {
      assertMirrorMarlPublic(message);
    } catch {
      return;
    }
    // Stays outside the try, so that only a failed check is swallowed and errors from handling the
    // message still surface.
    super.take(message);
  }

  protected override hear(message: unknown): void {
    if (isRecord(message) && message.type === 'mirrorMarl.socket.open') {
      // The reply repeats the page's own socketId and goes out before super.hear gets the message.
      this.post({ type: 'mirrorMarl.socket.opened', socketId: message.socketId });
    }
    super.hear(message);
  }
}

function knownSource(sourceId: number): MarlSourceId {
  requireValue(isMarlSource(sourceId), 'MIRROR_MARL_SOURCE');
  return sourceId;
}
