import { Size } from '../math';
import { design, setDesign } from './ground';

export const macro = { ORIENTATION_LANDSCAPE: 2 } as const;

/** How the design lies on the screen: all of it is seen, and no more. */
export const view = {
  /** The stage holds landscape from the start, and all games are that; some ask for it again. */
  setOrientation(_orientation: number): void {},

  get designSize(): Size {
    return new Size(design.width, design.height);
  },
  set designSize({ width, height }: Readonly<Pick<Size, 'width' | 'height'>>) {
    setDesign(width, height);
  },
};
