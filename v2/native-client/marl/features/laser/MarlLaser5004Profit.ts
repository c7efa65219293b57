/*
 * Shows for three seconds what a laser won, at the place of the seat that fired it. Four slots are
 * built in advance, one for each seat on the screen, and are reused. show checks its input, paints
 * the amount and starts the slot's clock; draw pulses each running slot and hides it when its time
 * is up.
 */
import { SceneNode } from '../../../../../engine/index';
import { LASER_PROFIT } from '../../../../src/mirror-marl/art/laser';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MarlVexaClip } from '../../art/MarlVexaClip';
import type { MakeSprite } from '../../art/sprites';
import { ramp } from '../motion';
import { fitted } from '../nodes';
import type { Mounts } from '../Mounts';

/** By the seat on the screen. */
const PLACES = [
  [365, 486],
  [915, 486],
  [365, 214],
  [915, 214],
] as const;
const SHOWS_MS = 3000;
const PULSE_MS = 900;
/**
 * Zero, or up to 19 digits with no leading zero. It has to be checked before roundedCoins, as
 * BigInt throws on text that is no number.
 */
const UNITS = /^(?:0|[1-9]\d{0,18})$/;

interface Slot {
  readonly node: SceneNode;
  readonly light: MarlVexaClip;
  readonly score: SceneNode;
  readonly failure: SceneNode;
  /**
   * Undefined while the slot is idle, and draw then passes over it.
   */
  began?: ServerMs;
}

interface ProfitArt {
  readonly ring: MakeSprite;
  readonly failure: MakeSprite;
  readonly ownDigits: PaintNumber;
  readonly peerDigits: PaintNumber;
  light(): MarlVexaClip;
}

export async function prepareMarlLaser5004Profit(art: MarlVexaArt): Promise<Mounts<MarlLaser5004Profit>> {
  const { lightClip } = LASER_PROFIT;
  const [ring, failure, ownDigits, peerDigits] = await Promise.all([
    art.prepareSprite(LASER_PROFIT.ring),
    art.prepareSprite(LASER_PROFIT.failure),
    art.prepareLabelAtlas(LASER_PROFIT.ownDigits),
    art.prepareLabelAtlas(LASER_PROFIT.peerDigits),
    art.prepareClips([lightClip], false),
  ]);
  const ready: ProfitArt = { ring, failure, ownDigits, peerDigits, light: () => art.clipIfAny(lightClip) };
  return { mount: (hud) => new MarlLaser5004Profit(hud, ready) };
}

/** What a laser has won, beside the seat of who fired it. */
export class MarlLaser5004Profit {
  private readonly slots: readonly Slot[];

  constructor(
    hud: SceneNode,
    private readonly art: ProfitArt,
  ) {
    this.slots = PLACES.map(([x, y]) => {
      const node = hud.add(new SceneNode('laser-profit')).at(x, y);
      node.visible = false;
      node.input = 'off';
      const light = art.light();
      node.add(light.node);
      node.add(fitted(art.ring(), { width: 205.6, height: 128 })).at(0, 18.4);
      const score = node.add(new SceneNode('score')).at(0, 22);
      const failure = node.add(fitted(art.failure(), { width: 199.2, height: 52 })).at(-3, 28);
      return { node, light, score, failure };
    });
  }

  show(displaySeat: number, units: UnitText, own: boolean, at: ServerMs): void {
    // A seat outside 0 to 3 finds no slot and is ignored. A slot still running is simply painted
    // anew and starts over.
    const slot = this.slots[displaySeat];
    if (!slot || !UNITS.test(units) || !Number.isFinite(at)) return;
    const { ownDigits, peerDigits } = this.art;
    (own ? ownDigits : peerDigits)(slot.score, roundedCoins(units), 31.68, 105);
    // This asks the exact units, not the rounded text: a win of 49 units reads 0.00 but is no
    // failure.
    slot.failure.visible = units === '0';
    slot.began = at;
    slot.node.visible = true;
    this.draw(at);
  }

  draw(at: ServerMs): void {
    for (const slot of this.slots) {
      const { node, light, began } = slot;
      if (began === undefined) continue;
      const age = Math.max(0, at - began);
      if (age >= SHOWS_MS) {
        node.visible = false;
        slot.began = undefined;
        continue;
      }
      // Two pulses, each 400 ms up to 1.5 and 500 back to 1. At 1300 ms the beat is 400 and the
      // scale 1.5; from 1800 on the beat stays at 900, which holds the scale at 1.
      const beat = age < 2 * PULSE_MS ? age % PULSE_MS : PULSE_MS;
      node.scale(beat < 400 ? ramp(1, 1.5, beat, 400) : ramp(1.5, 1, beat - 400, 500));
      // The clip's duration is in seconds, the age in milliseconds. The light plays once and is
      // then hidden.
      light.node.visible = age < light.duration * 1000;
      if (light.node.visible) light.draw(age);
    }
  }

  dispose(): void {
    for (const { node } of this.slots) node.destroy();
  }
}

/** Coins with two decimals. */
function roundedCoins(units: UnitText): string {
  // Ten thousand units make a coin, and halves round up: 12,345 units give 1.23 and 12,350 give
  // 1.24. BigInt keeps all 19 digits exact, which a number could not.
  const hundredths = (BigInt(units) + 50n) / 100n;
  return `${hundredths / 100n}.${String(hundredths % 100n).padStart(2, '0')}`;
}
