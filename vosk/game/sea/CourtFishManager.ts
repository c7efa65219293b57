import { Component, type Node } from '../../../hosted/engine';
import type { FishOption } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { BonusComingWave as HostedTitle } from '../../../v2/client/vosk-tolmo-adapter/syncs/boss-sync';
import { playEffect } from '../room/AudioController';
import { after } from '../room/TimerManager';
import { Boss } from './Boss';
import { EnvelopeFish } from './EnvelopeFish';
import type { Fish } from './Fish';
import { FishManager } from './FishManager';
import type { WaveTitle } from './WaveTitle';

export const BOSS = 22;
const ENVELOPE = 18;
const OWN_TYPES: Readonly<Record<number, new () => Fish>> = { [ENVELOPE]: EnvelopeFish, [BOSS]: Boss };
const TITLE_SECONDS = 3.4;

/** Lets the page around the game end the title of the boss. */
export class BonusComingWave extends Component implements HostedTitle {
  checkGameShow(_isBoss: boolean, isShown = false): void {
    this.node.active = isShown;
  }
}

/** The fish of game 38002, which has a boss. */
export class CourtFishManager extends FishManager {
  /** Here the page takes dead fish away at once. */
  protected override readonly spinningRate = Infinity;
  private bossTitle!: WaveTitle;

  useBossTitle(title: WaveTitle): void {
    this.bossTitle = title;
    title.node.addComponent(BonusComingWave);
  }

  get bonusComingWave(): Node {
    return this.bossTitle.node;
  }

  protected override typeOf(option: FishOption) {
    return OWN_TYPES[option.fishType] ?? super.typeOf(option);
  }

  /** All fish leave, and the boss comes. */
  startBossComing(boss: FishOption): void {
    this.clearSea();
    this.playBossComingWave(() => {
      boss.creatTime = Date.now();
      this.addFish(boss);
    });
  }

  playBossComingWave(done: () => void): void {
    playEffect('bonusStart');
    this.bossTitle.show();
    after(TITLE_SECONDS, () => {
      this.bossTitle.hide();
      done();
    });
  }
}
