/*
 * Places, turns and draws the fish on the table for one frame. The place comes from the last known
 * pose and the server time; a screen fish takes a ready pose of its own, others are turned along
 * their way. Pose, way and stance are left on the fish itself and carry over to the next frame.
 * Drawing uses that pose, so it has to come after posing.
 */
import type { FishingPerspective } from '../../../../client/src/room/FishingPerspective';
import { dragonPose, dragonSpins } from '../../../src/combat/dragon-geometry';
import { torvaneScreenPose } from '../../../src/combat/TorvaneScreenGeometry';
import type { ServerMs } from '../../../src/records/authority';
import { attempt, report } from '../../battle-base/attempt';
import type { BattleFish } from '../../battle-base/fish';
import { turnFish } from '../../battle-base/turn-fish';
import { driver, type Scene } from '../driver';
import { firstPose } from '../first-look';
import { fishPlace, type FishPlace } from './fish-place';

/** The boss of 7001 whose steps shake the sea. */
const ABYSS = 'dragon7001_102';

interface Moment {
  readonly now: number;
  readonly server: ServerMs;
  /** The player's bullet type: some fish show whether it can hit them. */
  readonly weapon: number;
}

export function poseFish(scene: Scene, moment: Moment): void {
  for (const fish of driver.fish.values()) {
    try {
      poseOne(scene, fish, moment);
    } catch (error) {
      report(error);
    }
  }
}

function poseOne({ parts, view }: Scene, fish: BattleFish, moment: Moment): void {
  const { node, data, kind } = fish;
  const { server, now } = moment;
  const place = fishPlace(fish, driver.sceneRules, server);
  // Without a known position there is nowhere to put the fish. A first-generation fish also needs
  // its visual; other kinds are still posed without one.
  if (!place || (kind === 'first' && !fish.visual)) {
    node.visible = false;
    return;
  }
  // Age doesn't go below zero: 500 ms before birth gives 0, 2500 ms after it gives 2.5.
  const seconds = Math.max(0, (server - data.bornAt) / 1000);
  const screen = kind === 'screen' ? torvaneScreenPose(data, server) : undefined;
  if (screen) node.at(screen.x, screen.y).scale(screen.scaleX, screen.scaleY).rotation = screen.rotation;
  if (screen) fish.pose = screen;
  else stand(fish, place, seconds, view.perspective);
  node.visible = server >= data.bornAt && screen?.ended !== true;
  if (!node.visible) return;
  if (data.species === ABYSS) {
    attempt(() => parts.backgroundShakes?.observeAbyss(fish, seconds, place, server, now));
  }
  drawOne(fish, seconds, moment);
}

function stand(fish: BattleFish, place: FishPlace, seconds: number, perspective: FishingPerspective): void {
  const { node, data, symbol, stance } = fish;
  const { x, y } = place;
  // One that stands still, as in ice, faces the way that it came.
  const way = place.dx || place.dy ? place : (fish.way ?? place);
  const { dx, dy } = way;
  const { mirrored } = perspective;
  node.at(x, y);
  fish.way = way;
  // Most fish are turned by their way alone.
  if (stance?.data === data && stance.dx === dx && stance.dy === dy && stance.mirrored === mirrored) return;
  fish.pose = turnFish(node, perspective, place, { x: x + dx, y: y + dy }, (at, next) =>
    symbol ? dragonPose(symbol, at, next, seconds, data.visualScale) : firstPose(data, at, next, seconds),
  );
  // A stance is kept just for a symbol that doesn't spin, and lets the check above skip the turn
  // while record, way and mirroring stay the same. Without one the fish is turned at every frame,
  // since its pose is worked out from its age too.
  fish.stance = symbol && !dragonSpins(symbol) ? { data, dx, dy, mirrored } : undefined;
}

function drawOne(fish: BattleFish, seconds: number, { server, weapon }: Moment): void {
  const { visual, drawFailed, pose, data } = fish;
  if (!visual || drawFailed) return;
  try {
    visual.draw(seconds, pose!, data.dragonFrost, server, weapon);
  } catch (error) {
    // Set before reporting, so that a broken visual is reported once and not at every frame; the
    // fish is still placed.
    fish.drawFailed = true;
    report(error);
  }
}
