/*
 * Turns the billboard entries that a table holds for a target's kind into command notifications,
 * and answers one such command by playing the billboard.
 */
import type { Node } from '../../../../../../hosted/engine';
import { BillboardEvent } from '../../effects/events';
import { BaseCommand, notify, type GameNotification } from '../../framework/mvc';
import { proxyNamed } from '../../framework/proxies';
import { tables, TableUtil } from '../../tables/TableProxy';
import { checkSymbolID } from './SymbolProxy';
import { partsOf } from './swimming';

interface BillboardEntry {
  readonly strategy: string;
  readonly id: number;
}

/** A target that is about to come may be announced on a billboard. */
export function announce(node: Node): void {
  const { tableEntityID: id } = partsOf(node).symbol.getData();
  // Just an explicit false holds the announcement back; without the proxy the result is undefined
  // and it goes on.
  if (!checkSymbolID(id) || proxyNamed('BonusAssetProxy')?.isCanPlay(id) === false) return;
  const { json = 'null' } = tables().billboardSetTableDataArray.find((row) => row.id === id) ?? {};
  if (TableUtil.isNull(json)) return;
  // The entry's strategy picks the command: SymbolReady becomes SymbolReadyBillboardCommand, which
  // gets the whole entry as its body.
  for (const entry of JSON.parse(json) as BillboardEntry[]) notify(`${entry.strategy}BillboardCommand`, entry);
}

export class SymbolReadyBillboardCommand extends BaseCommand {
  static override readonly NAME = 'SymbolReadyBillboardCommand';

  override execute(notification: GameNotification): void {
    const { id } = notification.getBody() as BillboardEntry;
    // An id of 0 or below plays nothing.
    if (id > 0) this.sendNotification(BillboardEvent.PLAY, { tableEntityID: id });
  }
}
