/*
 * Maps each family to a function that builds the player for its games from a gateway and a source
 * of chance. Apart from CorvoPlayer, they also get a new Set on each call, so no two players built
 * here share one.
 */
import type { Random } from '../../authority/random';
import type { Family } from '../../v2/src/primitives/sources';
import { CorvoPlayer } from './corvo-player';
import { M7011Player } from './m7011-player';
import { MarlPlayer } from './marl-player';
import type { MatchGateway, MatchPlayer } from './match';
import { PymPlayer } from './pym-player';
import { VoskPlayer } from './vosk-player';

/** Who plays all that a family's games have, as their presentations do. */
export const PLAYERS: Readonly<Record<Family, (gateway: MatchGateway, random: Random) => MatchPlayer>> = {
  vosk: (gateway, random) => new VoskPlayer(gateway, random, new Set()),
  pym: (gateway, random) => new PymPlayer(gateway, random, new Set()),
  corvo: (gateway, random) => new CorvoPlayer(gateway, random),
  marl: (gateway, random) => new MarlPlayer(gateway, random, new Set()),
  m7011: (gateway, random) => new M7011Player(gateway, random, new Set()),
};
