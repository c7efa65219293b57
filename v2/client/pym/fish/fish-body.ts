import type { FishMoment } from '../../battle-base/fish';

/** A fish's art: a movie or an armature. */
export interface FishBody {
  draw(moment: FishMoment, frozen: boolean): void;
  /** A shot has hit and shakes the fish. */
  shake?(): void;
  /** Begins the death animation. `exact`: the art has one of that label. */
  die(label: string): { exact: boolean; delayMs?: number };
  tickDeath?(ms: number): void;
  dispose(): void;
}

/** How a kind of fish moves its armature. */
export interface FishManner {
  draw(moment: FishMoment): void;
  /** The fish dies, or goes. */
  end?(): void;
}

/** Fields of a symbol's row may say "no animation" in words. */
export const namesAnimation = (label: string): boolean => label !== '' && label !== 'NULL';
