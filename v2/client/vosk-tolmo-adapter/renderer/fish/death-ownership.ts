/*
 * Keeps track of fish whose death the game shows slowly, so that others can ask before taking them
 * away. It replaces three methods of the manager: a deadly, slow hit enters the fish's script in a
 * map, and each hit or removal afterwards checks whether that script is still the one under its
 * id. Once it isn't, the entry is released. The replacements stay in place until dispose puts the
 * former methods back.
 */
import { replaceMember } from '../../../vosk-page/replace';
import type { TolmoGame } from '../../games';
import type { FishManager, FishScript } from '../../hosted/game';
import { scriptOf } from './hosted-lists';
import { RED_ENVELOPE } from './fish-kinds';

export interface DeathOwnership {
  /** Whether the game still shows how the fish dies. It takes the fish away by itself then. */
  owns(localId: number): boolean;
  evidence(): { acquired: number; released: number; active: { id: number; fishType: number }[] };
  dispose(): void;
}

/** Lets fish die to the end that the authority doesn't list any more, when the game takes its time over their death. */
export const installTolmoDeathOwnership = (manager: FishManager, game: TolmoGame): DeathOwnership =>
  new SlowDeaths(manager, game);

/** From this multiple on, a caught fish of 14003 and 38001 spins before it goes. */
const SPINNING_RATE = 20;

/**
 * The two argument orders of hitFish brought into one form: 38002 passes the script first, the
 * other games only the id.
 */
interface Blow {
  readonly localId: number;
  readonly script?: FishScript;
  readonly isDeadly: boolean;
  readonly isSlow: boolean;
}

class SlowDeaths implements DeathOwnership {
  private readonly dying = new Map<number, FishScript>();
  private readonly restores: readonly (() => void)[];
  /**
   * Acquired minus released equals the size of the dying map: 5 acquired and 3 released leave 2
   * active. Dispose keeps this by counting the rest as released.
   */
  private acquired = 0;
  private released = 0;

  constructor(
    private readonly manager: FishManager,
    private readonly game: TolmoGame,
  ) {
    const { hitFish, removeFish, removeFishComingFish } = manager;
    this.restores = [
      replaceMember(manager, 'hitFish', (...parameters) =>
        this.hit(this.readBlow(parameters), () => hitFish.apply(manager, parameters)),
      ),
      replaceMember(manager, 'removeFish', (localId, ...rest) =>
        this.remove(localId, () => {
          // Goes through the replaced method, so remove runs nested and prunes twice; the second
          // time finds no entry and counts nothing.
          if (this.diesInFormation(localId)) manager.removeFishComingFish(localId);
          else removeFish.call(manager, localId, ...rest);
        }),
      ),
      replaceMember(manager, 'removeFishComingFish', (localId, ...rest) =>
        this.remove(localId, () => removeFishComingFish.call(manager, localId, ...rest)),
      ),
    ];
  }

  owns(localId: number): boolean {
    this.prune(localId);
    return this.dying.has(localId);
  }

  evidence() {
    // A Map allows entries to be deleted while its keys are being walked.
    for (const localId of this.dying.keys()) this.prune(localId);
    const active = [...this.dying].map(([id, { type }]) => ({ id, fishType: type }));
    return { acquired: this.acquired, released: this.released, active };
  }

  dispose(): void {
    this.released += this.dying.size;
    this.dying.clear();
    for (const restore of this.restores) restore();
  }

  private readBlow(parameters: readonly unknown[]): Blow {
    if (this.game === 38002) {
      const [script, localId, isDeadly] = parameters as [FishScript | undefined, number, boolean];
      return { localId, script, isDeadly, isSlow: script?.type === RED_ENVELOPE };
    }
    const [localId, isDeadly, rate = 0, bonus = 0] = parameters as [number, boolean, number?, number?];
    // A rate of 20 without a bonus is slow; 19, or 20 with a bonus of 1, is not. Left-out values
    // count as 0.
    return { localId, script: scriptOf(this.manager, localId), isDeadly, isSlow: rate >= SPINNING_RATE && bonus === 0 };
  }

  private hit({ localId, script, isDeadly, isSlow }: Blow, work: () => unknown): unknown {
    // Entered before the game's own code runs, so that a removal made during the hit already finds
    // the owner. A second deadly hit doesn't count again.
    if (isDeadly && isSlow && script && !this.dying.has(localId)) {
      this.dying.set(localId, script);
      this.acquired += 1;
    }
    try {
      return work();
    } finally {
      // Pruning comes first, so a fish that the hit took away at once is released and not touched
      // further. Both steps also run when the game's code throws.
      this.prune(localId);
      if (isDeadly && script && this.dying.get(localId) === script) makeUntouchable(script);
    }
  }

  private remove(localId: number, work: () => void): void {
    try {
      work();
    } finally {
      this.prune(localId);
    }
  }

  private diesInFormation(localId: number): boolean {
    const owner = this.dying.get(localId);
    const { manager } = this;
    // A script in the ordinary list goes the ordinary way; the formation list is asked only when
    // the dying fish isn't there.
    if (!owner || manager.getFishScriptByID(localId) === owner) return false;
    return manager.getFishComingFishScriptByID?.(localId) === owner;
  }

  /** The game has taken the fish away, or made another one under its id. */
  private prune(localId: number): void {
    const owner = this.dying.get(localId);
    // Compares scripts and not just ids, because a new fish under the same id must not inherit the
    // old one's death.
    if (!owner || scriptOf(this.manager, localId) === owner) return;
    this.dying.delete(localId);
    this.released += 1;
  }
}

/** The fish stays to be seen, but can't be hit any more. */
export function makeUntouchable(script: FishScript | undefined): void {
  script?.closeFishCollider?.();
  script?.setUnAttack?.();
}
