import { fishingAudio } from '../../../client/src/fishing/sound/FishingOriginalAudio';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { attempt } from '../main/attempt';
import type { Battle } from './Battle';
import type { ControlActions } from './BattleControls';
import type { AttackMode } from './pack-pieces';
import { neighbourBet } from './table';

/** The packs' own numbers of their control sounds. */
const SOUNDS = { betUp: 1201, betDown: 1202, modeOn: 1203, modeOff: 1204 } as const;
const SOUNDS_7001 = { ...SOUNDS, modeOn: 201, modeOff: 202 } as const;

/** What the player's presses do. All firing ends before any of it. */
export class Presses implements ControlActions {
  constructor(private readonly battle: Battle) {}

  stop(): void {
    this.battle.intents.stop();
  }

  leave(): void {
    this.stop();
    fishingAudio.click();
    this.battle.intents.onLeave();
  }

  weapons(): void {
    this.stop();
    const { table, intents } = this.battle;
    if (table.disabled || table.modal) return;
    fishingAudio.click();
    intents.onWeapons?.();
  }

  powers(): void {
    this.stop();
    if (this.battle.readyToFire) this.battle.intents.onPowers?.();
  }

  /** A press on the mode in use goes back to normal fire. */
  mode(pressed: AttackMode): void {
    const { battle } = this;
    const { table, intents } = battle;
    if (table.disabled || table.modal || battle.pymControlsBlocked() || !battle.pymModeAllowed(pressed)) return;
    const mode = table.mode === pressed ? 'normal' : pressed;
    this.stop();
    table.mode = mode;
    intents.onMode?.(mode);
    // The driver may have refused it.
    if (table.mode === mode) this.sound(mode === 'normal' ? 'modeOff' : 'modeOn');
    battle.updateNativeModes();
  }

  step(direction: 1 | -1): void {
    this.stop();
    const { table } = this.battle;
    const bet = neighbourBet(table, direction);
    if (bet === undefined || !this.choose(bet)) return;
    if (table.pack) this.sound(direction > 0 ? 'betUp' : 'betDown');
    else fishingAudio.click();
  }

  selectPower(bet: number): void {
    this.stop();
    const { powers, selected } = this.battle.table;
    if (powers.includes(bet) && bet !== selected) this.choose(bet);
  }

  private choose(bet: number): boolean {
    const { battle } = this;
    const { table, intents } = battle;
    if (!battle.readyToFire || battle.freeAmmo() || !battle.canChangeBet()) return false;
    table.selected = bet;
    intents.onPower(bet);
    const station = battle.ownStation;
    station?.showPower(battle.displayPower(table.selected));
    if (table.pack) station?.configure(battle.nativeState());
    else station?.change.start(Date.now());
    battle.layout();
    AccessibleButton.syncAll();
    return true;
  }

  private sound(name: keyof typeof SOUNDS): void {
    const { table, pieces } = this.battle;
    attempt(() => pieces.dragonSound?.((table.pack === 7001 ? SOUNDS_7001 : SOUNDS)[name]));
  }
}
