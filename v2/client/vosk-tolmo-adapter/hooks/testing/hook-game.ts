/*
 * Installs the real module hooks on a fake loader, with the init record of a fake table, and
 * collects what comes out in arrays. The hooks don't know the returned controller until a test
 * passes it to hooks.setController.
 */
import { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import type { VoskBridgeInit } from '../../../../src/vosk/records';
import { FakeLoader } from '../../../vosk-page/testing/FakeLoader';
import type { PageMessage } from '../../authority/PageRoom';
import type { HostedRequests } from '../../authority/requests';
import type { TolmoGame } from '../../games';
import type { GameMain } from '../../hosted/game';
import { installTolmoModuleHooks } from '../install';

type Feature = ReturnType<HostedRequests['currentFeature']>;

/** A room that a game is about to start for. What the game asks for is noted. */
export function hookGame(sourceId: TolmoGame, fields: Partial<VoskBridgeInit> = {}, engine: object = {}) {
  const table = new FakeVoskTable(sourceId);
  const init = { ...table.adapter.init(table.room.next()), ...fields };
  const loader = new FakeLoader(engine);
  const emitted: PageMessage[] = [];
  const started: GameMain[] = [];
  const asked: unknown[][] = [];
  const features: Record<string, Partial<Feature>> = {};
  // Each call becomes one row, its name first and then its arguments.
  const note =
    (name: string) =>
    (...told: unknown[]) =>
      asked.push([name, ...told]);
  const controller = {
    legacy: note('legacy'),
    queueAction: note('queueAction'),
    inventory: note('inventory'),
    unsupported: note('unsupported'),
    // push returns the new length, which is at least 1, so an exchange is always accepted.
    exchange: (points: string) => note('exchange')(points) > 0,
    // Read at each call, so a test may fill features later. A kind that isn't set gives undefined
    // despite the cast.
    currentFeature: (kind: string) => features[kind] as Feature,
  };
  const hooks = installTolmoModuleHooks(
    loader,
    init,
    (main) => started.push(main),
    (message) => emitted.push(message),
  );
  return { init, loader, hooks, emitted, started, asked, features, controller };
}
