import type { VoskPond } from '../room/VoskPond';
import type { Awards } from './awards/Awards';
import type { BonusKinds } from './bonus/bonus-kind';
import type { GameSteps } from './bonus/GameSteps';
import { RedEnvelopes } from './envelope/RedEnvelopes';
import { Roulette } from './roulette/Roulette';
import { SecretPack } from './secret/SecretPack';
import { Bomb } from './strikes/Bomb';
import { Laser } from './strikes/Laser';
import { Lightning } from './strikes/Lightning';

/** The bonus games that show themselves in a way of their own. Free shots need none: the cannon shows them. */
export const bonusKinds = (room: VoskPond, awards: Awards, steps: GameSteps): BonusKinds => ({
  Secret: new SecretPack(room, steps),
  Roulette: new Roulette(room, steps),
  RedEnvelope: new RedEnvelopes(room, awards, steps),
  Laser: new Laser(room, awards),
  Lightning: new Lightning(room, awards),
  Bomb: new Bomb(room, awards, steps),
});
