export interface PymMoneyFonts {
  readonly wallet: string;
  /** For the player's own wins, and for the others'. */
  readonly own: string;
  readonly other: string;
  /** Between the letters of wins. */
  readonly spacing: number;
}

const wallet = 'Battle_UI_Credit_Board_FNT';

export const PYM_MONEY_SOURCE: ReadonlyMap<number, PymMoneyFonts> = new Map([
  [7001, { wallet, own: 'Battle_WinCredit_Local_FNT', other: 'Battle_WinCredit_Other_FNT', spacing: -2 }],
  [7003, { wallet, own: 'Battle_Credit_01_FNT', other: 'Battle_Credit_02_FNT', spacing: 0 }],
  [7004, { wallet, own: 'Battle_CreditNum01_FNT', other: 'Battle_CreditNum02_FNT', spacing: 0 }],
]);
