/*
 * Runs a loaded lobby: it binds the cards and the back button, starts the idle animations, counts
 * frames and plays the look of a chosen card. One busy flag ties these together. A press on an
 * open card sets it and tells the client, which answers by calling for animate or reset, and only
 * reset clears it. While it is set, no other card can be chosen and the back button is off. After
 * each engine update the slots and the button are maintained again.
 */
import { requireValue } from '../../src/primitives';
import type { VoskLobbyModel } from '../vosk/lobby/model';
import { stopEngine } from '../vosk-page/boot';
import type { PackagePage, PageMessage } from '../vosk-page/page';
import type { LobbyArt } from './assets';
import { bindOriginalLobbyBack, type LobbyBack } from './back';
import { resetOriginalLobbySelection, showChosen } from './chosen-look';
import type { LobbyEngine, LobbyNode } from './engine';
import { LOBBY_GAMES } from './games';
import { playOriginalLobbyAnimations, type LobbyMotion } from './idle-motion';
import type { LobbyScripts } from './sanitize';
import { bindPublishedLobby, isOpen, type LobbySlots } from './slots';
import { walkLobby } from './tree';

/** What the client, and whoever looks into a fault, learns of the page. */
export interface VoskLobbyDiagnostics extends LobbyMotion {
  readonly sourceId: number;
  /** Shown since the lobby began. */
  readonly frames: number;
  readonly sessionCreated: false;
  readonly activeRoomCount: number;
  readonly slots: readonly { readonly visualSlot: number; readonly status: string; readonly roomTypeId?: string }[];
  readonly originalNode: string;
  readonly backNode: string;
  readonly scripts: LobbyScripts;
  readonly selectionBusy: boolean;
}

const DIAGNOSTICS = '__voskLobbyDiagnostics';
/**
 * Caps the wait for a chosen card, however long the game's own clips are.
 */
const LONGEST_MS = 6000;
const SHRINK_SECONDS = 0.1;
/** In game 14003 the fish leave the lobby. */
const FISH_LEAVE = 'GameLobbyFishHide';

/** A game's lobby on the screen. The player chooses one card, and then no other until the client lets him. */
export class LobbyPresentation {
  private readonly slots: LobbySlots;
  private readonly back: LobbyBack;
  /**
   * Set by start, not by the constructor. The page's diagnostics are published only after that.
   */
  private motion!: LobbyMotion;
  private frames = 0;
  private isBusy = false;
  private isClosed = false;

  constructor(
    private readonly engine: LobbyEngine,
    private readonly page: PackagePage,
    private readonly model: VoskLobbyModel,
    private readonly art: Pick<LobbyArt, 'lobby' | 'scripts'>,
    back: LobbyNode,
    private readonly emit: (message: PageMessage) => void,
  ) {
    this.slots = bindPublishedLobby(
      engine,
      art.lobby,
      model,
      (visualSlot) => this.select(visualSlot),
      () => {},
    );
    // Handed over as a function because the button asks again at each press and each frame, and
    // the answer changes with the two flags.
    const mayGoBack = () => !this.isClosed && !this.isBusy;
    this.back = bindOriginalLobbyBack(engine, back, mayGoBack, () => emit({ type: 'vosk.lobby.back' }));
  }

  /** Begins once the lobby has been through its first frame. */
  async start(): Promise<void> {
    const { engine, page } = this;
    const { director, Director } = engine;
    await new Promise<void>((resolve) => director.once(Director.EVENT_AFTER_UPDATE, resolve));
    this.motion = playOriginalLobbyAnimations(engine, this.art.lobby);
    // Counting begins after the first update has passed, so the ready message below still says 0
    // frames.
    director.on(Director.EVENT_AFTER_UPDATE, this.followFrame);
    // A getter, so that each reading gives the present state. It has to be configurable, or
    // dispose couldn't delete it.
    Object.defineProperty(page, DIAGNOSTICS, { configurable: true, get: () => this.diagnostics() });
    this.emit({ type: 'vosk.lobby.ready', ...this.diagnostics() });
  }

  /**
   * An arrow field, since dispose must hand the same function to off that start handed to on.
   */
  private readonly followFrame = (): void => {
    this.frames++;
    this.maintain();
  };

  private maintain(): void {
    this.slots.maintain();
    this.back.maintain();
  }

  select(visualSlot: number): void {
    if (this.isClosed || this.isBusy || !isOpen(this.model, visualSlot)) return;
    // Set before the client is told, so a second press that comes before its answer is dropped.
    // The card's look doesn't change here; that waits for animate.
    this.isBusy = true;
    this.emit({ type: 'vosk.lobby.select', visualSlot });
  }

  /** Shows that a card was chosen, to the end. */
  async animate(visualSlot: number): Promise<void> {
    requireValue(isOpen(this.model, visualSlot), 'VOSK_LOBBY_SLOT_NOT_CONFIGURED');
    // Set here as well, because the client can ask for an animation without a press on the page
    // having come first.
    this.isBusy = true;
    const { engine, page } = this;
    const { sourceId } = this.model.source;
    const { chosenMs, chosenScale: scale } = LOBBY_GAMES[sourceId];
    const slot = this.slots.nodes[visualSlot]!;
    showChosen(slot);
    const leaveMs = sourceId === 14003 ? this.sendFishAway() : 0;
    if (scale !== 1) {
      const smaller = { scale: { x: scale, y: scale, z: scale } };
      engine.tween(slot).to(SHRINK_SECONDS, smaller).start();
    }
    // The longer of the two times counts, up to the cap. With chosenMs 1500 and fish that need
    // 2400 ms it waits 2400 ms; a clip of 9 seconds would be waited for only 6000 ms.
    const waitMs = Math.min(Math.max(chosenMs, leaveMs), LONGEST_MS);
    await new Promise<void>((resolve) => page.setTimeout(resolve, waitMs));
    // Dispose doesn't cancel the timer, so a lobby closed during the wait ends here with an error
    // instead of passing for one that finished.
    requireValue(!this.isClosed, 'VOSK_LOBBY_DISPOSED');
  }

  /** Gives how long that takes. */
  private sendFishAway(): number {
    const { engine, art } = this;
    // Starts the first matching clip of each animation player in the lobby and collects their
    // durations in seconds. A player without such a clip counts as 0, and gaps in its clip list
    // are skipped.
    const seconds = walkLobby(art.lobby)
      .flatMap((node) => node.getComponents(engine.Animation))
      .map((player) => {
        const clip = player.clips.find((each) => each?.name.includes(FISH_LEAVE));
        if (clip) player.play(clip.name);
        return clip?.duration ?? 0;
      });
    // The clips run side by side, so the longest decides. The leading 0 keeps a lobby without
    // animation players from giving minus infinity.
    return Math.max(0, ...seconds) * 1000;
  }

  /** Lets the player choose anew. */
  reset(): void {
    this.isBusy = false;
    for (const slot of this.slots.nodes) {
      // The shrinking tween has to stop before the look is reset, or it would go on writing its
      // own scale over the restored 1.
      this.engine.Tween.stopAllByTarget(slot);
      resetOriginalLobbySelection(slot);
    }
    this.maintain();
  }

  diagnostics(): VoskLobbyDiagnostics {
    const { model, motion, art, back } = this;
    // A card without a room leaves roomTypeId out altogether instead of carrying it as undefined.
    const slots = model.cards.map(({ visualSlot, status, room }) => ({
      visualSlot,
      status,
      ...(room && { roomTypeId: room.roomTypeId }),
    }));
    return {
      sourceId: model.source.sourceId,
      frames: this.frames,
      sessionCreated: false,
      activeRoomCount: slots.filter(({ status }) => status === 'available').length,
      slots,
      originalNode: art.lobby.name,
      backNode: back.node.name,
      ...motion,
      scripts: art.scripts,
      selectionBusy: this.isBusy,
    };
  }

  dispose(): void {
    if (this.isClosed) return;
    this.isClosed = true;
    const { engine, page } = this;
    // The frame listener goes first, so that no update maintains slots or button while the engine
    // is being stopped. The closed flag makes a second call harmless.
    engine.director.off(engine.Director.EVENT_AFTER_UPDATE, this.followFrame);
    engine.Tween.stopAll();
    stopEngine(engine);
    Reflect.deleteProperty(page, DIAGNOSTICS);
  }
}
