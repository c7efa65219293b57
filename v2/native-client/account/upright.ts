import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { onViewport } from '../../../client/src/ui/ViewportLayout';
import { stage, type SceneNode } from '../../../engine/index';

/** What has to fit on the phone: the larger form with a margin, and the logo above it. */
const NEEDS = { width: 600, height: 860 };
const LOGO = { x: 502, y: -76 };

/** The stage lies on its side on an upright phone. The screen that is typed into stands upright there, and is larger. */
export function standUpright(layer: SceneNode): void {
  layer.pivot(DESIGN.width / 2, DESIGN.height / 2);
  onViewport(layer, ({ safe }) => {
    const { turn } = stage();
    const scale = turn ? Math.min(safe.height / NEEDS.width, safe.width / NEEDS.height) : 1;
    layer.at(safe.x + safe.width / 2, safe.y + safe.height / 2).scale(scale).rotation = -turn;
  });
}

/** At the corner, or above the form. */
export function placeLogo(logo: SceneNode): void {
  const corner = { x: logo.x, y: logo.y };
  onViewport(logo, ({ safe }) => {
    if (stage().turn) logo.at(LOGO.x, LOGO.y);
    else logo.at(corner.x + safe.x, corner.y + safe.y);
  });
}
