import type { FishingCaptureAnimation } from '../../../client/src/fishing/captures/FishingCaptureAnimation';
import type { Scene } from '../battle-driver/driver';
import { FIRST_LOOK } from '../battle-driver/first-look';
import type { FirstDeath } from '../battle-driver/parts/roles';

/** The deaths of first-generation fish. What draws them comes with the first such room. */
export class FirstCaptures {
  private animation: FishingCaptureAnimation | undefined;

  constructor(private readonly scene: Pick<Scene, 'fx' | 'view'>) {}

  play({ pose, ...death }: FirstDeath, now: number): boolean {
    this.animation ??= FIRST_LOOK.captures?.(this.scene.fx);
    const { mirrored } = this.scene.view.perspective;
    return this.animation?.play({ ...death, pose: pose && inField(pose, mirrored) }, now) ?? false;
  }

  tick(now: number): void {
    this.animation?.tick(now);
  }

  clear(): void {
    this.animation?.clear();
  }

  evidence(): unknown {
    return this.animation?.diagnostics;
  }
}

/** A pose is as the player sees the fish; the field that it dies in may be flipped. */
function inField(pose: NonNullable<FirstDeath['pose']>, mirrored: boolean) {
  const { rotation = 0, scale, flipX, flipY = false, timeSeconds } = pose;
  return { rotationDeg: mirrored ? -rotation : rotation, scale, flipX, flipY: flipY !== mirrored, timeSeconds };
}
