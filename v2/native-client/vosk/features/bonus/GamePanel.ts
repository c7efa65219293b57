import { label } from '../../room/controls/room-button';
import type { VoskPond } from '../../room/VoskPond';
import type { Panels } from '../Panels';
import type { BonusKinds, GameView } from './bonus-kind';
import { captionOf, isSeenInPond } from './captions';
import type { GameSteps } from './GameSteps';
import { showPlainPanel } from './plain-panel';

const CAPTION = { x: 960, y: 119, size: 30 };

/** Shows the player the bonus game that he has to play. */
export class GamePanel {
  private view: GameView | undefined;
  private isOpen = false;
  /** The game that came while automatic fire was on. */
  private firedInto: number | undefined;

  constructor(
    private readonly room: VoskPond,
    private readonly panels: Panels,
    private readonly steps: GameSteps,
    private readonly kinds: BonusKinds,
  ) {}

  /** Shows the game anew, as it stands now. */
  draw(): void {
    const { room, panels, steps } = this;
    steps.cancel();
    this.view = undefined;
    if (this.isOpen) panels.close();
    const game = room.games.current;
    // What was held down for its free shots must not go on with paid ones.
    if (this.isOpen && !game) room.host.letGo();
    // The fish that has brought it may have been refused as a target since. No word of that lies over the game.
    if (!this.isOpen && game) room.host.clearError();
    this.isOpen = game !== undefined;
    // Some of them rest during a game.
    room.paintControls();
    if (!game) return;
    const { state } = game;
    const kind = this.kinds[state.kind];
    const panel = panels.open(state.kind);
    kind?.plan?.(game);
    if (isSeenInPond(state, room.game.bonus?.bombsGoOff)) return;
    const caption = captionOf(state);
    if (caption !== undefined) {
      // The player aims himself: a finger that was down before doesn't know of it.
      if (state.phase === 'aim-ready') room.host.letGo();
      label(panel, caption, CAPTION.x, CAPTION.y, CAPTION.size);
      return;
    }
    if (room.hand.isAutomatic) this.firedInto = state.eventId;
    room.stopAll();
    const wasFiring = this.firedInto === state.eventId;
    this.view = kind?.show?.(panel, game, wasFiring) ?? showPlainPanel(room, panel, game, steps);
  }

  tick(now: number): void {
    this.view?.tick?.(now);
  }
}
