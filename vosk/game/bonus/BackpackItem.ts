import { itemSpriteName, remainText } from '../../../v2/src/vosk/backpack';
import { ITEM_PICTURES } from '../art-backpack';
import { pictureOf } from '../room/art-store';

const shownItems = (): ReadonlySet<string> => new Set(ITEM_PICTURES.filter((name) => pictureOf(name)));

/** A thing in the backpack as its player reads of it. The page around the game knows it by these names. */
export class BackpackItem {
  constructor(readonly data: readonly { readonly expired_time: number }[]) {}

  get remainTime(): string {
    return remainText(this.data[0]?.expired_time ?? 0, Date.now() / 1000);
  }

  /** The picture of a thing, by what the authority calls it. */
  static getSpriteFrameName(displayId: string): { readonly name: string } | undefined {
    const name = itemSpriteName(displayId, shownItems());
    return name === undefined ? undefined : { name };
  }
}
