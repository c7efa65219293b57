/*
 * Turns the game's live symbol map into targets for the table server, keeping those that can be
 * attacked and lie inside the canvas.
 */
import { FortProxy } from '../assets/main/battle/forts/FortProxy';
import { SymbolComponent } from '../assets/main/battle/targets/SymbolComponent';
import { GameSymbolUtil, SymbolProxy } from '../assets/main/battle/targets/SymbolProxy';
import type { Target } from './server/TableServer';

/** What swims on this screen, swims on those of the others too. */
export const targetsInSight = (): Target[] =>
  Array.from(SymbolProxy.getInstance().getSymbolMap())
    .filter(([, node]) => node.getComponent(SymbolComponent)!.canAttack && GameSymbolUtil.inCanvasScreen(node, 0, 0))
    .map(([targetSN, node]) => ({
      targetSN,
      targetId: node.getComponent(SymbolComponent)!.getData().tableEntityID,
      // Runs only when asked for a seat's angle; a seat without a view object gets 0.
      angleFrom: (seat) => FortProxy.getInstance().getViewObject(seat)?.calculateFortRotation(node) ?? 0,
    }));
