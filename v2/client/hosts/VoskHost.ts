/*
 * Puts a game's page into a container and joins it to its room. The init is checked before a frame
 * is asked for, and later goes out ahead of the messages that have waited. Three inherited steps
 * are narrowed here: what is kept while the page loads, which of its messages are taken, and what
 * happens when it doesn't start in time.
 */
import { DomainError, isRecord } from '../../src/primitives';
import { PELKO_GAME, validateInit, validatePelkoInit } from '../../src/vosk/bridge';
import type { VoskSourceId } from '../../src/vosk/products';
import type { VoskBridgeInit } from '../../src/vosk/records';
import { VOSK_ROOM, type PageMessage } from './dialects';
import { RoomPageHost } from './RoomPageHost';

export interface VoskHostOptions {
  readonly container: HTMLElement;
  readonly init: VoskBridgeInit;
  readonly onMessage: (message: unknown) => void;
  readonly basePath?: string;
  readonly bootTimeoutMs?: number;
}

/** One page serves 38001 and 38002. */
const FOLDERS: Readonly<Record<VoskSourceId, string>> = {
  14003: '14003',
  38001: 'brann',
  38002: 'brann',
  38003: '38003',
};

const STATE = 'vosk.authority.state';

/** Shows a first-family game in its own page. */
export class VoskHost extends RoomPageHost {
  constructor({ container, init, onMessage, basePath = '/vosk/', bootTimeoutMs }: VoskHostOptions) {
    const { gameType } = init;
    const checked = gameType === PELKO_GAME ? validatePelkoInit(init) : validateInit(init);
    const address = VoskHost.address(gameType, basePath);
    const title = `VOSK ${gameType} 原始 Tolmo 画面`;
    // A timeout of zero goes on as undefined, just like a missing one.
    super({ container, address, title, bootMs: bootTimeoutMs || undefined }, VOSK_ROOM, { ...checked }, onMessage);
  }

  static address(sourceId: VoskSourceId, basePath: string): string {
    return `${basePath}${FOLDERS[sourceId]}/index.html`;
  }

  static mount(
    container: HTMLElement,
    init: VoskBridgeInit,
    onMessage: (message: unknown) => void,
    basePath?: string,
  ): VoskHost {
    return new VoskHost({ container, init, onMessage, basePath });
  }

  /** Of states in a row the page needs the newest alone. */
  protected override keep(message: PageMessage): void {
    // The older state leaves before the limit is checked, so a full queue that ends in a state
    // still takes a newer one. A state followed by another message stays, which keeps the order of
    // events.
    if (message.type === STATE && this.waiting.at(-1)?.type === STATE) this.waiting.pop();
    super.keep(message);
  }

  protected override take(message: unknown): void {
    // Anything without a text type is dropped here, with no error.
    if (isRecord(message) && typeof message.type === 'string') super.take(message);
  }

  /** Whoever listens learns of a page that doesn't start as of any other error. */
  protected override expire(): void {
    const { timeout: code } = this.dialect.codes;
    this.fail(new DomainError(code));
    this.onMessage({ type: 'vosk.bridge.error', code });
  }
}
