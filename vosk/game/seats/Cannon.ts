/*
 * Builds a seat's cannon from pictures and plays its kick and flash. Setting a level replaces the
 * parts and notes how far the barrel reaches; firing uses that length to place the flash, so a
 * level has to be set before the first shot. Turret and flash are both placed from the parent's
 * origin, which is the pivot.
 */
import { tween, type Node } from '../../../hosted/engine';
import { addNode, addPicture } from '../../../hosted/kit/nodes';
import { addArt, pictureOf } from '../room/art-store';
import { model } from '../room/GameModel';

/**
 * `up` is how far the middle of the picture lies above the pivot, not its lower edge.
 */
type Part = readonly [width: number, height: number, up: number];

/** By weapon: what it stands on, its barrel, and what covers the barrel's end. */
const PARTS: readonly (readonly [base: Part, barrel: Part, cap: Part])[] = [
  [
    [282, 180, 17],
    [62, 54, 88.56],
    [114, 96, 20],
  ],
  [
    [282, 170, 12],
    [74, 74, 86.58],
    [132, 106, 10],
  ],
  [
    [282, 170, 12],
    [82, 86, 88.58],
    [132, 106, 6],
  ],
  [
    [282, 170, 12],
    [100, 124, 90.52],
    [138, 118, 6],
  ],
  [
    [282, 170, 12],
    [106, 126, 100.8],
    [136, 102, 6],
  ],
  [
    [282, 170, 12],
    [108, 136, 108.8],
    [136, 116, 6],
  ],
];
const KICK = { back: -14, seconds: 0.06 };
const FLASH_SECONDS = 0.09;

/** Stands upright at its seat; the seats at the upper edge are turned round as a whole. */
export class Cannon {
  private readonly base: Node;
  private readonly turret: Node;
  private readonly flash: Node;
  /**
   * Undefined at first, so that the first level is never taken for the one already shown.
   */
  private level: number | undefined;
  /** From the pivot to the barrel's end. */
  private muzzle = 0;

  constructor(parent: Node) {
    this.base = addNode(parent, 'base');
    this.turret = addNode(parent, 'turret');
    this.flash = addArt(parent, 'cannonFire');
    this.flash.active = false;
  }

  setLevel(level: number): void {
    if (level === this.level) return;
    this.level = level;
    // Counts from 1 at the game's first level. Weapons past the sixth keep their own number for
    // the pictures but share the sixth's measures.
    const number = level - model.firstLevel + 1;
    const [base, barrel, cap] = PARTS[Math.min(number, PARTS.length) - 1]!;
    // Middle of the barrel plus half its height: 88.56 + 54 / 2 = 115.56 for the first weapon.
    this.muzzle = barrel[2] + barrel[1] / 2;
    this.base.destroyAllChildren();
    this.turret.destroyAllChildren();
    addPart(this.base, 'cannonBase', number, base);
    // The barrel goes in before the cap, which has to cover its end.
    addPart(this.turret, 'cannonBarrel', number, barrel);
    addPart(this.turret, 'cannonCap', number, cap);
  }

  /** Degrees as a shot has them: 90 is straight ahead. */
  setRotation(rotation: number): void {
    this.turret.angle = 90 - rotation;
  }

  fire(rotation: number): void {
    this.setRotation(rotation);
    const { turret, flash, muzzle } = this;
    const turn = (rotation * Math.PI) / 180;
    // Matches the turret's angle: a rotation of 90 gives (0, 1), straight up, and 0 gives (-1, 0),
    // to the left.
    const ahead = { x: -Math.cos(turn), y: Math.sin(turn) };
    flash.setPosition(ahead.x * muzzle, ahead.y * muzzle);
    flash.angle = turret.angle;
    flash.active = true;
    // Put back by 14 outright, then eased home, so that quick shots don't add up their kicks.
    turret.setPosition(ahead.x * KICK.back, ahead.y * KICK.back);
    tween(turret)
      .to(KICK.seconds, { position: { x: 0, y: 0 } })
      .start();
    tween(flash)
      .delay(FLASH_SECONDS)
      .call(() => (flash.active = false))
      .start();
  }
}

function addPart(
  parent: Node,
  key: 'cannonBase' | 'cannonBarrel' | 'cannonCap',
  number: number,
  [width, height, up]: Part,
): void {
  addPicture(parent, key, pictureOf(key, number), { x: 0, y: up }, [width, height]);
}
