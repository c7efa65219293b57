/*
 * Shows a bonus's total over the scene for a fixed time and then removes itself. The constructor
 * tries the drawn board first and falls back to written text if that throws. No timer runs here:
 * the owner must call `tick`, which fades the total by the clock and disposes of the view when its
 * time is up, after which `complete` is true.
 */
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { text } from '../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../engine/index';
import type { ServerMs } from '../../../src/records/authority';
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { formatPymCredits } from '../PymCurrency';
import { SOURCE_FINISH_RESULT_MS } from '../staging/SourceBonusFinishButton';
import { Figure } from './stage/Figure';
import { overlay } from './stage/overlay';
import { winBoard } from './stage/win-board';
import { SKELETON, writeTotal as writeTorvaneTotal } from './torvane/credit-board';
import { TEXTS } from './texts';

const FADE_MS = 150;
const FAINTEST = 0.1;

/** What a bonus has brought, in place of the game that the player didn't watch to its end. */
export class SourceBonusFinishView {
  readonly evidence: { id: string; reward: number; durationMs: number; reason: 'explicit-finish' };
  private readonly root: SceneNode;
  private readonly art: SceneNode;
  private readonly at: ServerMs;
  private rig: Figure | undefined;
  private disposed = false;

  constructor(
    parent: SceneNode,
    private readonly state: SourceBonusState,
    private readonly clock: () => ServerMs,
  ) {
    const { id, reward } = state;
    this.evidence = { id, reward, durationMs: SOURCE_FINISH_RESULT_MS, reason: 'explicit-finish' };
    this.at = clock();
    this.root = overlay(parent, 'SourceBonusSettledTotal', '#001525d9');
    this.art = this.root.add(new SceneNode('total')).at(640, 360).scale(SOURCE_SCALE);
    this.art.input = 'off';
    // Whatever fails in the drawing must not escape the constructor, or the overlay would stay
    // with no view to remove it.
    try {
      this.drawTotal();
    } catch {
      this.writeTotal();
    }
    // Sets the first, faint alpha at once, so the total doesn't start at full strength.
    this.tick();
  }

  get complete(): boolean {
    return this.disposed;
  }

  private drawTotal(): void {
    const { art, state } = this;
    const { torvane, reward } = state;
    if (torvane) {
      // Kept before it is drawn on, so that `writeTotal` can dispose of it if a later step throws.
      this.rig = new Figure(SKELETON, 'CreditWin');
      art.add(this.rig.node);
      writeTorvaneTotal(this.rig, torvane, 550);
    } else art.add(winBoard(reward));
  }

  /** For packs that lack the art: the player must see what he has won. */
  private writeTotal(): void {
    const { art, state } = this;
    this.rig?.dispose();
    art.destroyChildren();
    const total = text(art, TEXTS.total(formatPymCredits(state.reward)), -320, -28, 36, undefined, 640);
    total.restyle({ align: 'center', valign: 'middle' }).height = 56;
  }

  tick(): void {
    if (this.disposed) return;
    const age = this.clock() - this.at;
    const left = SOURCE_FINISH_RESULT_MS - age;
    if (left <= 0) return this.dispose();
    // The floor holds for the fade in alone. At age 0 the alpha is 0.1, at 75 ms it is 0.5; with
    // 75 ms left it is 0.5 again, and it sinks towards 0 at the end.
    this.art.alpha = Math.min(1, Math.max(FAINTEST, age / FADE_MS), left / FADE_MS);
  }

  dispose(): void {
    if (this.disposed) return;
    // `tick` may already have ended the view, so the owner can still call this without destroying
    // the nodes twice.
    this.disposed = true;
    this.rig?.dispose();
    this.root.destroy();
    AccessibleButton.syncAll();
  }
}
