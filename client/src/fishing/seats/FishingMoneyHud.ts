import { SceneNode, type Point, type Rect } from '../../../../engine';
import type { BattleViewport } from '../../../../v2/src/records/battle-viewport';
import { fishingMoneyPanelModels, fishingMoneyViewportPose, type SeatMoneyInput } from './FishingMoneyLayout';
import { FishingMoneyPanel } from './FishingMoneyPanel';

export interface MoneyHudOptions {
  /** Every panel shows its player's name and coins, and no diamonds. */
  coinsOnly?: boolean;
  pose?: typeof fishingMoneyViewportPose;
}

/** The money of all players at the table. It shows what it is told and changes no wallet. */
export class FishingMoneyHud {
  readonly root = new SceneNode('fishing-original-money-hud').size(1280, 720);
  /** By display seat. */
  private readonly panels: readonly FishingMoneyPanel[];
  private screen: { safe: Rect; battle: BattleViewport | undefined } | undefined;

  constructor(
    parent: SceneNode,
    private readonly options: MoneyHudOptions = {},
  ) {
    this.root.input = 'off';
    this.root.visible = false;
    this.panels = [0, 1, 2, 3].map((seat) => new FishingMoneyPanel(this.root, seat));
    parent.add(this.root);
  }

  /** Nothing hides all panels. */
  update(input?: SeatMoneyInput, now = performance.now()): void {
    const models = fishingMoneyPanelModels(input);
    this.root.visible = models.length > 0;
    this.panels.forEach((panel, seat) =>
      panel.show(
        models.find(({ displaySeat }) => displaySeat === seat),
        now,
      ),
    );
    this.refresh();
    this.tick(now);
  }

  setViewport(safe: Rect, battle?: BattleViewport): void {
    this.screen = { safe: { ...safe }, battle: battle && { ...battle } };
    this.refresh();
  }

  /** Paints with what art has been loaded by now. */
  refresh(): void {
    if (this.root.destroyed) return;
    const { coinsOnly = false } = this.options;
    this.panels.forEach((panel, seat) => panel.refresh(coinsOnly, this.screen && this.pose(seat)));
  }

  tick(now = performance.now()): void {
    if (this.root.visible && !this.root.destroyed) for (const panel of this.panels) panel.tick(now);
  }

  /** Where diamonds fly to. */
  diamondTarget(displaySeat: number): Point {
    const model = this.panels[displaySeat]?.model;
    const { x, y, scale } = model && !this.screen ? model : this.pose(displaySeat);
    return { x: x + 30.6 * scale, y: y + 65.5 * scale };
  }

  dispose(): void {
    this.root.destroy();
  }

  private pose(seat: number) {
    return (this.options.pose ?? fishingMoneyViewportPose)(seat, this.screen?.safe, this.screen?.battle);
  }
}
