import { cornerButton } from '../../corner-button';
import { followFingers } from '../../hosts/take-away';
import { showWhole } from '../../hosts/whole-page';
import { subgameUrl } from '../../SubgameAssets';
import type { Hall } from '../hall';
import type { HallProduct } from '../hall-catalogue';
import { openPageLayer } from './page-layer';
import { BACK_TO_HALL, gameNotOpen } from '../texts';

/** Shows a product that can't be played yet: a page of its art, and the way back. */
export function previewProduct(hall: Hall, { name, sourceId, previewPath }: HallProduct): void {
  if (!previewPath) throw new Error(gameNotOpen(name));
  const { element, overlay } = openPageLayer(hall, 'hall-product-preview', name);
  const page = document.createElement('iframe');
  page.title = name;
  page.sandbox.add('allow-scripts', 'allow-same-origin');
  page.referrerPolicy = 'no-referrer';
  page.allow = 'autoplay';
  followFingers(page);
  const life = new AbortController();
  overlay.onClose(() => life.abort());
  // The path is the page's in the game's package.
  const address = subgameUrl(sourceId, previewPath.replace(/^\//, ''));
  showWhole(page, address, life.signal).catch((error: unknown) => {
    if (!life.signal.aborted) hall.options.fail(error);
  });
  page.style.cssText = 'width:100%;height:100%;border:0';
  const back = cornerButton(BACK_TO_HALL, () => hall.close());
  element.append(page, back);
  back.focus();
}
