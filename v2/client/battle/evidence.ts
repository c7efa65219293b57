/*
 * Reads a battle into one plain object: camera and scale, each seat's pivot, angle, texts and
 * muzzle, and the stage corners of the two bet buttons. A magazine or native cannon whose
 * `evidence` throws leaves only its own entry undefined, because `attempt` catches it there.
 */
import type { ActionButton } from '../../../client/src/ui/Theme';
import { attempt } from '../main/attempt';
import type { Battle } from './Battle';

/** What the battle shows and where, for diagnostics and for tests of the whole client. */
export function battleEvidence(battle: Battle) {
  const { perspective, viewport, field, stations, layers, controls } = battle;
  const { ownSeat, mirrored } = perspective;
  return {
    pymMoney: layers.money.evidence(),
    ownSeat,
    displaySeat: perspective.displaySeat(ownSeat),
    mirrorY: mirrored,
    camera: viewport,
    projectileWidth: battle.projectileWidth,
    projectileBounds: battle.projectileBounds,
    worldScale: { x: field.scaleX, y: field.scaleY },
    seats: Array.from(stations, ([seat, station]) => ({
      seat,
      displaySeat: perspective.displaySeat(seat),
      pivot: station.root.toStage({ x: 0, y: 0 }),
      angle: perspective.angle(station.angle),
      power: station.power.text,
      magazine: attempt(() => station.magazine?.evidence()),
      launch: station.lastLaunch,
      native: attempt(() => station.native?.evidence()),
      muzzle: battle.muzzleOrigin(seat),
    })),
    minus: corners(controls.minus),
    plus: corners(controls.plus),
  };
}

/**
 * Goes through `toStage`, so the node's place and scale are counted in: a button 40 wide drawn at
 * half scale spans 20 on the stage.
 */
const corners = ({ node }: ActionButton) => ({
  from: node.toStage({ x: 0, y: 0 }),
  to: node.toStage({ x: node.width, y: node.height }),
});
