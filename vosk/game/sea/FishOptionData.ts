/*
 * Holds the starting values of one fish; pathData has no default and must be set before a plain
 * Fish begins, which reads it at once.
 */
import type { FishOption, HostedPath } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';

/** How a fish begins. */
export class FishOptionData implements FishOption {
  fishID = 0;
  fishType = 1;
  creatTime = 0;
  alreadyRunTime = 0;
  pathId = 0;
  isRevese = false;
  isBonus = false;
  isGrowUp = false;
  level = 1;
  pathData!: HostedPath;
  disableSpeed = false;
  setFishID?: number;
  pathDataArr?: HostedPath[];
  isReverseArr?: boolean[];
  allTimeRoundArr?: number[];
}
