import { AnimationState, type AnimationClip, type Node, type Quat, type Vec3 } from '../../../../hosted/engine';
import { OMBREL_MUSIC } from './Motion';

export interface Mirror7011OmbrelActor {
  readonly id: string;
  /** Since he has come. */
  readonly seconds: number;
  readonly music: boolean;
}

interface Eye {
  readonly node: Node;
  readonly flight: AnimationState;
  readonly position: Vec3;
  readonly rotation: Quat;
}

/** What the whole room does for a boss: the cameras fly as he comes, and his song takes the place of the others. */
export class Mirror7011OmbrelStage {
  readonly diagnostics = { cameraStarts: 0, cameraActive: false, bgmActive: false, bgmStarts: 0, bgmStops: 0 };
  private eyes: readonly Eye[] = [];
  /** How long the flight takes. */
  private seconds = 0;
  private owner: string | undefined;
  private stopMusic: (() => void) | undefined;

  constructor(
    private readonly nodes: readonly Node[],
    private readonly music: (id: number) => () => void,
  ) {}

  /** The flight comes when the room is open already. */
  fly(clip: AnimationClip, seconds: number): void {
    this.seconds = seconds;
    this.eyes = this.nodes.map((node) => ({
      node,
      flight: new AnimationState(clip, node),
      position: node.position.clone(),
      rotation: node.rotation,
    }));
  }

  update(actors: readonly Mirror7011OmbrelActor[]): void {
    const [youngest] = actors.toSorted((a, b) => a.seconds - b.seconds);
    if (youngest && youngest.seconds < this.seconds && this.eyes.length > 0) this.flyWith(youngest);
    else this.restoreCamera();
    const sounds = actors.some(({ music }) => music);
    const { diagnostics } = this;
    if (sounds && !this.stopMusic) {
      this.stopMusic = this.music(OMBREL_MUSIC);
      diagnostics.bgmStarts++;
    } else if (!sounds && this.stopMusic) {
      this.stopMusic();
      this.stopMusic = undefined;
      diagnostics.bgmStops++;
    }
    diagnostics.bgmActive = sounds;
  }

  private flyWith({ id, seconds }: Mirror7011OmbrelActor): void {
    if (id !== this.owner) this.diagnostics.cameraStarts++;
    this.owner = id;
    this.diagnostics.cameraActive = true;
    for (const { flight } of this.eyes) {
      flight.setTime(seconds);
      flight.sample();
    }
  }

  restoreCamera(): void {
    if (this.owner === undefined) return;
    this.owner = undefined;
    this.diagnostics.cameraActive = false;
    for (const { node, position, rotation } of this.eyes) {
      node.setPosition(position);
      node.setRotation(rotation);
    }
  }

  dispose(): void {
    this.update([]);
    this.eyes = [];
  }
}
