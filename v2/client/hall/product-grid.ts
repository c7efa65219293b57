/*
 * Draws one page of the hall's catalogue as cards in rows of six, and adds turn buttons with a
 * page counter when there are more pages. A press only reports to the caller's actions: the grid
 * keeps no state, so turning a page means building another grid. Closed products are shaded but
 * stay pressable, since the caller tells the full reason on a press.
 */
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { ActionButton, text } from '../../../client/src/ui/Theme';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { assets, SceneNode } from '../../../engine/index';
import { cataloguePage, hallIconArtwork, type HallProduct } from './hall-catalogue';
import type { PageTurner } from './PageTurner';
import { originalButton } from './skin';
import { captionOf, CHOOSE_GAME, NEXT_PAGE, PREVIOUS_PAGE } from './texts';

const COLUMNS = 6;
/**
 * The steps include the gaps: 193 - 181 leaves 12 between columns, 205 - 186 leaves 19 between
 * rows.
 */
const CARD = { x: 67, y: 165, width: 181, height: 186, stepX: 193, stepY: 205, radius: 14 };
/**
 * Measured from the card's own corner, not from the grid's.
 */
const ICON = { x: 9, y: 7, width: 163, height: 130 };

export interface GridActions {
  /** Why the game can't be played here, in few words for its card. A press tells more. */
  whyClosed(product: HallProduct): string | undefined;
  choose(product: HallProduct): void;
  turnTo(page: number): void;
}

/** One page of the products, with buttons to the other pages where there are any. */
export function productGrid(parent: SceneNode, page: number, actions: GridActions, turner: PageTurner): SceneNode {
  // The counter and the buttons follow the index that comes back, not the page that was asked for.
  const { index, pages, items } = cataloguePage(page);
  const grid = parent.add(new SceneNode('FishingTypeCatalogue')).size(DESIGN.width, DESIGN.height);
  heading(grid, CHOOSE_GAME, 30, 400, 105, 480);
  items.forEach((product, place) => {
    const card = productCard(grid, product, place, () => actions.choose(product));
    const why = actions.whyClosed(product);
    if (why) markClosed(card, product, why);
    // With a single page there is nothing to turn to, so the turner needn't follow presses on
    // cards.
    if (pages > 1) turner.followPress(card);
  });
  if (pages === 1) return grid;
  // The index counts from 0, so the first page has no way back, and the last has index + 1 equal
  // to pages.
  turnButton(grid, '‹', PREVIOUS_PAGE, 465, () => actions.turnTo(index - 1)).setEnabled(index > 0);
  heading(grid, `${index + 1} / ${pages}`, 24, 558, 575, 164);
  turnButton(grid, '›', NEXT_PAGE, 731, () => actions.turnTo(index + 1)).setEnabled(index + 1 < pages);
  return grid;
}

function turnButton(grid: SceneNode, arrow: string, caption: string, x: number, turn: () => void): ActionButton {
  const button = originalButton(grid, arrow, x, 568, 84, turn, 44);
  // The arrow alone says nothing to a screen reader.
  button.accessible.setCaption(caption);
  button.label.restyle({ size: 40 });
  return button;
}

function heading(grid: SceneNode, words: string, size: number, x: number, y: number, width: number): void {
  const label = text(grid, words, x, y, size, '#ffffff', width);
  label.height = size + 6;
  label.restyle({ align: 'center', valign: 'middle', bold: true, outline: { color: '#06305c', width: 4 } });
}

function markClosed({ node, accessible }: ActionButton, { name }: HallProduct, why: string): void {
  const shade = node.add(new SceneNode('closed')).at(ICON.x, ICON.y).size(ICON.width, ICON.height);
  // Without this the shade would take the presses meant for the card below it.
  shade.input = 'off';
  shade.draw.rect(0, 0, ICON.width, ICON.height, { fill: '#06213fb8' });
  const label = text(shade, why, 0, 0, 25, '#d5e8f2', ICON.width);
  label.height = ICON.height;
  label.restyle({ align: 'center', valign: 'middle', bold: true });
  // The reason is drawn on the canvas, so the accessible button must carry it too.
  accessible.setCaption(captionOf(name, why));
}

function productCard(grid: SceneNode, product: HallProduct, place: number, choose: () => void): ActionButton {
  // Place 7 is column 1 of row 1: x = 67 + 193 = 260 and y = 165 + 205 = 370.
  const x = CARD.x + (place % COLUMNS) * CARD.stepX;
  const y = CARD.y + Math.floor(place / COLUMNS) * CARD.stepY;
  const press = () => {
    fishingAudio.click();
    choose();
  };
  const card = new ActionButton(grid, product.name, x, y, CARD.width, press, false, CARD.height);
  const { label } = card;
  label.at(7, 145).size(167, 34);
  label.restyle({ size: 24, bold: true, color: '#ffffff', outline: { color: '#06213f', width: 3 } });

  const { draw } = card.node;
  // Removes what ActionButton drew, as the card has a face of its own.
  draw.clear();
  draw.roundRect(0, 0, CARD.width, CARD.height, CARD.radius, { fill: '#0d4377f2', line: '#8fd6ff', lineWidth: 2 });
  const icon = assets.texture(product.icon);
  // A card without its picture still has its name and can be pressed.
  if (!icon) return card;
  const { destination, uv, badge } = hallIconArtwork(product.id, ICON.width, ICON.height);
  const { width, height } = destination;
  draw.image(icon, ICON.x + destination.x, ICON.y + destination.y, width, height, { uvs: uv });
  // The badge is another cut of the same texture, drawn after the icon so that it lies on top.
  if (badge) draw.image(icon, ICON.x + badge.x, ICON.y + badge.y, badge.width, badge.height, { uvs: badge.uv });
  return card;
}
