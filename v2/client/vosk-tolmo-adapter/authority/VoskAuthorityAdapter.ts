import { validateInit } from '../../../src/vosk/bridge';
import type { VoskSceneFeature } from '../../../src/vosk/records';
import type { PageMessage } from '../../vosk-page/page';
import type { Message } from '../hosted/game';
import type { TolmoRenderer } from '../renderer/TolmoRenderer';
import { enterRoom } from './enter-room';
import type { ActionDetails } from './features/ActionQueue';
import { resumeFeatures } from './features/resume';
import { refuseIntent } from './hosted-requests/refusals';
import { takeRequest } from './hosted-requests/routes';
import { receive } from './intake/receive';
import { PageRoom } from './PageRoom';
import { partsFor, type AdapterParts } from './parts';
import type { HostedRequests } from './requests';

/**
 * Stands between the client and the hosted game for one stay in a room: the game shows what the authority's envelopes say,
 * and what the player does in it goes out as intents. It decides nothing.
 */
export class VoskAuthorityAdapter implements HostedRequests {
  private readonly parts: AdapterParts;
  private isResumed = false;

  constructor(
    init: unknown,
    renderer: TolmoRenderer,
    emit: (message: PageMessage) => void,
    now: () => number = Date.now,
    initReceivedAt = now(),
  ) {
    this.parts = partsFor(new PageRoom(validateInit(init), renderer, emit, now, initReceivedAt));
    enterRoom(this.parts);
  }

  /** Takes an envelope or a reply. False when it is out of date. */
  receive(message: unknown): boolean {
    return receive(this.parts, message);
  }

  /** To be called once the hosted game can ask for things. Each bonus game is taken up in an attempt of its own. */
  restoreFeatures(attempt: (work: () => void) => void = (work) => work()): void {
    if (this.isResumed) return;
    this.isResumed = true;
    resumeFeatures(this.parts, attempt);
  }

  intentError(code: string, requestSequence?: unknown, target?: unknown): void {
    refuseIntent(this.parts, code, requestSequence, target);
  }

  bindFireRequest(requestSequence: unknown, sessionId: unknown, shotSeq: unknown, weaponLevel: unknown): boolean {
    return this.parts.fire.bind(requestSequence, sessionId, shotSeq, weaponLevel);
  }

  confirmFireReceipt(requestSequence: unknown, sessionId: unknown, shotSeq: unknown): boolean {
    return this.parts.fire.confirm(requestSequence, sessionId, shotSeq);
  }

  legacy(route: number | string, payload: Message = {}): unknown {
    return takeRequest(this.parts, route, payload);
  }

  queueAction(op: string, kind: string, choice?: number, details?: ActionDetails): void {
    this.parts.actions.add(op, kind, choice, details);
  }

  inventory(op: 'list' | 'use', itemId?: string): void {
    const { inventory } = this.parts;
    if (op === 'list') inventory.list();
    else inventory.use(itemId);
  }

  exchange(points: string): boolean {
    return this.parts.exchange.exchange(points);
  }

  currentFeature(kind: string): VoskSceneFeature | undefined {
    return this.parts.features.active(kind);
  }

  unsupported(feature: string): void {
    this.parts.room.unsupported(feature);
  }

  dispose(): void {
    const { room } = this.parts;
    if (room.isClosed) return;
    room.isClosed = true;
    room.renderer.dispose();
  }
}
