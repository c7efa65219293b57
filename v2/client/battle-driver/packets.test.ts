/*
 * Feeds pose packets to receiveBattle on a fake battle and looks at the fish and members that
 * result. Each test installs a snapshot first, because poses only move fish that are already
 * known.
 */
import { beforeEach, expect, test } from 'vitest';
import { state } from '../main';
import { driver } from './driver';
import { poseFish } from './fish/pose-fish';
import { receiveBattle } from './packets';
import { install } from './room/install';
import { FakeBattle, fishRecord, snapshotOf } from './testing/fake-battle';

let battle: FakeBattle;

beforeEach(() => {
  battle = new FakeBattle(7001);
});

test('poses move the fish, and the table goes on when one of them cannot be drawn', () => {
  const snapshot = snapshotOf(7001, [fishRecord('a', 'dragon7001_3'), fishRecord('b', 'dragon7001_3')]);
  install(snapshot);
  const magazine = { type: 4, remaining: 3 };
  state.room!.members[0]!.magazine = magazine;
  battle.scene.parts.pymCaptureEffects = {
    remember() {
      // Thrown while a fish is handled; the packet must still be applied to its end.
      throw new Error('no picture');
    },
  } as never;
  // 15 ms for 3 units of way. Poses look 30 ms ahead, so next lies twice that way further: 603 + 6
  // = 609.
  const at = snapshot.at + 15;
  const fish = [
    { id: 'a', position: { x: 603, y: 300 } },
    { id: 'unknown', position: { x: 0, y: 0 } },
  ];
  receiveBattle('poses', {
    at,
    world: {},
    room: { ...snapshot.room, members: [{ ...snapshot.room.members[0]!, balance: '7' }] },
    fish,
  });

  // b has no pose and leaves; a pose with an unknown id creates no fish.
  expect([...driver.fish.keys()]).toEqual(['a']);
  expect(driver.fish.get('a')).toMatchObject({ poseAt: at, next: { x: 609, y: 300 } });
  expect(state.room!.members[0]).toMatchObject({ balance: '7', magazine });
});

test('a fish in ice faces the way that it came', () => {
  const snapshot = snapshotOf(7001, [fishRecord('a', 'dragon7001_3', { next: { x: 597, y: 303 } })]);
  install(snapshot);
  const moment = { now: snapshot.at, server: snapshot.at, weapon: 0 };
  poseFish(battle.scene, moment);
  // Read out as plain values before the packet, so they keep the old look for the comparison.
  const { rotation, scaleX, scaleY } = driver.fish.get('a')!.node;
  const position = { x: 598, y: 302 };
  const { at, room } = snapshot;
  // next equals position, so this pose gives no direction of its own.
  receiveBattle('poses', { at, world: {}, room, fish: [{ id: 'a', position, next: position }] });
  poseFish(battle.scene, moment);
  expect(rotation).toBe(135);
  expect(driver.fish.get('a')!.node).toMatchObject({ x: 598, y: 302, rotation, scaleX, scaleY });
});
