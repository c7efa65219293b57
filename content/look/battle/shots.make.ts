/*
 * Collects the frames of four art libraries, takes out those that belong to cannons and draws the
 * rest with the painters found by name.
 */
import { CANNON_PARTS } from '../../../client/src/shared/effects/cannons/pictures';
import { FISHING_J20_ART } from '../../../client/src/shared/effects/fishingJ20Art';
import { FISHING_STANDARD_BULLET_ART } from '../../../client/src/shared/effects/fishingStandardBulletArt';
import { FISHING_WEAPON_EFFECT_ART_V2 } from '../../../client/src/shared/effects/fishingWeaponEffectArtV2';
import { FISHING_WEAPON_MOTION } from '../../../client/src/shared/effects/fishingWeaponMotion';
import { BODY_PARTS } from '../../../client/src/shared/effects/weapons/motion-pictures';
import type { Output } from '../../kit';
import { drawSprites } from '../sprites';
import { SHOT_PAINTERS } from './shot-parts';

const LIBRARIES = [FISHING_WEAPON_MOTION, FISHING_STANDARD_BULLET_ART, FISHING_WEAPON_EFFECT_ART_V2, FISHING_J20_ART];

/** The first generation's shots, their fire and their nets. What is a part of a cannon is drawn with the cannons. */
export function make(output: Output): void {
  // Keyed by address, a frame that several libraries list is drawn once, and the last one listed
  // wins.
  const frames = new Map(LIBRARIES.flatMap(({ sprites }) => Object.values(sprites)).map((frame) => [frame.url, frame]));
  // This has to happen before drawing: the table of shots is consulted for whatever is still in
  // the map.
  for (const { url } of [...Object.values(CANNON_PARTS), ...Object.values(BODY_PARTS)]) frames.delete(url);
  drawSprites(output, frames.values(), ({ name }) => SHOT_PAINTERS[name]!);
}
