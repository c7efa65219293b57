import type { Fields } from '../../../../src/primitives';
import type { VoskBridgeInit } from '../../../../src/vosk/records';
import { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import type { PageMessage } from '../../../vosk-page/page';
import type { PageOptions } from '../../../vosk-page/testing/page-options';
import type { PelkoDriver, PelkoPush } from '../../renderer/PelkoDriver';
import { PelkoAuthorityAdapter } from '../PelkoAuthorityAdapter';
import { recordingDriver, type Call } from './recording-driver';

const BOSS_PATH = 401_000;

/** A room of 38003 as the real projection tells of it. Seat 0 is the player's own. */
export function pelkoTable(): FakeVoskTable {
  const table = new FakeVoskTable(38003);
  (table.adapter.init(table.room.next()).settings.allowedPathIds as number[]).push(BOSS_PATH);
  return table;
}

/** The page of 38003 in such a room. */
export class PelkoAtTable {
  readonly table = pelkoTable();
  readonly init: VoskBridgeInit;
  readonly adapter: PelkoAuthorityAdapter;
  /** The page's clock. */
  now = 50_000;
  private readonly sent: PageMessage[] = [];
  private readonly calls: Call[];

  constructor({ prepare, startsAfterMs = 0, ...fields }: PageOptions = {}, own: Partial<PelkoDriver> = {}) {
    prepare?.(this.table);
    const { gateway, room, adapter } = this.table;
    gateway.room = room.next();
    this.init = { ...adapter.init(gateway.room), ...fields };
    const { driver, calls } = recordingDriver(own);
    this.calls = calls;
    this.adapter = new PelkoAuthorityAdapter(
      this.init,
      driver,
      (message) => this.sent.push(message),
      () => this.now,
      this.now - startsAfterMs,
    );
  }

  /** What the driver was told since the last look: the values of one kind of call. */
  told(name: keyof PelkoDriver): unknown[][] {
    return this.calls
      .splice(0)
      .filter(([called]) => called === name)
      .map(([, ...values]) => values);
  }

  /** What the game was pushed since the last look, but for balances and counts of props, which come all the time. */
  pushes(...opcodes: number[]): PelkoPush[] {
    const all = this.told('source').map(([push]) => push as PelkoPush);
    return all.filter(({ opcode }) => (opcodes.length > 0 ? opcodes.includes(opcode) : opcode !== 9 && opcode !== 17));
  }

  /** What the page has sent since the last look. */
  says(): PageMessage[] {
    return this.sent.splice(0);
  }

  /** Shows the page the room's next state. */
  play(after?: number): void {
    for (const { body } of this.table.receive(after)) this.adapter.receive(body);
  }

  /** Hands the page the room's next state with other fields: an envelope that the projection would not make. */
  take(fields: Fields): boolean {
    return this.adapter.receive({ ...this.table.scene(), ...fields });
  }

  /** The same for an event. */
  happen(event: Fields): boolean {
    const { roomId } = this.init;
    const at = this.table.room.at;
    return this.take({ type: 'vosk.authority.source', event: { sourceId: 38003, roomId, at, seat: 0, ...event } });
  }

  /** Fires, without a lock unless the test names one. */
  shoot(fields: Fields = {}): boolean {
    const si = { x: 10, y: 20, a: '0_0_0_0', d: false };
    return this.adapter.request('fp.fpHandler.Shoot', { w: 0, s: 0, l: -1, si, ...fields });
  }

  /** The client's word that a request has come to nothing. */
  refuse(code: string, fields: Fields = {}): boolean {
    return this.adapter.receive({ type: 'vosk.bridge.intent-error', code, ...fields });
  }
}
