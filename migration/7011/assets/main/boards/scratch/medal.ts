/*
 * Closes a scratch card with a medal that shows what it has paid. `reset` writes the sum as it is
 * before multiplying, and `play` runs three clips in a chain: in, idle, out. Moments within the
 * clips come back through the event component, which sends the card away and writes the total.
 * When the last clip is over, the medal hides and signals `gameEnd`, for which the card's last
 * phase waits.
 */
import { Component } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { MIRROR7011_MEDAL_CLIPS as CLIPS } from '../../../../../../v2/src/mirror7011/art';
import { getWinString } from '../../util/numbers';
import type { Board, Element } from '../board';
import { addArt, Clips, nodeBelow, write } from '../elements';
import type { ScratchExtraData } from './cards';

/** The medal's clips tell when it covers the card, and when the sum is multiplied. */
class ScratchMedalEventComponent extends Component {
  covers?: () => void;
  multiplies?: () => void;

  boardOut(): void {
    this.covers?.();
  }
  changeScore(): void {
    this.multiplies?.();
  }
}

/** Ends a card with what it has paid. */
export function cardMedal(board: Board<ScratchExtraData>, isOther: boolean): Element<ScratchExtraData> {
  const clips = new Clips(addArt(board.root, isOther ? 'ScratchCardOtherMedal01' : 'ScratchCardMedal01', isOther));
  const score = nodeBelow(clips.node, 'Score');
  const events = clips.node.addComponent(ScratchMedalEventComponent);
  const showSum = () => write(score, getWinString(board.data.totalWin));
  // No phase of the card tells `out`: the card's leaving clip depends on this call.
  events.covers = () => board.tell('out');
  events.multiplies = showSum;
  clips.hide();
  return {
    reset: ({ winWithoutMultiplier }) => write(score, getWinString(winWithoutMultiplier)),
    play() {
      const isMultiplied = board.data.multiplier > 1;
      const names = isMultiplied
        ? [isOther ? CLIPS.exSmallIn : CLIPS.exIn, CLIPS.exIdle, CLIPS.exOut]
        : [CLIPS.in, CLIPS.idle, CLIPS.out];
      const [into, idle, out] = names as [string, string, string];
      // With a multiplier above 1 the smaller sum from `reset` stays until `changeScore`; the end
      // of the first clip writes the total in either case.
      if (!isMultiplied) showSum();
      clips.play(into, () => {
        showSum();
        clips.play(idle, () =>
          clips.play(out, () => {
            clips.hide();
            board.signal('gameEnd');
          }),
        );
      });
    },
    onComplete: () => clips.hide(),
  };
}

script('ScratchMedal', { ScratchMedalEventComponent });
