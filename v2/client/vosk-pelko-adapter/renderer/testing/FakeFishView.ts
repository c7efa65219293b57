/*
 * Stands in for the game's fish: a list of them, their movement by the frame, and the ways to find
 * or remove one. A fish marked dead stays listed until the next updateFish, while removeFishById
 * takes it out at once. A boss also gets an animation and a sequence player, which keep a record
 * of what was played, sampled and unsubscribed.
 */
import type { Fields } from '../../../../src/primitives';
import type { FishId, FishView, HostedFish, SequencePlayer } from '../../hosted/fish';
import { SpaceNode } from './SpaceNode';

/**
 * The same type that FakePelkoGame lists in _arySpFishType.
 */
const BOSS = 21;

/** The boss's animation, and what would choose its clips. */
function bossParts() {
  const states = new Map<string, { time: number; sampled: number[]; setTime(seconds: number): void; sample(): void }>();
  const stateOf = (clip: string) => {
    // A clip's state is made when first asked for and handed out again afterwards, so its samples
    // add up over calls. The roar is the one clip with an event.
    const state = states.get(clip) ?? {
      time: 0,
      sampled: [] as number[],
      setTime(seconds: number) {
        this.time = seconds;
      },
      sample() {
        // Notes the time that was set when the sample was taken: setTime(2) and then sample() adds
        // 2.
        this.sampled.push(this.time);
      },
      clip: { events: clip === 'roar' ? [{ at: 1 }] : [] },
    };
    states.set(clip, state);
    return state;
  };
  const heard = ['finished', 'lastframe'];
  const animation = {
    clip: '',
    heard,
    play(clip: string) {
      this.clip = clip;
    },
    pause() {},
    getState: stateOf,
    // The same list is visible as heard on the animation, so a test can see which events are still
    // listened to.
    off: (event: string) => void heard.splice(heard.indexOf(event), 1),
  };
  const coin = new SpaceNode('coin');
  // Set apart from the origin on all three axes, so a coin's place can't be mistaken for a
  // default.
  coin.worldPosition = { x: 30, y: 40, z: -500 };
  const animationSequencePlayer: SequencePlayer = {
    play: () => true,
    stop() {},
    onComplete() {},
    onLoopLast() {},
    onAniTriggerEvt() {
      this._particleIsPlay = true;
    },
    _particleIsPlay: false,
    _status: 'standby',
    _otherData: { particle: { particleCoin: { node: coin, stopEmitting() {} } } },
    _sequenceData: { sequence: { index: -1 } },
  };
  return { animation, animationSequencePlayer };
}

/** The game's fish. They swim to the right, and turn as they do. */
export class FakeFishView implements FishView {
  _aryFishData: HostedFish[] = [];
  readonly node = new SpaceNode('fish', { x: 0, y: 0 });
  readonly _fishAimContainer = new SpaceNode('aim');
  readonly _aimLockNode = new SpaceNode('lock');
  /** Locks that were taken off, by fish. */
  readonly unlocked: FishId[] = [];

  /**
   * The flock unit and the mesh each have a place of their own, and moving one leaves the other.
   * Spreading false adds nothing, so other types have neither animation nor sequence player.
   */
  add({ id, type }: Fields): void {
    this._aryFishData.push({
      id: id as FishId,
      fishType: type as number,
      isDead: false,
      rotationState: 0,
      fishFlockUnit: { isAway: false, position: { x: 0, y: 0 } },
      fishMesh: new SpaceNode(String(id)),
      ...(type === BOSS && bossParts()),
    });
  }

  renderFish(_seconds: number): void {
    // A point a frame, however many seconds have passed. The mesh moves but the flock unit stays
    // where it was put.
    for (const { fishMesh, rotationState } of this._aryFishData) {
      const { position } = fishMesh;
      fishMesh.setPosition(position.x + 1, position.y);
      // Only fish in rotation state 0 are turned by the game. In another state, a turn that was
      // set from outside survives the frame.
      if (rotationState === 0) fishMesh.setRotation({ x: 0, y: 0, z: 0, w: 1 });
    }
  }

  updateFish(): void {
    this._aryFishData = this._aryFishData.filter(({ isDead }) => !isDead);
  }

  removeFishById(id: FishId): void {
    // Compared as text, so 7 finds '7' too. getFishById is strict and would not. An unknown id
    // changes nothing.
    const index = this._aryFishData.findIndex((fish) => String(fish.id) === String(id));
    if (index >= 0) this._aryFishData.splice(index, 1);
  }

  getFishById(id: FishId): HostedFish | undefined {
    return this._aryFishData.find((fish) => fish.id === id);
  }

  hitFishAniComplete(fish: HostedFish): void {
    fish.isHit = false;
  }

  removeFishAimLockByLockId(id: FishId): void {
    // Only noted, so that a test can see which locks were to go.
    this.unlocked.push(id);
  }
}
