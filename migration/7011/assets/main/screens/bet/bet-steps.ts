import { SoundEvent } from '../../effects/sound/events';
import { notify } from '../../framework/mvc';
import type { BetControlConfigTableData } from '../../tables/records';

/** The room's bets, the lowest first, and which of them is chosen. */
export interface RoomBet {
  getBetIndex(): number;
  setBetIndex(index: number): void;
  getBetMaxIndex(): number;
}

/** Is told where in the list the bet has come to. */
export interface BetBounds {
  onMaxBet(): void;
  onMinBet(): void;
  onNormalBet(): void;
}

type Config = Pick<BetControlConfigTableData, 'betAddSoundID' | 'betSubSoundID' | 'isLoop'>;

/** Steps through the bets. Past the last comes the first, where the tables say so; else the steps end there. */
export class BetCtrlHandle {
  constructor(
    private readonly control: BetBounds,
    private readonly bets: () => RoomBet,
    private readonly config: () => Config,
  ) {}

  betAdd(): void {
    this.step(1, this.config().betAddSoundID);
  }

  betSub(): void {
    this.step(-1, this.config().betSubSoundID);
  }

  private step(by: number, sound: number): void {
    const count = this.bets().getBetMaxIndex() + 1;
    const index = this.bets().getBetIndex() + by;
    if ((index < 0 || index >= count) && !this.config().isLoop) return;
    notify(SoundEvent.PLAY, sound);
    this.directChange((index + count) % count);
  }

  /** A single bet is the highest and the lowest. */
  directChange(index: number): void {
    const { control } = this;
    this.bets().setBetIndex(index);
    const max = this.bets().getBetMaxIndex();
    if (index === max) control.onMaxBet();
    if (index === 0) control.onMinBet();
    if (index > 0 && index < max) control.onNormalBet();
  }
}
