/*
 * Plays the beam's opening and then its waiting loop, and lets a caller read or move its time. The
 * time is counted here in `age` and grows with each frame. `isUser` must be set before `onLoad`,
 * which takes the opacity from it.
 */
import { Component, UIOpacity, type sp } from '../../../../../hosted/engine';
import { addSpine, lengthOf, playSpine, queueSpine } from '../art/spine';
import { FortState } from '../data/types';

const OTHERS = 100;

/** The beam of a lightning cannon. */
export class LightningBeam extends Component {
  isUser = false;
  isClosing = false;
  private spine!: sp.Skeleton;
  private age = 0;

  override onLoad(): void {
    this.spine = addSpine(this.node, 'laser');
    this.node.addComponent(UIOpacity).opacity = this.isUser ? 220 : OTHERS;
    playSpine(this.spine, FortState.OPEN);
    queueSpine(this.spine, FortState.WAIT, true);
  }

  /** What plays now, and how far it has come. Setting the time moves it on. */
  get track(): { readonly name: string; readonly duration: number; trackTime: number } {
    // Copies the age at this moment, so a track that is kept goes on telling the old time, even
    // after its `trackTime` is set. Read `track` again for the new one.
    const { spine, age } = this;
    const skip = (seconds: number) => this.skipTo(seconds);
    return {
      name: spine.animation,
      duration: lengthOf(spine, spine.animation),
      get trackTime() {
        return age;
      },
      set trackTime(seconds) {
        skip(seconds);
      },
    };
  }

  private skipTo(seconds: number): void {
    // The spine takes a step, not a time: going from age 1.2 to 2 advances it by 0.8.
    this.spine.updateAnimation(seconds - this.age);
    this.age = seconds;
  }

  override update(seconds: number): void {
    this.age += seconds;
  }

  setAnimation(state: string): number {
    // The waiting state loops, any other plays once. The number is what `playSpine` returns.
    return playSpine(this.spine, state, state === FortState.WAIT);
  }
}
