import { LoadingWords, OVER_ART } from '../loading-words';
import { sourceLoadingArt } from '../SourceLoadingArt';

export type CreateLoadingArt = typeof sourceLoadingArt;

/** A game's loading picture, and that it is on its way, over a page that isn't there yet. It lets the pointer through. */
export class LoadingLayer {
  readonly element = document.createElement('div');
  private readonly life = new AbortController();
  private readonly words: LoadingWords;
  private readonly art: ReturnType<CreateLoadingArt>;

  constructor(container: HTMLElement, sourceId: number, label: string, createArt: CreateLoadingArt = sourceLoadingArt) {
    Object.assign(this.element, { role: 'status', ariaLabel: label });
    // By this name the web client's page turns it with the canvas.
    this.element.className = 'entry-loading';
    this.element.style.cssText = 'position:absolute;inset:0;background:#062a44;pointer-events:none';
    this.words = new LoadingWords(`${label}…`);
    this.words.element.style.cssText += OVER_ART;
    this.element.append(this.words.element);
    container.append(this.element);
    this.art = createArt(sourceId, this.element, this.life.signal);
  }

  clear(): void {
    if (this.life.signal.aborted) return;
    this.life.abort();
    this.art.dispose();
    this.words.end();
    this.element.remove();
  }
}
