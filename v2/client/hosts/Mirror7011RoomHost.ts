import { assertMirror7011Public, type Mirror7011PublicPlayer } from '../../src/mirror7011';
import type { Mirror7011Battle } from '../../src/mirror7011/records';
import { MIRROR_7011_ROOM } from './dialects';
import { gameName } from './game-name';
import { RoomPageHost } from './RoomPageHost';

/** What the fifth family's room page starts from. */
export interface Mirror7011RoomInit {
  roomId: string;
  epoch: number;
  selfUserId: string;
  selfSeat: number;
  betCredits: number[];
  fireIntervalMs: number;
  snapshot: Mirror7011Battle;
  players: Mirror7011PublicPlayer[];
  walletCredit: number;
  /** Credits in a coin. */
  amountScale: 1000 | 10000;
}

/** Shows the fifth family's room in its own page. */
export class Mirror7011RoomHost extends RoomPageHost {
  constructor(
    container: HTMLElement,
    init: Mirror7011RoomInit,
    onMessage: (message: unknown) => void,
    base = '/migration/7011/',
  ) {
    assertMirror7011Public(init);
    const place = { container, address: `${base}room.html`, title: gameName(7011) };
    super(place, MIRROR_7011_ROOM, { type: 'mirror7011.room.init', ...init }, onMessage);
  }
}
