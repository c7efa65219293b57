/*
 * Keeps at most one count board under its root and brings it in line with the seat's magazine on
 * each update. The pack and type decide which board is built, and a changed count is only written
 * into the existing one. Whatever can't be shown goes through the same clearing as a change of
 * weapon, which also resets the remembered type and count.
 */
import { SceneNode } from '../../../../engine/index';
import { isInteger } from '../../../src/primitives';
import { pymWeapon } from '../../../src/pym/weapons';
import type { HeldMagazine } from '../../battle-base/records';
import { dragonPackId } from '../art';
import { fixedWeapon, pymImportedWeapon } from '../weapons/PymWeaponPresentation';
import { fixedBoard, importedBoard, type CountBoard } from './count-board';

/** What is left of a seat's free weapon, beside its cannon. Its owner places it. */
export class Dragon7001Magazine {
  readonly root = new SceneNode('original-7001-magazine');
  private board: CountBoard | undefined;
  private pack = 7001;
  private type = 0;
  private remaining = 0;

  constructor(parent: SceneNode) {
    this.root.input = 'off';
    this.root.visible = false;
    parent.add(this.root);
  }

  /** Hides for none, and for one that it can't show. */
  update(magazine: Pick<HeldMagazine, 'type' | 'remaining'> | null | undefined): void {
    const pack = dragonPackId();
    // The same type number can mean another board in another pack, and the type comparison below
    // would keep the old one.
    if (pack !== this.pack) this.clear();
    this.pack = pack;
    // Yields a maker, not a board: the magazine is validated on each update, but a board is built
    // only when the type changes.
    const makeBoard = magazine && boardOf(pack, magazine);
    if (!makeBoard) return this.clear();
    const { type, remaining } = magazine;
    if (type !== this.type) {
      this.clear();
      this.board = makeBoard();
      this.root.add(this.board.node);
      this.type = type;
    }
    this.root.visible = true;
    this.showCount(remaining);
  }

  clear(): void {
    this.board?.dispose();
    this.board = undefined;
    // Type 0 makes the next valid magazine build its board anew, and count 0 keeps its first
    // number from passing for a refill.
    this.type = this.remaining = 0;
    this.root.visible = false;
  }

  evidence() {
    const { pack, type, remaining, board, root } = this;
    return { visible: root.visible, type, remaining, pack, skin: board?.skin, font: board?.font };
  }

  dispose(): void {
    this.clear();
    this.root.destroy();
  }

  private showCount(remaining: number): void {
    const { board, remaining: before } = this;
    if (!board || remaining === before) return;
    this.remaining = remaining;
    board.show(remaining);
    // Going from 3 to 13 is a refill; from 0 to 13 is a new board's first count.
    if (before > 0 && remaining > before) board.refill?.();
  }
}

/** Makes the board for a magazine; nothing for one that doesn't show. */
function boardOf(pack: number, { type, remaining }: Pick<HeldMagazine, 'type' | 'remaining'>) {
  if (fixedWeapon(pack, type)) {
    // Without known rounds the limit is 0, and no count fits between 1 and 0.
    const limit = pymWeapon(pack, type)?.rounds ?? 0;
    return isInteger(remaining, 1, limit) ? () => fixedBoard(type) : undefined;
  }
  const count = pymImportedWeapon(pack, type)?.count;
  return count && isInteger(remaining, 1) ? () => importedBoard(count) : undefined;
}
