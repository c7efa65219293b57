import type { CorvoSkeletonName } from './art';
import type { CorvoShotLevel } from './cannon';
import type { ExtraBetMode } from './extra-bets';

interface ModeLook {
  readonly bullet: CorvoSkeletonName;
  /** The first of three sounds, one for each cannon. */
  readonly sound: number;
  /** The clip in which the cannon glows. */
  readonly glow?: string;
  /** Its own net; all others are clips of one. */
  readonly net?: CorvoSkeletonName;
}

const MODES: Readonly<Record<ExtraBetMode, ModeLook>> = {
  1: { bullet: 'bullet', sound: 12 },
  1.5: { bullet: 'bullet1', sound: 78, glow: 'Pressurize' },
  3: { bullet: 'bullet2', sound: 81, glow: 'Pressurize_1', net: 'net1' },
  6: { bullet: 'bullet3', sound: 84, glow: 'Pressurize_2', net: 'net2' },
};
const GAUSS_SOUND = 28;

/** A shot that nobody ends is seen for so many seconds. */
export const CORVO_LONGEST_FLIGHT = 5;

interface Figure {
  readonly skeleton: CorvoSkeletonName;
  readonly clip: string;
}

export interface CorvoShotLook {
  readonly bullet: Figure;
  readonly net: Figure;
  /** Heard by the player who fires. */
  readonly sound: number;
}

/** How a shot is seen and heard. The gauss cannon's are all alike. */
export function corvoShotLook(mode: ExtraBetMode, level: CorvoShotLevel): CorvoShotLook {
  const clip = `bullet_0${level}`;
  if (level === 4)
    return {
      bullet: { skeleton: 'gaussBullet', clip },
      net: { skeleton: 'net', clip: 'type_4' },
      sound: GAUSS_SOUND,
    };
  const { bullet, sound, net } = MODES[mode];
  return {
    bullet: { skeleton: bullet, clip },
    net: net ? { skeleton: net, clip: 'play' } : { skeleton: 'net', clip: `type_${mode === 1 ? level : 5}` },
    sound: sound + level - 1,
  };
}

/** The clip in which a cannon glows by its extra bet, if it does. */
export const corvoCannonGlow = (mode: ExtraBetMode): string | undefined => MODES[mode].glow;
