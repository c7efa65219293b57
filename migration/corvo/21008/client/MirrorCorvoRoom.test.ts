/*
 * Polls a room on a stub page, whose scene the test swaps between polls, and reads the order of
 * the messages that it posts. Each scene's name goes into the same list, so the string shows on
 * which poll a message left.
 */
import { expect, test } from 'vitest';
import { MirrorCorvoRoom } from './MirrorCorvoRoom';
import type { CorvoPage } from './page';

test('the page is ready with the first scene, whatever its name, and tells when there is something to play', () => {
  const told = (names: readonly string[]) => {
    let scene: object | null = null;
    const cc = { director: { getScene: () => scene }, find: () => undefined };
    const document = { addEventListener() {}, getElementById: () => null };
    const page = { addEventListener() {}, document, cc, innerWidth: 960, innerHeight: 540 };
    const room = new MirrorCorvoRoom(page as unknown as CorvoPage);
    const types: string[] = [];
    // The port is set directly, so no connection has to be made first.
    Object.assign(room, { port: { postMessage: ({ type }: { type: string }) => types.push(type) } });
    // Without a scene this poll posts nothing.
    room['poll']();
    for (const name of names) {
      scene = { name };
      room['poll']();
      types.push(name);
    }
    return types.join(' ');
  };
  // The string ends in a space because the empty name is joined last.
  expect(told([''])).toBe('mirrorCorvo.ready mirrorCorvo.playable ');
  expect(told(['Loading', 'Lobby'])).toBe('mirrorCorvo.ready Loading mirrorCorvo.playable Lobby');
});
