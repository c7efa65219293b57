/*
 * Builds one button for each prop type and redraws its count, cooldown veil and glow from the
 * model. A press first goes through obstacleTo(), which decides between the `use` and `refuse`
 * callbacks. Nothing is counted down here: PelkoModel holds the counts and running times, and
 * show() only reads them.
 */
import { Sprite, type Node } from '../../../hosted/engine';
import { PELKO_PROPS } from '../../../v2/src/vosk/pelko-art/frames';
import { VOSK_PROP_NAMES, VOSK_PROP_TYPES } from '../../../v2/src/vosk/props';
import { addArt } from '../art';
import type { PelkoModel } from '../room/PelkoModel';
import { fromCorner } from '../room/Stage';
import { addButton, addCaption } from './buttons';
import { PictureNumber } from './PictureNumber';

const X = 1835;
/**
 * One height for each prop type, matched by index with VOSK_PROP_TYPES and PELKO_PROPS, so a
 * further type needs its own entry here.
 */
const ROWS = [340, 490, 640];

interface PropButton {
  readonly veil: Sprite;
  readonly light: Node;
  readonly badge: Node;
  readonly count: PictureNumber;
}

/** The player's props, how many he has of each, and how long each still needs. */
export class PropButtons {
  private readonly buttons: readonly PropButton[];

  constructor(
    parent: Node,
    private readonly model: PelkoModel,
    use: (propType: number) => void,
    refuse: (code: string) => void,
  ) {
    this.buttons = VOSK_PROP_TYPES.map((type, i) => {
      const prop = PELKO_PROPS[i]!;
      const { node } = addButton(
        parent,
        fromCorner(X, ROWS[i]!),
        { up: `prop.${prop}.up`, down: `prop.${prop}.down` },
        () => {
          const obstacle = this.obstacleTo(type);
          if (obstacle) refuse(obstacle);
          else use(type);
        },
      );
      const light = addArt(node, 'gui.propHighlight');
      const veil = addArt(node, 'gui.propCooldown').getComponent(Sprite)!;
      veil.type = Sprite.Type.FILLED;
      veil.fillType = Sprite.FillType.RADIAL;
      veil.color = { r: 255, g: 255, b: 255, a: 150 };
      veil.fillRange = 0;
      addCaption(node, VOSK_PROP_NAMES[type]);
      const badge = addArt(node, 'gui.propCount', { x: 46, y: 44 });
      return { veil, light, badge, count: new PictureNumber(badge, { x: 0, y: 0 }, 'props', 60, 0.9) };
    });
    this.show();
  }

  private obstacleTo(type: number): string | undefined {
    // A missing entry counts as none left. This is tested before the cooldown, so a player who has
    // used his last one is told that it is empty even while it still cools down.
    if (!this.model._props[type]?.count) return 'VOSK_PROP_EMPTY';
    return this.model._propRunData[type]?.isRunning ? 'VOSK_PROP_COOLDOWN' : undefined;
  }

  /** Once a frame. */
  show(): void {
    const { model } = this;
    for (const [i, { veil, light, count }] of this.buttons.entries()) {
      // The model's records are keyed from 1, so button 0 reads prop 1. This holds as long as
      // VOSK_PROP_TYPES lists the types as 1, 2, 3.
      const run = model._propRunData[i + 1];
      // The share of the cooldown still to come: 5 of 20 seconds gone leaves 1 - 0.25 = 0.75 of
      // the veil. Without a running cooldown it is 0.
      const left = run?.isRunning ? 1 - run.timeCount / run.time : 0;
      veil.fillRange = Math.round(left * 100) / 100;
      // Only the third button lights up, and only while the open effect belongs to the player's
      // own seat.
      light.active = i === 2 && model._useCrazyProp.open && model.isOwn(model._useCrazyProp.index);
      count.text = String(model._props[i + 1]?.count ?? 0);
    }
  }
}
