/*
 * Decides whether a wallet record that has just come in may replace the one already held. The
 * records must be of the same user, neither bank nor wallet version may step back, and the
 * incoming banks must agree with the incoming balance. Banks are read as unchecked data, and a
 * single failed test keeps the current record.
 */
import { isInteger, isRecord } from '../../src/primitives';
import type { HallWallet } from '../../src/records/hall';
import type { HallBank, PymBank } from './HallBank';

/** What an unchecked bank record may hold. */
type UncheckedBank = Partial<PymBank> | undefined;

const bankOf = (value: unknown): UncheckedBank => (isRecord(value) ? value : undefined);

/**
 * The newer of two wallet records. Replies may overtake each other and a room settles meanwhile, so an older balance must
 * never come back. `current` itself is returned when the other one isn't taken.
 */
export function latestHallSnapshot(current: HallWallet, incoming: HallWallet): HallWallet {
  const isNewer =
    incoming.userId === current.userId &&
    bankMayFollow(bankOf(current.wdBank), bankOf(incoming.wdBank)) &&
    wdBankFits(incoming) &&
    bankMayFollow(bankOf(current.pymBank), bankOf(incoming.pymBank)) &&
    pymBankFits(incoming) &&
    versionMayFollow(current, incoming);
  return isNewer ? incoming : current;
}

function bankMayFollow(current: UncheckedBank, incoming: UncheckedBank): boolean {
  // With no bank so far, whatever comes may follow. Once there is one, a record without it is
  // refused.
  if (!current) return true;
  if (!incoming) return false;
  const [before, now] = [current.version ?? -1, incoming.version ?? -1];
  const isSame = incoming.wholeCoins === current.wholeCoins && incoming.remainderUnits === current.remainderUnits;
  // Version 7 follows 6, and 7 follows 7 only with the same coins and rest. A missing version
  // counts as -1.
  return now > before || (now === before && isSame);
}

const isBank = (bank: Partial<HallBank>, balance: string, largestRest: number): boolean =>
  isInteger(bank.version) && isInteger(bank.remainderUnits, 0, largestRest) && bank.wholeCoins === balance;

function wdBankFits({ wdBank, balance }: HallWallet): boolean {
  const bank = bankOf(wdBank);
  return !bank || isBank(bank, balance, 4);
}

function pymBankFits({ pymBank, wdBank, balance, walletVersion }: HallWallet): boolean {
  const bank = bankOf(pymBank);
  if (!bank) return true;
  const other = bankOf(wdBank);
  // Both banks must carry one version, the wallet's own, so a record pieced together from two
  // states is refused.
  return (
    bank.goldUnitsPerCoin === 1000 &&
    isBank(bank, balance, 999) &&
    bank.version === walletVersion &&
    (!other || other.version === bank.version)
  );
}

function versionMayFollow(current: HallWallet, incoming: HallWallet): boolean {
  const isSameBalance = incoming.balance === current.balance;
  // A record without a valid version can't change the balance, nor replace a record that has a
  // version.
  if (!isInteger(incoming.walletVersion)) return !isInteger(current.walletVersion) && isSameBalance;
  if (!isInteger(current.walletVersion) || incoming.walletVersion > current.walletVersion) return true;
  return incoming.walletVersion === current.walletVersion && isSameBalance;
}
