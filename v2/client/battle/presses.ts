/*
 * Turns presses on the battle's controls into changes of the shared `table` and calls to
 * `intents`. Bet presses, by step or by direct choice, meet in `choose`, which alone writes the
 * new bet and redraws the own station. Sounds of a bet or mode come last, once the change has
 * held.
 */
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { attempt } from '../battle-base/attempt';
import { dragonSound } from '../pym/art/audio/sounds';
import { pymGame } from '../pym/games';
import type { Battle } from './Battle';
import type { AttackMode, ControlActions } from './BattleControls';
import { neighbourBet } from './table';

/** The packs' numbers of the sounds of another bet. */
const BET_UP = 1201;
const BET_DOWN = 1202;

/** What the player's presses do. Each ends the fire first: for another bet, too, he has to ask for shots anew. */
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
    // A refused press returns before `stop`, so it leaves the fire as it is.
    if (table.disabled || table.modal || battle.pymControlsBlocked() || !battle.pymModeAllowed(pressed)) return;
    // With 'lock' in use, pressing 'auto' gives 'auto'; pressing 'lock' gives 'normal'.
    const mode = table.mode === pressed ? 'normal' : pressed;
    this.stop();
    // Set before the call, so that a handler which refuses can write the old mode back and the
    // comparison below sees it.
    table.mode = mode;
    intents.onMode?.(mode);
    // The driver may have refused it.
    if (table.mode === mode) attempt(() => soundMode(table.pack, mode !== 'normal'));
    battle.updateNativeModes();
  }

  step(direction: 1 | -1): void {
    this.stop();
    const { table } = this.battle;
    const bet = neighbourBet(table, direction);
    // No neighbour, as at the end of a first-generation list, or a refused change: no sound
    // either.
    if (bet === undefined || !this.choose(bet)) return;
    if (table.pack) attempt(() => dragonSound(direction > 0 ? BET_UP : BET_DOWN));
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
    // Written before `onPower`, which is answered with an update before it returns.
    table.selected = bet;
    intents.onPower(bet);
    const station = battle.ownStation;
    // Reads the table again instead of `bet`, as the handler may have changed the selection.
    station?.showPower(battle.displayPower(table.selected));
    // A pack's cannon is told its new state; a first-generation one plays the change clip, and the
    // station counts as changing until that ends.
    if (table.pack) station?.configure(battle.nativeState());
    else station?.change.start(performance.now());
    battle.layout();
    AccessibleButton.syncAll();
    return true;
  }
}

function soundMode(pack: number, on: boolean): void {
  const { modeOn, modeOff } = pymGame(pack).sounds;
  dragonSound(on ? modeOn : modeOff);
}
