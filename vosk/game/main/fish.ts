import type { FormationTable } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { AudioController } from '../room/AudioController';
import { model } from '../room/GameModel';
import { BOSS } from '../sea/CourtFishManager';
import { FishManager } from '../sea/FishManager';
import { FishOptionData } from '../sea/FishOptionData';
import { FishPath } from '../sea/FishPath';
import { FORMATIONS } from '../sea/formations';
import { PathManager } from '../sea/PathManager';
import type { GameMain } from './GameMain';

/** Kinds of fish whose entries are longer by one: whether it carries money, and how large it has grown. */
const MONEY = 5;
const GROWING = 6;

/** Fish come as one flat list, without marks between them. */
export function getFish(entries: readonly unknown[]): void {
  const fish = FishManager.getInstance();
  // The first that come after a formation end its music.
  AudioController.instance.playMusic('seaMusic');
  for (let at = 0; at < entries.length && entries[at];) {
    const [fishID, fishType, alreadyRunTime, pathId, isRevese, extra] = entries.slice(at) as number[];
    const kind = model.kindOf(fishType!);
    const isSet = model.spec.sets.includes(fishType!);
    const option = Object.assign(new FishOptionData(), {
      fishID,
      fishType,
      alreadyRunTime,
      pathId,
      isRevese: Boolean(isRevese),
      creatTime: Date.now(),
      isBonus: kind === MONEY && Boolean(extra),
      isGrowUp: kind === GROWING,
      level: kind === GROWING ? extra : 1,
      setFishID: isSet ? extra : undefined,
      pathData: PathManager.getInstance().getPath(pathId!, Boolean(isRevese)),
    });
    fish.addFish(option);
    at += isSet || kind === MONEY || kind === GROWING ? 6 : 5;
  }
}

/** A formation's number, its fish in the order of its rows, and which sets those above the single fish are. */
export interface FormationNews {
  readonly id: number;
  readonly fs: readonly number[];
  readonly bs?: readonly number[];
}

const LAST_SINGLE = 17;

/** A formation takes the place of all fish. */
export function getFishComing(main: GameMain, { id, fs: ids, bs: told = [] }: FormationNews): void {
  const sets = told.values();
  const rows = (FORMATIONS as FormationTable)[id]?.Formation ?? [];
  const fishList = rows.map(({ fishid, NodeData }, row) =>
    Object.assign(new FishOptionData(), {
      fishID: ids[row],
      fishType: fishid,
      setFishID: fishid > LAST_SINGLE ? sets.next().value : undefined,
      pathData: new FishPath(NodeData.map(({ x, y, time }) => ({ x, y, time: time * 1000 }))),
      disableSpeed: true,
    }),
  );
  AudioController.instance.playMusic(main.getRandomFishComingBGM());
  main.background.change();
  FishManager.getInstance().startFishComing({ index: id, fishList });
}

export interface BossNews {
  readonly id: number;
  readonly pathID: number;
  readonly pathIDs: readonly { readonly id: number; readonly isReverse: boolean }[];
}

export function bossOption({ id, pathID, pathIDs }: BossNews): FishOptionData {
  const paths = PathManager.getInstance();
  const pathDataArr = pathIDs.map((way) => paths.getPath(way.id, way.isReverse));
  return Object.assign(new FishOptionData(), {
    fishID: id,
    fishType: BOSS,
    pathId: pathID,
    pathData: pathDataArr[0] ?? paths.getPath(pathID, false),
    pathDataArr,
    isReverseArr: pathIDs.map(({ isReverse }) => isReverse),
  });
}
