/*
 * Checks a room's init, then gives the base class the page's address, its dialect and the first
 * message.
 */
import { assertMirror7011Public } from '../../src/mirror7011';
import type { Mirror7011RoomInit } from '../../src/mirror7011/room';
import { MIRROR_7011_ROOM } from './dialects';
import { gameName } from './game-name';
import { RoomPageHost } from './RoomPageHost';

/** Shows the fifth family's room in its own page. */
export class Mirror7011RoomHost extends RoomPageHost {
  constructor(
    container: HTMLElement,
    init: Mirror7011RoomInit,
    onMessage: (message: unknown) => void,
    base = '/migration/7011/',
  ) {
    // Runs before super, so an init that fails the check throws before a frame or port exists.
    assertMirror7011Public(init);
    const place = { container, address: `${base}room.html`, title: gameName(7011) };
    super(place, MIRROR_7011_ROOM, { type: 'mirror7011.room.init', ...init }, onMessage);
  }
}
