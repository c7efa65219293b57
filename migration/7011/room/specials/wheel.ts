/*
 * Runs the wheel panels: writes a stage's row of prizes on the fields, turns the pointer to the
 * field that won and lights it when the pointer stops. The turn and the lighting run on separate
 * timers with the same length, TIMES.stops, so they must stay in step. The time reveal returns has
 * to cover both, as the panel goes on to the next stage after it.
 */
import { MIRROR7011_PART_CLIPS } from '../../../../v2/src/mirror7011/art';
import {
  MIRROR7011_FIELD_GROUPS,
  MIRROR7011_WHEEL as TIMES,
  MIRROR7011_WHEEL_SOUNDS as SOUNDS,
  mirror7011FieldShows,
  mirror7011JackpotTitle,
  mirror7011WheelEasing,
  mirror7011WheelOdds,
  mirror7011WheelPointer,
  mirror7011WheelStop,
  mirror7011WheelTurn,
  mirror7011WhirlClip,
  type Mirror7011FieldPrize,
} from '../../../../v2/src/mirror7011/specials/panels';
import { MIRROR7011_ROOM_TEXTS as TEXTS } from '../../../../v2/src/mirror7011/texts';
import { isInteger, requireValue } from '../../../../v2/src/primitives';
import { cc, showPlain } from '../../page/engine/cc';
import type { Node } from '../../page/engine/members';
import { componentsIn } from '../../page/engine/tree';
import { clipDuration, mirror7011PlayAnimation } from '../art/pieces';
import { digits, tapPanel, type PanelGame } from './PanelGame';
import type { SpecialPlay } from './SpecialPlay';

const FIELDS = 10;
/** Tells the player to tap, in a picture. */
const PROMPT = 'Bonus_Wheel_Tap_MSG';

const fieldOf = (play: SpecialPlay, i: number) => play.find(`Bonus_Wheel_Board_${digits(i)}`);

/** Without a prize the field is dark. */
function showField(field: Node, prize: Mirror7011FieldPrize | undefined): void {
  // Where mirror7011FieldShows gives no answer for a child, the child stays as it was.
  for (const group of MIRROR7011_FIELD_GROUPS) {
    const node = field.getChildByName(group);
    for (const child of node?.children ?? [])
      child.active = mirror7011FieldShows(prize, group, child.name) ?? child.active;
  }
  // A number is shown as odds, so 5 becomes "5X"; any other prize lights the jackpot node. With no
  // prize both are off.
  const [odds, jackpot] = [field.getChildByName('Reward_FNT'), field.getChildByName('Reward_JP')];
  const isOdds = typeof prize === 'number';
  if (jackpot) jackpot.active = !isOdds && prize !== undefined;
  if (!odds) return;
  odds.active = isOdds;
  for (const label of componentsIn(odds, cc.Label)) label.string = isOdds ? `${prize}X` : '';
}

function writeRow(play: SpecialPlay, stage: number): void {
  const odds = mirror7011WheelOdds(play.value, stage);
  for (let i = 0; i < FIELDS; i++) {
    const field = fieldOf(play, i);
    if (field) showField(field, odds[i]);
  }
}

/**
 * The pointers are children of one group, and the kind and stage decide which of them turns.
 */
function pointerOf(play: SpecialPlay, stage: number): Node | undefined {
  const pointers = play.find('Bonus_GoldenWheel_Pointer_All') ?? play.find('Bonus_BaseWheel_Pointer_All');
  return pointers?.children[mirror7011WheelPointer(play.value.kind, stage)];
}

/** A wheel with ten multipliers. */
export const WHEEL: PanelGame = {
  bind(play) {
    // A tap anywhere on the panel turns the wheel. The player has no say in the field, so the
    // stage's default choice is sent, or 0 without a stage.
    const turn = () => play.host.choose(play, play.value.stages[play.value.stage]?.defaultChoice ?? 0);
    tapPanel(play, play.node!, turn);
    const prompt = play.find(PROMPT);
    if (prompt) showPlain(prompt, TEXTS.turnWheel);
  },

  prepare: (play) => writeRow(play, play.value.stage),

  reveal(play, stage, jackpot) {
    const { index, options } = stage;
    // Written again for the stage being revealed, because prepare writes the row of value.stage,
    // which needn't be the same one.
    writeRow(play, index);
    const stop = mirror7011WheelStop(play.value, stage);
    const fields = options || FIELDS;
    // Stops before anything moves if the field doesn't exist. With 10 fields, 0 to 9 are allowed;
    // missing or zero options count as 10.
    requireValue(isInteger(stop, 0, fields - 1), 'MIRROR7011_WHEEL_INDEX');
    const pointer = pointerOf(play, index);
    if (pointer) {
      // Field 3 of 10 lies at 108 degrees. mirror7011WheelTurn makes the full turn out of that,
      // and the minus sets the direction.
      const angle = -mirror7011WheelTurn((stop * 360) / fields);
      // The tween moves this share from 0 to 1, and the easing is applied when the angle is
      // computed from it.
      const way = { share: 0 };
      const turn = () => (pointer.angle = angle * mirror7011WheelEasing(way.share));
      const turning = cc.tween(way).to(TIMES.stops / 1000, { share: 1 }, { onUpdate: turn });
      turning.start();
      // Keeps the tween from writing to the pointer after the play is gone.
      play.act.cleanup(() => turning.stop());
    }
    const { [mirror7011WhirlClip(play.value.kind)]: whirl, board, boardGrand } = MIRROR7011_PART_CLIPS;
    mirror7011PlayAnimation(play.node!, whirl);
    play.sound(SOUNDS.starts);
    const isGrand = jackpot?.tier === 'grand';
    const field = fieldOf(play, stop);
    const win = isGrand ? boardGrand : board;
    play.later(TIMES.stops, () => {
      play.sound(isGrand ? SOUNDS.grand : SOUNDS.stops);
      if (!field) return;
      if (jackpot) showField(field, mirror7011JackpotTitle(jackpot.tier));
      mirror7011PlayAnimation(field, win);
    });
    // The winning clip starts later, but its length is needed now, so it is looked up instead of
    // taken from playing it. A stop at 4000 ms and a clip of 2 seconds make 6000, unless
    // TIMES.rests is longer.
    return jackpot && field ? Math.max(TIMES.rests, TIMES.stops + clipDuration(field, win) * 1000) : TIMES.rests;
  },
};
