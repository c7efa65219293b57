import { component, node } from '../../../v2/src/packages/write';
import { piece } from '../build/pieces';

/** The page's game begins here. Its scripts make all other scenes. */
export const LOADING_SCENE = piece(
  'loading scene',
  () => null,
  ({ bundle }) => {
    const canvas = node('Canvas', { at: [480, 270], size: [960, 540], components: [component('LoadingComponent')] });
    bundle.scene('scene/Loading', [canvas]);
  },
);
