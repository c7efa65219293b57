import type { Node } from '../../../hosted/engine';
import type { LockingFishManager } from '../../../v2/client/vosk-tolmo-adapter/hosted/aim';
import type { FishOption } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { playEffect } from '../room/AudioController';
import { Layers } from '../room/Layers';
import { Manager } from '../room/Manager';
import { addNode } from '../../../hosted/kit/nodes';
import { after } from '../room/TimerManager';
import { Fish } from './Fish';
import { depthOf } from './fish-looks';
import { LockMark } from './LockMark';
import { spinAway } from './farewells';
import { flee } from './retreat';
import type { WaveTitle } from './WaveTitle';

const SPIN_SECONDS = 1.3;
const TITLE_SECONDS = 3;
/** From the end of its title until a formation sets out. */
const FORMATION_MS = 3333;

export interface Formation {
  readonly index: number;
  readonly fishList: readonly FishOption[];
}

/** The last blow to a fish, or one of many: how many times the shot it pays, and the bonus game that it brings. */
type Blow = [id: number, isDead: boolean, rate?: number, bonus?: number];

/** All fish that are to be seen. Those of a formation are kept apart. */
export class FishManager extends Manager implements LockingFishManager {
  /** From this multiple on, a caught fish spins before it goes. */
  protected readonly spinningRate: number = 20;
  private readonly swimming = new Map<number, Fish>();
  private readonly inFormation = new Map<number, Fish>();
  private mark!: LockMark;
  private title!: WaveTitle;

  override onLoad(): void {
    super.onLoad();
    this.mark = new LockMark(Layers.getInstance().strikes);
  }

  /** Takes the title of the waves from the scene. */
  useTitle(title: WaveTitle): void {
    this.title = title;
  }

  get fishComingWave(): Node {
    return this.title.node;
  }

  get targetObjScript(): Fish | undefined {
    return this.mark.fish;
  }

  getLockedFishScript(): Fish | undefined {
    return this.targetObjScript;
  }

  get all(): Fish[] {
    return [...this.swimming.values(), ...this.inFormation.values()];
  }

  addFish(option: FishOption): Fish | undefined {
    const { fishID, fishType, disableSpeed } = option;
    const fish = addNode(Layers.getInstance().fish[depthOf(fishType)]!, `fish ${fishID}`).addComponent(
      this.typeOf(option),
    );
    fish.begin(option);
    const list = disableSpeed ? this.inFormation : this.swimming;
    list.get(fishID)?.node.destroy();
    list.set(fishID, fish);
    return fish;
  }

  protected typeOf(_option: FishOption): new () => Fish {
    return Fish;
  }

  getFishScriptByID(id: number): Fish | undefined {
    return this.swimming.get(id);
  }

  getFishComingFishScriptByID(id: number): Fish | undefined {
    return this.inFormation.get(id);
  }

  /** Wherever it swims. */
  find(id: number): Fish | undefined {
    return this.swimming.get(id) ?? this.inFormation.get(id);
  }

  removeFish(id: number): void {
    this.swimming.get(id)?.node.destroy();
    this.swimming.delete(id);
  }

  removeFishComingFish(id: number): void {
    this.inFormation.get(id)?.node.destroy();
    this.inFormation.delete(id);
  }

  removeTotalFishs(): void {
    for (const id of this.swimming.keys()) this.removeFish(id);
    for (const id of this.inFormation.keys()) this.removeFishComingFish(id);
  }

  setFishLockIcon(fish: Fish | undefined): void {
    this.mark.fish = fish;
  }

  updateFishPosition(now: number): void {
    for (const [id, fish] of this.swimming) if (!fish.move(now)) this.removeFish(id);
    for (const [id, fish] of this.inFormation) if (!fish.move(now)) this.removeFishComingFish(id);
    this.mark.follow();
  }

  /** Game 38002 names the fish itself before its number. */
  hitFish(...parameters: Blow | [fish: Fish, ...blow: Blow]): void {
    const blow = typeof parameters[0] === 'number' ? parameters : parameters.slice(1);
    const [id, isDead, rate = 0, bonus = 0] = blow as Blow;
    const fish = this.find(id);
    if (!fish) return;
    if (!isDead) return fish.hurt();
    fish.setFishDead();
    if (rate >= this.spinningRate && bonus === 0) {
      fish.closeFishCollider();
      spinAway(fish, SPIN_SECONDS);
      after(SPIN_SECONDS, () => this.take(id, fish));
    } else {
      fish.sayFarewell();
      this.take(id, fish);
    }
  }

  /** Unless another one has its number by now. */
  private take(id: number, fish: Fish): void {
    if (this.swimming.get(id) === fish) this.removeFish(id);
    else if (this.inFormation.get(id) === fish) this.removeFishComingFish(id);
  }

  /** All fish leave, and a formation comes in their place. */
  startFishComing({ fishList }: Formation): void {
    this.clearSea();
    this.playFishComingWave(() => {
      for (const option of fishList) {
        option.creatTime = Date.now() + FORMATION_MS;
        this.addFish(option);
      }
    });
  }

  protected clearSea(): void {
    for (const [id, fish] of this.swimming) if (fish.isSwimming) flee(fish, () => this.take(id, fish));
    this.setFishLockIcon(undefined);
  }

  playFishComingWave(done: () => void): void {
    playEffect('bonusStart');
    this.title.show();
    after(TITLE_SECONDS, () => {
      this.title.hide();
      done();
    });
  }
}
