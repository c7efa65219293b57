import { DomainError } from '../../src/primitives';
import { afterSeen } from '../after-seen';
import { cornerButton } from '../corner-button';
import { LoadingWords, OVER_ART } from '../loading-words';
import { RETURNING } from '../main/texts';
import { sourceLoadingArt } from '../SourceLoadingArt';
import { cancellation } from './waiting';

export interface LoadingHandle {
  /** Settles once the loading art is drawn or has given up; never rejects. */
  readonly ready: Promise<void>;
  readonly signal: AbortSignal;
  /** How much has come, from 0 to 1. */
  told(share: number): void;
  cancel(): void;
  /** Takes the dialog away; to be called on every outcome. */
  finish(): void;
}

const LIMIT_MS = 120_000;
/** No game waits longer for the picture of its loading. */
const ART_MS = 500;

/** Covers the page while a game loads, with the game's own art where a source id is given and a way to cancel. */
export function subgameLoading(sourceId?: number): LoadingHandle {
  const controller = new AbortController();
  const { signal } = controller;
  const cancel = () => {
    controller.abort(cancellation());
    // He may have taken his seat already, and then has to leave it.
    status.say(RETURNING);
    button.disabled = true;
  };

  const layer = document.createElement('dialog');
  // By this name the web client's page turns it with the canvas.
  layer.className = 'entry-loading';
  layer.setAttribute('role', 'dialog');
  layer.setAttribute('aria-label', '游戏加载');
  layer.style.cssText = LAYER;
  const status = new LoadingWords('正在加载游戏…');
  status.element.setAttribute('role', 'status');
  if (sourceId !== undefined) status.element.style.cssText += OVER_ART;
  const button = cornerButton('取消', cancel);
  if (sourceId === undefined) button.style.cssText += BUTTON_WITHOUT_ART;
  layer.append(status.element, button);
  document.body.append(layer);
  // Modal, so that neither pointer nor keyboard reaches the hall behind it; Escape cancels.
  layer.addEventListener('cancel', (event) => {
    event.preventDefault();
    cancel();
  });
  layer.showModal();

  const endWait = afterSeen(LIMIT_MS, () => controller.abort(new DomainError('GAME_LOAD_TIMEOUT')));
  const art = sourceId === undefined ? undefined : sourceLoadingArt(sourceId, layer, signal);
  let finished = false;
  return {
    ready: Promise.race([art?.ready, new Promise<void>((resolve) => setTimeout(resolve, ART_MS))]),
    signal,
    told: (share) => signal.aborted || status.told(share),
    cancel,
    finish() {
      if (finished) return;
      finished = true;
      endWait();
      art?.dispose();
      status.end();
      layer.close();
      layer.remove();
    },
  };
}

/** Written here, not in the page's style sheet: hosted pages and the app's views open the same dialog. */
const LAYER = `position:fixed;inset:0;z-index:2147483000;box-sizing:border-box;width:100%;height:100%;max-width:none;
  max-height:none;margin:0;padding:0;border:0;display:flex;flex-direction:column;align-items:center;
  justify-content:center;gap:24px;font-size:24px;color:#f3f5ee;background:#062a44;`;
const BUTTON_WITHOUT_ART = 'position:static;width:160px;min-height:48px;font-size:24px;';
