import { assertMirrorCorvoPublic } from '../../src/mirror-corvo/bridge';
import type { MirrorCorvoMessage } from '../../src/mirror-corvo/records';
import { isRecord } from '../../src/primitives';
import { deferred } from '../keel/deferred';
import { MIRROR_CORVO } from './dialects';
import { gameName } from './game-name';
import { RoomPageHost } from './RoomPageHost';

const EXIT = { type: 'mirrorCorvo.exit' };

/** Shows the third family's game in its own page. */
export class MirrorCorvoHost extends RoomPageHost {
  private readonly life = new AbortController();
  private readonly game = deferred<void>();
  private hasStarted = false;

  constructor(
    container: HTMLElement,
    onMessage: (message: unknown) => void,
    base = '/migration/corvo/21008/',
    amountScale = 100,
    allowedBets: readonly number[] = [],
  ) {
    const init = { type: 'mirrorCorvo.init', protocol: 1, sourceId: 21008, amountScale, allowedBets: [...allowedBets] };
    super({ container, address: `${base}index.html`, title: gameName(21008) }, MIRROR_CORVO, init, onMessage);
    const { signal } = this.life;
    window.addEventListener('message', (event) => this.takeExit(event), { signal });
    this.iframe.addEventListener('load', () => this.keepPage(new URL(`${base}exit.html`, location.href)));
  }

  deliver(socketId: number, messages: readonly MirrorCorvoMessage[]): void {
    this.receive({ type: 'mirrorCorvo.messages', socketId, messages });
  }

  /**
   * The page is ready as soon as the game's engine runs. The game itself goes on loading, as long as its files take: the player
   * has a way out all the time.
   */
  override get playable(): Promise<unknown> {
    return this.ready.then(() => this.game.promise);
  }

  override giveUp(): void {
    if (this.hasStarted) this.onMessage(EXIT);
    else super.giveUp();
  }

  override dispose(): void {
    this.life.abort();
    this.game.resolve();
    super.dispose();
  }

  /** A message that may not pass, or that nobody can take, ends the page's start. */
  protected override take(message: unknown): void {
    try {
      assertMirrorCorvoPublic(message);
      super.take(message);
    } catch (error) {
      this.fail(error);
    }
  }

  protected override hear(message: unknown): void {
    const type = isRecord(message) ? message.type : undefined;
    if (type === 'mirrorCorvo.ready') this.hasStarted = true;
    if (type === 'mirrorCorvo.playable') this.game.resolve();
    super.hear(message);
  }

  /** The game's own exit leads to another page. Where the browser tells of it, this one stays: a finger may lie on it. */
  private keepPage(exit: URL): void {
    // The browser's own page for an address that can't be reached belongs to nobody.
    const { navigation } = (this.iframe.contentDocument?.defaultView ?? {}) as { navigation?: Navigation };
    navigation?.addEventListener('navigate', (event) => {
      if (event.destination.url !== exit.href) return;
      event.preventDefault();
      if (!this.closed) this.onMessage(EXIT);
    });
  }

  /** The exit's page has no port. */
  private takeExit({ source, origin, data }: MessageEvent<unknown>): void {
    const isOwn = source === this.iframe.contentWindow && origin === location.origin;
    if (isOwn && isRecord(data) && data.type === EXIT.type) this.onMessage(EXIT);
  }
}
