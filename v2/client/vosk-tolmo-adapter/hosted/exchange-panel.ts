import { fail, requireValue } from '../../../src/primitives';
import {
  validateWdExchangeView,
  wdBankText,
  wdPoints,
  wdRatioNumber,
  type WdExchangeView,
} from '../../../src/vosk/bridge';
import type { EngineNode } from '../../vosk-page/game-engine';
import type { GameMain, PlayerInfo } from './game';

/** Game 38002: where a player turns the coins of his bank into points for the room. */
export interface ExchangePanel {
  readonly exchangeNode?: EngineNode;
  /** Covers the panel while an exchange is on its way. */
  readonly topMask: EngineNode;
  /** The points that the player has chosen. */
  _creditToExchange?: number;
  showUI(): void;
  hideUI(): void;
  setRatio(ratio: string): void;
  setExchangeCreditNumber(points: string): void;
  setUserMoneyNumber(coins: string): void;
  setCurrentCreditNumber(points: string): void;
  basePanelInit(): void;
  initMaxCash(): void;
  setAutoQuickBtnInteractable?(enabled: boolean): void;
}

/**
 * Why the panel is shown anew: it opens, an exchange has gone through or has failed, the bank is another, or only the
 * player's points are.
 */
export type ExchangeMode = 'open' | 'complete' | 'error' | 'sync' | 'credit';

type Show = (main: GameMain, panel: ExchangePanel, bank: string, pendingPoints?: string) => void;

const MODES: Readonly<Record<ExchangeMode, Show>> = {
  open(main, panel, bank, pendingPoints) {
    main.isSendExchange = false;
    panel.showUI();
    main.hideBgMask?.();
    if (pendingPoints === undefined) return;
    panel._creditToExchange = Number(wdPoints(pendingPoints, true));
    panel.setExchangeCreditNumber(pendingPoints);
    panel.setUserMoneyNumber(bank);
  },
  complete(main, panel) {
    main.isSendExchange = false;
    main.isFastExchangeFlag = false;
    main.setIsnotEnoughtFalse?.();
    panel.hideUI();
  },
  error(main, panel) {
    main.isSendExchange = false;
    panel.topMask.active = false;
  },
  sync(main, panel) {
    if (!panel.exchangeNode?.active || main.isSendExchange) return;
    panel.basePanelInit();
    panel.initMaxCash();
  },
  credit() {},
};

export function presentWdExchange(
  main: GameMain,
  info: PlayerInfo,
  value: WdExchangeView,
  mode: ExchangeMode = 'sync',
  pendingPoints?: string,
): void {
  const { bank, credit, ratio } = validateWdExchangeView(value);
  const panel = main.exchangeUI ?? fail('WD_EXCHANGE_UI_REQUIRED');
  const bankText = wdBankText(bank);
  // The panel counts in hundredths of a coin.
  const hundredths = BigInt(bank.wholeCoins) * 100n + BigInt(bank.remainderUnits * 20);
  requireValue(hundredths <= BigInt(Number.MAX_SAFE_INTEGER), 'WD_BANK_UNSAFE_DISPLAY');
  Object.assign(info, {
    balance: Number(bankText),
    credit: Number(credit),
    ratio,
    ratioValue: wdRatioNumber(ratio),
    isAutoExchange: false,
    isTransferAll: false,
  });
  panel.setRatio(ratio);
  MODES[mode](main, panel, bankText, pendingPoints);
  if (panel.exchangeNode?.active) {
    panel.setCurrentCreditNumber(credit);
    if (!panel._creditToExchange) panel.setUserMoneyNumber(bankText);
  }
  panel.setAutoQuickBtnInteractable?.(false);
}
