import type { Point } from '../../../v2/src/records/geometry';
import { shake } from '../bonus/shake';
import { playMotion } from '../../../hosted/kit/nodes';
import { nodeOf } from '../room/art-store';
import { playEffect, playShot } from '../room/AudioController';
import { model } from '../room/GameModel';
import { Layers } from '../room/Layers';
import { after } from '../room/TimerManager';

/** The weakest cannon that strikes where it aims, instead of firing a bullet. */
const FIRST = 6;
/** By cannon, how long its strike takes to hit. */
const SECONDS = [0.6, 0.7, 1];
const SHAKES_FROM = 8;

export function showRangeStrike(seat: number, weaponLevel: number, at: Point, hit: () => void): void {
  const number = weaponLevel - FIRST + 1;
  if (model.isOwn(seat)) {
    playShot();
    playEffect('bombBlast');
  }
  if (weaponLevel >= SHAKES_FROM) shake();
  const blast = nodeOf('strike', number);
  if (blast) {
    Layers.getInstance().strikes.addChild(blast);
    blast.setPosition(at.x, at.y);
    after(playMotion(blast, `Weapon_ExpLV${number}_p${seat + 1}`), () => blast.destroy());
  }
  after(SECONDS[number - 1]!, hit);
}
