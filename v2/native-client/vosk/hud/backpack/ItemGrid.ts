/*
 * Lays one page of entries out in fixed cells and reports the entry whose cell is pressed. Each
 * show() throws the old cells away and builds all twelve places anew, with the empty picture where
 * the list has run out. A cell takes presses at once, while its pictures are drawn later, when
 * they have been read, unless the cell is gone by then.
 */
import { SceneNode } from '../../../../../engine/index';
import { around } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import { centredText } from '../../../kit/controls/texts';
import type { VoskBackpackArt } from './art';
import { TEXT } from './boxes';
import type { BackpackEntry } from '../../../../src/vosk/backpack';
import { drawArt, type FrameArt } from '../../../kit/picture/frame-art';

const COLUMNS = 4;
/**
 * Three rows of COLUMNS. The backpack counts its pages with the same number, so the two can't
 * disagree.
 */
export const PAGE = 12;
const CELL = 160;
/**
 * From the middle of one cell to the next, which leaves a gap of 16 between cells.
 */
const STEP = 176;
const ICON = 134;

/** One page of things. */
export class ItemGrid {
  private readonly root: SceneNode;

  constructor(
    parent: SceneNode,
    private readonly art: VoskBackpackArt,
    private readonly select: (entry: BackpackEntry) => void,
  ) {
    // The root lies at the middle of the first cell, at (-490, -200), because each cell is drawn
    // around its own node.
    this.root = parent.add(new SceneNode()).at(CELL / 2 - 570, CELL / 2 - 280);
  }

  show(entries: readonly BackpackEntry[], page: number, selected: BackpackEntry | undefined): void {
    // This also stops the fills that still wait for pictures: they find their cell destroyed.
    this.root.destroyChildren();
    for (let place = 0; place < PAGE; place++) {
      const cell = this.root.add(new SceneNode());
      // Place 5 is column 1 of row 1, so it lands at (176, 176).
      cell.at((place % COLUMNS) * STEP, Math.floor(place / COLUMNS) * STEP);
      // On page 1 the first place reads entry 12. Past the end this is undefined, and the cell is
      // drawn as empty.
      const entry = entries[page * PAGE + place];
      if (entry) void this.fill(cell, entry, entry === selected);
      else filled(cell, this.art.empty);
    }
  }

  private async fill(cell: SceneNode, entry: BackpackEntry, isSelected: boolean): Promise<void> {
    const { art } = this;
    takePresses(cell, around([CELL, CELL]), entry.title, { click: () => this.select(entry) });
    // Added before the count, though it is painted later, so that the pictures stay beneath the
    // number.
    const pictures = cell.add(new SceneNode());
    if (entry.count > 1) centredText(cell, `×${entry.count}`, [60, 30], 48, 55, { ...TEXT, size: 24 });
    const [frame, icon] = await Promise.all([art.item(entry.frame), entry.sprite && art.item(entry.sprite)]);
    if (cell.destroyed) return;
    filled(pictures, frame);
    if (isSelected) filled(pictures, art.selected);
    if (icon) drawArt(pictures, icon, 0, 0, Math.min(1, ICON / icon.originalWidth));
  }
}

/**
 * Scales by width alone to fill the cell: a picture 80 wide is doubled. Without a picture nothing
 * is drawn.
 */
function filled(cell: SceneNode, art: FrameArt | undefined): void {
  if (art) drawArt(cell, art, 0, 0, CELL / art.originalWidth);
}
