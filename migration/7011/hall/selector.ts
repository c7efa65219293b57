/*
 * Puts the client's cards on the preview's hall and turns a tap on the canvas into a message with
 * the room type and index. The port carries everything between page and client: ready, select and
 * back go out, unlock and dispose come in.
 */
import { MIRROR7011_HALL_ANCHORS } from '../../../v2/src/mirror7011/art/lobby';
import { validateMirror7011Cards } from '../../../v2/src/mirror7011';
import { backControl, canvas, showStatus } from '../page/document';
import { cc } from '../page/engine/cc';
import type { Area } from '../page/engine/places';
import { listen, type Post } from '../page/port';
import { configureMirror7011OriginalCards, mirror7011HallAt } from './cards';
import { startMirror7011Preview } from './preview';

/** Shows the three halls and tells the client which one the player takes. One choice at a time: the client unlocks the next. */
export async function startMirror7011Selector(port: MessagePort, given: unknown): Promise<void> {
  const cards = validateMirror7011Cards(given);
  const post: Post = (message) => port.postMessage(message);
  // Empty until the setup below replaces it; asked anew at each tap.
  let boxes: () => readonly Area[] = () => [];
  const preview = await startMirror7011Preview((hall) => {
    boxes = configureMirror7011OriginalCards(hall, cards);
  });
  const { diagnostics } = preview;
  showStatus('');
  const listening = new AbortController();
  const { signal } = listening;
  const back = backControl();
  // The preview hides this control inside a frame; here it is shown there, too, and its click goes
  // to the client.
  if (back) back.hidden = false;
  const leave = (event: Event) => {
    event.preventDefault();
    post({ type: 'mirror7011.hall.back' });
  };
  back?.addEventListener('click', leave, { signal });
  Object.assign(diagnostics, {
    mode: 'original-hall-selector',
    selectable: true,
    rangePresentation: 'original-prefab-bitmap-font',
    hallAnchorPaths: MIRROR7011_HALL_ANCHORS,
  });

  let busy = false;
  const tap = ({ button, clientX, clientY }: PointerEvent) => {
    if (busy || button > 0 || diagnostics.orientation?.blocked) return;
    const { left, top, width, height } = canvas().getBoundingClientRect();
    const index = mirror7011HallAt(clientX - left, clientY - top, width, height, boxes());
    const card = cards[index];
    // An index without a card ends here, as does a card whose enabled is exactly false.
    if (!card || card.enabled === false) return;
    // Stays set until the client sends unlock, so a second tap posts nothing.
    busy = true;
    post({ type: 'mirror7011.hall.select', roomTypeId: card.roomTypeId, index });
  };
  canvas().addEventListener('pointerup', tap, { signal });

  listen(port, ({ type }) => {
    if (type === 'mirror7011.hall.unlock') busy = false;
    if (type !== 'mirror7011.dispose') return;
    listening.abort();
    preview.dispose();
    cc.game.pause();
    port.close();
  });
  // Sent last, when the handlers for taps and for the client's answers are in place.
  post({ type: 'mirror7011.hall.ready', protocol: 1 });
}
