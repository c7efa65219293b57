import type { Hall } from '../hall';
import type { HallProduct } from '../hall-catalogue';
import { openPageLayer } from './page-layer';

/** Shows a product that can't be played yet: a page of its art, and the way back. */
export function previewProduct(hall: Hall, { name, previewPath }: HallProduct): void {
  if (!previewPath) throw new Error(`${name}暂未开放`);
  const { element } = openPageLayer(hall, 'hall-product-preview', name);
  const page = document.createElement('iframe');
  page.title = name;
  page.sandbox.add('allow-scripts', 'allow-same-origin');
  page.referrerPolicy = 'no-referrer';
  page.allow = 'autoplay';
  page.src = previewPath;
  page.style.cssText = 'width:100%;height:100%;border:0';
  const back = document.createElement('button');
  back.type = 'button';
  back.textContent = '返回大厅';
  back.style.cssText = BACK;
  back.addEventListener('click', () => hall.close());
  element.append(page, back);
  back.focus();
}

const BACK = `position:absolute;top:max(16px,env(safe-area-inset-top));right:max(16px,env(safe-area-inset-right));
  min-width:120px;min-height:48px;border:1px solid #9fd4ea;border-radius:10px;color:#f3f5ee;background:#0b3f60;
  font:inherit;font-size:18px;cursor:pointer`;
