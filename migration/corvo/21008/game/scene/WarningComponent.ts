/*
 * Plays the animations that lie over the whole room: the announcement of a boss and the tide that
 * hides a change of sea. `onLoad` makes the shade, and `announce` shows it for as long as its clip
 * runs. `transferBackground` tells its caller when the view is covered, so that the change itself
 * can be made elsewhere.
 */
import { Component, type Node } from '../../../../../hosted/engine';
import { CORVO_EBB, type CorvoSkeletonName } from '../../../../../v2/src/mirror-corvo/art';
import { addSpine, lengthOf, playOnce, playSpine, queueSpine } from '../art/spine';
import { playSound } from '../data/AudioProxy';
import { ScreenTool } from './ScreenTool';

const TIDE_SOUND_SECONDS = 1.4;
const CENTER = { x: 480, y: 270 };
/**
 * By symbol number. Symbol 103, for example, plays 'boss103' of 'warningB' with sound 47; a symbol
 * that isn't listed has no announcement, and `announce` returns at once.
 */
const WARNINGS: Readonly<Record<number, readonly [art: CorvoSkeletonName, clip: string]>> = {
  102: ['warningB', 'boss102'],
  103: ['warningB', 'boss103'],
  104: ['warningA', 'boss104l'],
  105: ['warningA', 'boss105l'],
};

/** Announces bosses over everything, and covers the change from one sea to another. */
export class WarningComponent extends Component {
  /** Dark while a boss is announced. */
  shade!: Node;

  override onLoad(): void {
    // Passes true so that the shade only darkens and touches still reach the game below.
    this.shade = ScreenTool.addBlackBackground(this.node, true);
    this.shade.active = false;
  }

  announce(symbol: number): void {
    const warning = WARNINGS[symbol];
    if (!warning) return;
    this.shade.active = true;
    playSound(warning[0] === 'warningA' ? 46 : 47);
    playOnce(this.node, warning[0], CENTER, warning[1], { scale: 1.01, over: () => (this.shade.active = false) });
  }

  /** Calls back while nothing else is to be seen. */
  transferBackground(covered: () => void): void {
    const tide = addSpine(this.node, 'transition', CENTER);
    tide.node.setScale(1.01, 1.01);
    // The length of the first clip times the rest. If it took 2 seconds and the ebb 1, the sound
    // would come at 1.4, `covered` at 2 and the end at 3.
    const seconds = playSpine(tide, 'play_b');
    queueSpine(tide, CORVO_EBB);
    tide.scheduleOnce(() => playSound(48), TIDE_SOUND_SECONDS);
    // Called just as the queued ebb takes over. Any later, and the old sea would show again as the
    // tide draws back.
    tide.scheduleOnce(covered, seconds);
    tide.scheduleOnce(() => tide.node.destroy(), seconds + lengthOf(tide, CORVO_EBB));
  }
}
