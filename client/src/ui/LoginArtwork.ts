/*
 * Covers the whole stage with a flat colour at once, then paints a background picture over it and
 * places a logo once both files have been loaded.
 */
import { assets, SceneNode } from '../../../engine/index';
import { DESIGN } from './ViewportGeometry';
import { anchorViewport, paintViewportBackground, paintViewportFill } from './ViewportLayout';

const BACKGROUND = 'fishing/login/mode_selection.jpg';
const LOGO = 'fishing/login/logo.png';

/** The picture behind the login form: plain sea until the art has come. */
export class LoginArtwork {
  readonly root = new SceneNode('original-login-artwork').size(DESIGN.width, DESIGN.height);

  constructor(
    parent: SceneNode,
    private readonly placeLogo = (logo: SceneNode): void => void anchorViewport(logo, 'left', 'top'),
  ) {
    this.root.input = 'off';
    parent.add(this.root);
    paintViewportFill(this.root, '#07567b');
    void assets.load([BACKGROUND, LOGO]).then(() => this.showArt());
  }

  dispose(): void {
    this.root.destroy();
  }

  private showArt(): void {
    if (this.root.destroyed) return;
    const background = assets.texture(BACKGROUND);
    // The fill clears this same drawing at each resize, but the picture was bound later, so it is
    // applied last.
    if (background) paintViewportBackground(this.root, background);
    const texture = assets.texture(LOGO);
    if (!texture) return;
    const logo = this.root.add(new SceneNode('original-login-logo')).at(32, 27);
    logo.draw.image(texture, 0, 0, 275, 120);
    // The position must be set by now: the default placing takes (32, 27) as the distance to keep.
    this.placeLogo(logo);
  }
}
