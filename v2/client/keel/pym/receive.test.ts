/*
 * Drives the room adapter through a fake table and checks the packets that each new state turns
 * into. A test first puts events, fish or family state into the room, then takes in the next state
 * and reads the packets or their bodies. What has been told once is remembered between two states,
 * so the order of the calls inside a test matters. The later cases recompute fish positions by
 * hand from birth time, freezes and tides, and end with fish rows that are refused.
 */
import { describe, expect, test } from 'vitest';
import { dragonPosition } from '../../../src/combat/dragon-geometry';
import { makeRoulettePlan } from '../../../src/pym/bonus/roulette';
import { pymRoom } from '../gateway/family-room';
import { FakePymTable } from '../testing/FakePymTable';

const names = (packets: { event: string }[]) => packets.map(({ event }) => event);

// The shot is launched before the fish is added, yet the spawn comes out first: packetsOf gathers
// the fish of new spawn events before it goes through the other events. Otherwise a shot could be
// told of before the fish it is aimed at.
test('a state shows what is new once, fish before the shots at them', () => {
  const table = new FakePymTable(7003);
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
  // Poses are pushed for every state, even when nothing has happened, while the launch and the
  // spawn were already taken as seen.
  expect(names(table.receive())).toEqual(['poses']);
});

// The fish belongs to the state of the entry, so no source.spawn is expected for it. The capture
// must still find it, or the impact would be missing here.
test('a fish that is caught right after the entry is known', () => {
  const table = new FakePymTable(7003);
  const { admission, receive } = pymRoom(table.adapter);
  const fish = table.room.addFish(3, { pathId: 101 });
  admission!(table.room.next());
  table.launch(1);
  table.capture(1, fish);
  expect(names([...receive(table.room.next(), table.room.next())])).toEqual(['launch', 'impact', 'poses']);
});

// Bonuses of other players are dropped once they are older than SHOWN_MS, 60 seconds, or as soon
// as their player is gone. The entered player's own, session_0, has no such age limit.
test('the bonuses of others are shown for a while, and end with their player', () => {
  const table = new FakePymTable(7003);
  const win = (seat: number, shotSeq: number) => {
    const player = { sessionId: `session_${seat}`, seat };
    table.launch(shotSeq, player);
    table.capture(shotSeq, table.addFish(102), player);
  };
  const open = (after?: number) => {
    table.receive(after);
    return table.adapter.snapshot().featureStates.map(({ sessionId }) => sessionId);
  };
  win(0, 1);
  // Both sessions use shot number 1. Shots are kept by session and number together, so the two do
  // not get mixed up.
  win(1, 1);
  expect(open()).toEqual(['session_0', 'session_1']);
  // 70 seconds later the bonus of session_1 lies before now - 60000 and is dropped; the equally
  // old one of session_0 stays.
  expect(open(70_000)).toEqual(['session_0']);
  win(1, 2);
  expect(open()).toHaveLength(2);
  // This takes session_1 out of the room, and its fresh bonus goes with it without waiting for the
  // 60 seconds.
  table.room.players.pop();
  expect(open()).toEqual(['session_0']);
});

const roulette = makeRoulettePlan(1000, 1, [], 'a');
/**
 * The code has to be SF_34, since the check of a roulette plan refuses any other with
 * KEEL_PYM_VIEW_BINDING.
 */
const game = { packId: 7003, code: 'SF_34', fishId: 'fish_1', reward: 1000, multiple: 10, choices: [], roulette };
const opened = { stage: -1, revision: 1, done: false, ...game };

// The views stand only in the room's state, with no event about them. Both are synchronized, but
// packetsOf passes on only those whose sessionId is that of the scope, hence one packet for two
// views.
test('a bonus game of which no event has told is news of its player alone, each time that it goes on', () => {
  const table = new FakePymTable(7003);
  const { at } = table.room;
  const views = [0, 1].map((seat) => ({
    ...opened,
    id: `pym_feature_${seat + 1}`,
    sessionId: `session_${seat}`,
    seat,
    at,
  }));
  const told = (pymViewStates: object[]) => {
    table.room.family = { pymViewStates };
    return table.bodies('feature').map(({ id, stage }) => [id, stage]);
  };
  expect(told(views)).toEqual([['pym_feature_1', -1]]);
  // The same views again have not moved on, so they are no news.
  expect(told(views)).toEqual([]);
  // A roulette allows its choice from stage 0 on, among three options, so this view may carry
  // choice 1 where the one at stage -1 had none.
  expect(told([{ ...views[0], stage: 0, revision: 2, choice: 1 }])).toEqual([['pym_feature_1', 0]]);
});

// With the player gone, newsOf lets an event through only if it closes a grant or is a farewell.
// The first view gives no reason of departure and is skipped; the second does and becomes the
// single feature packet.
test('of somebody who has gone, only what his leaving has closed is news', () => {
  const table = new FakePymTable(7003);
  const view = { ...opened, id: 'pym_feature_1', sessionId: 'session_1', seat: 1 };
  const closed = { revision: 2, done: true, presentationFinished: true, automaticSelectionReason: 'departure' };
  const { at } = table.room;
  table.room.players.pop();
  for (const pymViewState of [
    { ...view, at },
    { ...view, at, ...closed },
  ]) {
    table.room.happen('pym-view', { sessionId: 'session_1', pymViewState });
  }
  expect(table.one('feature')).toMatchObject(closed);
});

describe('poses', () => {
  // The state is taken 400 ms after at and fishRecord looks 30 ms further, so positions are
  // reckoned for at + 430. Path offsets must be kept too: the first fish swims 40 beside its path.
  test('look a moment ahead on the path, less what freezes cost', () => {
    const table = new FakePymTable(7004);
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
    // Lost time counts as a later birth, which puts the fish further back on its path.
    const ahead = (lost: number, offsetY = 0) =>
      dragonPosition({ species, pathKey, bornAt: swimming.bornAt + lost, offsetY }, 35, at + 430);
    expect(species).toBe('dragon7004_3');
    expect(fish[0]!.next).toEqual(ahead(0, 40));
    // At half speed the first freeze of 1000 ms costs 500. The second has run from at - 100 to at
    // + 430, which is 530 ms and costs 265. priorDelay covers only the spans before the last one,
    // so it stays at 500.
    expect(fish[1]).toMatchObject({
      id: frozen.id,
      next: ahead(500 + 265),
      dragonFrost: { startedAt: at - 100, until: at + 900, speedFactor: 0.5, priorDelay: 500 },
    });
    expect(world).toEqual({ gamePack: 'dragon7004-v1', background: 1, sourceGeometry: true, paused: false });
    expect(room.members).toMatchObject([{ power: 2500, pymMode: 'normal', magazine: null }, { seat: 1 }]);
  });

  // Taken 70 ms after the tide began and looking 30 ahead, the fish has been rushed for 100 ms. At
  // ten times the speed it covers 1000 ms of path in that time, 900 more than usual, so it moves
  // as if born 900 ms earlier.
  test('a tide carries the fish of 7001 along ten times as fast', () => {
    const table = new FakePymTable(7001);
    const { at, scope } = table.room;
    const fish = table.addFish(3, { bornAt: at - 1000 });
    const tide = {
      kind: 'tide-warning',
      sourceId: 7001,
      roomId: scope.roomId,
      id: 'tide_1',
      at,
      endsAt: at + 3000,
      pathSpeed: 10,
      fromBackground: 5,
      background: 1,
    };
    table.room.family = { pym: { world: { background: 5, transition: tide } } };
    const packets = table.receive(70);
    // The tide is told before the fish, ahead of everything else in the state.
    expect(names(packets)).toEqual(['world', 'source.spawn', 'poses']);
    expect(packets[0]!.body).toEqual(tide);
    const course = { species: 'dragon7001_3', pathKey: 'dragon7001_p101', bornAt: fish.bornAt - 900 };
    expect(packets[2]!.body).toMatchObject({
      world: { background: 5, tideEndsAt: at + 3000 },
      fish: [{ next: dragonPosition(course, 35, at + 100) }],
    });
    // A tide is known by its id alone, so a change to its contents does not tell it a second time.
    tide.background = 2;
    expect(names(table.receive())).toEqual(['poses']);
  });

  // The number shown is not simply what the grant has left: with 3 remaining in 7003 it is 1 while
  // nothing flies and 0 during a flight, and in 7001 a remaining of 2 shows as 3.
  test.each([
    { source: 7003 as const, type: 4, flying: false, remaining: 3, shows: { countUnit: 'projectiles', remaining: 1 } },
    { source: 7003 as const, type: 4, flying: true, remaining: 3, shows: { countUnit: 'projectiles', remaining: 0 } },
    { source: 7001 as const, type: 4, flying: true, remaining: 2, shows: { countUnit: 'contacts', remaining: 3 } },
    { source: 7004 as const, type: 8, flying: true, remaining: 2, shows: { countUnit: 'launches', remaining: 2 } },
  ])('a free weapon of type $type in $source counts $shows.countUnit', ({ source, type, flying, remaining, shows }) => {
    const table = new FakePymTable(source);
    table.room.features = [
      { grantId: 'grant_1', sessionId: 'session_0', nativeWeaponType: type, remaining, power: 100 },
    ];
    // A free projectile of the same session is what makes the magazine count as in flight.
    if (flying) table.room.projectiles = [{ sessionId: 'session_0', shotSeq: 1, free: true }];
    const { room } = table.one('poses');
    expect(room.members[0]!.magazine).toMatchObject({ type, inFlight: flying, ...shows });
  });

  // Fish rows are read outside the sparing loop over events, so one bad row makes the whole
  // receive throw. The geometry code begins with 7001 although the table is 7004. The frozen speed
  // may be 0 to 1 inclusive and is checked even for a fish without freeze spans, but only in packs
  // whose frozen fish drift.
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
    const table = new FakePymTable(7004);
    table.addFish(3, fish);
    expect(() => table.receive()).toThrow(code);
  });
});
