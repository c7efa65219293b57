import type { Fields } from '../../../../src/primitives';
import { readRoomCommand } from '../../../../src/records/commands/room';
import type { VoskBridgeInit } from '../../../../src/vosk/records';
import { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import type { PageMessage } from '../../../vosk-page/page';
import type { PageOptions } from '../../../vosk-page/testing/page-options';
import type { TolmoGame } from '../../games';
import type { TolmoRenderer } from '../../renderer/TolmoRenderer';
import { VoskAuthorityAdapter } from '../VoskAuthorityAdapter';
import { recordingRenderer, type Call } from './recording-renderer';

/** A hosted game's page in a room of the real projection. Seat 0 is the player's own. */
export class PageAtTable {
  readonly table: FakeVoskTable;
  readonly init: VoskBridgeInit;
  readonly adapter: VoskAuthorityAdapter;
  /** The page's clock. */
  now = 50_000;
  readonly sent: PageMessage[] = [];
  private readonly calls: Call[];

  constructor(
    sourceId: TolmoGame,
    { prepare, startsAfterMs = 0, ...fields }: PageOptions = {},
    own: Partial<TolmoRenderer> = {},
  ) {
    this.table = new FakeVoskTable(sourceId);
    prepare?.(this.table);
    const { gateway, room, adapter } = this.table;
    gateway.room = room.next();
    this.init = { ...adapter.init(gateway.room), ...fields };
    const { renderer, calls } = recordingRenderer(own);
    this.calls = calls;
    this.adapter = new VoskAuthorityAdapter(
      this.init,
      renderer,
      (message) => this.sent.push(message),
      () => this.now,
      this.now - startsAfterMs,
    );
  }

  /** What the hosted game was told since the last look: all of it, or the values of one kind of call. */
  told(): Call[];
  told(name: keyof TolmoRenderer): unknown[][];
  told(name?: keyof TolmoRenderer): unknown[][] | Call[] {
    const calls = this.calls.splice(0);
    return name ? calls.filter(([called]) => called === name).map(([, ...values]) => values) : calls;
  }

  /** What the page has sent since the last look. */
  says(): PageMessage[] {
    return this.sent.splice(0);
  }

  /** Shows the page the room's next state. */
  play(after?: number): void {
    for (const { body } of this.table.receive(after)) this.adapter.receive(body);
  }

  /** Answers the player's steps in his bonus games, until he has nothing more to say. */
  async answerSteps(): Promise<void> {
    const { adapter } = this.table;
    for (const step of this.says()) {
      if (step.type !== 'vosk.intent.special') continue;
      await adapter.action(readRoomCommand('room.vosk.action', step));
      for (const { body } of adapter.presentation()) this.adapter.receive(body);
      await this.answerSteps();
    }
  }

  /** Hands the page the room's next state with other fields: an envelope that the projection would not make. */
  take(fields: Fields): boolean {
    return this.adapter.receive({ ...this.table.scene(), ...fields });
  }

  /** The same for an event. */
  happen(event: Fields): boolean {
    return this.take({ type: 'vosk.authority.source', event: { sessionId: 'renderer_0_1', seat: 0, ...event } });
  }
}
