/*
 * Opens a board over the table while the player must choose between his bowls. tick opens, paints
 * and closes it by the state of claims and table; mountM7011OwnedDuel builds the view and returns
 * a function that paints it at a given age. A press on a choice only calls claims.take: the board
 * itself goes in a later tick, once it is no longer wanted.
 */
import { text } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_ROOM_TEXTS as TEXTS } from '../../../../src/mirror7011/texts';
import { coins } from '../../../../src/numeric/money';
import { fail } from '../../../../src/primitives';
import { shield, takePresses } from '../../../kit/controls/presses';
import { VexaSpine38 } from '../../../kit/skeleton';
import { boxOf, lengthOf, mountM7011Ui, type M7011Art } from '../../art';
import { isBlocked } from '../blocking';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Claims } from './claims';

const REEL = 'Bonus_GoldenGame_Reel';
const CHOICES = ['Fa', 'Cai'] as const;

/** Both of the player's bowls are full: he chooses one of them. */
export class Duel implements M7011Part {
  private board:
    | { readonly node: SceneNode; readonly begun: number; readonly paint: (ageMs: number) => void }
    | undefined;
  /**
   * Nothing sets it back, so a board that has failed isn't tried again in each frame.
   */
  private hasFailed = false;

  constructor(
    private readonly table: M7011Table,
    private readonly claims: Claims,
  ) {}

  tick(frame: number): void {
    const { table, claims } = this;
    // It makes way for a bonus game.
    const isWanted = claims.mustChoose && !isBlocked(table, 'menu') && !this.hasFailed;
    if (!isWanted) {
      this.board?.node.destroy();
      this.board = undefined;
      return;
    }
    try {
      // canClaim matters only for opening; a board that is already open stays when it turns false.
      if (!this.board && table.canClaim) this.board = this.open(frame);
      this.board?.paint(frame - this.board.begun);
    } catch (error) {
      // The captions of the bowls can be pressed as well.
      this.hasFailed = true;
      throw error;
    }
  }

  private open(begun: number) {
    const { layers, art, host, owned } = this.table;
    host.stop();
    const node = layers.overlay.add(new SceneNode('choice of bowls'));
    shield(node, { x: 0, y: 0, ...SCENE });
    const available = [this.claims.canTake(0), this.claims.canTake(1)];
    try {
      // take is handed over and later called without its object, so it must work without its own
      // this.
      return { node, begun, paint: mountM7011OwnedDuel(node, art, owned?.ownedBowlUnits, available, this.claims.take) };
    } catch (error) {
      // A half-built board would otherwise stay behind, with its shield over the whole scene.
      node.destroy();
      throw error;
    }
  }
}

/** Gives what paints it at an age. */
function mountM7011OwnedDuel(
  parent: SceneNode,
  { ownedUi: { duel } }: Pick<M7011Art, 'ownedUi'>,
  amount: string | undefined,
  available: readonly boolean[],
  choose: (choice: number) => void,
): (ageMs: number) => void {
  const node = parent.add(new SceneNode('duel')).at(SCENE.width / 2, SCENE.height / 2);
  const view = mountM7011Ui(node, duel.art);
  const reel = new VexaSpine38(duel.reel);
  (view.node(REEL) ?? fail('M7011_SOURCE_DUEL_REEL')).add(reel.node);
  reel.play('Loop', true);
  const stars = duel.stars.map(({ path, art, loop }) => {
    const place = view.node(path) ?? fail(`M7011_SOURCE_DUEL_STAR_ANCHOR:${path}`);
    return { view: mountM7011Ui(place, art), loop };
  });
  const title = amount ? TEXTS.chooseBowl(coins(amount)) : '';
  text(node, title, -550, 155, 26, '#fff5d2', 1100).restyle({ align: 'center', valign: 'middle' }).height = 50;
  CHOICES.forEach((name, choice) => {
    const path = `Bonus_GoldenGame_Button/Bonus_GoldenGame_${name}`;
    const spec = duel.art.nodes.find((each) => each.path === path);
    const button = spec && view.node(path);
    if (!button) return fail(`M7011_SOURCE_DUEL_CHOICE:${name}`);
    // A bowl that can't be taken keeps its picture but gets no press.
    if (available[choice]) takePresses(button, boxOf(spec), TEXTS.bowls[choice]!, { click: () => choose(choice) });
  });
  const opening = lengthOf(duel.opening);
  let before = 0;
  // With an opening of 1000 and a loop of 400, a frame at 900 followed by one at 1100 paints the
  // opening at 1000, then the loop at 100. The loops' lengths count as at least 1, since a
  // remainder by 0 is NaN.
  return (age) => {
    // Its last frame too, however few are drawn: what the loop leaves alone would stay away, and with it the choice.
    if (before < opening) view.tick(duel.opening, Math.min(age, opening));
    if (age >= opening) view.tick(duel.loop, (age - opening) % Math.max(1, lengthOf(duel.loop)));
    for (const star of stars) star.view.tick(star.loop, age % Math.max(1, lengthOf(star.loop)));
    // The reel is given the time since the last frame in seconds, not an age.
    reel.tick(Math.max(0, age - before) / 1000);
    before = age;
  };
}
