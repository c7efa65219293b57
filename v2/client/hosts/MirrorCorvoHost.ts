import { assertMirrorCorvoPublic } from '../../src/mirror-corvo/bridge';
import type { MirrorCorvoMessage } from '../../src/mirror-corvo/records';
import { isRecord } from '../../src/primitives';
import { MIRROR_CORVO } from './dialects';
import { gameName } from './game-name';
import { RoomPageHost } from './RoomPageHost';

/** Shows the third family's game in its own page. */
export class MirrorCorvoHost extends RoomPageHost {
  private readonly life = new AbortController();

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

  override dispose(): void {
    this.life.abort();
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

  /** The game's own exit leads to another page. Where the browser tells of it, this one stays: a finger may lie on it. */
  private keepPage(exit: URL): void {
    const { navigation } = (this.iframe.contentWindow ?? {}) as { navigation?: Navigation };
    navigation?.addEventListener('navigate', (event) => {
      if (event.destination.url !== exit.href) return;
      event.preventDefault();
      if (!this.closed) this.onMessage({ type: 'mirrorCorvo.exit' });
    });
  }

  /** The exit's page has no port. */
  private takeExit({ source, origin, data }: MessageEvent<unknown>): void {
    const isOwn = source === this.iframe.contentWindow && origin === location.origin;
    if (isOwn && isRecord(data) && data.type === 'mirrorCorvo.exit') this.onMessage({ type: 'mirrorCorvo.exit' });
  }
}
