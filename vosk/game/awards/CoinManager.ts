import type { Coin, CoinManager as HostedCoins } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { Manager } from '../room/Manager';
import { turned } from '../room/Layers';
import { after } from '../room/TimerManager';
import { BOSS } from '../sea/CourtFishManager';
import { BIG_RATE, showPrize } from './prizes';

/** Coins that fly from a place in the pond to a seat. */
export class CoinEffectData implements Coin {
  fishid?: number;
  position = { x: 0, y: 0 };
  seat = 0;
  isCustom = false;
  type = 0;
  fishRate = 0;
  score = 0;
  /** Seconds until they fly. */
  wait = 0;
}

/** Game 38002 lets the page around it see all coins before they fly. */
export class CoinManager extends Manager implements HostedCoins {
  showPlayerGetCoin({ position, seat, type, score, fishRate, wait = 0 }: Coin & Partial<CoinEffectData>): void {
    // What the boss has paid in all is celebrated when he is down.
    const rate = type === BOSS ? Math.min(fishRate, BIG_RATE - 1) : fishRate;
    const show = () => showPrize({ at: turned(position), seat, amount: score, rate });
    if (wait > 0) after(wait, show);
    else show();
  }
}
