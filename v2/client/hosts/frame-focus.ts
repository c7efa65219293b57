/** Whether the player has only moved into a game's frame: the window has lost the focus, the game has it. */
export function isOwnedGameFrameFocus(page: Document, frames: readonly (HTMLIFrameElement | undefined)[]): boolean {
  const { activeElement } = page;
  const isInFrame = activeElement !== null && frames.some((frame) => frame === activeElement);
  return isInFrame && !page.hidden && page.hasFocus();
}
