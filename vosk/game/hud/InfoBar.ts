/*
 * Draws a bar with two fixed titles, and beside them two texts that stay empty until `show` fills
 * them in.
 */
import type { Label, Node } from '../../../hosted/engine';
import { addText } from '../../../hosted/kit/nodes';
import { addArt } from '../room/art-store';
import { TEXTS } from '../texts';

const AT = { x: 960, y: 30 };
/**
 * Shared by both titles; each adds its own box.
 */
const TITLE = { size: 24, color: '#8bd4d9', align: 'left' } as const;

/** Along the lower edge: who plays, and the lowest bet. */
export class InfoBar {
  private readonly account: Label;
  private readonly lowest: Label;

  constructor(parent: Node) {
    const bar = addArt(parent, 'bar', AT);
    addText(bar, 'accountTitle', TEXTS.account, { x: -250, y: 0 }, { ...TITLE, box: [110, 40] });
    this.account = addText(bar, 'account', '', { x: -135, y: 0 }, { size: 24, align: 'left', box: [260, 40] });
    addText(bar, 'lowestTitle', TEXTS.lowestBet, { x: 140, y: 0 }, { ...TITLE, box: [110, 40] });
    this.lowest = addText(bar, 'lowest', '', { x: 255, y: 0 }, { size: 24, align: 'left', box: [160, 40] });
  }

  /**
   * Both values are written just as they come, so the caller has to format the bet. It may be
   * called again at any time to replace them.
   */
  show(account: string, lowestBet: string): void {
    this.account.string = account;
    this.lowest.string = lowestBet;
  }
}
