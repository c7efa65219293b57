import { AccessibleButton } from '../../../../../client/src/ui/AccessibleButton';
import { anchorViewport } from '../../../../../client/src/ui/ViewportLayout';
import { SceneNode } from '../../../../../engine/index';
import { attempt } from '../../../battle-base/attempt';
import { dragonSound } from '../../art';
import { findPymGame } from '../../games';
import { pymPaidCannonChoice, pymPaidCannonSource } from '../../weapons/PymPaidCannonRules';
import { DockButton, type DockButtonState } from './DockButton';

/**
 * The paid cannons that a room offers, at the screen's right edge. The player's shots come from the selected one, at a
 * multiple of his bet.
 */
export class PaidCannonDock {
  readonly node: SceneNode;
  private readonly column: SceneNode;
  private pack = 0;
  private offered: ReadonlySet<number> = new Set();
  private selection = 0;
  private freeAmmo = false;
  private power = 0;
  private buttons: readonly DockButton[] = [];
  private blocked = false;

  constructor(
    parent: SceneNode,
    private readonly room: {
      /** Nothing may be chosen now. */
      blocked(): boolean;
      /** The player has chosen; his fire ends before the new cannon comes. */
      choosing(): void;
      chosen(): void;
    },
  ) {
    this.node = parent.add(new SceneNode('pym-paid-cannons').size(1280, 720));
    anchorViewport(this.node, 'right', 'top');
    this.column = this.node.add(new SceneNode());
  }

  /** The paid cannon of the player's next shot; 0 for none. */
  get selected(): number {
    return this.freeAmmo ? 0 : this.selection;
  }

  /** Another pack starts without a choice. The buttons of the same pack stay. */
  configure(pack: number, offered: readonly number[]): void {
    const changed = pack !== this.pack;
    this.pack = pack;
    this.offered = new Set(offered);
    if (changed) Object.assign(this, { selection: 0, freeAmmo: false, power: 0 });
    if (!this.offered.has(this.selection)) this.selection = 0;
    this.node.visible = offered.length > 0;
    if (changed || this.buttons.length === 0) this.build();
    this.show();
  }

  /** Free shots take the paid cannon away; the player chooses anew after them. */
  update(freeAmmo: boolean, power: number): void {
    if (freeAmmo === this.freeAmmo && power === this.power) return;
    if (freeAmmo) this.selection = 0;
    Object.assign(this, { freeAmmo, power });
    this.show();
  }

  tick(): void {
    if (this.room.blocked() === this.blocked) return;
    this.blocked = !this.blocked;
    for (const button of this.buttons) button.allow(this.stateOf(button));
  }

  /** The buttons wait for the next room. */
  leave(): void {
    Object.assign(this, { selection: 0, freeAmmo: false, power: 0 });
  }

  evidence() {
    const { selected, freeAmmo, node, buttons } = this;
    const visible = node.visible && node.parent?.visible === true;
    return {
      selected,
      ammoActive: freeAmmo,
      visible,
      buttons: buttons.map((button) => ({
        ...button.evidence(),
        selected: button.type === selected,
        visible: visible && button.visible,
      })),
    };
  }

  private build(): void {
    for (const button of this.buttons) button.dispose();
    this.buttons = [];
    this.column.at(0, findPymGame(this.pack)?.dock.lower ?? 0);
    const rows = pymPaidCannonSource(this.pack)?.buttons ?? [];
    this.buttons = rows.flatMap((row) => {
      const { bulletTypeID: type } = row.button;
      return attempt(() => new DockButton(this.column, this.pack, row, () => this.choose(type))) ?? [];
    });
    AccessibleButton.syncAll();
  }

  private choose(type: number): void {
    const { pack, selection, freeAmmo, room } = this;
    if (!this.node.visible || !this.offered.has(type) || freeAmmo || room.blocked()) return;
    const next = pymPaidCannonChoice(pack, selection, type, freeAmmo);
    room.choosing();
    this.selection = next;
    const row = pymPaidCannonSource(pack)!.buttons.find(({ button }) => button.bulletTypeID === type)!;
    dragonSound(next ? row.button.buttonOnSoundID : row.button.buttonOffSoundID);
    this.show();
    room.chosen();
  }

  private show(): void {
    this.blocked = this.room.blocked();
    for (const button of this.buttons) button.show(this.stateOf(button));
  }

  private stateOf({ type }: DockButton): DockButtonState {
    const { offered, selected, freeAmmo, blocked, power } = this;
    return { offered: offered.has(type), selected: type === selected, freeAmmo, blocked, power };
  }
}
