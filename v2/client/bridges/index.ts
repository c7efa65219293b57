/*
 * Connects the client's calls to the hosted games: entering a room, receiving its messages and
 * reporting errors go to each game's own bridge, while stopping, pausing and closing go to the one
 * page that `hosted-page` keeps open.
 */
import { addStatus, bindCalls } from '../main';
import { cancelLeaving, closePage, pausePage, stopPageFire, watchFocus } from './hosted-page';
import { enterMirrorRoom } from './mirror7011/enter';
import { receiveMirror } from './mirror7011/battle';
import { CORVO } from './native/corvo';
import { enterNative, receiveNative } from './native/enter';
import { MARL } from './native/marl';
import { report } from './native/stay';
import { hostedStatus } from './status';
import { enterVoskRoom } from './vosk/enter';
import { receiveVosk } from './vosk/envelopes';

/** Binds the hosted games. The client does so when the player enters the first room that a page shows. */
export function bindPart(): void {
  addStatus(hostedStatus);
  // Adds listeners to the window and the document on every call, and they stay, so one run of
  // `bindPart` is enough.
  watchFocus();
  bindCalls({
    enterVoskRoom,
    receiveVosk,
    // Corvo's last argument is fixed here; Marl's comes from the caller.
    enterMirrorCorvo: (type) => enterNative(CORVO, type, 21008),
    receiveMirrorCorvo: (body) => receiveNative(CORVO, body),
    corvoError: (error) => report('mirrorCorvo', error),
    enterMirrorMarl: (type, sourceId) => enterNative(MARL, type, sourceId),
    receiveMirrorMarl: (body) => receiveNative(MARL, body),
    marlError: (error) => report('mirrorMarl', error),
    enterMirrorRoom,
    receiveMirror,
    stopFire: stopPageFire,
    pauseHostedPage: pausePage,
    beginLeaving: stopPageFire,
    cancelLeaving,
    clearBattle: closePage,
  });
}
