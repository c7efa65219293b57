/*
 * Lists each sound under the path by which the game loads it. The two pieces of music come from
 * the look, while the effects are the same for all looks. Where a third argument is given, it
 * fixes the id of that sound, so it must stay as it is even if the sound itself is replaced.
 */
import * as heard from '../art/sounds';
import { sound, type Row } from '../bundle/rows';
import type { GameLook } from './look';

/**
 * Holds for the effects only; the music has its paths written out.
 */
const SOUNDS = 'audio/sound';

/** All that the game lets be heard. Some players know the coins' sounds by their ids. */
export const heardIn = ({ seaSong, waveSong }: GameLook): Row[] => [
  sound('audio/bgm/Main1', seaSong),
  sound('audio/bgm/FishComing1', waveSong),
  sound(`${SOUNDS}/Shoot`, heard.shot),
  sound(`${SOUNDS}/Button`, heard.click),
  sound(`${SOUNDS}/CoinJump`, heard.coinsJump, '17Fc5sKURE1IdQJe+/z6dc'),
  sound(`${SOUNDS}/CoinFly`, heard.coinsFly, '61a8MPz1NDVZgZQGWPg+3g'),
  sound(`${SOUNDS}/BigWin`, heard.bigWin),
  sound(`${SOUNDS}/EffectFly`, heard.bonusBegins),
  sound(`${SOUNDS}/SecretStart`, heard.pursesCome),
  sound(`${SOUNDS}/SecretShow`, heard.pursesWait),
  sound(`${SOUNDS}/SecretSelect`, heard.purseOpens),
  sound(`${SOUNDS}/RouletteScore`, heard.scoreCounts),
  sound(`${SOUNDS}/RouletteBig`, heard.wheelStarts),
  sound(`${SOUNDS}/RouletteTurn`, heard.wheelTurns),
  sound(`${SOUNDS}/RouletteSmall`, heard.wheelStops),
  sound(`${SOUNDS}/CrazyShoot`, heard.freeSpins),
  sound(`${SOUNDS}/LaserStart`, heard.laserReady),
  sound(`${SOUNDS}/LaserShoot`, heard.laserFires),
  sound(`${SOUNDS}/Lightning`, heard.lightningStrikes),
  sound(`${SOUNDS}/Bomb`, heard.explosion),
  sound(`${SOUNDS}/Puffer2`, heard.growing(1)),
  sound(`${SOUNDS}/Puffer3`, heard.growing(1.26)),
];
