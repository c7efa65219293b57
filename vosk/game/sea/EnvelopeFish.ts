import { burst } from './farewells';
import { Fish } from './Fish';

/** Carries a red envelope. */
export class EnvelopeFish extends Fish {
  /** The page around the game calls it when the fish was caught and has paid at once. */
  playExplode(): void {
    burst(this.node.position);
  }
}
