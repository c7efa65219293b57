/*
 * Shows the two simple boards, a prize paid at once and a number of free shots. Each writes its
 * labels, starts a clip and sets its own end on the play's clock.
 */
import { isInteger } from '../../../../v2/src/primitives';
import { MIRROR7011_CRITICAL_SIZE, mirror7011PlaceHammerScore } from '../../../../v2/src/mirror7011/reward-effects';
import { MIRROR7011_READABLE } from '../../../../v2/src/mirror7011/screen';
import { mirror7011PlayAnimation, playFirst } from '../art/pieces';
import { writeLabels, type SpecialPlay } from './SpecialPlay';

const CRITICAL_SOUND = 200524;

/** A prize that is paid at once, where it was won. All players hear it. */
export function showCritical(play: SpecialPlay): void {
  const { parts } = play.host;
  const node = play.node!;
  const size = MIRROR7011_CRITICAL_SIZE[play.self ? 'own' : 'other'];
  // This play has no area yet, so only the other boards are avoided. Storing the result keeps
  // later boards off this one.
  play.area = mirror7011PlaceHammerScore(
    parts.screen.pointOf(play.position),
    size,
    play.host.takenAreas(),
    MIRROR7011_READABLE,
  );
  node.setPosition(play.area.x, play.area.y);
  writeLabels(node, parts.format(play.value.totalReward));
  mirror7011PlayAnimation(node, 'Hit_Map_In');
  // Goes to the audio directly, since play.sound is mute for other players' specials.
  parts.audio.play(CRITICAL_SOUND);
  play.later(1200, () => void mirror7011PlayAnimation(node, 'Hit_Map_Score'));
  play.finishIn(3000);
}

/** Free shots: how many. */
export function showGrant(play: SpecialPlay): void {
  const { grantedCount } = play.value.sourceResult;
  // Without a whole number the label is left empty.
  writeLabels(play.node, isInteger(grantedCount) ? String(grantedCount) : '');
  playFirst(play.node!);
  play.finishIn(3500);
}
