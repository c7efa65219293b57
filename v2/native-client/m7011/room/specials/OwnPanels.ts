/*
 * Shows the bonus panels of the player's own seat on the owner overlay, one at a time. Changes
 * come in through `special` and wait in a map; `tick` opens the next one when no scratch card is
 * busy, then drives the open panel until its node is destroyed. Opening lets the overlay take
 * presses and sets the panel's song, and closing undoes both.
 */
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { Mirror7011SpecialChange } from '../../../../src/mirror7011/specials/Mirror7011SpecialModel';
import { MIRROR7011_PANEL_SOUNDS } from '../../../../src/mirror7011/specials/panels';
import { isM7011OtherPanel, M7011OtherPanel } from '../../art';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Choices } from './Choices';

/** The player's own pockets and wheels, one after the other. */
export class OwnPanels implements M7011Part {
  /**
   * Keyed by id: a later change to a waiting special replaces its value but keeps its place in the
   * line.
   */
  private readonly queue = new Map<string, Mirror7011Special>();
  private active: { readonly id: string; readonly panel: M7011OtherPanel } | undefined;

  constructor(
    private readonly table: M7011Table,
    private readonly choices: Choices,
  ) {
    table.layers.ownerOverlay.hitArea = { x: 0, y: 0, ...SCENE };
    for (const type of ['down', 'click'] as const) table.layers.ownerOverlay.on(type, (event) => event.stop());
  }

  get isOpen(): boolean {
    return this.active !== undefined;
  }

  special({ value }: Mirror7011SpecialChange): void {
    if (value.ownerSeat !== this.table.ownSeat || !isM7011OtherPanel(value.kind)) return;
    // A change to the open special puts it back in the queue too. `close` takes it out again, or
    // the same panel would open a second time.
    this.queue.set(value.id, value);
    if (this.active?.id === value.id) this.active.panel.observe(value);
  }

  tick(frame: number): void {
    const { active, table } = this;
    if (active) {
      try {
        active.panel.tick(frame, table.specials.get(active.id) !== undefined);
      } catch (error) {
        // A panel that can't be drawn must not hold the player. The authority chooses for him.
        this.close();
        throw error;
      }
      // A panel ends by destroying its own node, and this is how the end is noticed. The next one
      // opens in a later tick.
      if (active.panel.node.destroyed) this.close();
    } else if (!table.fronts.cards.isBusy) this.open(frame);
  }

  private open(frame: number): void {
    const [special] = this.queue.values();
    if (!special || !isM7011OtherPanel(special.kind)) return;
    const { table, choices } = this;
    const { layers, sounds, art, host } = table;
    const { id, kind } = special;
    // Out of the queue first: one that fails isn't tried again in every frame.
    this.queue.delete(id);
    host.stop();
    const owner = { choose: choices.choose, sound: sounds.effect };
    const panel = new M7011OtherPanel(layers.ownerOverlay, art, kind, special, SCENE.width / 2, frame, 10_000, owner);
    this.active = { id, panel };
    layers.ownerOverlay.input = 'box';
    sounds.setSong({ panel: MIRROR7011_PANEL_SOUNDS[kind].song });
  }

  private close(): void {
    const { layers, sounds } = this.table;
    if (this.active) this.queue.delete(this.active.id);
    this.active = undefined;
    // Also clears what a panel that failed halfway has left on the layer.
    layers.ownerOverlay.destroyChildren();
    layers.ownerOverlay.input = 'through';
    sounds.setSong({ panel: undefined });
  }
}
