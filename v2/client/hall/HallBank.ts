import { isInteger, isRecord, requireValue } from '../../src/primitives';
import type { HallWallet } from '../../src/records/hall';

/** A bank of whole coins with a rest in parts of a coin. Wallets may carry one or both beside their balance. */
export interface HallBank {
  wholeCoins: string;
  remainderUnits: number;
  version: number;
}

/** Kept in thousandths of a coin. */
export interface PymBank extends HallBank {
  goldUnitsPerCoin: 1000;
}

const POINTS = /^(?:0|[1-9][0-9]{0,15})$/;

function validatePoints(value: unknown): asserts value is string {
  const isPoints = typeof value === 'string' && POINTS.test(value) && Number.isSafeInteger(Number(value));
  requireValue(isPoints, 'WD_EXCHANGE_POINTS');
}

export function validatePymBank(value: unknown): PymBank {
  requireValue(isRecord(value) && value.goldUnitsPerCoin === 1000, 'PYM_BANK_VIEW');
  const { wholeCoins, remainderUnits, version } = value;
  validatePoints(wholeCoins);
  requireValue(isInteger(remainderUnits, 0, 999), 'PYM_BANK_REMAINDER');
  requireValue(isInteger(version), 'PYM_BANK_VERSION');
  return { wholeCoins, remainderUnits, version, goldUnitsPerCoin: 1000 };
}

/** The bank of the first family's exchange games, kept in fifths of a coin. */
export function validateWdBank(value: unknown): HallBank {
  requireValue(isRecord(value), 'WD_BANK_VIEW');
  const { wholeCoins, remainderUnits, version } = value;
  validatePoints(wholeCoins);
  requireValue(isInteger(remainderUnits, 0, 4), 'WD_BANK_REMAINDER');
  requireValue(isInteger(version), 'WD_BANK_VERSION');
  return { wholeCoins, remainderUnits, version };
}

/** The balance as the player reads it, with what the banks hold beyond whole coins. */
export function hallBankText(wallet: HallWallet): string {
  const { balance, walletVersion } = wallet;
  const wdBank = wallet.wdBank ? validateWdBank(wallet.wdBank) : undefined;
  if (!wallet.pymBank) return wdBank ? coinText(wdBank.wholeCoins, wdBank.remainderUnits * 200) : balance;
  const pymBank = validatePymBank(wallet.pymBank);
  requireValue(
    pymBank.wholeCoins === balance &&
      (!wdBank || (wdBank.wholeCoins === balance && wdBank.version === pymBank.version)) &&
      (walletVersion === undefined || walletVersion === pymBank.version),
    'HALL_BANK_SNAPSHOT_CONFLICT',
  );
  return coinText(balance, pymBank.remainderUnits + (wdBank?.remainderUnits ?? 0) * 200);
}

/** The rests of two banks may add up to more than a coin. */
function coinText(wholeCoins: string, thousandths: number): string {
  const total = BigInt(wholeCoins) * 1000n + BigInt(thousandths);
  const rest = String(total % 1000n)
    .padStart(3, '0')
    .replace(/0+$/, '');
  return rest ? `${total / 1000n}.${rest}` : String(total / 1000n);
}
