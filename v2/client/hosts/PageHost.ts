import { DomainError, isRecord, requireValue } from '../../src/primitives';
import { afterSeen } from '../after-seen';
import { deferred } from '../keel/deferred';
import { cancellation } from '../SubgameAssets/waiting';
import type { PageDialect, PageMessage } from './dialects';
import { followFingers, takeAway } from './take-away';
import { showWhole } from './whole-page';

export interface PagePlace {
  readonly container: HTMLElement;
  readonly address: string;
  /** Names the frame to a screen reader. */
  readonly title: string;
  readonly bootMs?: number;
}

/**
 * The parent's end of a hosted page: a frame on our own origin, and a port that the page is handed once it has loaded.
 * How a page starts, fails and ends is the same for all of them; what else it says is for the subclass.
 */
export abstract class PageHost<Dialect extends PageDialect = PageDialect> {
  readonly iframe: HTMLIFrameElement;
  /** Resolves with the page's ready message; rejects with the code of whatever has kept it from starting. */
  readonly ready: Promise<unknown>;
  protected closed = false;
  protected connected = false;
  private readonly port: MessagePort;
  private readonly start = deferred<unknown>();
  private readonly opening = new AbortController();
  private readonly endWait: () => void;

  constructor(
    { container, address, title, bootMs }: PagePlace,
    protected readonly dialect: Dialect,
  ) {
    const page = ownPage(address, dialect.codes.address);
    const { port1, port2 } = new MessageChannel();
    this.port = port1;
    port1.onmessage = ({ data }) => {
      if (!this.closed) this.take(data);
    };
    this.ready = this.start.promise;
    // Not every caller waits for it.
    this.ready.catch(() => {});
    this.endWait = afterSeen(bootMs ?? dialect.bootMs, () => this.expire());

    this.iframe = makeFrame(dialect, title);
    followFingers(this.iframe);
    void this.open(page, port2);
    container.append(this.iframe);
  }

  /** Hands the page its port. One that loads itself anew gets no second one. */
  private async open(page: URL, port: MessagePort): Promise<void> {
    try {
      await showWhole(this.iframe, page.href, this.opening.signal);
      // A statement, never a result: WebKit then names the page itself as the sender, and the page ignores the port.
      this.iframe.contentWindow?.postMessage(this.dialect.connect, page.origin, [port]);
    } catch (error) {
      this.fail(error);
    }
  }

  /** Ends the page and removes it. */
  dispose(): void {
    if (this.closed) return;
    this.closed = true;
    this.fail(new DomainError(this.dialect.codes.disposed));
    this.port.postMessage(this.dialect.dispose);
    this.port.close();
    takeAway(this.iframe);
  }

  /** Settles once there is something to play. Until then the client says that the game loads, and offers the way out. */
  get playable(): Promise<unknown> {
    return this.ready;
  }

  /** Ends the start of a page that the player doesn't want to wait for. */
  giveUp(): void {
    this.fail(cancellation());
  }

  /** What a connected page is told first. */
  protected abstract greeting(): readonly PageMessage[];

  /** Takes what the page says, its start and its errors too. */
  protected abstract hear(message: unknown): void;

  protected take(message: unknown): void {
    const { dialect } = this;
    const type = isRecord(message) ? message.type : undefined;
    if (type === `${dialect.page}.connected`) {
      if (this.connected && !dialect.repeatsInit) return;
      this.connected = true;
      for (const word of this.greeting()) this.post(word);
    } else if (type === `${dialect.page}.ready`) {
      this.endWait();
      this.start.resolve(message);
    } else if (type === `${dialect.page}.error`) {
      this.fail(this.errorIn(message));
    }
    this.hear(message);
  }

  /** The failure that an error message tells of. */
  protected errorIn(message: unknown): DomainError {
    const code = isRecord(message) ? message.code : undefined;
    return new DomainError(typeof code === 'string' && code ? code : this.dialect.codes.failed);
  }

  protected post(message: PageMessage): void {
    this.port.postMessage(message);
  }

  /** The page will not start any more. Once it has started this changes nothing. */
  protected fail(error: unknown): void {
    this.endWait();
    this.opening.abort();
    this.start.reject(error);
  }

  protected expire(): void {
    this.fail(new DomainError(this.dialect.codes.timeout));
  }
}

function ownPage(address: string, code: string): URL {
  const page = new URL(address, location.href);
  requireValue(page.origin === location.origin && page.search === '' && page.hash === '', code);
  return page;
}

function makeFrame({ allow, hidesReferrer }: PageDialect, title: string): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.title = title;
  // The parent pauses the page's engine, so it has to reach into the page.
  frame.sandbox.add('allow-scripts', 'allow-same-origin');
  if (hidesReferrer) frame.referrerPolicy = 'no-referrer';
  frame.allow = allow;
  frame.allowFullscreen = allow.includes('fullscreen');
  // Its pages' own scheme. In that of the client, a page would be white until it has drawn something.
  frame.style.cssText = 'display:block;width:100%;height:100%;border:0;color-scheme:light';
  return frame;
}
