/*
 * Shows a lobby page in a frame, tells it the rooms and passes the player's choices to the
 * caller's hooks. A loading layer stays up until the page says that it is ready or the host fails.
 * What the page says arrives in hear, where a slot is checked against the model before the caller
 * learns of it. An animation is kept under its request id until the page's answer, its timer or
 * the disposal settles it, whichever comes first.
 */
import { DomainError, isInteger, isRecord, isText } from '../../src/primitives';
import type { HallRoom } from '../../src/records/hall';
import { deferred, type Deferred } from '../keel/deferred';
import { publishedVoskLobbyModel, type VoskLobbyModel } from '../vosk/VoskLobbySelection';
import { VOSK_LOBBY, type PageMessage } from './dialects';
import { LoadingLayer, type CreateLoadingArt } from './LoadingLayer';
import { PageHost } from './PageHost';

export interface VoskLobbyHostOptions {
  readonly container: HTMLElement;
  readonly model: VoskLobbyModel;
  readonly basePath?: string;
  readonly bootTimeoutMs?: number;
  readonly createLoadingArt?: CreateLoadingArt;
  onSelect(visualSlot: number): void;
  onBack(): void;
  /** Hears what the game's rooms begin with, by their addresses. */
  onFiles?(files: readonly string[]): void;
  onError(error: unknown): void;
}

interface Animation {
  readonly end: Deferred<void>;
  readonly timer: ReturnType<typeof setTimeout>;
}

const ANIMATION_MS = 10_000;

/** Lets the player choose a first-family room on the game's own screen. */
export class VoskLobbyHost extends PageHost {
  /** What the page shows: it knows of the rooms alone, and makes the same of them. */
  private readonly model: VoskLobbyModel;
  private readonly loading: LoadingLayer;
  private readonly animations = new Map<number, Animation>();
  private sequence = 0;

  constructor(private readonly options: VoskLobbyHostOptions) {
    const { container, basePath = '/vosk/', bootTimeoutMs, createLoadingArt } = options;
    const { sourceId } = options.model.source;
    // Held in a local at first, because the address needs it and this can't be used until super
    // has returned.
    const model = publishedVoskLobbyModel(sourceId, roomsOf(options.model));
    const { pack } = model.source;
    const address = `${basePath}${pack}/lobby.html`;
    super({ container, address, title: `VOSK ${sourceId} 原版选场`, bootMs: bootTimeoutMs }, VOSK_LOBBY);
    this.model = model;
    // Made after super, so a constructor that throws there leaves no loading layer behind.
    this.loading = new LoadingLayer(container, sourceId, '正在加载原版场次', createLoadingArt);
  }

  finishLoading(): void {
    this.loading.clear();
  }

  /** Plays the game's own animation for a chosen card, and resolves when it is over. */
  async animateSelection(visualSlot: number): Promise<void> {
    // The method is async, so this refusal rejects the promise instead of throwing at the caller.
    // It also comes before the count, so it uses up no id.
    if (this.closed || !this.connected || !isAvailable(this.options.model, visualSlot))
      throw new DomainError('VOSK_LOBBY_NOT_READY');
    // Requests may run side by side: asking twice for slot 0 gives the ids 1 and 2, each with its
    // own timer of ten seconds.
    const requestId = ++this.sequence;
    const end = deferred<void>();
    const expire = () => this.endAnimation(requestId, new DomainError('VOSK_LOBBY_ANIMATION_TIMEOUT'));
    this.animations.set(requestId, { end, timer: setTimeout(expire, ANIMATION_MS) });
    this.post({ type: 'vosk.lobby.animate', visualSlot, requestId });
    return end.promise;
  }

  /** Lets the player choose anew. */
  reset(): void {
    if (!this.closed && this.connected) this.post({ type: 'vosk.lobby.reset' });
  }

  override dispose(): void {
    super.dispose();
    // Without this, callers would wait until their timers ran out. A Map allows deleting while its
    // keys are gone through, and a second disposal finds it empty.
    for (const requestId of this.animations.keys()) {
      this.endAnimation(requestId, new DomainError(this.dialect.codes.disposed));
    }
  }

  protected override greeting(): PageMessage[] {
    const { sourceId } = this.model.source;
    return [{ type: 'vosk.lobby.init', protocol: 1, sourceId, rooms: roomsOf(this.model) }];
  }

  protected override hear(message: unknown): void {
    // A message that is no record leaves these fields undefined and so matches no case.
    const { type, visualSlot, requestId, files } = isRecord(message) ? message : {};
    switch (type) {
      case 'vosk.lobby.ready':
        return this.finishLoading();
      case 'vosk.lobby.select':
        if (isAvailable(this.model, visualSlot)) this.options.onSelect(visualSlot);
        return;
      case 'vosk.lobby.back':
        return this.options.onBack();
      case 'vosk.lobby.files':
        // Entries that aren't text are left out, and the rest of the list still goes on.
        if (Array.isArray(files)) this.options.onFiles?.(files.filter((file) => isText(file)));
        return;
      case 'vosk.lobby.animated':
        return this.endAnimation(requestId);
      case 'vosk.lobby.error':
        return this.options.onError(this.errorIn(message));
    }
  }

  /**
   * A page that fails may never say that it is ready, so the loading layer has to go here too.
   */
  protected override fail(error: unknown): void {
    this.finishLoading();
    super.fail(error);
  }

  protected override expire(): void {
    const error = new DomainError(this.dialect.codes.timeout);
    this.fail(error);
    this.options.onError(error);
  }

  /** Answers that come too late find nothing. */
  private endAnimation(requestId: unknown, error?: DomainError): void {
    // The id may be anything the page has sent: a value that isn't a key finds nothing.
    const animation = this.animations.get(requestId as number);
    if (!animation) return;
    this.animations.delete(requestId as number);
    clearTimeout(animation.timer);
    if (error) animation.end.reject(error);
    else animation.end.resolve();
  }
}

/** A card's copy of its room holds all that a lobby reads. */
const roomsOf = ({ cards }: VoskLobbyModel): HallRoom[] =>
  cards.flatMap(({ room }) => (room ? [room as HallRoom] : []));

/**
 * Takes the slot as the page sent it. The text '0' is no integer, and a slot beyond the last card
 * has no status, so both give false.
 */
const isAvailable = ({ cards }: VoskLobbyModel, visualSlot: unknown): visualSlot is number =>
  isInteger(visualSlot) && cards[visualSlot]?.status === 'available';
