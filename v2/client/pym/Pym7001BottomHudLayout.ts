import { battlePoint, fishingBattleViewport } from '../../../client/src/fishing/seats/FishingBattleViewport';
import { fishingCannonPosition } from '../../src/combat/fishingGeometry';
import type { BattleViewport } from '../../src/records/battle-viewport';
import type { Point, Rect } from '../../src/records/geometry';
import { battleControls, magazinePose } from '../battle-base/BattleLayout';
import { type MoneyPose, seatMoneyPose } from '../battle-base/SeatHudLayout';

/** A square button: its corner, its side, and the scale of the 72-unit button that fills it. */
export interface SquareButtonPose extends Point {
  size: number;
  scale: number;
}

export interface Pym7001BottomHud {
  auto: SquareButtonPose;
  lock: SquareButtonPose;
  wallet?: MoneyPose;
}

const SIZE = 112;
const BETWEEN = 8;
const GAP = 12;
const BET_BUTTON = { width: 68, height: 63 };
/** Half of the widest win label of a cannon, at the top of its pop. */
const WIN_LABEL = (280 * 1.3) / 2;
/** Half of a magazine's board. */
const MAGAZINE = 75.5;

/**
 * The controls around the own cannon in 7001, in the design space: automatic fire and lock beside the bet buttons, and
 * the wallet above them, clear of the cannon's win label and its magazine.
 */
export function pym7001BottomHudLayout(
  safe: Rect,
  cannon: Point,
  wallet?: MoneyPose,
  viewport: BattleViewport = fishingBattleViewport(safe),
): Pym7001BottomHud {
  const { scale } = viewport;
  const controls = battleControls(viewport);
  const left = cannon.x < safe.x + safe.width / 2;

  const betBottom = cannon.y + (controls.y + BET_BUTTON.height * controls.scale) * scale;
  const y = Math.min(betBottom, safe.y + safe.height - 4) - SIZE;
  const x = left
    ? cannon.x + (controls.plusX + BET_BUTTON.width * controls.scale) * scale + GAP
    : cannon.x + controls.minusX * scale - GAP - SIZE;
  const button = (at: number): SquareButtonPose => ({ x: at, y, size: SIZE, scale: SIZE / 72 });
  const buttons = { auto: button(x), lock: button(left ? x + SIZE + BETWEEN : x - SIZE - BETWEEN) };
  if (!wallet) return buttons;

  const world = { x: (cannon.x - viewport.x) / scale, y: (cannon.y - viewport.y) / scale };
  const magazine = magazinePose(left ? 0 : 1, world, viewport);
  const magazineX = viewport.x + magazine.x * scale;
  const magazineHalf = MAGAZINE * magazine.scale * scale;
  const labelHalf = WIN_LABEL * scale + GAP;
  const outward = left
    ? Math.max(wallet.x, cannon.x + labelHalf, magazineX + magazineHalf + GAP)
    : Math.min(wallet.x, cannon.x - labelHalf - wallet.width, magazineX - magazineHalf - GAP - wallet.width);
  return {
    ...buttons,
    wallet: {
      ...wallet,
      x: Math.min(Math.max(outward, safe.x), safe.x + safe.width - wallet.width),
      y: Math.max(safe.y, Math.min(wallet.y, y - wallet.height - GAP)),
    },
  };
}

/** A display seat's wallet in 7001: only the player's own makes room for the controls. */
export function pym7001MoneyPose(
  displaySeat: number,
  own: boolean,
  safe: Rect,
  viewport: BattleViewport = fishingBattleViewport(safe),
): MoneyPose {
  const pose = seatMoneyPose(displaySeat, safe, viewport);
  if (!own) return pose;
  const cannon = battlePoint(fishingCannonPosition(displaySeat), viewport);
  return pym7001BottomHudLayout(safe, cannon, pose, viewport).wallet!;
}
