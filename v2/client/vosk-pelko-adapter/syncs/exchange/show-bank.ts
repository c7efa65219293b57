import { requireValue } from '../../../../src/primitives';
import { validatePelkoExchange, wdBankText, type WdExchangeView } from '../../../../src/vosk/bridge';
import type { ModuleRegistry } from '../../../vosk-page/modules';
import type { PelkoModel } from '../../hosted/game';
import type { CreditExchangePanel } from '../../hosted/interface';
import { settingOf } from '../../hosted/modules';

/** Coins for a point, by the ratio's own text. */
export const COINS_PER_POINT: Readonly<Record<string, number>> = { '1:5': 0.2, '1:1': 1 };

export interface ShownExchange {
  readonly ratio: string;
  /** The bank as text, and as the game counts with it. */
  readonly bankText: string;
  readonly bank: number;
  readonly credit: number;
}

/** Reads a view whose amounts the game can show to the last digit. */
export function readExchange(value: WdExchangeView): ShownExchange {
  const { ratio, bank, credit } = validatePelkoExchange(value);
  const hundredths = BigInt(bank.wholeCoins) * 100n + BigInt(bank.remainderUnits * 20);
  requireValue(hundredths <= BigInt(Number.MAX_SAFE_INTEGER), 'WD_BANK_UNSAFE_DISPLAY');
  const bankText = wdBankText(bank);
  return { ratio, bankText, bank: Number(bankText), credit: Number(credit) };
}

/** Views of the game learn of every assignment: what is the same isn't assigned again. */
export function assignChanged<Target extends object>(target: Target, values: Partial<Target>): void {
  for (const name of Object.keys(values) as (keyof Target)[]) {
    if (target[name] !== values[name]) target[name] = values[name]!;
  }
}

/** Writes the bank wherever the game keeps it. */
export function showBank(
  model: PelkoModel,
  registry: ModuleRegistry,
  panel: CreditExchangePanel,
  { ratio, bank, credit }: ShownExchange,
): void {
  assignChanged(model, {
    _balance: bank,
    _base: ratio,
    _betBase: ratio,
    _defaultBase: ratio,
    _exchangeRatio: COINS_PER_POINT[ratio]!,
    _autoCreditExchange: false,
  });
  model._firstgetAutoCreditExchange = false;
  settingOf(registry).Balance = bank;
  assignChanged(panel, { base: ratio });
  Object.assign(panel, { _balance: bank, _credit: credit });
  switchOff(panel);
}

/** Nothing is ever exchanged without the player's own word. */
export function switchOff(panel: CreditExchangePanel): void {
  panel._changeAuto = false;
  panel.changeAutoState();
}
