/*
 * Carries the page's side of a conversation with the client: messages heard through the port open
 * the lobby, reset it, animate a card or dispose of it, and answers go back through the same port.
 * Until a model is stored, whatever isn't a dispose goes to open, which accepts only a valid init.
 * The model is stored before the engine boots and the presentation after it, so a message in
 * between finds the first without the second. Closing is final and silences later error reports.
 */
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../src/primitives';
import type { HallRoom } from '../../src/records/hall';
import { publishedVoskLobbyModel, type VoskLobbyModel } from '../vosk/lobby/model';
import { ClientPort, VOSK_ADAPTER_PROTOCOL } from '../vosk-page/ClientPort';
import { LOADING, showStatus, type PackagePage } from '../vosk-page/page';
import { bootLobbyPresentation } from './boot';
import type { LobbyPresentation } from './LobbyPresentation';
import { isOpen } from './slots';

/** Names of what the page never has to know. */
const PRIVATE_FIELD = /"(?:token|password|secret|authorization|cookie|sessionId|roomId)"\s*:/i;

/** The page that shows a game's lobby: it learns of the game's rooms, and tells which one the player has chosen. */
export class LobbyPage {
  private readonly client: ClientPort;
  private model: VoskLobbyModel | undefined;
  private presentation: LobbyPresentation | undefined;
  private isClosed = false;

  constructor(private readonly page: PackagePage) {
    const hear = (message: unknown) => {
      this.take(isRecord(message) ? message : {}).catch((error: unknown) => this.report(error));
    };
    this.client = new ClientPort(page, 'vosk.lobby.connect', { type: 'vosk.lobby.connected' }, hear);
    page.addEventListener('pagehide', this.dispose);
  }

  /**
   * A message that isn't a record arrives here as an empty one: before the init it fails in open,
   * and afterwards it matches no type and is ignored.
   */
  private async take(message: Fields): Promise<void> {
    const { type, visualSlot, requestId } = message;
    const { model, presentation } = this;
    if (type === 'vosk.lobby.dispose') this.dispose();
    else if (!model) await this.open(message);
    else if (type === 'vosk.lobby.reset') presentation?.reset();
    else if (type === 'vosk.lobby.animate' && isOpen(model, visualSlot) && isInteger(requestId)) {
      // During the boot an animate fails with this code, whereas a reset is dropped without a
      // word. The answer repeats the requestId and is posted only when the animation has run its
      // time.
      await (presentation ?? fail('VOSK_LOBBY_NOT_READY')).animate(visualSlot);
      this.client.post({ type: 'vosk.lobby.animated', requestId });
    }
  }

  private async open(message: Fields): Promise<void> {
    const { page } = this;
    const descriptor = page.VOSK_LOCAL_PACKAGE!;
    const { type, protocol, sourceId, rooms } = message;
    const isInit = type === 'vosk.lobby.init' && protocol === VOSK_ADAPTER_PROTOCOL && Array.isArray(rooms);
    requireValue(isInit && descriptor.sourceIds.includes(sourceId as number), 'VOSK_LOBBY_INIT');
    // Searching the JSON text finds a forbidden key at any depth and in any letter case. The whole
    // key has to match, so "roomId" is refused while "roomTypeId" passes.
    requireValue(!PRIVATE_FIELD.test(JSON.stringify(message)), 'VOSK_LOBBY_PRIVATE_FIELD');
    const model = publishedVoskLobbyModel(sourceId as number, rooms as HallRoom[]);
    // Stored before the first wait, so that a second init during the boot can't start another
    // engine. It stays after a failure too, and later inits are then ignored.
    this.model = model;
    requireValue(
      model.cards.some(({ status }) => status === 'available'),
      'VOSK_LOBBY_NO_PUBLISHED_ROOMS',
    );
    showStatus(page, LOADING);
    const presentation = await bootLobbyPresentation(page, descriptor, model, this.client.post);
    // A dispose during the boot finds no presentation to close, so the one that arrives late is
    // closed here.
    if (this.isClosed) return presentation.dispose();
    this.presentation = presentation;
    showStatus(page, '');
    // The room asks for them anyway.
    const files = await descriptor.roomFiles?.(model.source.sourceId).catch(() => []);
    // A listing that fails is posted as an empty list; only a package without roomFiles posts
    // nothing.
    if (files) this.client.post({ type: 'vosk.lobby.files', files });
  }

  private report(error: unknown): void {
    if (this.isClosed) return;
    const { message } = (error ?? {}) as Partial<Error>;
    showStatus(this.page, `原版选场加载失败：${message || String(error)}`);
    this.client.post({ type: 'vosk.lobby.error', code: message || 'VOSK_LOBBY_BOOT' });
  }

  /**
   * An arrow field, so that the very function given to addEventListener can be removed again.
   */
  readonly dispose = (): void => {
    if (this.isClosed) return;
    this.isClosed = true;
    this.page.removeEventListener('pagehide', this.dispose);
    this.presentation?.dispose();
    this.client.close();
  };
}
