/*
 * Shows what a board has paid on one of two medals, a small and a large one. Both are made in
 * advance and get the sum at reset; play() then picks one by the size of the win, runs its three
 * clips in turn and signals the end of the game.
 */
import { SoundEvent } from '../effects/sound/events';
import { notify } from '../framework/mvc';
import { BitmapLabelDataTableEnum, SoundTableEnum, SpineTableEnum } from '../tables/records';
import { TolmoUtil } from '../util/TolmoUtil';
import { getWinString } from '../util/numbers';
import { SpineUtil } from '../util/table-art';
import type { Board, Element } from './board';
import { Clips } from './elements';
import { isLargeWin, type BoardRecord } from './records';

const SMALL = { spine: SpineTableEnum.DrawMedal, letters: BitmapLabelDataTableEnum.BonusMedalScore };
const LARGE = { spine: SpineTableEnum.BigDrawMedal, letters: BitmapLabelDataTableEnum.BigWinBonusMedalScore };

function medalView(
  { root }: Pick<Board<never>, 'root'>,
  { spine, letters }: typeof SMALL | typeof LARGE,
  scale: number,
) {
  const skeleton = SpineUtil.attachSpineByID(spine, root);
  skeleton?.node.setScale(scale, scale, scale);
  const label = skeleton && SpineUtil.attachBitmapLabelNode(skeleton, 'FNT', letters);
  // Without its skeleton the medal is an empty node. Clips ends a clip it can't play in the next
  // frame, so the chain in play() still reaches gameEnd.
  const clips = new Clips(skeleton?.node ?? TolmoUtil.createNode('Medal', root.layer));
  clips.hide();
  return {
    clips,
    write(text: string) {
      if (label) label.string = text;
    },
  };
}

/** Ends a board with what it has paid, the larger the grander. On others' boards it makes no sound. */
export function medal(board: Board<BoardRecord>, { scale = 1, isSilent = false } = {}): Element<BoardRecord> {
  const views = { small: medalView(board, SMALL, scale), large: medalView(board, LARGE, scale) };
  const all = Object.values(views);
  return {
    reset({ totalWin }) {
      for (const view of all) view.write(getWinString(totalWin));
    },
    play() {
      const { clips } = isLargeWin(board.data) ? views.large : views.small;
      // Loop is started with play(), not loop(), so it runs once and its end leads on to Out.
      clips.play('In', () =>
        clips.play('Loop', () =>
          clips.play('Out', () => {
            clips.hide();
            board.signal('gameEnd');
          }),
        ),
      );
      if (!isSilent) notify(SoundEvent.PLAY, SoundTableEnum.BonusMedalRoulette);
    },
    onComplete() {
      for (const { clips } of all) clips.hide();
    },
  };
}
