/*
 * Checks the pure planning functions on a table with a run of 40 waves: which class of row each
 * wave gets, that equal input gives an equal plan, and how turns map to waves.
 */
import { expect, test } from 'vitest';
import type { WaveRow } from '../../tables/records';
import { firstTurnOfRun, planWaves, WAVE_COMING_FC_ID, waveOfTurn } from './schedule';
import { getSeed } from './seeded';

const row = (id: number, path = 0) => ({ id, teamID1: 5, symbolPathID1: path }) as WaveRow;
const rows = (first: number, count: number) => Array.from({ length: count }, (_, i) => row(first + i));
/**
 * Row 9000 lies outside the id ranges that planWaves draws from, so it never comes; yet its team
 * still keeps path 7 from the free ones.
 */
const tables = {
  fixed: [
    { id: 20, flowControlID: WAVE_COMING_FC_ID },
    { id: 40, flowControlID: WAVE_COMING_FC_ID },
  ],
  room: [...rows(1, 50), ...rows(1001, 4), ...rows(2001, 30), row(9000, 7)],
  paths: [7, 8, 9].map((id) => ({ id, isAuto: true, sceneArray: [1, 2] })),
};

test('a run keeps to its classes, whoever plans it', () => {
  const { flowControlIDArray: waves, pathsByScene } = planWaves(100, 5, tables);
  const classes = waves
    .map((id) => (id === WAVE_COMING_FC_ID ? 'X' : id > 2000 ? 'a' : id > 1000 ? 'b' : '.'))
    .join('');
  // Six waves before each coming are b and twelve after it are a, which leaves 1 to 13 and 33 as
  // ordinary.
  expect(classes).toBe('.............bbbbbbXaaaaaaaaaaaa.bbbbbbX');
  expect(waves.slice(20, 32)).toEqual(Array.from({ length: 12 }, (_, i) => 2001 + i));
  expect(planWaves(100, 5, tables).flowControlIDArray).toEqual(waves);
  expect(planWaves(100, 6, tables).flowControlIDArray).not.toEqual(waves);
  // A path that a team has for itself is nobody else's.
  expect([...pathsByScene.get(2)!].toSorted()).toEqual([8, 9]);
});

test('whoever comes later plans from the same turn', () => {
  expect([0, 41, 60, 80].map((turn) => [firstTurnOfRun(turn, 40), waveOfTurn(turn, 40)])).toEqual([
    [-39, 40],
    [41, 1],
    [41, 20],
    [41, 40],
  ]);
  // A seed below zero would give the shuffle a negative index.
  expect([0, 1, -5, 242].map(getSeed).every((seed) => Number.isInteger(seed) && seed > 0)).toBe(true);
});
