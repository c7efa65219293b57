import { codeOf } from '../../src/primitives';
import { noteError } from './diagnostics';
import { pageElement } from './page';
import { isSentence, playerText } from './player-texts';
import { state } from './state';

const SHOWN_MS = 6500;

interface Offer {
  readonly text: string;
  readonly button: HTMLButtonElement;
}

let hideTimer: ReturnType<typeof setTimeout> | undefined;
/** The only way on: it outlives the texts that come and go. */
let offer: Offer | undefined;

export function log(text: string): void {
  if (state.nativeBattleHost) return state.nativeBattleHost.status(text);
  clearTimeout(hideTimer);
  show(text);
  if (text) hideTimer = setTimeout(() => show(''), SHOWN_MS);
}

/** Shows a text until another takes its place: the player may be elsewhere when it comes. */
export function leaveWord(text: string): void {
  log(text);
  clearTimeout(hideTimer);
}

/** Shows a text with a button until it is pressed or `withdrawOffer` takes it away. */
export function offerWayOn(text: string, caption: string, run: () => void): void {
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = caption;
  button.addEventListener('click', () => {
    withdrawOffer();
    run();
  });
  offer = { text, button };
  clearTimeout(hideTimer);
  show('');
}

export function withdrawOffer(): void {
  if (!offer) return;
  offer = undefined;
  show('');
}

function show(text: string): void {
  const line = pageElement('status');
  if (!line) return;
  line.replaceChildren(text || (offer?.text ?? ''));
  if (offer) line.append(offer.button);
  line.style.pointerEvents = offer ? 'auto' : 'none';
  line.hidden = !text && !offer;
}

export function fail(error: unknown): void {
  const code = codeOf(error);
  noteError(code ?? String(error));
  // A refusal is part of the game; anything else is a fault that someone has to find.
  if (!code && !isSentence(error)) console.error(error);
  log(playerText(error));
}
