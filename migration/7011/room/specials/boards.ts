import { isInteger } from '../../../../v2/src/primitives';
import { mirror7011PlayAnimation, playFirst } from '../art/pieces';
import { writeLabels, type SpecialPlay } from './SpecialPlay';

const CRITICAL_SOUND = 200524;

/** A prize that is paid at once, where it was won. All players hear it. */
export function showCritical(play: SpecialPlay): void {
  const { parts } = play.host;
  const node = play.node!;
  const { x, y } = parts.screen.pointOf(play.position);
  node.setPosition(x, y);
  writeLabels(node, parts.format(play.value.totalReward));
  mirror7011PlayAnimation(node, 'Hit_Map_In');
  parts.audio.play(CRITICAL_SOUND);
  play.later(1200, () => void mirror7011PlayAnimation(node, 'Hit_Map_Score'));
  play.finishIn(3000);
}

/** Free shots: how many. */
export function showGrant(play: SpecialPlay): void {
  const { grantedCount } = play.value.sourceResult;
  writeLabels(play.node, isInteger(grantedCount) ? String(grantedCount) : '');
  playFirst(play.node!);
  play.finishIn(3500);
}
