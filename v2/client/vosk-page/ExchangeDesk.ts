import { requireValue, type Fields } from '../../src/primitives';
import { wdBankText, type WdExchangeView } from '../../src/vosk/bridge';
import { WdExchangeRequests, wdOperationId, type WdExchangeRequest } from '../../src/vosk/page/exchange-requests';
import type { VoskBridgeInit } from '../../src/vosk/records';

/** After these the authority has surely changed nothing. */
const FINAL_REFUSALS: readonly unknown[] = [
  'WD_BANK_INSUFFICIENT',
  'WD_EXCHANGE_ZERO',
  'WD_EXCHANGE_POINTS',
  'WD_POINTS_RANGE',
];

const randomId = () => wdOperationId(crypto.getRandomValues(new Uint32Array(4)));

/** What a message about the exchange has come to. */
export type ExchangeOutcome = 'news' | 'complete' | 'refused';

/** The player's bank beside the table, and his exchanges with it, one at a time. */
export class ExchangeDesk {
  private readonly requests = new WdExchangeRequests(randomId);
  private latest: WdExchangeView;

  constructor(
    private readonly init: VoskBridgeInit,
    private readonly validate: (view: unknown) => WdExchangeView,
  ) {
    this.latest = validate(init.wdExchange);
  }

  /** The bank beside what the player has at the table. He changes whole points; cheap shots leave him parts of one. */
  viewWith(balance: string | undefined): WdExchangeView {
    return { ...this.latest, credit: balance?.split('.')[0] ?? this.latest.credit };
  }

  /** The points of the request that waits for its answer, or for being asked again. */
  get pendingPoints(): string | undefined {
    return this.requests.pending?.points;
  }

  /** The request to send; nothing while another is on its way. */
  begin(points: unknown): WdExchangeRequest | undefined {
    return this.requests.begin(points);
  }

  /** The request under way was never asked for. False when there is none. */
  withdraw(): boolean {
    const { pending } = this.requests;
    return pending !== undefined && this.requests.finish(pending.operationId, true);
  }

  /** Takes the answer to an exchange, or news of the bank. Nothing comes of what is out of date. */
  receive(message: Fields): ExchangeOutcome | undefined {
    const { type, operationId, code, epoch } = message;
    requireValue(message.roomId === this.init.roomId, 'WD_EXCHANGE_SCOPE');
    if (type === 'vosk.authority.bank') {
      requireValue(epoch === undefined || epoch === this.init.epoch, 'WD_EXCHANGE_SCOPE');
      return this.take(message.wdExchange, true) ? 'news' : undefined;
    }
    requireValue(this.isOwnReply(message), 'WD_EXCHANGE_SCOPE');
    const isSuccess = type === 'vosk.bridge.exchange';
    if (!this.requests.finish(operationId, isSuccess || FINAL_REFUSALS.includes(code))) return undefined;
    if (isSuccess) this.take(message.wdExchange, false);
    return isSuccess ? 'complete' : 'refused';
  }

  private isOwnReply(message: Fields): boolean {
    const { gameType, gamePack, epoch, ownSeat } = this.init;
    return (
      message.protocol === 1 &&
      message.gameType === gameType &&
      message.gamePack === gamePack &&
      message.epoch === epoch &&
      message.ownSeat === ownSeat
    );
  }

  /** Keeps the latest bank. News must be newer; an answer may come after them. */
  private take(value: unknown, isNews: boolean): boolean {
    const { latest } = this;
    const view = this.validate(value);
    requireValue(view.ratio === latest.ratio, 'WD_EXCHANGE_RATIO_CHANGED');
    const age = view.bank.version - latest.bank.version;
    if (isNews && age <= 0) return false;
    requireValue(age !== 0 || wdBankText(view.bank) === wdBankText(latest.bank), 'WD_BANK_VERSION_CONFLICT');
    if (age >= 0) this.latest = view;
    return true;
  }
}
