import { label } from '../../room/controls/room-button';
import type { VoskBattle } from '../../room/VoskBattle';
import type { Panels } from '../Panels';
import type { BonusKinds, GameView } from './bonus-kind';
import { captionOf, isSeenInPond } from './captions';
import type { GameSteps } from './GameSteps';
import type { OwnGames } from './OwnGames';
import { showPlainPanel } from './plain-panel';

const CAPTION = { x: 960, y: 119, size: 30 };

/** Shows the player the bonus game that he has to play. */
export class GamePanel {
  private view: GameView | undefined;
  private isOpen = false;
  /** The game that came while automatic fire was on. */
  private firedInto: number | undefined;

  constructor(
    private readonly room: VoskBattle,
    private readonly panels: Panels,
    private readonly games: OwnGames,
    private readonly steps: GameSteps,
    private readonly kinds: BonusKinds,
  ) {}

  /** Shows the game anew, as it stands now. */
  draw(): void {
    const { room, panels, steps, games } = this;
    steps.cancel();
    this.view = undefined;
    if (this.isOpen) panels.close();
    const game = games.current;
    this.isOpen = game !== undefined;
    // Some of them rest during a game.
    room.paintControls();
    if (!game) return;
    const { state } = game;
    const kind = this.kinds[state.kind];
    const panel = panels.open(state.kind);
    kind?.plan?.(game);
    if (isSeenInPond(state, room.art.sourceId)) return;
    const caption = captionOf(state);
    if (caption !== undefined) {
      label(panel, caption, CAPTION.x, CAPTION.y, CAPTION.size);
      return;
    }
    if (room.features.autoFire.isOn) this.firedInto = state.eventId;
    room.stopAll();
    const wasFiring = this.firedInto === state.eventId;
    this.view = kind?.show?.(panel, game, wasFiring) ?? showPlainPanel(room, panel, game, steps);
  }

  tick(now: number): void {
    this.view?.tick?.(now);
  }
}
