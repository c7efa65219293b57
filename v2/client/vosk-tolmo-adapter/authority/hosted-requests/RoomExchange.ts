import { codeOf, requireValue, type Fields } from '../../../../src/primitives';
import { validateWdExchangeView, wdBankText, type WdExchangeView } from '../../../../src/vosk/bridge';
import { WdExchangeRequests, wdOperationId } from '../../../../src/vosk/page/exchange-requests';
import type { ExchangeMode } from '../../hosted/exchange-panel';
import type { Members } from '../members/Members';
import type { PageRoom } from '../PageRoom';
import { isOwnReply } from '../scope';

const UNSETTLED = '上次兑换待确认，请按原场分重试；同一请求不会重复扣款。';
/** After these the authority has surely changed nothing. */
const FINAL_REFUSALS: readonly unknown[] = [
  'WD_BANK_INSUFFICIENT',
  'WD_EXCHANGE_ZERO',
  'WD_EXCHANGE_POINTS',
  'WD_POINTS_RANGE',
];

const randomId = () => wdOperationId(crypto.getRandomValues(new Uint32Array(4)));

/** Turns the coins of the player's bank into points for the room, where a room of 38002 offers that. */
export class RoomExchange {
  private view: WdExchangeView | undefined;
  private readonly requests = new WdExchangeRequests(randomId);

  constructor(
    private readonly room: PageRoom,
    private readonly members: Members,
  ) {
    const { wdExchange } = room.init;
    if (wdExchange != null) this.view = validateWdExchangeView(wdExchange);
  }

  get isOffered(): boolean {
    return this.view !== undefined;
  }

  show(mode: ExchangeMode, pendingPoints?: string): void {
    const view = this.offered();
    const credit = this.members.own?.balance ?? view.credit;
    this.room.renderer.wdExchange({ ...view, credit }, mode, pendingPoints);
  }

  open(): void {
    const { pending } = this.requests;
    this.show('open', pending?.points);
    if (pending) this.room.notice(UNSETTLED);
  }

  /** True when the request went out. */
  exchange(points: unknown): boolean {
    this.offered();
    try {
      const request = this.requests.begin(points);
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
    const { room, requests } = this;
    const { type, operationId, code } = message;
    requireValue(this.view && message.roomId === room.init.roomId, 'WD_EXCHANGE_SCOPE');
    const isNews = type === 'vosk.authority.bank';
    const isSuccess = type === 'vosk.bridge.exchange';
    if (!isNews) {
      requireValue(isOwnReply(message, room), 'WD_EXCHANGE_SCOPE');
      if (!requests.pending || requests.pending.operationId !== operationId) return false;
    }
    if ((isNews || isSuccess) && !this.take(message.wdExchange, isNews)) return false;
    if (isNews) {
      this.show(requests.pending ? 'credit' : 'sync');
      return true;
    }
    requests.finish(operationId, isSuccess || FINAL_REFUSALS.includes(code));
    this.show(isSuccess ? 'complete' : 'error');
    if (!isSuccess) room.notice(String(code));
    return true;
  }

  /** The request under way was never asked for. */
  withdraw(): void {
    const { pending } = this.requests;
    if (pending && this.requests.finish(pending.operationId, true)) this.show('error');
  }

  private offered(): WdExchangeView {
    requireValue(this.view, 'WD_EXCHANGE_SCOPE');
    return this.view;
  }

  /** Keeps the latest bank. News must be newer; an answer may come after them. */
  private take(value: unknown, isNews: boolean): boolean {
    const known = this.offered();
    const view = validateWdExchangeView(value);
    requireValue(view.ratio === known.ratio, 'WD_EXCHANGE_RATIO_CHANGED');
    const age = view.bank.version - known.bank.version;
    if (isNews && age <= 0) return false;
    requireValue(age !== 0 || wdBankText(view.bank) === wdBankText(known.bank), 'WD_BANK_VERSION_CONFLICT');
    if (age >= 0) this.view = view;
    return true;
  }
}
