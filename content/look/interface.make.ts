/*
 * Sends groups of sprite frames to drawSprites one after another, each with the table of painters
 * that covers its names.
 */
import { HALL, TOP } from '../../client/src/shared/hall/pictures';
import { HOST } from '../../client/src/shared/panels/hostPictures';
import { PLAYER } from '../../client/src/shared/panels/playerPictures';
import type { RecoveredSpriteFrame } from '../../client/src/shared/records/sprite';
import { UI } from '../../client/src/shared/uiPictures';
import { BUTTON_SKIN, WEAPONS } from '../../client/src/shared/weapons/pictures';
import type { Output } from '../kit';
import { PLAYER_BAR } from './player-bar';
import { SHARED } from './shared-pictures';
import { drawSprites, type Painter } from './sprites';
import { HALL_PAINTERS, HOST_PAINTERS, WEAPON_PAINTERS } from './unseen-pictures';

/** The pictures of hall, dialogs, panels and menus. */
export function make(output: Output): void {
  // The keys of `frames` are dropped; a painter is found by each frame's own `name`. The lookup is
  // asserted to succeed, so a new frame needs a painter in the table passed beside it.
  const draw = (frames: Readonly<Record<string, RecoveredSpriteFrame>>, painters: Readonly<Record<string, Painter>>) =>
    drawSprites(output, Object.values(frames), ({ name }) => painters[name]!);
  draw(TOP, PLAYER_BAR);
  draw(PLAYER, SHARED);
  draw({ BUTTON_SKIN }, SHARED);
  draw(HALL, HALL_PAINTERS);
  draw(WEAPONS, WEAPON_PAINTERS);
  // A host picture whose key also occurs in UI is left out, so HOST_PAINTERS need not cover it.
  const own = Object.fromEntries(Object.entries(HOST).filter(([name]) => !(name in UI)));
  draw(own, HOST_PAINTERS);
}
