/*
 * Decides whether a wallet meets a room's minimum, by exact integer comparison and never in
 * floating point. Rooms with 10000 units to a coin compare units; all others, also those without a
 * currency, compare whole coins. Malformed money throws instead of counting as too little.
 */
import { fail, requireValue } from '../../src/primitives';
import type { HallRoom, HallWallet } from '../../src/records/hall';
import { validatePymBank } from './HallBank';

export interface RoomEntryMoney {
  /** Whether the wallet may enter the room. */
  readonly enough: boolean;
  /**
   * The room's minimum exactly as it was given, not formatted.
   */
  readonly minimumText: string;
}

/** Rooms from before the published catalogue may lack a currency. */
type PricedRoom = Pick<HallRoom, 'minimumCoins'> & Partial<Pick<HallRoom, 'currency'>>;

const WHOLE_COINS = /^(?:0|[1-9][0-9]*)$/;
const UNITS = /^[0-9]+$/;
const COINS_WITH_UNITS = /^([0-9]+)(?:\.([0-9]{1,4}))?$/;

export function roomEntryMoney(wallet: HallWallet, room: PricedRoom): RoomEntryMoney {
  const isInUnits = room.currency?.goldUnitsPerCoin === 10000;
  const enough = isInUnits ? hasUnits(wallet, room.minimumCoins) : hasWholeCoins(wallet, room);
  return { enough, minimumText: room.minimumCoins };
}

function hasUnits({ amountScale, balanceUnits }: HallWallet, minimumCoins: string): boolean {
  // The wallet must use the room's scale, or the two sums could not be compared.
  const isValid = amountScale === 10000 && typeof balanceUnits === 'string' && UNITS.test(balanceUnits);
  const minimum = isValid && COINS_WITH_UNITS.exec(minimumCoins);
  const [, whole, part = ''] = minimum || fail('KEEL_HALL_MONEY_INVALID');
  // Padding the fraction to four digits turns coins into units: a minimum of 12.5 becomes 125000.
  return BigInt(balanceUnits) >= BigInt(`${whole}${part.padEnd(4, '0')}`);
}

/** Also for rooms in thousandths of a coin: what a bank holds below a whole coin never makes up one. */
function hasWholeCoins(wallet: HallWallet, { minimumCoins, currency }: PricedRoom): boolean {
  // Here a minimum such as 12.5 is an error, not something to round.
  const { balance, walletVersion } = wallet;
  requireValue(WHOLE_COINS.test(balance) && WHOLE_COINS.test(minimumCoins), 'HALL_MONEY_INVALID');
  if (currency) {
    const isInThousandths = currency.kind === 'pym-credit' && currency.goldUnitsPerCoin === 1000;
    requireValue(isInThousandths, 'HALL_ROOM_CURRENCY_INVALID');
    const bank = validatePymBank(wallet.pymBank);
    // A wallet without a version is checked by its balance alone.
    const isOfSnapshot = walletVersion === undefined || walletVersion === bank.version;
    requireValue(bank.wholeCoins === balance && isOfSnapshot, 'HALL_BANK_SNAPSHOT_CONFLICT');
  }
  return BigInt(balance) >= BigInt(minimumCoins);
}
