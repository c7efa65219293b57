/*
 * Drives the draw panels, in which the player opens one of five pockets, or several in a long
 * draw. A tap passes the pocket's index to the host; the outcome comes back as a stage, and reveal
 * opens that pocket, writes its prize and returns how long this takes. Pockets and prizes are
 * found by numbered node names, so a pocket's index ties its touch area, score and choice
 * together.
 */
import { MIRROR7011_PART_CLIPS } from '../../../../v2/src/mirror7011/art';
import type { Mirror7011JackpotAward } from '../../../../v2/src/mirror7011/specials/jackpot';
import { isLongDraw } from '../../../../v2/src/mirror7011/specials/kinds';
import {
  MIRROR7011_POCKET_MS as STEP,
  MIRROR7011_POCKET_SOUNDS as SOUNDS,
  mirror7011JackpotTitle,
  mirror7011PocketClip,
} from '../../../../v2/src/mirror7011/specials/panels';
import { MIRROR7011_ROOM_TEXTS as TEXTS } from '../../../../v2/src/mirror7011/texts';
import { fail } from '../../../../v2/src/primitives';
import { cc, showPlain } from '../../page/engine/cc';
import type { Node } from '../../page/engine/members';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import { mirror7011PlayAnimation } from '../art/pieces';
import { digits, tapPanel, type PanelGame } from './PanelGame';
import { writeLabels, type SpecialPlay } from './SpecialPlay';

const COUNT = 5;

const all = Array.from({ length: COUNT }, (_, i) => i);
/**
 * The red name is tried first and the golden one after it, so the callers needn't know the kind.
 */
const pocketOf = (play: SpecialPlay, i: number): Node | undefined =>
  play.find(`RedPocket_${digits(i)}`) ?? play.find(`GoldenPocket_${digits(i)}`);
const touchOf = (pocket: Node): Node => nodeNamed(pocket, 'Touch_Button') ?? pocket;
const scoreOf = (play: SpecialPlay, i: number) => play.find(`Bonus_RedPocket_Score_${digits(i)}`);

/** Shows the tier beside a pocket's prize, or none. */
function markTier(score: Node | undefined, jackpot?: Mirror7011JackpotAward): void {
  // The marks hang below the score's first child. Other children there are left alone, and without
  // a jackpot the matching ones are all hidden.
  for (const child of score?.children[0]?.children ?? [])
    if (/Mini|Major|Grand|JP_Hit/.test(child.name))
      child.active = !!jackpot && child.name.includes(mirror7011JackpotTitle(jackpot.tier));
}

/** Five pockets with money. Of the golden ones several are opened, each once. */
export const POCKETS: PanelGame = {
  bind(play) {
    for (const i of all) {
      const pocket = pocketOf(play, i) ?? fail(`MIRROR7011_ORIGINAL_DRAW_CARD_MISSING:${i}`);
      tapPanel(play, touchOf(pocket), () => play.host.choose(play, i));
      showPlain(touchOf(pocket), TEXTS.pocket, pocket);
    }
  },

  prepare(play) {
    // The panel calls this again between stages. Clearing then would wipe the prizes of pockets
    // already opened.
    if (play.shown.size > 0) return;
    for (const i of all) {
      markTier(scoreOf(play, i));
      writeLabels(scoreOf(play, i), '');
    }
  },

  refresh(play) {
    if (!isLongDraw(play.value.kind)) return;
    // Built from the value's stages, not from the shown ones, so a chosen pocket stops taking taps
    // as soon as its choice is known, even before its reveal.
    const opened = new Set(play.value.stages.map(({ choice }) => choice));
    for (const i of all) {
      const pocket = pocketOf(play, i);
      for (const button of componentsIn(pocket && touchOf(pocket), cc.Button)) button.interactable = !opened.has(i);
    }
  },

  reveal(play, { choice, defaultChoice, reward }, jackpot) {
    // Pocket 0 is a valid choice, which is why the fallback is for a missing value and not for a
    // falsy one.
    const pick = choice ?? defaultChoice;
    const { kind } = play.value;
    const isGrand = jackpot?.tier === 'grand';
    // The clip's key is computed from the kind and from whether the jackpot is grand, then used to
    // pick the opening from the table.
    const { [mirror7011PocketClip(kind, isGrand)]: opening, score, scoreGrand } = MIRROR7011_PART_CLIPS;
    const node = pocketOf(play, pick);
    const opens = node ? mirror7011PlayAnimation(node, opening) * 1000 : 0;
    const prize = scoreOf(play, pick);
    if (prize) prize.active = true;
    writeLabels(prize, play.host.parts.format(reward));
    play.sound(isGrand ? SOUNDS.grand : SOUNDS[kind === 'gold-draw' ? 'gold' : 'plain']);
    if (!jackpot || !prize) return STEP;
    markTier(prize, jackpot);
    const shows = mirror7011PlayAnimation(prize, isGrand ? scoreGrand : score) * 1000;
    // STEP is the least a reveal takes. The opening clip counts for a grand jackpot alone: if it
    // runs 4 seconds and the score clip 2.5, the next step waits at least 4000 ms.
    return Math.max(STEP, isGrand ? opens : 0, shows);
  },
};
