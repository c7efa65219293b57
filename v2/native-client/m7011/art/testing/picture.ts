import { Texture } from '../../../../../engine/index';

/** A picture that is never looked at. */
export const painted = (): Texture =>
  new Texture({ destroyed: false } as Texture['picture'], 8, 8, [0, 0, 1, 0, 1, 1, 0, 1]);
