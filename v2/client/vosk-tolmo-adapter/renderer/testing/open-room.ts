import { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import type { AuthorityFish } from '../../../../src/records/authority';
import type { VoskBridgeInit } from '../../../../src/vosk/records';
import type { TolmoGame } from '../../games';
import { createTolmoRenderer } from '../create-renderer';
import type { LocalFish } from '../TolmoRenderer';
import { FakeHostedGame } from './FakeHostedGame';

/** A room that the real projection tells of, shown by a hosted game. The player sits in seat 0, a peer in seat 1. */
export function openRoom(sourceId: TolmoGame, fields: Partial<VoskBridgeInit> = {}) {
  const table = new FakeVoskTable(sourceId);
  const game = new FakeHostedGame(sourceId);
  const init = { ...table.adapter.init(table.room.next()), ...fields };
  const clock = { now: 1000 };
  const renderer = createTolmoRenderer(init, game.main, game.registry, () => clock.now);
  renderer.enter(init);
  renderer.seats(init.members);
  for (const member of init.members) renderer.balance(member);

  /** Fish as the next state lists them. Their local ids are their generations. */
  const spawn = (symbolId: number, fields: Partial<AuthorityFish> = {}): LocalFish => {
    const { id } = table.addFish(symbolId, fields);
    const fish = table.scene().fish.find((row) => row.id === id)!;
    return { localId: fish.generation, fish };
  };
  return { table, game, init, clock, renderer, spawn };
}
