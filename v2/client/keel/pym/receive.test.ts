import { describe, expect, test } from 'vitest';
import { dragonPosition } from '../../../src/combat/dragon-geometry';
import { FakeTable } from './fake-table';

const names = (packets: { event: string }[]) => packets.map(({ event }) => event);

test('a state shows what is new once, fish before the shots at them', () => {
  const table = new FakeTable(7003);
  table.launch(1, { speed: 100 });
  table.addFish(3);
  const packets = table.receive();
  expect(names(packets)).toEqual(['source.spawn', 'launch', 'poses']);
  expect(packets[1]).toMatchObject({
    scope: table.room.scope,
    body: {
      seq: 1,
      seat: 0,
      power: 100,
      balance: '1000000',
      pymMode: 'normal',
      shotIntervalMs: 200,
      combat: {
        projectiles: [
          {
            id: 'shot_1',
            speed: 100,
            flight: [
              { x: 640, y: 700 },
              { x: 640, y: 100 },
            ],
          },
        ],
        mechanic: { dragon7001: { type: 0 } },
      },
    },
  });
  expect(names(table.receive())).toEqual(['poses']);
});

describe('poses', () => {
  test('look a moment ahead on the path, less what freezes cost', () => {
    const table = new FakeTable(7004);
    const { at } = table.room;
    const swimming = table.addFish(3, { bornAt: at - 5000, offsetY: 40 });
    const frozen = table.addFish(3, {
      bornAt: at - 5000,
      freezeSpans: [
        [at - 4000, at - 3000],
        [at - 100, at + 900],
      ],
      freezeSpeedFactor: 0.5,
    });
    const { fish, world, room } = table.one('poses', 400);
    const { species, pathKey } = fish[0]!;
    const ahead = (lost: number, offsetY = 0) =>
      dragonPosition({ species, pathKey, bornAt: swimming.bornAt + lost, offsetY }, 35, at + 430);
    expect(species).toBe('dragon7004_3');
    expect(fish[0]!.next).toEqual(ahead(0, 40));
    expect(fish[1]).toMatchObject({
      id: frozen.id,
      next: ahead(500 + 265),
      dragonFrost: { startedAt: at - 100, until: at + 900, speedFactor: 0.5, priorDelay: 500 },
    });
    expect(world).toEqual({ gamePack: 'dragon7004-v1', background: 1, sourceGeometry: true, paused: false });
    expect(room.members).toMatchObject([{ power: 2500, pymMode: 'normal', magazine: null }, { seat: 1 }]);
  });

  test('a tide carries the fish of 7001 along ten times as fast', () => {
    const table = new FakeTable(7001);
    const { at, scope } = table.room;
    const fish = table.addFish(3, { bornAt: at - 1000 });
    const tide = {
      ...{ kind: 'tide-warning', sourceId: 7001, roomId: scope.roomId, id: 'tide_1' },
      ...{ at, endsAt: at + 3000, pathSpeed: 10, fromBackground: 5, background: 1 },
    };
    table.room.family = { pym: { world: { background: 5, transition: tide } } };
    const packets = table.receive(70);
    expect(names(packets)).toEqual(['world', 'source.spawn', 'poses']);
    expect(packets[0]!.body).toEqual(tide);
    const course = { species: 'dragon7001_3', pathKey: 'dragon7001_p101', bornAt: fish.bornAt - 900 };
    expect(packets[2]!.body).toMatchObject({
      world: { background: 5, tideEndsAt: at + 3000 },
      fish: [{ next: dragonPosition(course, 35, at + 100) }],
    });
    tide.background = 2;
    expect(names(table.receive())).toEqual(['poses']);
  });

  test.each([
    { source: 7003 as const, type: 4, flying: false, remaining: 3, shows: { countUnit: 'projectiles', remaining: 1 } },
    { source: 7003 as const, type: 4, flying: true, remaining: 3, shows: { countUnit: 'projectiles', remaining: 0 } },
    { source: 7001 as const, type: 4, flying: true, remaining: 2, shows: { countUnit: 'contacts', remaining: 3 } },
    { source: 7004 as const, type: 8, flying: true, remaining: 2, shows: { countUnit: 'launches', remaining: 2 } },
  ])('a free weapon of type $type in $source counts $shows.countUnit', ({ source, type, flying, remaining, shows }) => {
    const table = new FakeTable(source);
    table.room.features = [
      { grantId: 'grant_1', sessionId: 'session_0', nativeWeaponType: type, remaining, power: 100 },
    ];
    if (flying) table.room.projectiles = [{ sessionId: 'session_0', shotSeq: 1, free: true }];
    const { room } = table.one('poses');
    expect(room.members[0]!.magazine).toMatchObject({ type, inFlight: flying, ...shows });
  });

  test.each([
    {
      why: 'a symbol that no pack shows',
      fish: { symbolId: 10_001, kind: 'unheard' },
      code: 'KEEL_PYM_SYMBOL_UNBOUND',
    },
    { why: 'a path that no pack has', fish: { pathId: 7 }, code: '7001_INVALID_GEOMETRY' },
    { why: 'an id that is no number', fish: { id: 'fish_01' }, code: 'KEEL_PYM_FISH_ID' },
    { why: 'a frozen speed above its own', fish: { freezeSpeedFactor: 1.1 }, code: 'KEEL_PYM_FROST_INVALID' },
  ])('$why is refused', ({ fish, code }) => {
    const table = new FakeTable(7004);
    table.addFish(3, fish);
    expect(() => table.receive()).toThrow(code);
  });
});

describe('hits', () => {
  test('a plain capture pays the shooter and ends the shot', () => {
    const table = new FakeTable(7003);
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
    expect(impact.combat.captures).toEqual([
      {
        ...{ fishId: fish.id, species: 'dragon7003_9', generation: 1, x: 600, y: 300, reward: 1000 },
        ...{ cause: 'shot', projectileId: 'shot_1' },
        payout: {
          multiple: 10,
          mechanism: 'fish',
          wager: {
            ...{ baseBetUnits: '100', costUnits: '600', rewardUnits: '1000', selectedMultiple: 10 },
            ...{ amountScale: 10000, authority: 'keel' },
          },
        },
      },
    ]);
    table.capture(1, table.addFish(3));
    expect(table.bodies('impact')).toEqual([]);
  });

  test("a piercing shot flies on, a shot from before the entry is nobody's", () => {
    const table = new FakeTable(7001);
    table.launch(2);
    table.capture(2, table.addFish(3), { projectileEnded: false });
    table.capture(7, table.addFish(3));
    table.capture(2, table.addFish(3));
    const [first, second, ...others] = table.bodies('impact');
    expect(first!.combat.mechanic.endedProjectileIds).toEqual([]);
    expect(second!.combat.mechanic.endedProjectileIds).toEqual(['shot_2']);
    expect(others).toEqual([]);
  });

  test('a fish that lived through a thousand others can still be captured', () => {
    const table = new FakeTable(7003);
    const old = table.addFish(3);
    for (let wave = 0; wave < 12; wave += 1) {
      table.room.fish = [old];
      for (let fish = 0; fish < 100; fish += 1) table.addFish(1);
      table.receive();
    }
    table.launch(1);
    table.capture(1, old);
    expect(table.one('impact').combat.captures).toHaveLength(1);
  });

  test('the small fish of a 7003 chain are shown in its total', () => {
    const table = new FakeTable(7003);
    const chain = table.addFish(106, { multiple: 30 });
    const [small, big, boss] = [
      [3, 12],
      [19, 50],
      [101, 30],
    ].map(([symbol, multiple]) => table.addFish(symbol!, { multiple }));
    table.launch(1);
    const part = ({ id, symbolId }: typeof chain, reward: string) => ({ fishId: id, symbolId, reward });
    const parts = [part(chain, '3000'), part(small!, '1200'), part(big!, '5000'), part(boss!, '3000')];
    table.capture(1, chain, { parts, reward: '12200', mechanic: 'chain' });
    const { captures } = table.one('impact').combat;
    expect(captures.map(({ reward, sourceChainVictim }) => [reward, sourceChainVictim])).toEqual([
      [4200, undefined],
      [0, true],
      [5000, undefined],
      [3000, undefined],
    ]);
    expect(captures[0]!.payout.sourceSpecialResult).toMatchObject({
      code: 'SF_35',
      totalReward: 4200,
      stages: [{ reward: 4200, fish: [{ worldFishId: small!.id, reward: 4200 }] }],
    });
  });

  test('a winking shot that lost its target flies on from where it is', () => {
    const table = new FakeTable(7004);
    table.launch(1, { pymMovement: 'wink', targetFishId: 'fish_9', targetGeneration: 9 });
    const release = { shotSeq: 1, position: { x: 100, y: 100 }, direction: { x: 0, y: -1 }, speed: 100 };
    table.room.happen('pym-wink-release', { ...release, projectileId: 'shot_2' });
    table.room.happen('pym-wink-release', { ...release, projectileId: 'shot_1' });
    const { combat } = table.one('impact');
    expect(combat.projectiles[0]!.flight[0]).toEqual({ x: 100, y: 100 });
    expect(combat.mechanic).toMatchObject({ endedProjectileIds: [], pymTargetLost: { projectileId: 'shot_1' } });
  });

  test('a closed free weapon takes its projectiles along, also after its player left', () => {
    const table = new FakeTable(7003);
    for (const shot of [3, 4, 5])
      table.launch(shot, { free: true, nativeWeaponType: 5, sessionId: 'session_1', seat: 1 });
    table.receive();
    table.room.players.pop();
    table.room.happen('pym-grant-closed', { sessionId: 'session_1', removedProjectileIds: ['shot_5', 'shot_3'] });
    expect(table.one('impact')).toMatchObject({
      ...{ sessionId: 'session_1', shotSeq: 3 },
      combat: { seat: 1, mechanic: { endedProjectileIds: ['shot_3', 'shot_5'], dragon7001: { type: 5 } } },
    });
    table.room.happen('pym-grant-closed', { sessionId: 'session_1', removedProjectileIds: ['shot_4', 'shot_4'] });
    expect(() => table.receive()).toThrow('KEEL_PYM_GRANT_CLOSE_INVALID');
  });

  test('a paid hit of 7003 sends a star to the pot', () => {
    const table = new FakeTable(7003);
    const poolAccrual = {
      contract: 'pym-paid-accrual-v1',
      beforeUnits: '10',
      deltaUnits: '5',
      afterUnits: '15',
      revision: 2,
    };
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
  test.each([
    { source: 7003 as const, symbolId: 102, code: 'SF_34', plan: 'roulette' },
    { source: 7003 as const, symbolId: 103, code: 'SF_38', plan: 'luckyDraw' },
    { source: 7003 as const, symbolId: 10_300, visualSymbolId: 100, code: 'SF_37', plan: 'treasure' },
    { source: 7004 as const, symbolId: 103, code: 'SF_05', plan: 'torvane' },
    { source: 7004 as const, symbolId: 103, code: 'SF_18', plan: 'torvane', weapon: 12 },
  ])('$code of $source', ({ source, symbolId, visualSymbolId, code, plan, weapon }) => {
    const table = new FakeTable(source);
    table.launch(1, { nativeWeaponType: weapon ?? 0 });
    table.capture(1, table.addFish(symbolId, { visualSymbolId }));
    const { roomSeq, combat } = table.one('impact');
    const { sourceBonus } = combat.captures[0]!.payout;
    expect(roomSeq).toBe(2);
    expect(sourceBonus).toMatchObject({ id: 'reveal_1', code, reward: 1000, stage: -1, [plan]: { totalWin: 1000 } });
    expect(table.adapter.snapshot().featureStates).toEqual([sourceBonus]);
  });
});
