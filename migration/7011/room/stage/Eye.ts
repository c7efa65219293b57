import { inverse, rotate } from '../../../../v2/src/packages/model/space/vector';
import { MIRROR7011_DESIGN } from '../../../../v2/src/mirror7011/screen';
import type { Point } from '../../../../v2/src/records/geometry';
import type { Camera, Place } from '../../page/engine/members';
import { listed } from '../../page/engine/places';

/** Where things of the sea are seen on the flat screen, whose middle is the origin. The sea's picture fills all of it. */
export class Eye {
  constructor(private readonly camera: Camera) {}

  /** How many pixels something takes that is as far away as it is large. */
  private get focal(): number {
    return MIRROR7011_DESIGN.height / 2 / Math.tan((this.camera.fov * Math.PI) / 360);
  }

  readonly pointOf = ({ x, y, z }: Place): Point => {
    const { worldPosition: eye, worldRotation } = this.camera.node;
    const seen = rotate({ x: x - eye.x, y: y - eye.y, z: z - eye.z }, inverse(listed(worldRotation)));
    const scale = -this.focal / seen.z;
    return { x: seen.x * scale, y: seen.y * scale };
  };

  /** From the eye through a point of the screen. */
  rayAt({ x, y }: Point): { readonly o: Place; readonly d: Place } {
    const { worldPosition: o, worldRotation } = this.camera.node;
    return { o, d: rotate({ x, y, z: -this.focal }, listed(worldRotation)) };
  }
}
