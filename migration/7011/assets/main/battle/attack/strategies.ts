import type { Node, Vec3 } from '../../../../../../hosted/engine';
import { notify, registerClasses } from '../../framework/mvc';
import { BaseConfig } from '../../framework/settings';
import { SeatProxy } from '../seats/SeatProxy';
import { AttackFireSignEvent, AttackTargetEvent, type AttackTargetObj } from './events';

/*
 * What a touch means in each way to shoot. Tables name a class for each; most behave alike, and only their names tell the
 * cannons apart.
 */

/** A target's node, or a place in the sea. */
export type Aim = Node | Vec3;

/** The trigger that a way to shoot pulls. */
export interface Trigger {
  /** The cannon goes on firing at whatever it aims at. */
  enableShootTimer(): void;
  disableShootTimer(): void;
  /** One shot now, if the cannon is ready. */
  shootByManual(): void;
}

interface Manner {
  /** Others are shown what it aims at. */
  readonly announce: (aim: Aim | undefined) => void;
  /** Whether it goes on firing after the first shot. */
  readonly repeats: () => boolean;
  /** It aims at the finger as long as that is down. */
  readonly follows?: boolean;
}

const announceTarget = (aim: Aim | undefined) =>
  notify(AttackTargetEvent.SET_SYMBOL_TARGET, {
    seatId: SeatProxy.getInstance().selfSeatID ?? -1,
    node: aim as Node | undefined,
  } satisfies AttackTargetObj);

const always = () => true;
const never = () => false;

export class ShotStrategy {
  private target: Aim | undefined;
  private trigger!: Trigger;

  constructor(private readonly manner: Manner) {}

  setHandler(trigger: Trigger): void {
    this.trigger = trigger;
  }

  getTarget(): Aim | undefined {
    return this.target;
  }

  setTarget(target: Aim | undefined): void {
    this.target = target;
    this.manner.announce(target);
  }

  enable(): void {}

  disable(): void {
    this.setTarget(undefined);
    this.trigger.disableShootTimer();
  }

  onChangeFortStart(): void {
    this.disable();
  }

  onChangeFortComplete(): void {
    this.disable();
  }

  onTouchBegin(target: Aim | undefined): void {
    const { manner, trigger } = this;
    this.setTarget(target);
    // A finger that follows may still find something to aim at.
    if (manner.repeats() && (target || manner.follows)) trigger.enableShootTimer();
    else trigger.disableShootTimer();
    if (target) trigger.shootByManual();
  }

  onTouchMove(target: Aim | undefined): void {
    if (this.manner.follows) this.setTarget(target);
  }

  onTouchEnd(): void {
    if (this.manner.follows) this.setTarget(undefined);
  }
}

const named = (names: readonly string[], manner: Manner) =>
  Object.fromEntries(
    names.map((name) => [
      name,
      class extends ShotStrategy {
        constructor() {
          super(manner);
        }
      },
    ]),
  );

registerClasses({
  // Wherever the finger is.
  ...named(['OneFireByClickBGAttack', 'BazookaOneFireByClickBGAttack', 'BazookaOneFireFromAIByClickBGAttack'], {
    announce: (aim) => notify(AttackFireSignEvent.SET_TARGET_POSITION, aim),
    repeats: always,
    follows: true,
  }),
  // Once for each tap on a target.
  ...named(['OneFireByClickSymbolAttack', 'TigerOneFireByClickSymbolAttack', 'DragonOneFireByClickSymbolAttack'], {
    announce: announceTarget,
    repeats: never,
  }),
  // At the tapped target until it is gone, where the operator allows it.
  ...named(
    [
      'ContFireByClickSymbolAttack',
      'BazookaContFireByClickSymbolAttack',
      'BazookaContFireFromAIByClickSymbolAttack',
      'TigerContFireByClickSymbolAttack',
      'DragonContFireByClickSymbolAttack',
    ],
    { announce: announceTarget, repeats: () => BaseConfig.isShowAutoPlay },
  ),
  // The same for targets that nobody has tapped.
  ...named(['ContFireByAIAttack', 'TigerContFireByAIAttack', 'DragonContFireByAIAttack'], {
    announce: announceTarget,
    repeats: always,
  }),
  // Once for each tap, at a place.
  ...named(['Priestess1Attack', 'Priestess2Attack'], { announce: () => {}, repeats: never }),
});
