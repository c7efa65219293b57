/*
 * Opens a page on which the game itself logs in and joins its room, and passes messages both ways
 * for as long as the stay lasts. `enterNative` builds the stay, waits until the page is ready and
 * hands over to it; a failure of a current entry closes what was opened and is thrown on. Both
 * directions depend on the shared `native.stay`: messages from a page whose stay is no longer
 * there are dropped, and so are room events without a matching stay.
 */
import { isRecord, requireValue } from '../../../src/primitives';
import type { HallRoom } from '../../../src/records/hall';
import { onEscape, onEscapeInPage } from '../../hall/escape';
import { calls, state } from '../../main';
import { handOver, openPage, requirePage, type PageKind } from '../hosted-page';
import { pageError } from '../page-error';
import { beginEntry } from '../room-entry';
import type { NativeFamily, NativeStay } from './family';
import { takeRequest } from './requests';
import { closeStay, exit, native, report } from './stay';

/** Opens a game's page on its own lobby. The game joins its room by its own commands. */
export async function enterNative(family: NativeFamily, type: HallRoom, sourceId: number): Promise<void> {
  const { name, codes } = family;
  requireValue(type.releaseId, `${codes}TEMPLATE_REQUIRED`);
  requirePage(family.address(sourceId));
  const isCurrent = beginEntry(type);
  native.reports[name] = { events: 0, errors: [] };
  try {
    const stay = openStay(family, type, sourceId, isCurrent);
    const { host } = stay;
    await host.ready;
    // The player may have gone elsewhere while the page loaded; the text and the view are then no
    // longer this entry's to change.
    if (!isCurrent()) return;
    if (state.semantic) state.semantic.textContent = state.route ? '原版捕鱼房间' : '原版捕鱼选厅';
    handOver(host);
  } catch (error) {
    if (!isCurrent()) return;
    const { stay } = native;
    // Opening may fail before there is a stay, and then the hall is shown directly. A failure of
    // this clean-up is just reported, so that the first error is the one thrown.
    await (stay ? closeStay(stay) : calls.showHall()).catch((failure: unknown) => report(name, failure));
    throw error;
  }
}

function openStay(family: NativeFamily, type: HallRoom, sourceId: number, isCurrent: () => boolean): NativeStay {
  const { name } = family;
  const page: PageKind = {
    id: family.elementId,
    stop: { type: `${name}.stop` },
    // The stay is cleared last, because the Escape handler and the requests are reached through
    // it.
    end() {
      native.stay?.forgetEscape();
      native.stay?.requests.close();
      native.stay = undefined;
    },
  };
  const hear = (message: unknown) => {
    if (native.stay === stay && isCurrent()) takePageMessage(stay, message);
  };
  /** From the game's own lobby. Its room has an exit. */
  const back = () => {
    if (!state.route) exit(stay);
  };
  const stay: NativeStay = {
    family,
    host: openPage(page, (root) => family.mount(root, type, sourceId, hear)),
    requests: family.makeRequests(type.releaseId),
    releaseId: type.releaseId,
    // Turns false as soon as `end` clears the stay, even if no other entry has begun.
    isCurrent: () => native.stay === stay && isCurrent(),
    socketId: undefined,
    forgetEscape: onEscape(back),
    sockets: new Set(),
    answers: new Set(),
    isClosing: false,
  };
  native.stay = stay;
  onEscapeInPage(stay.host, back);
  return stay;
}

function takePageMessage(stay: NativeStay, message: unknown): void {
  if (!isRecord(message)) return;
  const { family } = stay;
  const { name, codes } = family;
  if (message.type === `${name}.error`) report(name, pageError(message.code, `${codes}ERROR`));
  else if (message.type === `${name}.request`) takeRequest(stay, message);
  else family.hear(stay, message);
}

/** Hands the page what has happened in its room. */
export function receiveNative(family: NativeFamily, body: unknown): void {
  const { stay } = native;
  // Until a connection is known there is no `socketId` to address the messages to. With no stay at
  // all, `stay?.family` is undefined and differs from the family too.
  if (stay?.family !== family || !state.route || stay.socketId === undefined) return;
  const { name } = family;
  // Checked first: the count and the page get what the family's check lets through.
  const messages = family.checkMessages(isRecord(body) ? body.messages : undefined);
  native.reports[name].events += messages.length;
  stay.host.receive({ type: `${name}.messages`, socketId: stay.socketId, messages });
}
