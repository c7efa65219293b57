/*
 * Prepares the targets of a special hit, so that each has a script in the hosted game at the place
 * where it was hit. A fish still on the screen is used as it is; otherwise it is made from its
 * kept recipe, or from a new option built out of the fish's own record and the room's paths.
 * Making one stores a fresh recipe in the shared book, which later calls reuse and compare with.
 */
import { fail, requireValue } from '../../../../src/primitives';
import type { VoskFishBlock, VoskSceneFish } from '../../../../src/vosk/records';
import { isCompositeFish } from '../../../../src/vosk/fish-traits';
import type { Constructor } from '../../../vosk-page/game-engine';
import type { FishOption, FishScript, HostedPath } from '../../hosted/game';
import { copyOf } from '../room/copy-of';
import type { HostedRoom } from '../room/HostedRoom';
import type { LocalFish } from '../TolmoRenderer';
import type { FishBook, FishRecipe } from './FishBook';
import type { FishMaker } from './FishMaker';
import { dropFormationFish } from './hosted-lists';
import { growsUp, hasBonus, isBoss } from './fish-kinds';
import { formationRows, requireRow, rowIndex } from './formations';

/** What never changes of a fish, whatever is told of it later. */
const LASTING = ['fishType', 'pathId', 'reverse'] as const;

export function requirePresent({ vosk }: VoskSceneFish): void {
  // A missing time passes, because undefined > 0 is false; only a fish that is still to start or
  // to appear is refused.
  requireValue(!(vosk.startsInMs > 0) && !(vosk.visibleInMs > 0), 'VOSK_IMPACT_FUTURE_FISH');
}

/** Makes sure that fish are there to be hit. Those that the game has dropped, or never made, are made where they were hit. */
export class SpecialTargets {
  constructor(
    private readonly room: HostedRoom,
    private readonly book: FishBook,
    private readonly maker: FishMaker,
  ) {}

  restore(targets: readonly LocalFish[]): void {
    for (const { localId, fish } of targets) {
      requirePresent(fish);
      const recipe = this.book.recipe(localId);
      // Checked even when the script still exists, so that an id can't stand for a different fish
      // than the one its recipe was kept for.
      if (recipe) requireSame(recipe.fish, fish);
      const script = this.room.fishManager.getFishScriptByID(localId) ?? this.make(localId, fish, recipe);
      const { position } = fish.vosk;
      // Applies to a fish found on the screen as well as to a new one; without a position it stays
      // where its path puts it.
      if (position) script.node.setPosition(position.x, position.y);
      // Ordinary shots pass it by.
      script.closeFishCollider?.();
    }
    this.book.trim();
  }

  private make(localId: number, fish: VoskSceneFish, recipe?: FishRecipe): FishScript {
    const { room } = this;
    dropFormationFish(room.fishManager, localId);
    const { vosk } = fish;
    // The fields listed here override those of the recipe, so the fish starts at the elapsed time
    // of the hit and not at that of its first making. A level of 0 or none becomes 1.
    const option = Object.assign(recipe ? copyOf(recipe.option) : this.newOption(vosk), {
      fishID: localId,
      fishType: vosk.fishType,
      creatTime: room.now(),
      alreadyRunTime: vosk.elapsedMs,
      pathId: vosk.pathId,
      isRevese: vosk.reverse,
      isBonus: hasBonus(vosk),
      isGrowUp: growsUp(room, vosk),
      level: vosk.level || 1,
    });
    // Calls the game's original addFish. The replaced one would turn away a boss or a formation
    // fish that is no longer in the book's live list.
    const script = this.maker.make(option) ?? fail('VOSK_LIGHTNING_TARGET_RESTORE');
    this.book.keepRecipe(localId, { fish, at: room.now(), option: copyOf(option) });
    return script;
  }

  /** What the game itself would have known of the fish's way. */
  private newOption(vosk: VoskFishBlock): FishOption {
    const { room } = this;
    const settings = room.game === 14003 ? 'QVFishBase' : room.game === 38001 ? 'BNFishSetting' : 'WDFishSetting';
    const option = new (room.script<Constructor<FishOption>>(settings, 'FishOptionData'))();
    // A formation fish takes its path from its row and returns early, so the composite and boss
    // fields below are not set for it.
    if (vosk.formationId !== undefined) {
      return Object.assign(option, { pathData: this.formationPath(vosk, vosk.formationId), disableSpeed: true });
    }
    const paths = room.manager('PathManager');
    option.pathData = paths.getPath(vosk.pathId, vosk.reverse);
    if (isCompositeFish(room.game, vosk.fishType)) option.setFishID = vosk.setFishId;
    if (isBoss(room, vosk.fishType)) {
      const ways = vosk.pathIDs ?? [];
      option.pathDataArr = ways.map(({ id, isReverse }) => paths.getPath(id, isReverse));
      option.isReverseArr = ways.map(({ isReverse }) => isReverse);
      // The three arrays follow the order of pathIDs, so one index means the same way in each. An
      // allTime of 9000 gives 4500 here; without pathIDs all three are empty.
      option.allTimeRoundArr = option.pathDataArr.map(({ allTime }) => allTime * 0.5);
    }
    return option;
  }

  private formationPath(vosk: VoskFishBlock, formationId: number): HostedPath {
    const code = 'VOSK_IMPACT_FORMATION_RECIPE';
    const row = requireRow(formationRows(this.room, formationId), rowIndex(vosk, formationId), code);
    requireValue(row.fishid === vosk.fishType && Array.isArray(row.NodeData), code);
    // Node times are multiplied by 1000, so 1.5 becomes 1500.
    const nodes = row.NodeData.map(({ x, y, time }) => ({ x, y, time: time * 1000 }));
    const Path = this.room.ownScript<new (nodes: unknown, reverse: boolean) => HostedPath>('FishPath');
    return new Path(nodes, false);
  }
}

/**
 * Compares identity and the lasting fields only. Values such as elapsedMs move on between two
 * reports of the same fish and may differ.
 */
function requireSame(known: VoskSceneFish, fish: VoskSceneFish): void {
  const isSame =
    known.id === fish.id &&
    known.generation === fish.generation &&
    LASTING.every((field) => known.vosk[field] === fish.vosk[field]);
  requireValue(isSame, 'VOSK_HIT_SNAPSHOT_MUTATION');
}
