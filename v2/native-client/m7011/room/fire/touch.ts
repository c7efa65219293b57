/*
 * Passes touches on the sea to the gunner in scene coordinates, unless a resting button lies under
 * the finger.
 */
import { hasRestingButton } from '../../../../../client/src/ui/restingButton';
import type { M7011Table } from '../M7011Table';
import type { Gunner } from './Gunner';

/** Lets the player's cannon follow his finger on the sea. */
export const followFinger = ({ layers, host }: M7011Table, gunner: Gunner): void =>
  host.followFinger(layers.surface, {
    pointOf: (event) => layers.scene.fromStage(event),
    // The button test comes first because takesTouch already stores an aim or chooses a fish.
    begin: (point) => !hasRestingButton(layers.buttons, layers.scene.toStage(point)) && gunner.takesTouch(point),
    pressed: () => gunner.fire(),
    move: (point) => gunner.move(point),
  });
