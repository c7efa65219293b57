/*
 * Plays room events through a fake table and checks the impacts that the adapter gives out. A test
 * adds fish, launches shots, lets captures or other events happen, and then reads the resulting
 * bodies or expects an error code. The cases go from plain hits and chains to reveals that the
 * client makes itself, awards of the authority, and free weapons. Reading also takes in what is
 * pending, so order matters: a shot has to be launched before its capture, and some tests call
 * `receive` to fix a moment in between.
 */
import { describe, expect, test } from 'vitest';
import { FakePymTable } from '../../testing/FakePymTable';

describe('hits', () => {
  test('a plain capture pays the shooter and ends the shot', () => {
    const table = new FakePymTable(7003);
    const fish = table.addFish(9);
    table.launch(1, { power: 100, costUnits: '600', nativeWeaponType: 11 });
    table.receive();
    table.capture(1, fish, { reward: '1000', balanceUnits: '1000400' });
    const impact = table.one('impact');
    expect(impact).toMatchObject({
      shotSeq: 1,
      balance: '1000400',
      combat: {
        impacts: [{ x: 600, y: 300, fishId: fish.id }],
        mechanic: { endedProjectileIds: ['shot_1'], dragon7001: { type: 11 } },
      },
    });
    // The whole list is compared, so an extra field with a value, such as a reveal on this plain
    // fish, would fail the test. Cost 600 and base bet 100 differ on purpose here: the one comes
    // from the wager, the other from the shot's power.
    expect(impact.combat.captures).toEqual([
      {
        fishId: fish.id,
        species: 'dragon7003_9',
        generation: 1,
        x: 600,
        y: 300,
        reward: 1000,
        cause: 'shot',
        projectileId: 'shot_1',
        payout: {
          multiple: 10,
          mechanism: 'fish',
          wager: {
            baseBetUnits: '100',
            costUnits: '600',
            rewardUnits: '1000',
            selectedMultiple: 10,
            amountScale: 10000,
            authority: 'keel',
          },
        },
      },
    ]);
    // Shot 1 ended with its first capture, so a second capture by it yields no impact.
    table.capture(1, table.addFish(3));
    expect(table.bodies('impact')).toEqual([]);
  });

  test("a piercing shot flies on, a shot from before the entry is nobody's", () => {
    const table = new FakePymTable(7001);
    table.launch(2);
    table.capture(2, table.addFish(3), { projectileEnded: false });
    // Shot 7 was never launched at this table, so its capture is dropped without an error, and two
    // impacts remain from three captures.
    table.capture(7, table.addFish(3));
    table.capture(2, table.addFish(3));
    const [first, second, ...others] = table.bodies('impact');
    expect(first!.combat.mechanic.endedProjectileIds).toEqual([]);
    expect(second!.combat.mechanic.endedProjectileIds).toEqual(['shot_2']);
    expect(others).toEqual([]);
  });

  test('a fish that lived through a thousand others can still be captured', () => {
    const table = new FakePymTable(7003);
    const old = table.addFish(3);
    for (let wave = 0; wave < 12; wave += 1) {
      // Each wave leaves just the old fish in the room and adds 100 new ones, 1200 in all.
      // `receive` lets the adapter see every wave, so fish that are gone can be forgotten while
      // the old one must stay known.
      table.room.fish = [old];
      for (let fish = 0; fish < 100; fish += 1) table.addFish(1);
      table.receive();
    }
    table.launch(1);
    table.capture(1, old);
    expect(table.one('impact').combat.captures).toHaveLength(1);
  });

  test('the small fish of a 7003 chain are shown in its total', () => {
    const table = new FakePymTable(7003);
    const chain = table.addFish(106, { multiple: 30 });
    // Each of the three tries one rule: symbol 3 at 12 is small enough to join, symbol 19 at 50 is
    // over the ceiling, and symbol 101 is too high a symbol even though its multiple is 30.
    const [small, big, boss] = [
      [3, 12],
      [19, 50],
      [101, 30],
    ].map(([symbol, multiple]) => table.addFish(symbol!, { multiple }));
    table.launch(1);
    const part = ({ id, symbolId }: typeof chain, reward: string) => ({ fishId: id, symbolId, reward });
    const parts = [part(chain, '3000'), part(small!, '1200'), part(big!, '5000'), part(boss!, '3000')];
    // The event's reward is the sum of its parts: 3000 + 1200 + 5000 + 3000 = 12200.
    table.capture(1, chain, { parts, reward: '12200', mechanic: 'chain' });
    const { captures } = table.one('impact').combat;
    // The chain takes 1200 from the small fish and comes to 4200. The four rewards still add up to
    // 12200, so joining moves money and creates none.
    expect(captures.map(({ reward, sourceChainVictim }) => [reward, sourceChainVictim])).toEqual([
      [4200, undefined],
      [0, true],
      [5000, undefined],
      [3000, undefined],
    ]);
    // The stage shows the small fish with the whole 4200, not with its own 1200, since it is the
    // one target of the chain.
    expect(captures[0]!.payout.sourceSpecialResult).toMatchObject({
      code: 'SF_35',
      totalReward: 4200,
      stages: [{ reward: 4200, fish: [{ worldFishId: small!.id, reward: 4200 }] }],
    });
  });

  test('a winking shot that lost its target flies on from where it is', () => {
    const table = new FakePymTable(7004);
    table.launch(1, { pymMovement: 'wink', targetFishId: 'fish_9', targetGeneration: 9 });
    const release = { shotSeq: 1, position: { x: 100, y: 100 }, direction: { x: 0, y: -1 }, speed: 100 };
    // This release names a projectile that shot 1 doesn't have, so the impact read below has to
    // come from the second one, for shot_1.
    table.room.happen('pym-wink-release', { ...release, projectileId: 'shot_2' });
    table.room.happen('pym-wink-release', { ...release, projectileId: 'shot_1' });
    const { combat } = table.one('impact');
    expect(combat.projectiles[0]!.flight[0]).toEqual({ x: 100, y: 100 });
    // The shot has lost its target but not ended, which is why the list of ended projectiles is
    // empty.
    expect(combat.mechanic).toMatchObject({ endedProjectileIds: [], pymTargetLost: { projectileId: 'shot_1' } });
  });

  test('a closed free weapon takes its projectiles along, also after its player left', () => {
    const table = new FakePymTable(7003);
    for (const shot of [3, 4, 5])
      table.launch(shot, { free: true, nativeWeaponType: 5, sessionId: 'session_1', seat: 1 });
    // The launches must be taken in while the player is still in the room. He is removed after
    // that, so the closing has to find seat and session in the remembered shots.
    table.receive();
    table.room.players.pop();
    // The ids come in reverse to show that the impact follows the order of launch, with shot 3 as
    // the first.
    table.room.happen('pym-grant-closed', { sessionId: 'session_1', removedProjectileIds: ['shot_5', 'shot_3'] });
    expect(table.one('impact')).toMatchObject({
      sessionId: 'session_1',
      shotSeq: 3,
      combat: { seat: 1, mechanic: { endedProjectileIds: ['shot_3', 'shot_5'], dragon7001: { type: 5 } } },
    });
    // A repeated id is refused before any shot is looked up, so it doesn't matter that shot_4 is
    // still in flight.
    table.room.happen('pym-grant-closed', { removedProjectileIds: ['shot_4', 'shot_4'] });
    expect(() => table.receive()).toThrow('KEEL_PYM_GRANT_CLOSE_INVALID');
  });

  test('a paid hit of 7003 sends a star to the pot', () => {
    const table = new FakePymTable(7003);
    const poolAccrual = {
      contract: 'pym-paid-accrual-v1',
      beforeUnits: '10',
      deltaUnits: '5',
      afterUnits: '15',
      revision: 2,
    };
    // The first hit is paid and its accrual adds up, 10 + 5 = 15. The second is free, and the
    // third claims 16 for the same sum, so neither of them sends a star. `fields` comes last in
    // the capture and replaces the accrual there.
    const stars = [{}, { free: true }, { poolAccrual: { ...poolAccrual, afterUnits: '16' } }].map((fields, index) => {
      table.launch(index + 1);
      table.capture(index + 1, table.addFish(3), { poolAccrual, ...fields });
      return table.one('impact').combat.poolStar;
    });
    expect(stars).toEqual([
      expect.objectContaining({ symbolId: 3, delta: '5', messageKind: 'MN_043', showStar: true }),
      undefined,
      undefined,
    ]);
  });
});

describe('bonuses that the client shows on its own', () => {
  // The same symbol may lead to different codes: 103 of 7004 gives SF_05, but SF_18 with weapon
  // 12. For 10_301 the visual symbol 103 gives the same code and plan as the plain 103 of that
  // source.
  test.each([
    { source: 7003 as const, symbolId: 102, code: 'SF_34', plan: 'roulette' },
    { source: 7003 as const, symbolId: 103, code: 'SF_38', plan: 'luckyDraw' },
    { source: 7003 as const, symbolId: 10_300, visualSymbolId: 100, code: 'SF_37', plan: 'treasure' },
    { source: 7003 as const, symbolId: 10_301, visualSymbolId: 103, code: 'SF_38', plan: 'luckyDraw' },
    { source: 7004 as const, symbolId: 103, code: 'SF_05', plan: 'torvane' },
    { source: 7004 as const, symbolId: 103, code: 'SF_18', plan: 'torvane', weapon: 12 },
  ])('$code of $source', ({ source, symbolId, visualSymbolId, code, plan, weapon }) => {
    const table = new FakePymTable(source);
    table.launch(1, { nativeWeaponType: weapon ?? 0 });
    table.capture(1, table.addFish(symbolId, { visualSymbolId }));
    const { roomSeq, combat } = table.one('impact');
    const { sourceBonus } = combat.captures[0]!.payout;
    expect(roomSeq).toBe(2);
    // `plan` names the field that must hold the bonus, and its total has to equal the reward of
    // 1000. Stage -1 is where a reveal stands before any step.
    expect(sourceBonus).toMatchObject({ id: 'reveal_1', code, reward: 1000, stage: -1, [plan]: { totalWin: 1000 } });
    // The payout's reveal must also be the one feature state in the snapshot, so a client that
    // reads just the snapshot finds the same bonus.
    expect(table.adapter.snapshot().featureStates).toEqual([sourceBonus]);
  });
});

describe('awards', () => {
  // The defaults fit together for 3000 units: power 100 times base 10 times critical 3. Captures
  // with this award therefore state a multiple of 30, and `fields` can replace any default.
  const award = (symbolId: number, units: string, fields: object = {}) => ({
    contractVersion: 'pym-original-derived-v1',
    sourceId: 7003,
    symbolId,
    weaponType: 0,
    powerUnits: '100',
    baseMultiple: 10,
    criticalMultiple: 3,
    immediateUnits: units,
    accumulatorUnits: '0',
    totalOwnedUnits: units,
    costUnits: '100',
    survivesCapture: false,
    ...fields,
  });

  test('a firecracker carries the fish that it took', () => {
    const table = new FakePymTable(7003);
    const [cracker, small] = [table.addFish(105), table.addFish(3, { multiple: 4 })];
    table.launch(1);
    // The award pays the whole 3000 on the root, so the small fish must come with a reward of
    // exactly '0'.
    const parts = [
      { fishId: cracker.id, symbolId: 105, reward: '3000' },
      { fishId: small.id, symbolId: 3, reward: '0' },
    ];
    table.capture(1, cracker, { parts, reward: '3000', multiple: 30, pymAward: award(105, '3000') });
    const [root, victim] = table.one('impact').combat.captures;
    // The critical splits the total again: a base reward of 1000, times 3, gives the 3000 of the
    // result.
    expect(root!.payout).toMatchObject({
      critical: { multiple: 3, baseReward: 1000 },
      sourceSpecialResult: { code: 'SF_39', totalReward: 3000, firecrackerCritical: {} },
    });
    // The victim points to the very event id of the root's result, which ties the two captures
    // together.
    expect(victim).toMatchObject({
      sourceChainVictim: true,
      sourceResultId: root!.payout.sourceSpecialResult!.eventId,
    });
  });

  // The first case differs from the award's 3000 by one unit. The second has no captured parts, so
  // the award's fish can't be found among them. The third has a sound award, but symbol 102 opens
  // a bonus that can't be shown without a view.
  test.each([
    { why: 'of another amount', fields: { reward: '3001' }, code: 'KEEL_PYM_AWARD_BINDING' },
    { why: 'without a capture', fields: { captured: false }, code: 'KEEL_PYM_AWARD_BINDING' },
    { why: 'for a bonus that needs its view', symbol: 102, fields: {}, code: 'KEEL_PYM_VIEW_REQUIRED' },
  ])('an award $why is refused', ({ symbol = 9, fields, code }) => {
    const table = new FakePymTable(7003);
    table.launch(1);
    table.capture(1, table.addFish(symbol), {
      reward: '3000',
      multiple: 30,
      pymAward: award(symbol, '3000'),
      ...fields,
    });
    // The event is just queued by the capture, and the error comes out when the table receives it.
    expect(() => table.receive()).toThrow(code);
  });
});

test('a free weapon comes with the fish that carried it, and only the machine gun is refilled', () => {
  const table = new FakePymTable(7003);
  const grant = { grantId: 'grant_1', nativeWeaponType: 5, count: 20, remaining: 20, power: 100, active: true };
  table.launch(1);
  table.capture(1, table.addFish(200), { grant });
  const { payout } = table.one('impact').combat.captures[0]!;
  // The grant's `active` flag isn't passed on, and the unit and cannon are added by the client.
  expect(payout.magazineGrant).toEqual({
    type: 5,
    count: 20,
    remaining: 20,
    countUnit: 'launches',
    grantId: 'grant_1',
    power: 100,
    cannonId: '1',
  });
  // The refill keeps the grant's id and weapon type but brings its own id and policy, which set it
  // apart from a first grant.
  const refill = {
    ...grant,
    remaining: 33,
    refillId: 'grant_1_refill_2',
    refillPolicy: 'ombrel-machine-refill-20p-v1',
  };
  // Fires one free shot of the granted weapon, lets it capture a fish that carries the refill, and
  // gives back the grant in the payout.
  const hit = (shotSeq: number) => {
    table.launch(shotSeq, { free: true, nativeWeaponType: 5 });
    table.capture(shotSeq, table.addFish(200), { free: true, grantId: 'grant_1', grant: refill });
    return table.one('impact').combat.captures[0]!.payout.magazineGrant;
  };
  expect(hit(2)).toMatchObject({ refillId: 'grant_1_refill_2', remaining: 33 });
  // Shot 3 brings the very refill that shot 2 has already brought, under the same id, and is
  // refused.
  expect(() => hit(3)).toThrow('KEEL_PYM_REFILL_BINDING');
});
