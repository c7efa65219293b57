import { keepError } from './diagnostics';
import { onceInUse, pageElement } from './page';
import { GENERAL, LINE_UNSTEADY, playerText } from './player-texts';
import { state } from './state';

const SHOWN_MS = 6500;

interface Offer {
  readonly text: string;
  readonly button: HTMLButtonElement;
}

let hideTimer: ReturnType<typeof setTimeout> | undefined;
let told = '';
/** Stays until another text comes. */
let word = '';
/** The only way on: it outlives the texts that come and go. */
let offer: Offer | undefined;
/** Nothing comes from the server. That is shown first, and whatever else is told waits behind it. */
let isSilent = false;

export function log(text: string): void {
  // Whoever tells it once more must not make it go away.
  if (text && text === word) return;
  word = '';
  tell(text);
}

/** Shows a text until another takes its place: the player may be elsewhere when it comes. */
export function leaveWord(text: string): void {
  word = text;
  tell(text);
}

/** Shows a text until the player has had the time to read it. That begins when he is surely there. */
export function leaveNotice(text: string): void {
  leaveWord(text);
  onceInUse(() => {
    if (text !== word) return;
    word = '';
    tell(text);
  });
}

/** What the player may not have read yet. */
export const lastingWord = (): string => word;

/** Takes a word back, unless another text has taken its place. */
export function takeBack(text: string): void {
  if (text && text === word) log('');
}

/** Whether the line is silent, for as long as it is. */
export function tellSilence(isSilentNow: boolean): void {
  if (isSilentNow === isSilent) return;
  isSilent = isSilentNow;
  tell(told);
}

/** Shows a text with a button until it is pressed or withdrawn. What it gives back withdraws this offer and no later one. */
export function offerWayOn(text: string, caption: string, run: () => void): () => void {
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = caption;
  button.addEventListener('click', () => {
    withdrawOffer();
    run();
  });
  const made = { text, button };
  offer = made;
  word = '';
  tell('');
  return () => {
    if (offer === made) withdrawOffer();
  };
}

export function withdrawOffer(): void {
  if (!offer) return;
  offer = undefined;
  tell('');
}

/** The player has some time to read it, which begins when he can. */
function tell(text: string): void {
  told = text;
  clearTimeout(hideTimer);
  if (text && text !== word && !isSilent) hideTimer = setTimeout(() => tell(''), SHOWN_MS);
  show();
}

function show(): void {
  if (state.nativeBattleHost) return state.nativeBattleHost.status(told);
  const line = pageElement('status');
  if (!line) return;
  const text = isSilent ? LINE_UNSTEADY : told;
  const words = text || (offer?.text ?? '');
  // A button that is taken out and put back while it is pressed hears no click.
  if (offer?.button.parentNode === line) line.firstChild!.textContent = words;
  else line.replaceChildren(words, ...(offer ? [offer.button] : []));
  line.style.pointerEvents = offer ? 'auto' : 'none';
  line.hidden = !text && !offer;
}

export function fail(error: unknown): void {
  keepError(error);
  const text = playerText(error);
  // No refusal that the game knows: someone has to find this fault.
  if (text === GENERAL) console.error(error);
  log(text);
}
