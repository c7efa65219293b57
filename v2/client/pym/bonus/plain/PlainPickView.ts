/*
 * Shows a bonus as one still screen with a single pick, followed by the total. The first state
 * builds pictures and touch areas from the look of its code, and a state at stage 0 or later
 * reveals the reward, on a board or as a bare amount. The reveal also schedules the end: the
 * timeline, run from `play`, disposes of the view.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';
import { dragonData, dragonMoney, dragonSlotDisplay } from '../../art';
import { BonusView, type BonusRoom } from '../stage/BonusView';
import type { Figure } from '../stage/Figure';
import { centred, picture } from '../stage/pictures';
import { plainLook } from './looks';

const TOTAL = { x: 640, y: 550, widest: 700, above: 0 } as const;
const TOTAL_SIZE = 0.8;
const CREDIT_BOARD = { x: 640, y: 590, scale: 0.65 } as const;
/** How long the revealed total stays. */
const END_MS = 2600;
const BOARD_END_MS = 3250;

/** A bonus without a plan: one pick, and the total. */
export class PlainPickView extends BonusView {
  readonly evidence = { revealed: false };
  private figures: Figure[] = [];

  constructor(parent: SceneNode, state: SourceBonusState, room: BonusRoom) {
    super(parent, state, room, { insists: false });
    this.content.size(1280, 720).scale(1);
  }

  protected override enter(_: ServerMs, before: SourceBonusState | undefined): void {
    if (!before) this.build();
    // Not an alternative to building: a first state that is already decided runs both in one
    // frame, and the reveal needs the figures that `build` has just made.
    if (this.state.stage >= 0) this.reveal();
  }

  protected override play(age: number): void {
    this.timeline.run(age);
    this.proceed(age);
  }

  private build(): void {
    const { state, content, cast, sounds } = this;
    const { sound, images = [], figures = [], movies = [], choices } = plainLook(state);
    if (sound) sounds.playMusic(sound.id, sound.loops);
    for (const { name, x, y, width, height } of images) {
      content.add(picture(name, { width, height })).at(x + width / 2, y + height / 2);
    }
    // Kept in the order of the look, because `reveal` finds the chosen figure by the number of the
    // choice.
    this.figures = figures.map(({ skeleton, name, clip, x, y, scale, loops }) => {
      const figure = cast.figure(content, skeleton, name).play(clip, loops, state.at);
      figure.node.at(x, y).scale(scale);
      return figure;
    });
    for (const { id, x, y, scale, turn } of movies) {
      cast.clip(content, id, state.at, { frozen: true }).node.at(x, y).scale(scale).rotation = turn;
    }
    for (const { caption, ...area } of choices) this.offer(content, caption, area);
  }

  private reveal(): void {
    const { state, content, cast, sounds, timeline, room } = this;
    const { reward, choice = 0, at } = state;
    const { opens = false } = plainLook(state);
    this.evidence.revealed = true;
    sounds.stopMusic();
    room.stop();
    const total = () => dragonMoney(reward, totalFont(opens));
    if (opens) {
      sounds.play(3003);
      this.figures[choice]?.play('Click', 1, at);
      const board = cast.figure(content, 'Bonus_Symbol_103', 'CreditWin').play('CreditWin', 1, at);
      board.node.at(CREDIT_BOARD.x, CREDIT_BOARD.y).scale(CREDIT_BOARD.scale);
      dragonSlotDisplay(board.armature.getSlot('FNT_First'), centred(total(), { widest: TOTAL.widest }));
      timeline.at(1250, (late) => void sounds.play(3013, late));
    } else {
      const amount = content.add(centred(total(), { ...TOTAL, widest: TOTAL.widest }));
      // Caps the scale at 0.8 but keeps a smaller one that a wide amount already has. The new
      // scale would move the middle, so x is worked out again: an amount 500 wide at 0.8 covers
      // 400 and starts at 640 - 200 = 440.
      const size = Math.min(TOTAL_SIZE, amount.scaleX);
      amount.scale(size).x = TOTAL.x - (amount.width * size) / 2;
    }
    timeline.at(opens ? BOARD_END_MS : END_MS, () => this.dispose());
  }
}

/** Packs name their fonts in a table; one that it lacks gives way to any other for amounts. */
function totalFont(onBoard: boolean): string {
  const labels = (dragonData().BitmapLabelData ?? []) as readonly { name?: unknown; enumName?: unknown }[];
  const won = labels.find(({ enumName }) => enumName === 'Win')?.name;
  const wanted = onBoard ? String(won ?? 'Bonus_Symbol_103_CreditWin_FNT') : 'Bonus_CreditWin_FNT';
  // The wanted font is used only if the table lists it, whether its name came from the `Win` entry
  // or is the fixed one.
  if (labels.some(({ name }) => name === wanted)) return wanted;
  // An entry without `enumName` becomes the text 'undefined', which the pattern doesn't match, so
  // it is passed over.
  const other = labels.find(({ enumName }) => /Credit|Score/.test(String(enumName)));
  return String(other?.name ?? wanted);
}
