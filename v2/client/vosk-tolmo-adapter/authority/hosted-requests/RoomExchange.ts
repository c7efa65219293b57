import { codeOf, requireValue, type Fields } from '../../../../src/primitives';
import { validateWdExchangeView } from '../../../../src/vosk/bridge';
import { ExchangeDesk } from '../../../vosk-page/ExchangeDesk';
import type { ExchangeMode } from '../../hosted/exchange-panel';
import type { Members } from '../members/Members';
import type { PageRoom } from '../PageRoom';

const UNSETTLED = '上次兑换待确认，请按原场分重试；同一请求不会重复扣款。';

/** Turns the coins of the player's bank into points for the room, where a room of 38002 offers that. */
export class RoomExchange {
  private readonly desk: ExchangeDesk | undefined;

  constructor(
    private readonly room: PageRoom,
    private readonly members: Members,
  ) {
    const { init } = room;
    if (init.wdExchange != null) this.desk = new ExchangeDesk(init, validateWdExchangeView);
  }

  get isOffered(): boolean {
    return this.desk !== undefined;
  }

  show(mode: ExchangeMode, pendingPoints?: string): void {
    this.room.renderer.wdExchange(this.offered().viewWith(this.members.own?.balance), mode, pendingPoints);
  }

  open(): void {
    const { pendingPoints } = this.offered();
    this.show('open', pendingPoints);
    if (pendingPoints !== undefined) this.room.notice(UNSETTLED);
  }

  /** True when the request went out. */
  exchange(points: unknown): boolean {
    const desk = this.offered();
    try {
      const request = desk.begin(points);
      if (request) this.room.emit({ type: 'vosk.intent.exchange', ...request });
      return request !== undefined;
    } catch (error) {
      this.show('error');
      this.room.notice(codeOf(error, 'WD_EXCHANGE_POINTS'));
      return false;
    }
  }

  /** Takes the answer to an exchange, or news of the bank. False when they are about nothing that counts. */
  receive(message: Fields): boolean {
    const desk = this.offered();
    const outcome = desk.receive(message);
    if (outcome === 'news') this.show(desk.pendingPoints === undefined ? 'sync' : 'credit');
    if (outcome === 'complete') this.show('complete');
    if (outcome === 'refused') {
      this.show('error');
      this.room.notice(String(message.code));
    }
    return outcome !== undefined;
  }

  /** The request under way was never asked for. */
  withdraw(): void {
    if (this.desk?.withdraw()) this.show('error');
  }

  private offered(): ExchangeDesk {
    requireValue(this.desk, 'WD_EXCHANGE_SCOPE');
    return this.desk;
  }
}
