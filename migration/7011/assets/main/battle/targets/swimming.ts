/*
 * Carries targets along a path of points or a curve, through strategies that follow one another by
 * status. Init hides the target and passes to Idle, which puts it where it should be by now and
 * passes to Move; Move advances it each frame until the path ends, and Die plays it out. Progress
 * lives in the move component and is shared by Idle and Move, while wayOf hides which of the two
 * kinds of path it is. A target on the mock path has no way and stays where it was put.
 */
import type { Node } from '../../../../../../hosted/engine';
import { mirror7011PlayAnimation } from '../../../../room/art/pieces';
import { Effect3DEvent } from '../../effects/events';
import { notify, registerClasses } from '../../framework/mvc';
import { SymbolStateTableEnum as State } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { Logger } from '../../util/Logger';
import type { Strategy } from '../entities/EntitySystem';
import { SymbolEvent } from './events';
import { PositionAndRotation } from './facing';
import { FeatureSymbolComponent } from './FeatureSymbolComponent';
import { formationInitIndex } from './formations';
import { MoveSymbolComponent, SymbolComponent } from './SymbolComponent';
import { MOCK_PATH_ID, MOCK_POSITION } from './SymbolData';

/**
 * Turns seconds into frames, the unit in which speeds and curve times are counted here.
 */
const FRAMES = 60;

/** The parts that every target has. */
export const partsOf = (node: Node) => ({
  symbol: node.getComponent(SymbolComponent)!,
  move: node.getComponent(MoveSymbolComponent)!,
  feature: node.getComponent(FeatureSymbolComponent)!,
});

/** The part that lets a target swim with several clips in turn. */
export const SEVERAL_CLIPS = 'SymbolMultiAnimationComponent';

/** Shows its swimming. */
export function swim(node: Node): void {
  const { moveLabelName, useMultiAnimation, animationSequence } = partsOf(node).symbol.getSymbolTableData();
  // With an empty animationSequence there is no order to follow, so the single clip of
  // moveLabelName is looped instead.
  const takesTurns = useMultiAnimation && animationSequence.length > 0;
  const clips = takesTurns ? (node.getComponent(SEVERAL_CLIPS) as { playNext(): void } | null) : null;
  if (clips) clips.playNext();
  else mirror7011PlayAnimation(node, moveLabelName, true);
}

/** A way of points or of a curve: where a target begins on it, how far it gets in a frame, and where it ends. */
function wayOf({ symbol, move }: ReturnType<typeof partsOf>) {
  const data = symbol.getData();
  // The speed is the leader's, not the member's own, so that a team keeps together.
  const { speed } = tables().getSymbolTableData(data.leaderSymbolID)!;
  const isCurve = data.moveType !== 0;
  /** What a step on the way is long. */
  const step = isCurve ? speed : tables().getConfigTableData().symbolSpeedByFrame;
  // On a curve the end is a number of frames: a pathLength of 1200 at speed 2 gives 600. On points
  // it is the number of points.
  const end = isCurve ? data.pathLength / speed : data.pathPointArray.length;
  const kind = symbol.getSymbolTeamTableData()?.symbolNormalMoveStrategyType ?? 0;
  return {
    begin(): void {
      const swum = FRAMES * (data.elapsedTime - data.fcElapsedTime) * speed;
      // Distance swum plus the formation's offset, turned into progress. At speed 2, 3 seconds are
      // 360 long; with an offset of -60, a curve's progress is (360 - 60) / 2 = 150 frames. A
      // negative result means that the member has yet to set out.
      const at = (swum + formationInitIndex(kind, symbol)) / step;
      if (Number.isNaN(at)) Logger.e('currentTime, isNaN');
      const known = Number.isNaN(at) ? -1 : at;
      // Someone who comes very late is held to the end of a curve, or to the last point, so that
      // there is still a place to put him.
      if (isCurve) move.currentTime = Math.min(known, end);
      else move.pathIndex = Math.min(known, end - 1);
      move.maxTime = move.maxPathIndex = end;
    },
    advance(seconds: number): void {
      if (isCurve) move.addTime(seconds * FRAMES);
      else move.addPathIndex((seconds * FRAMES * speed) / step);
    },
    get notStart(): boolean {
      return (isCurve ? move.currentTime : move.pathIndex) < 0;
    },
    get overMaxPath(): boolean {
      return (isCurve ? move.currentTime : move.pathIndex) >= end;
    },
    place: (node: Node) => PositionAndRotation.chooseStrategy(node, kind),
  };
}

class Normal3DInitSymbolStrategy implements Strategy {
  enable(node: Node): void {
    const { symbol } = partsOf(node);
    node.active = false;
    // No path will ever place such a target, so it gets its fixed position here.
    if (symbol.getData().symbolPathEntityID === MOCK_PATH_ID) node.setPosition(MOCK_POSITION);
    notify(SymbolEvent.MODIFY_READY_GO_IN_SYMBOL, node);
    symbol.setStatus(State.Idle);
  }
}

class Normal3DIdleSymbolStrategy implements Strategy {
  enable(node: Node): void {
    const parts = partsOf(node);
    const isPlaced = parts.symbol.getData().symbolPathEntityID !== MOCK_PATH_ID;
    const way = isPlaced ? wayOf(parts) : undefined;
    way?.begin();
    way?.place(node);
    // Members behind their leader come once he has swum so far.
    node.active = !way?.notStart;
    parts.feature.playParticle();
    parts.feature.showRing();
    // Members still hidden start their clip later, in the Move strategy's update.
    if (node.active) swim(node);
    parts.symbol.setStatus(State.Move);
  }
}

class Normal3DMoveSymbolStrategy implements Strategy {
  private node: Node | undefined;
  private way: ReturnType<typeof wayOf> | undefined;

  enable(node: Node): void {
    const parts = partsOf(node);
    this.node = node;
    // begin isn't called again: a target that returns to Move goes on from the progress in its
    // move component.
    if (parts.symbol.getData().symbolPathEntityID !== MOCK_PATH_ID) this.way ??= wayOf(parts);
  }

  /** It swims on whatever happens to it, but for its end. */
  update(seconds: number): void {
    const { node, way } = this;
    if (!node || !way || partsOf(node).symbol.isDeath()) return;
    way.advance(seconds);
    // Progress counts on while the member is hidden, which is how its turn comes.
    if (way.notStart) return;
    if (way.overMaxPath) return notify(SymbolEvent.ON_PLAY_DONE, node);
    way.place(node);
    if (node.active) return;
    // The first frame on the path: it is placed already, so it doesn't flash up somewhere else.
    node.active = true;
    swim(node);
  }
}

/** It plays its end, if it has one, and is gone. */
class Normal3DDieSymbolStrategy implements Strategy {
  enable(node: Node): void {
    const { symbol, feature } = partsOf(node);
    const { dieLabelName } = symbol.getSymbolTableData();
    for (const part of ['stopRender', 'stopParticle', 'hideRing', 'hideShadowPublic'] as const) feature[part]();
    playDieEffect(node);
    // The length of the clip in seconds. Where it is 0 there is nothing to wait for, and the fade
    // begins at once.
    const seconds = mirror7011PlayAnimation(node, dieLabelName);
    const gone = () => {
      // The status is cleared before the end is announced, so listeners no longer find the target
      // dying.
      symbol.setStatus(State.None);
      notify(SymbolEvent.ON_PLAY_DONE, node);
    };
    if (seconds > 0) feature.scheduleOnce(() => feature.fadeOut({ onComplete: gone }), seconds);
    else feature.fadeOut({ onComplete: gone });
  }
}

/** What opens where a target ends. */
export function playDieEffect(node: Node): void {
  const { dieEffect3D } = partsOf(node).symbol.getSymbolTableData();
  // 0 or less means that the kind has no such effect.
  if (dieEffect3D <= 0) return;
  const { x, y, z } = node.position;
  notify(Effect3DEvent.PLAY, {
    tableEntityID: dieEffect3D,
    position: { x, y, z },
    angle: { x: 0, y: 0, z: 0 },
    elapsedTime: 0,
    self: true,
    scale: 1,
  });
}

registerClasses({
  Normal3DInitSymbolStrategy,
  Normal3DIdleSymbolStrategy,
  Normal3DMoveSymbolStrategy,
  Normal3DDieSymbolStrategy,
});
