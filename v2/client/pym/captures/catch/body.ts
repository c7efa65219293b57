/*
 * Finds the body in which a caught fish dies and puts it in its place. `takeBody` prefers the live
 * fish's own node and otherwise has a new one drawn through the stage's port. A body that still
 * needs a place gets it from the first source that works: the screen-filling flight, then the
 * remembered pose, and last the capture's own point.
 */
import type { FishingPerspective } from '../../../../../client/src/room/FishingPerspective';
import { SceneNode } from '../../../../../engine/index';
import { isTorvaneScreenFish, torvaneScreenPose } from '../../../../src/combat/TorvaneScreenGeometry';
import { speciesPack } from '../../../../src/pym/capture/species';
import type { PymCapture } from '../../../../src/records/pym';
import type { Award } from '../../../battle-base/award';
import type { BattleFish } from '../../../battle-base/fish';
import { turnFish } from '../../../battle-base/turn-fish';
import { packPose, type PymFishActor } from '../../art';
import { pymGame } from '../../games';
import type { CatchStage } from './CatchStage';
import type { LastPoses } from './last-poses';

export type Caught = Pick<Award, 'capture' | 'fish' | 'type' | 'now' | 'at'>;

/** What is left of a caught fish. */
export interface Body {
  readonly node: SceneNode;
  readonly actor: PymFishActor | undefined;
}

/** Paths on which dragons fill the screen. */
const SCREEN_PATH = /^dragon7004_p800[1-4]$/;

/** The fish as it was on the table, or drawn anew where it has gone already. Nothing where it can't be drawn. */
export function takeBody(stage: CatchStage, award: Caught, poses: LastPoses): Body | undefined {
  const { capture, fish: live } = award;
  const there = live && isDrawn(live) ? { node: live.node, actor: live.visual as PymFishActor } : undefined;
  const body = there ?? drawAnew(stage, capture, live);
  if (!body) return undefined;
  // A node just drawn has no place yet. A live one without a pose needs one too, unless its pack
  // keeps its side.
  const isPlaced = there && (live!.pose || keepsSide(capture));
  if (!isPlaced && !placeOnScreen(body, award) && !poses.restore(body.node, capture, award.now)) {
    placeAtCapture(body.node, award, stage.layers.perspective());
  }
  return body;
}

const isDrawn = ({ node, visual }: BattleFish): boolean =>
  !node.destroyed && (visual !== undefined || node.children.length > 0);

const keepsSide = ({ species }: PymCapture): boolean => pymGame(speciesPack(species)).fish.keepsSide;

function drawAnew(stage: CatchStage, { species, fishId }: PymCapture, live: BattleFish | undefined): Body | undefined {
  live?.node.destroy();
  const node = new SceneNode(`caught-${fishId}`);
  const actor = stage.resource(() => stage.port.fish(species, node));
  // Drawing may have added children though no actor came back; such a node still serves as a body.
  // An empty one is destroyed so that it isn't left over.
  if (!actor && node.children.length === 0) {
    node.destroy();
    return undefined;
  }
  if (actor) stage.counts.restoredDeaths += 1;
  return { node, actor };
}

/** A dragon that fills the screen stands where its flight was at the hit. */
function placeOnScreen({ node, actor }: Body, { capture, fish: live, at: server }: Caught): boolean {
  const { species, deathMotion } = capture;
  const motion = deathMotion ?? live?.data;
  // The paths that count are `dragon7004_p8001` to `dragon7004_p8004`. Without a motion or a
  // finite server time no pose can be worked out, and the caller tries its next source.
  if (!isTorvaneScreenFish(species) || !motion || !SCREEN_PATH.test(motion.pathKey) || !Number.isFinite(server)) {
    return false;
  }
  const { x, y, scaleX, scaleY, rotation, animationTimeSeconds } = torvaneScreenPose(motion, server);
  // Drawn first and placed second, so the position, scale and rotation of the screen pose are what
  // the node ends up with.
  actor?.draw(animationTimeSeconds, { animationTimeSeconds, ended: false }, undefined, server);
  node.at(x, y).scale(scaleX, scaleY).rotation = rotation;
  return true;
}

function placeAtCapture(node: SceneNode, { capture, fish: live }: Caught, perspective: FishingPerspective): void {
  const { species, x, y } = capture;
  const turns = !keepsSide(capture);
  const { position, next, visualScale } = (turns && live?.data) || {};
  // The live course is moved to the capture point: a fish going from (200, 300) to (203, 296) and
  // caught at (600, 200) heads for (603, 196). Without live data, or in a pack that keeps its
  // side, the step is (1, 0).
  const step = position && next ? { x: next.x - position.x, y: next.y - position.y } : { x: 1, y: 0 };
  turnFish(node.at(x, y), perspective, { x, y }, { x: x + step.x, y: y + step.y }, (at, next) => {
    const pose = packPose(species, at, next, 0, visualScale);
    return turns ? pose : { ...pose, flipX: false, flipY: false };
  });
}
