/*
 * Plays 200 rounds in a fake room and compares the game with that room after each one. A round
 * changes the room and the table first; `play` then hands what the table received to the adapter,
 * whose driver works on the fake game, and runs three frames. Driver and adapter both read
 * `room.at`, so they share the room's time. The same game lasts throughout, so anything left over
 * from one round shows up in a later comparison.
 */
import { expect, test } from 'vitest';
import type { AuthorityFish } from '../../../src/records/authority';
import { VOSK_CANNONS } from '../../../src/vosk/cannons';
import { fakePlayer } from '../../keel/testing/FakeRoom';
import type { PageMessage } from '../../vosk-page/page';
import { PelkoAuthorityAdapter } from './PelkoAuthorityAdapter';
import { pelkoTable } from './testing/PelkoAtTable';
import { createPelkoRenderer } from '../renderer/create-renderer';
import { FakePelkoGame } from '../renderer/testing/FakePelkoGame';

const BOSS = { symbolId: 21, pathId: 401_000 };
const BOMB = { symbolId: 23, pathId: 101_000 };

/** An evening at the table: everything that can happen there reaches the game by the page's own way. */
test('the game shows the room of its authority, all evening long', () => {
  const table = pelkoTable();
  const { room, adapter: projection } = table;
  const now = () => room.at;
  const init = projection.init(room.next());
  const game = new FakePelkoGame();
  const said: PageMessage[] = [];
  const driver = createPelkoRenderer(init, game.main, game.registry, now);
  const page = new PelkoAuthorityAdapter(init, driver, (message) => said.push(message), now);
  const [own] = room.players;
  const spawn = ({ symbolId, pathId }: { symbolId: number; pathId: number }): AuthorityFish => {
    const fish = table.addFish(symbolId, { pathId });
    room.happen('spawn', { fish: [fish] });
    return fish;
  };
  const play = () => {
    for (const { body } of table.receive()) page.receive(body);
    for (let frame = 0; frame < 3; frame++) game.frame();
  };

  for (let round = 1; round <= 200; round++) {
    // The boss is tested first because round 120 divides by both 40 and 15.
    const fish = spawn(round % 40 === 0 ? BOSS : round % 15 === 0 ? BOMB : { symbolId: round % 12, pathId: 101_000 });
    if (round % 9 === 0) {
      const presentation = { propType: 1, cooldownMs: 3000, activeUntil: 0 };
      room.happen('vosk-prop', { presentation, fish: [spawn({ symbolId: 17, pathId: 101_000 })] });
    }
    // No event is raised for this fish: the game has to drop it because the room no longer holds
    // it.
    if (room.fish.length > 12) room.fish.shift();
    if (round % 30 === 0) room.players = [own!];
    // The first argument is 2 each time, since 7, 37 and 67 all leave 1 when divided by 3. A new
    // player thus follows one who left at round 30, 60 and so on.
    if (round % 30 === 7) {
      const name = `late_${round}`;
      room.players = [own!, fakePlayer(1 + (round % 3), { sessionId: name, userId: name, displayId: String(round) })];
    }
    const landed = room.projectiles.shift();
    if (landed) room.happen('remove', { shotSeq: landed.shotSeq, refundCost: '10000' });
    const isLocked = round % 2 === 0;
    if (round % 4 === 0) {
      table.capture(round, fish);
    } else {
      const flight = { position: VOSK_CANNONS[38003][0]!, direction: { x: 0, y: 1 }, speed: 1000 };
      const lock = isLocked ? { targetFishId: fish.id } : {};
      table.launch(round, { ...flight, ...lock });
      room.projectiles.push({
        sessionId: 'session_0',
        seat: 0,
        shotSeq: round,
        nativeWeaponType: 2,
        ...flight,
        ...lock,
      });
    }
    // One credit is 10,000 units: round 1 leaves 9,990,000, which the game must show as 999.
    own!.balanceUnits = String(10_000 * (1000 - round));
    play();

    expect(game.fish._aryFishData.map(({ id }) => id).sort()).toEqual(room.fish.map(({ id }) => id).sort());
    expect(game.bullets._aryBullets).toHaveLength(room.projectiles.length);
    expect([...game.players]).toEqual(room.players.map(({ seat, displayId }) => [seat, Number(displayId)]));
    expect([game.setting.Credit, game.clickCredit]).toEqual([1000 - round, 1000 - round]);
  }
  // Every fourth round captures instead of launching: 200 / 4 = 50.
  expect(game.caught).toHaveLength(50);
  expect(said.map(({ type }) => type)).toEqual(['vosk.bridge.ready']);
  page.dispose();
  game.frame();
  expect(game.main.node!.isValid).toBe(false);
});
