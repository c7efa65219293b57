import { dragonPose } from '../../../src/combat/dragon-geometry';
import { torvaneScreenPose } from '../../../src/combat/TorvaneScreenGeometry';
import type { ServerMs } from '../../../src/records/authority';
import { driver, type Scene } from '../driver';
import { firstPose } from '../first-look';
import { pymVisual } from '../pym-visual';
import type { BattleFish } from './battle-fish';
import { fishPlace } from './fish-place';

/** The boss of 7001 whose steps shake the sea. */
const ABYSS = 'dragon7001_102';

interface Moment {
  readonly now: number;
  readonly server: ServerMs;
  /** The player's bullet type: some fish show whether it can hit them. */
  readonly weapon: number;
}

export function poseFish(scene: Scene, moment: Moment): void {
  for (const fish of driver.fish.values()) poseOne(scene, fish, moment);
}

function poseOne({ parts }: Scene, fish: BattleFish, moment: Moment): void {
  const { node, data, kind } = fish;
  const { server, now } = moment;
  const place = fishPlace(fish, driver.sceneRules, server);
  if (!place || (kind === 'first' && !fish.visual)) {
    node.visible = false;
    return;
  }
  const { at, next } = place;
  const seconds = Math.max(0, (server - data.bornAt) / 1000);
  const screen = kind === 'screen' ? torvaneScreenPose(data, server) : undefined;
  node.visible = server >= data.bornAt && screen?.ended !== true;
  if (screen) {
    fish.pose = screen;
    node.at(screen.x, screen.y).scale(screen.scaleX, screen.scaleY).rotation = screen.rotation;
  } else {
    const pose =
      kind === 'first'
        ? firstPose(data, at, next, seconds)
        : dragonPose(data.species, at, next, seconds, data.visualScale);
    fish.pose = pose;
    const { rotation = 0, scale = 1, flipX, flipY } = pose;
    node.at(at.x, at.y).scale(flipX ? -scale : scale, flipY ? -scale : scale).rotation = rotation;
  }
  if (!node.visible) return;
  if (data.species === ABYSS) pymVisual(() => parts.backgroundShakes?.observeAbyss(fish, seconds, at, server, now));
  drawOne(fish, seconds, moment);
}

function drawOne(fish: BattleFish, seconds: number, { server, weapon }: Moment): void {
  const { visual, drawFailed, pose, data } = fish;
  if (!visual || drawFailed) return;
  fish.drawFailed = !pymVisual(() => {
    visual.draw(seconds, pose!, data.dragonFrost, server, weapon);
    return true;
  });
}
