import type { Rect, SceneNode } from '../../../../engine/index';
import type { PymFrame } from '../art';
import { PYM_NATIVE_WORLD_SCALE } from '../cannons/PymNativeCannonRules';
import { controlPicture } from './control-art';
import { controlNames, SEAT_BASE } from './control-names';

/** How far a centred base reaches below the cannon's pivot. */
const FOOT = 35;

/** Where a seat's base is drawn, from the cannon's pivot. */
export function pymNativeSeatPose(pack: number, frame: PymFrame, scale = PYM_NATIVE_WORLD_SCALE): Rect {
  const { w, h, offX = 0, offY = 0, sourceW = w, sourceH = h } = frame;
  const corner = controlNames(pack).seatCorner ?? { x: -sourceW / 2, y: FOOT - sourceH };
  return { x: (corner.x + offX) * scale, y: (corner.y + offY) * scale, width: w * scale, height: h * scale };
}

export function drawPymNativeSeat(node: SceneNode, pack: number): Rect {
  const { texture, frame } = controlPicture(pack, SEAT_BASE);
  const pose = pymNativeSeatPose(pack, frame);
  node.draw.clear().image(texture, pose.x, pose.y, pose.width, pose.height);
  node.input = 'off';
  return pose;
}
