/*
 * Runs the scratch card, whose covers are components found by name in the panel's tree. Rubbing a
 * cover to completion and pressing the button end in the same choice, and reveal then uncovers the
 * card and marks the winning cells. The awards are written under the covers by prepare, so they
 * must be in place before anything is uncovered.
 */
import { MIRROR7011_SCRATCH_SOUNDS as SOUNDS } from '../../../../v2/src/mirror7011/specials/panels';
import { MIRROR7011_ROOM_TEXTS as TEXTS } from '../../../../v2/src/mirror7011/texts';
import { isInteger, fail } from '../../../../v2/src/primitives';
import { showPlain } from '../../page/engine/cc';
import type { Component } from '../../page/engine/members';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import { SCRATCH_COVER } from '../art/marks';
import { tapPanel, type PanelGame } from './PanelGame';
import { writeLabels, type SpecialPlay } from './SpecialPlay';

const CELLS = 8;
/**
 * Milliseconds.
 */
const STEP = 1800;

/** The game's own script, as far as it is asked for. */
interface Cover extends Component {
  setCompleteCallback(call: (() => void) | null): void;
  setStartScratchCallback(call: (() => void) | null): void;
  unregisterTouchEvents(): void;
  revealAll(): void;
}

const coversOf = (play: SpecialPlay) => componentsIn<Cover>(play.node, SCRATCH_COVER);

/** A card that is rubbed open, or by its button. Either way it is one choice. */
export const SCRATCH: PanelGame = {
  bind(play) {
    const covers = coversOf(play);
    if (covers.length === 0) fail('MIRROR7011_ORIGINAL_SCRATCH_COMPONENT_MISSING');
    // The player doesn't pick a cell: the choice sent is the current stage's default, or 0 if
    // there is no such stage.
    const choose = () =>
      play.guarded(() => play.host.choose(play, play.value.stages[play.value.stage]?.defaultChoice ?? 0));
    for (const cover of covers) {
      for (const picture of cover.node.children) showPlain(picture, TEXTS.scratch);
      cover.setCompleteCallback(choose);
      cover.setStartScratchCallback(() => {
        play.host.stopFire();
        play.sound(SOUNDS.begins);
      });
      // The covers hold callbacks into this play, so they are released with it; otherwise a late
      // touch could still make a choice for a play that is over.
      play.act.cleanup(() => {
        cover.setCompleteCallback(null);
        cover.setStartScratchCallback(null);
        cover.unregisterTouchEvents();
      });
    }
    const button = play.find('ScratchCard_Button') ?? fail('MIRROR7011_ORIGINAL_SCRATCH_BUTTON_MISSING');
    writeLabels(button, play.host.parts.art.table.scratchButtonText ?? '');
    const face = play.find('ScratchCard_Sprite') ?? fail('MIRROR7011_ORIGINAL_SCRATCH_BUTTON_FACE_MISSING');
    showPlain(face);
    // Calls choose itself and so doesn't depend on the covers reporting that they are complete.
    tapPanel(play, face, () => {
      for (const cover of covers) cover.revealAll();
      choose();
    });
  },

  prepare(play) {
    const { scratchedAwards } = play.value.sourceResult;
    for (let i = 0; i < CELLS; i++) {
      // The awards come untyped. If the list is missing, or an entry isn't a string, the cell is
      // left empty.
      const award: unknown = Array.isArray(scratchedAwards) ? scratchedAwards[i] : undefined;
      writeLabels(play.find(`Points_${i}`), typeof award === 'string' ? play.host.parts.format(award) : '');
    }
  },

  reveal(play, { choice, defaultChoice }) {
    // Needed here as well, since other players' cards are never bound and a choice can arrive
    // without any rubbing.
    for (const cover of coversOf(play)) cover.revealAll();
    const { awardIndex } = play.value.sourceResult;
    // Several cells can win: an awardIndex of [1, 4] marks Points_1 and Points_4. Without a list
    // the chosen cell is marked. Entries that aren't integers are passed over.
    const wins: readonly unknown[] = Array.isArray(awardIndex) ? awardIndex : [choice ?? defaultChoice];
    for (const i of wins) {
      const mark = isInteger(i) ? nodeNamed(play.find(`Points_${i}`), 'ScratchCard_Select') : undefined;
      if (mark) mark.active = true;
    }
    play.sound(SOUNDS.shows);
    return STEP;
  },
};
