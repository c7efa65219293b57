import { GROWTH_SYMBOL, hasGrowth } from '../../../../src/vosk/fish-settings';
import { replaceMember } from '../../../vosk-page/replace';
import type { FishOption, FishScript } from '../../hosted/game';
import { copyOf } from '../room/copy-of';
import type { HostedRoom } from '../room/HostedRoom';
import type { FishBook, KnownFish } from './FishBook';
import { isBoss, isGrowthFish } from './fish-kinds';

/**
 * Every fish of the hosted game is made here. The game fills formations and sends bosses by itself; only the authority's own
 * come through, and they start where the authority has them by now.
 */
export class FishMaker {
  /** Makes a fish that is known to be wanted. */
  readonly make: (option: FishOption) => FishScript | undefined;

  constructor(
    private readonly room: HostedRoom,
    private readonly book: FishBook,
    private readonly onBoss: (boss: FishScript, localId: number) => void,
  ) {
    const { fishManager } = room;
    const addFish = fishManager.addFish;
    this.make = (option) => addFish.call(fishManager, option);
    room.undos.add(replaceMember(fishManager, 'addFish', (option) => this.admit(option)));
  }

  private admit(option: FishOption): FishScript | undefined {
    const { room } = this;
    const { fishID, fishType } = option;
    const known = this.book.get(fishID);
    const isForeign = !known && (option.disableSpeed || isBoss(room, fishType));
    if (fishID < 0 || isForeign) return undefined;
    if (known) this.correct(option, known);
    const script = this.make(option);
    if (script && isBoss(room, fishType)) this.onBoss(script, fishID);
    return script;
  }

  private correct(option: FishOption, known: KnownFish): void {
    const { room, book } = this;
    const { vosk } = known.fish;
    if (vosk.formationId !== undefined || isBoss(room, vosk.fishType)) {
      option.creatTime = room.now();
      option.alreadyRunTime = book.elapsedMs(known);
    }
    const mayGrow = hasGrowth(room.game) && option.fishType === GROWTH_SYMBOL && vosk.sourceSymbolId !== undefined;
    if (mayGrow) option.isGrowUp = isGrowthFish(room.game, vosk);
    book.keepRecipe(option.fishID, { ...known, option: copyOf(option) });
  }
}
