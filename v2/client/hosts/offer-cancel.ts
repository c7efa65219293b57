import { cornerButton } from '../corner-button';

/** Lets the player call off the wait for a hosted page: until it has started, it has no button of its own. */
export function offerCancel(container: HTMLElement, ready: Promise<unknown>, cancel: () => void): void {
  const layer = document.createElement('div');
  // By this name the web client's page turns it with the canvas.
  layer.className = 'entry-loading';
  layer.style.cssText = 'position:fixed;inset:0;pointer-events:none';
  const button = cornerButton('取消', cancel);
  button.style.pointerEvents = 'auto';
  layer.append(button);
  container.append(layer);
  const remove = () => layer.remove();
  ready.then(remove, remove);
}
