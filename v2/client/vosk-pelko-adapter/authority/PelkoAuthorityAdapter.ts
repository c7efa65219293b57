import type { Fields } from '../../../src/primitives';
import { validatePelkoInit } from '../../../src/vosk/bridge';
import type { PageMessage } from '../../vosk-page/page';
import type { PelkoDriver } from '../renderer/PelkoDriver';
import { enterRoom } from './enter-room';
import { receive } from './envelopes/receive';
import { PelkoRoom } from './PelkoRoom';
import { Requests } from './requests/routes';

/** What the hosted game's own controls ask of the authority. */
export interface HostedRequests {
  /** A request as the game would have sent it to its own server. */
  request(route: string, payload: Fields): boolean;
}

/**
 * Stands between the client and hosted game 38003 for one stay in a room: the game shows what the authority's envelopes say,
 * and what the player does in it goes out as intents. It decides nothing.
 */
export class PelkoAuthorityAdapter implements HostedRequests {
  private readonly room: PelkoRoom;
  private readonly requests: Requests;

  constructor(
    init: unknown,
    driver: PelkoDriver,
    emit: (message: PageMessage) => void,
    now: () => number = Date.now,
    initReceivedAt = now(),
  ) {
    this.room = new PelkoRoom(validatePelkoInit(init), driver, emit, now);
    this.requests = new Requests(this.room);
    enterRoom(this.room, initReceivedAt);
  }

  /** Takes an envelope or a reply. False when it is out of date. */
  receive(message: unknown): boolean {
    return receive(this.room, message);
  }

  request(route: string, payload: Fields): boolean {
    return this.requests.take(route, payload);
  }

  dispose(): void {
    const { room } = this;
    if (room.isClosed) return;
    room.isClosed = true;
    room.driver.dispose();
  }
}
