/*
 * Shows the player's own scratch cards one at a time and plays each decided stage on them.
 * `special` queues a reveal for each stage passed; `tick` picks the card to show, first that of
 * the oldest reveal, else a scratch special among the player's open choices, and mounts, drives or
 * closes a card to match. Nothing moves while one of the other own panels is open.
 */
import { SceneNode } from '../../../../../engine/index';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { Mirror7011SpecialChange } from '../../../../src/mirror7011/specials/Mirror7011SpecialModel';
import {
  MIRROR7011_PANEL_SOUNDS,
  MIRROR7011_SCRATCH_SOUNDS as SOUNDS,
} from '../../../../src/mirror7011/specials/panels';
import { shield } from '../../../kit/controls/presses';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Choices } from './Choices';
import { ScratchPanel } from './ScratchPanel';

const { song: SONG, opens: OPENS } = MIRROR7011_PANEL_SOUNDS.scratch;
const REVEAL = { ms: 5000, soundAt: 1800 };

/** A stage that has been decided, and that the player is to see. */
interface Reveal {
  /**
   * Kept as the change gave it, so the reveal doesn't need the table to hold the special still.
   */
  readonly special: Mirror7011Special;
  /**
   * The frame time at which the reveal began, unset as long as it waits in line.
   */
  begun?: number;
  hasSounded?: boolean;
}

/** The player's own scratch cards, one after the other. */
export class ScratchCards implements M7011Part {
  private readonly reveals: Reveal[] = [];
  private open: { readonly id: string; readonly panel: ScratchPanel; readonly ground: SceneNode } | undefined;
  /** Cards that couldn't be drawn. The authority rubs them. */
  private readonly failed = new Set<string>();

  constructor(
    private readonly table: M7011Table,
    private readonly choices: Choices,
  ) {}

  get isBusy(): boolean {
    return this.open !== undefined || this.reveals.length > 0;
  }

  special({ value, previous }: Mirror7011SpecialChange): void {
    if (value.ownerSeat !== this.table.ownSeat || value.kind !== 'scratch') return;
    // A change from stage 0 to stage 2 queues two reveals, and one that leaves the stage as it was
    // queues none. Without a previous value the count starts at 0.
    for (let stage = previous?.stage ?? 0; stage < value.stage; stage++) this.reveals.push({ special: value });
  }

  tick(frame: number): void {
    if (this.table.fronts.panels.isOpen) return;
    const [reveal] = this.reveals;
    const special = reveal?.special ?? this.table.specials.ownChoices().find(({ kind }) => kind === 'scratch');
    // A card that has failed is not wanted again, so it isn't mounted anew in every frame.
    const wanted = special && !this.failed.has(special.id) ? special : undefined;
    try {
      // Compared by id, so a card stays open when its choice turns into its reveal.
      if (this.open?.id !== wanted?.id) this.close();
      if (wanted && !this.open) this.show(wanted, frame);
      this.open?.panel.tick(frame);
      // A reveal without an open card belongs to a failed one. It is dropped, or `isBusy` would
      // stay true and block the line.
      if (reveal && this.open) this.play(reveal, this.open.panel, frame);
      else if (reveal) this.reveals.shift();
    } catch (error) {
      if (special) this.failed.add(special.id);
      this.close();
      throw error;
    }
  }

  private play(reveal: Reveal, panel: ScratchPanel, frame: number): void {
    const { sounds } = this.table;
    if (reveal.begun === undefined) {
      reveal.begun = frame;
      panel.reveal(reveal.special, frame);
      sounds.effect(SOUNDS.shows);
    }
    const age = frame - reveal.begun;
    // The flag is needed because the age stays past 1800 in all later frames of the reveal.
    if (age >= REVEAL.soundAt && !reveal.hasSounded) {
      reveal.hasSounded = true;
      sounds.effect(SOUNDS.ends);
    }
    if (age < REVEAL.ms) return;
    // If the same special has another reveal waiting, the next tick mounts a new card for it.
    this.reveals.shift();
    this.close();
  }

  private show(special: Mirror7011Special, frame: number): void {
    const { table, choices } = this;
    const { layers, art, sounds, host } = table;
    host.stop();
    const ground = layers.overlay.add(new SceneNode('scratch'));
    shield(ground, { x: 0, y: 0, ...SCENE });
    const { id } = special;
    const choose = () => {
      // Looked up when the player is done, not when the card was mounted, as the stage may have
      // moved on. What he rubbed doesn't matter: the stage's default choice is sent, or nothing if
      // there is no such stage.
      const now = table.specials.get(id);
      const stage = now?.stages[now.stage];
      if (now && stage) choices.choose(now, stage.defaultChoice);
    };
    try {
      const hooks = { done: choose, started: () => sounds.effect(SOUNDS.begins) };
      this.open = { id, ground, panel: new ScratchPanel(ground, art, special, frame, hooks) };
    } catch (error) {
      // `open` isn't set yet, so `close` wouldn't find this node and it would go on covering the
      // table.
      ground.destroy();
      throw error;
    }
    // A card that is mounted just for its reveal opens without this sound.
    if (special.phase === 'choice') sounds.effect(OPENS);
    sounds.setSong({ panel: SONG });
  }

  private close(): void {
    if (!this.open) return;
    const { panel, ground } = this.open;
    this.open = undefined;
    panel.dispose();
    ground.destroy();
    this.table.sounds.setSong({ panel: undefined });
  }

  dispose(): void {
    this.open?.panel.dispose();
  }
}
