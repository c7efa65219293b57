/*
 * Keeps one presentation of the room's scene and the latest events that led to it. Every public
 * change goes through the private change, which raises the sequence by one, stamps the event with
 * it and lets the caller put the same number beside the field that changed. A client can so
 * compare numbers and replay only what it hasn't shown yet.
 */
import {
  GAUSS_CONTRACT,
  type CorvoSceneEvent,
  type CorvoScenePresentation,
} from '../../../v2/src/mirror-corvo/room-state';
import type { ServerMs } from '../../../v2/src/records/authority';
import type { Feature } from '../../rooms/room';
import type { CorvoFish } from './course';

const MOST_EVENTS = 64;

/** The scene that all players see. Each change takes a number of its own, by which clients tell what is new. */
export class Scene implements Feature {
  private shown: CorvoScenePresentation = {
    sequence: 0,
    backgroundId: 1,
    backgroundSequence: 0,
    wormhole: false,
    wormholeSequence: 0,
    warningSymbol: 0,
    warningSequence: 0,
    extraBetEnabled: true,
    gaussRulesVersion: GAUSS_CONTRACT,
    events: [],
  };

  state() {
    return { corvoPresentation: this.shown };
  }

  announceBoss(symbolId: number, at: ServerMs): void {
    this.change({ kind: 'boss-coming', at }, (sequence) => ({ warningSymbol: symbolId, warningSequence: sequence }));
  }

  changeBackground(background: number, sourceControl: 10 | 12, at: ServerMs): void {
    const changes = (sequence: number) => ({ backgroundId: background, backgroundSequence: sequence });
    this.change({ kind: 'background', at, background, sourceControl }, changes);
  }

  turnWormhole(isOpen: boolean, at: ServerMs): void {
    const changes = (sequence: number) => ({ wormhole: isOpen, wormholeCenter: isOpen, wormholeSequence: sequence });
    this.change({ kind: 'wormhole', at }, changes);
  }

  /** All fish of this moment swim off. */
  scatter(at: ServerMs): void {
    this.change({ kind: 'getaway', at }, (sequence) => ({ getawaySequence: sequence }));
  }

  animate({ controllerId }: CorvoFish, name: string, at: ServerMs): void {
    // Foresees the number that change is about to give: at sequence 7 the event becomes
    // animation_8. It must be read before the call.
    const eventId = `animation_${this.shown.sequence + 1}`;
    this.change({ kind: 'animation', at, eventId, controllerId, name }, () => ({}));
  }

  private change(
    event: Omit<CorvoSceneEvent, 'sequence'>,
    changes: (sequence: number) => Partial<CorvoScenePresentation>,
  ): void {
    const sequence = this.shown.sequence + 1;
    // The oldest events drop out, so the 65th pushes out the first.
    const events = [...this.shown.events!, { sequence, ...event }].slice(-MOST_EVENTS);
    // A new object replaces the old one, so a state that was handed out earlier keeps its values.
    this.shown = { ...this.shown, sequence, ...changes(sequence), events };
  }
}
