/*
 * Shows the two bowls with their fill and captions, and lets a press take what they hold. Each
 * tick reads the player's state from the table, derives a level from 0 to 7, and brings model,
 * effects and caption in line with it. Whether a bowl can be taken is for claims to say; a press
 * only passes on the bowl's index, which must mean the same bowl in ownedBowls, CAPTIONS and
 * BOWLS.
 */
import { ActionButton } from '../../../../../client/src/ui/Theme';
import { MIRROR7011_ROOM_TEXTS } from '../../../../src/mirror7011/texts';
import { coins } from '../../../../src/numeric/money';
import { carried, M7011BowlFx, type M7011Actor, type M7011OwnedBowl } from '../../art';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import { setEnabled } from '../seats/ModeButton';
import { BOWLS, type Claims } from './claims';

const { bowls: CAPTIONS } = MIRROR7011_ROOM_TEXTS;
/** Around a bowl and what stands below it: a press on either takes what the bowl holds. */
const AREA = { x: 550, y: 220, width: 300, height: 125 };
/**
 * The highest level, so a bowl's levels need eight entries, 0 to 7.
 */
const FULL = 7;

interface Bowl {
  readonly art: M7011OwnedBowl;
  readonly actor: M7011Actor;
  readonly effects: M7011BowlFx;
  readonly caption: ActionButton;
  level: number;
  /** When the level's clip began. */
  since: number;
}

/** The player's two treasure bowls, which fill as he fires. */
export class Bowls implements M7011Part {
  private readonly bowls: readonly Bowl[];

  constructor(
    private readonly table: M7011Table,
    private readonly claims: Claims,
  ) {
    const { art, layers, depth } = table;
    this.bowls = art.ownedBowls.map((bowl, i) => {
      const actor = table.actor(bowl.levels[0]!);
      actor.node.visible = false;
      const effects = new M7011BowlFx(layers.world, art, bowl.effects, bowl.position, depth);
      const { width, height } = AREA;
      // The first bowl stands left of the middle and the second right: their areas begin 700
      // before it and 400 after it.
      const x = SCENE.width / 2 + (i === 0 ? -AREA.x : AREA.x) - width / 2;
      const y = SCENE.height / 2 - AREA.y - height / 2;
      const take = () => claims.take(i);
      const caption = new ActionButton(layers.plates, CAPTIONS[i]!, x, y, width, take, false, height);
      // Takes away what the button has drawn of itself, so that its label stands alone.
      caption.node.draw.clear();
      caption.node.visible = false;
      caption.label.restyle({
        size: 21,
        bold: true,
        valign: 'bottom',
        color: '#ffffff',
        outline: { color: '#08203a', width: 3 },
      });
      return { art: bowl, actor, effects, caption, level: 0, since: 0 };
    });
  }

  tick(frame: number): void {
    const { table, claims } = this;
    const { owned, canClaim } = table;
    this.bowls.forEach((bowl, i) => {
      const { art, actor, effects, caption } = bowl;
      const progress = owned?.[`${BOWLS[i]!}Progress`] ?? 0;
      // Rounded down and capped: 50 of 100 gives floor(3.5) = 3, and only the whole threshold
      // gives 7.
      const level = owned ? Math.min(FULL, Math.floor((progress / owned.threshold) * FULL)) : 0;
      // Only a change sets the model and the clip's start; set in each tick, the clip's age would
      // stay at 0.
      if (level !== bowl.level) {
        bowl.level = level;
        bowl.since = frame;
        actor.setModel(art.levels[level]!);
      }
      actor.node.visible = caption.node.visible = owned !== undefined;
      effects.draw(level, owned !== undefined);
      if (!owned) return;
      actor.node.z = table.depthOrder(art.position);
      actor.pose(carried(table.art.camera, art.position), 0, frame - bowl.since);
      const isReady = claims.canTake(i);
      const prize = isReady ? ` · ${coins(owned.ownedBowlUnits ?? owned[`${BOWLS[i]!}BudgetUnits`])}` : '';
      const words = `${CAPTIONS[i]} ${progress}/${owned.threshold}${prize}`;
      if (caption.label.text !== words) caption.setCaption(words);
      setEnabled(caption, canClaim && isReady);
      // After setEnabled, so that the caption is fully opaque also when it can't be pressed.
      caption.node.alpha = 1;
    });
  }

  dispose(): void {
    for (const { actor, effects } of this.bowls) {
      actor.dispose();
      effects.dispose();
    }
  }
}
