/*
 * Builds the cells of the panel's lists: one kind for fish to choose, one for what was caught.
 * Both start from the same plate and picture, then add their texts, with every position counted
 * from the middle of the cell. Whether the art carries marks decides how a choice looks: centred
 * text without them, painted digits and a check mark with them.
 */
import { Label, SceneNode } from '../../../../../engine/index';
import { AUTO_FISHING } from '../../texts';
import type { CellLayout } from './cells';
import { iconName, type AutoFishResult, type CatalogRow } from './choice';
import type { PanelArt } from './panel-art';

const FAINT = 160 / 255;
const ALMOST = 250 / 255;
const INK = {
  color: '#ffffff',
  outline: { color: '#12131a', width: 2 },
  valign: 'middle',
  overflow: 'shrink',
} as const;

interface TextPlace {
  readonly x: number;
  readonly y: number;
  readonly size: number;
  readonly width: number;
  /** Which end of the text lies at x. */
  readonly align: 'left' | 'center' | 'right';
}

/**
 * Turns the anchor x into the left edge of the label's box: right-aligned at x 10 with width 46,
 * the box runs from -36 to 10. y is the middle of the line.
 */
function write(cell: SceneNode, text: string, { x, y, size, width, align }: TextPlace): void {
  const height = size + 6;
  const label = cell.add(new Label(text, { ...INK, size, align, width, height }));
  label.at(x - { left: 0, center: width / 2, right: width }[align], y - height / 2).input = 'off';
}

function fishCell({ style, plate, icons }: PanelArt, layout: CellLayout, fishId: number, isFaint: boolean): SceneNode {
  const cell = new SceneNode(`fish${fishId}`).size(layout.width, layout.height);
  cell.add(plate(layout.plate)).alpha = isFaint ? FAINT : 1;
  // A fish without a picture still gets its cell, with the plate alone.
  const icon = icons.get(iconName(style, fishId))?.();
  const { x, y, scaleX, scaleY } = layout.icon;
  if (icon) cell.add(icon).at(x, y).scale(scaleX, scaleY);
  return cell;
}

/** A kind of fish that can be chosen, and how many bets it pays. */
export function choiceCell(
  art: PanelArt,
  layout: CellLayout,
  { fishId, rate }: CatalogRow,
  isChosen: boolean,
): SceneNode {
  const { marks } = art;
  const { x, y, size } = layout.value;
  const cell = fishCell(art, layout, fishId, !!marks);
  if (!marks) {
    write(cell, rate.toFixed(2), { x, y, size, width: layout.width - 10, align: 'center' });
    return cell;
  }
  if (isChosen) cell.add(marks.chosen(layout.plate), 1).alpha = FAINT;
  marks.digits(cell.add(new SceneNode('rate')).at(x, y), rate.toFixed(2), size, 100.81);
  const mark = cell.add(isChosen ? marks.checked() : marks.unchecked());
  // The alphas multiply out to about 0.98 for a checked mark and 0.62 for an unchecked one.
  mark.at(89.1, isChosen ? -27.9 : -24.9).alpha = isChosen ? ALMOST : FAINT * ALMOST;
  return cell;
}

/** How many of a kind have been caught, and what they have brought. */
export function resultCell(art: PanelArt, layout: CellLayout, { fishId, count, total }: AutoFishResult): SceneNode {
  const cell = fishCell(art, layout, fishId, true);
  const { x: end, totalY } = art.style.resultTexts;
  const { x, y, size } = layout.value;
  write(cell, AUTO_FISHING.count, { x: end, y, size, width: 46, align: 'right' });
  write(cell, String(count), { x, y, size, width: 92, align: 'left' });
  // A style without totalY shows the count alone, so the total is dropped here.
  if (totalY === undefined) return cell;
  write(cell, AUTO_FISHING.total, { x: end, y: totalY, size, width: 46, align: 'right' });
  write(cell, total, { x: end + 6, y: totalY, size, width: 104, align: 'left' });
  return cell;
}
