import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import { CameraFlight } from '../../page/CameraFlight';
import type { Clip } from '../../page/engine/members';
import type { RoomStage } from '../stage/stage';
import { OMBREL_MUSIC } from './Motion';

export interface Mirror7011OmbrelActor {
  readonly id: string;
  /** Since he has come. */
  readonly seconds: number;
  readonly music: boolean;
}

/** What the whole room does for a boss: the cameras fly as he comes, and his song takes the place of the others. */
export class Mirror7011OmbrelStage {
  readonly diagnostics = { cameraStarts: 0, cameraActive: false, bgmActive: false, bgmStarts: 0, bgmStops: 0 };
  private clip: Clip | undefined;
  /** How long the flight takes. */
  private seconds = 0;
  private flight: { readonly owner: string; readonly cameras: CameraFlight } | undefined;
  private stopMusic: (() => void) | undefined;

  constructor(
    private readonly stage: Pick<RoomStage, 'root' | 'eyes'>,
    private readonly music: (id: number) => () => void,
  ) {}

  /** The flight comes when the room is open already. */
  fly(clip: Clip, seconds: number): void {
    this.clip = clip;
    this.seconds = seconds;
  }

  update(actors: readonly Mirror7011OmbrelActor[]): void {
    const [youngest] = actors.slice().sort((a, b) => a.seconds - b.seconds);
    if (youngest && youngest.seconds < this.seconds) this.flyWith(youngest);
    else this.land();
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

  /** Where something has to be to keep its place on the screen. */
  carry(point: Readonly<Mirror7011Point>): Readonly<Mirror7011Point> {
    return this.flight?.cameras.carry(point) ?? point;
  }

  private flyWith({ id, seconds }: Mirror7011OmbrelActor): void {
    if (!this.clip) return;
    if (this.flight?.owner !== id) {
      this.land();
      this.flight = { owner: id, cameras: new CameraFlight(this.clip, this.stage.eyes, this.stage.root) };
      this.diagnostics.cameraStarts++;
      this.diagnostics.cameraActive = true;
    }
    this.flight.cameras.at(seconds);
  }

  private land(): void {
    this.flight?.cameras.end();
    this.flight = undefined;
    this.diagnostics.cameraActive = false;
  }

  dispose(): void {
    this.update([]);
  }
}
