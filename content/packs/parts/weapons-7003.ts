/*
 * Describes the cannons of 7003 and turns them into rigs, in two groups. battleGuns makes the
 * ordinary, drill and free cannons with PLAIN_CLIPS, and paidGuns makes three more with GUN_CLIPS.
 * In both groups the names of a gun's shot and net are its own name with _Bullet and _Hit added.
 */
import type { Rig } from '../../rig/rig';
import { FESTIVE } from '../../interface/theme';
import { countBoard } from '../../weapons/board';
import type { GunLook } from '../../weapons/gun-look';
import { gun, GUN_CLIPS, net, PLAIN_CLIPS, shot, type NetLook, type ShotLook } from '../../weapons/rigs';

/**
 * The place in the list becomes the number in the name, from Normal_Gun_1 to Normal_Gun_3.
 */
const NORMAL: readonly GunLook[] = [
  { metal: '#c8402a', trim: '#ffd25a', light: '#ffb02a' },
  { metal: '#2f9a6a', trim: '#ffe08a', light: '#7affb0', barrels: 2, wings: 'fins' },
  { metal: '#e0a01a', trim: '#fff2b0', light: '#ff5a3a', barrels: 3, wings: 'blades', width: 19 },
];

/**
 * One colour per look in NORMAL, for both shot and net. It must be at least as long as NORMAL, as
 * the lookup below silences the check for a missing entry.
 */
const SHOTS = ['#ffb02a', '#6affa0', '#ff5a3a'] as const;

/**
 * This and the next two looks are exported, and PAID uses them as well, so a change shows in both
 * places.
 */
export const TIGER: GunLook = { metal: '#f4f6ff', trim: '#7fc3ff', light: '#7fe0ff', head: 'tiger', wings: 'fins' };
export const DRAGON: GunLook = { metal: '#1f9a6a', trim: '#ffd24a', light: '#ff8a2a', head: 'dragon', wings: 'horns' };
export const FIREWORK: GunLook = { metal: '#d8303a', trim: '#ffd24a', light: '#ff4a4a', head: 'rocket', wings: 'fins' };

/**
 * Shots grow with the level from 0.85 to 1.05, and nets from 50 to 60 in steps of 5. In the
 * drill's Feature clip the shot makes two full turns while it swells by half: halfway through it
 * has turned 360 degrees and stands at 1.25 times its size.
 */
export const battleGuns = (): Rig[] => [
  ...NORMAL.flatMap((look, i) => [
    gun(`Normal_Gun_${i + 1}`, look, PLAIN_CLIPS),
    shot(`Normal_Gun_${i + 1}_Bullet`, { colour: SHOTS[i]!, size: 0.85 + i * 0.1 }),
    net(`Normal_Gun_${i + 1}_Hit`, { colour: SHOTS[i]!, radius: 50 + i * 5 }),
  ]),
  gun(
    'Special_Gun_1',
    { metal: '#9fb2c8', trim: '#ffb52a', light: '#ff5a2a', head: 'drill', wings: 'blades' },
    PLAIN_CLIPS,
  ),
  shot(
    'Special_Gun_1_Bullet',
    { colour: '#ff7a2a', kind: 'drill', size: 1.6 },
    {
      normal: { frames: 8, moves: { Shot: (share) => ({ x: Math.sin(share * 8 * Math.PI) }) } },
      Feature: {
        frames: 24,
        moves: { Shot: (share) => ({ turn: share * 720, scaleX: 1 + share * 0.5, scaleY: 1 + share * 0.5 }) },
      },
    },
  ),
  net('Special_Gun_1_Hit', { colour: '#ffb52a', radius: 60, kind: 'burst' }),
  net('Special_Gun_1_End', { colour: '#ff6a2a', radius: 130, kind: 'burst' }, 'Hit', 0.9),
  gun(
    'Free_Gun_1',
    { metal: '#7a3fd0', trim: '#ffd86a', light: '#ff6af0', width: 27, barrels: 2, wings: 'blades' },
    PLAIN_CLIPS,
  ),
  shot('Free_Gun_1_Bullet', { colour: '#d060ff', kind: 'ball', size: 1.2 }),
  net('Free_Gun_1_Hit', { colour: '#c060ff', radius: 80, kind: 'burst' }),
  countBoard('Free_Board_1', FESTIVE.panel, ['MSG'], { in: 'In', idle: 'Idle', out: 'Out' }),
];

/**
 * Each entry keeps a cannon's name, look, shot and net together, so a new paid cannon needs only
 * one more entry here.
 */
const PAID: readonly (readonly [name: string, gun: GunLook, shot: ShotLook, hit: NetLook])[] = [
  [
    'FRZ_Tiger',
    TIGER,
    { colour: '#8fe4ff', kind: 'bolt', size: 1.3 },
    { colour: '#8fe4ff', radius: 84, kind: 'frost' },
  ],
  [
    'FRZ_Dragon',
    DRAGON,
    { colour: '#3affa0', kind: 'ball', size: 1.4 },
    { colour: '#4affb0', radius: 100, kind: 'burst' },
  ],
  [
    'FRZ_Firework',
    FIREWORK,
    { colour: '#ff3a4a', kind: 'rocket', size: 1.1 },
    { colour: '#ffb52a', radius: 90, kind: 'burst' },
  ],
];

/**
 * Three rigs come from each entry: FRZ_Tiger, FRZ_Tiger_Bullet and FRZ_Tiger_Hit, for example. The
 * nets are given Normal as their third argument, which the ordinary nets leave out.
 */
export const paidGuns = (): Rig[] =>
  PAID.flatMap(([name, look, bullet, hit]) => [
    gun(name, look, GUN_CLIPS),
    shot(`${name}_Bullet`, bullet),
    net(`${name}_Hit`, hit, 'Normal'),
  ]);
