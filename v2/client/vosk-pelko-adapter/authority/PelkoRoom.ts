import { requireValue, type Fields } from '../../../src/primitives';
import { PELKO_GAME, validatePelkoExchange } from '../../../src/vosk/bridge';
import type { PelkoMember } from '../../../src/vosk/bridge/pelko-members';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import { ExchangeDesk } from '../../vosk-page/ExchangeDesk';
import type { PageMessage } from '../../vosk-page/page';
import type { PelkoDriver } from '../renderer/PelkoDriver';
import { PelkoRoarDisplayFence } from '../syncs/roar/award';
import { Fire } from './Fire';
import { KnownFish } from './KnownFish';
import { integer } from './values';

/** The room that the page shows, and the ways out of it: what all parts of the adapter need. */
export class PelkoRoom {
  readonly ownSeat: number;
  /** Of the last envelope that was applied. */
  revision: number;
  /** For how long fish have swum since the envelope came that is being applied. */
  swumMs = 0;
  isClosed = false;
  readonly fish: KnownFish;
  readonly fire: Fire;
  /** The shots that the game has launched and that still fly, by their ids. */
  readonly shots = new Set<string>();
  /** As the last envelope listed them, by seat. */
  readonly members = new Map<number, PelkoMember>();
  /** The players in the game's own table of its seats. */
  readonly seated = new Map<number, string>();
  /** Until when each seat's cannon rages, by the authority's clock. */
  rage: ReadonlyMap<number, number> = new Map();
  /** What the game was told last: of the room, and the boss that it was warned of. */
  status = { text: '', code: 0 };
  warnedOf: unknown;
  /** Counts the props that the player has asked for. */
  propSequence = 0;
  readonly roars = new PelkoRoarDisplayFence();
  /** Only where the room has an exchange. */
  readonly exchange: ExchangeDesk | undefined;

  constructor(
    readonly init: VoskBridgeInit,
    readonly driver: PelkoDriver,
    readonly emit: (message: PageMessage) => void,
    /** Milliseconds of the page's calendar clock. */
    readonly now: () => number,
  ) {
    const { ownSeat, revision, wdExchange } = init;
    this.ownSeat = ownSeat;
    this.revision = revision;
    this.fish = new KnownFish(now);
    this.fire = new Fire(init, now);
    if (wdExchange != null) this.exchange = new ExchangeDesk(init, validatePelkoExchange);
  }

  requireScope({ protocol, gameType, gamePack, roomId, epoch, revision }: Fields): void {
    const { init } = this;
    const isOwn =
      protocol === 1 &&
      gameType === PELKO_GAME &&
      gamePack === init.gamePack &&
      roomId === init.roomId &&
      epoch === init.epoch;
    requireValue(isOwn, 'PELKO_SCOPE');
    integer(revision);
  }

  /** Tells the player. */
  notice(code: string): void {
    this.emit({ type: 'vosk.bridge.notice', code });
  }
}
