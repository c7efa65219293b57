/*
 * Chooses the view class for a bonus from its state. The opening art and the view itself come from
 * the same choice, so the art prepared beforehand belongs to the game that is then built.
 */
import type { SceneNode } from '../../../../engine/index';
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import type { ArtName } from '../art/pictures-to-come';
import { OmbrelLuckyDrawView } from './lucky-draw/OmbrelLuckyDrawView';
import { PlainPickView } from './plain/PlainPickView';
import { RouletteView } from './roulette/RouletteView';
import type { BonusRoom, BonusView } from './stage/BonusView';
import { TorvaneBonusView } from './torvane/TorvaneBonusView';
import { TreasureBowlView } from './treasure/TreasureBowlView';

/**
 * The order decides: torvane data wins over the code, and the code over roulette and treasure. A
 * state with none of them gets PlainPickView.
 */
function viewClass({ code, torvane, roulette, treasure }: SourceBonusState) {
  if (torvane) return TorvaneBonusView;
  if (code === 'SF_38') return OmbrelLuckyDrawView;
  if (roulette) return RouletteView;
  return treasure ? TreasureBowlView : PlainPickView;
}

/** What a bonus begins with, of the pack's art. */
export const openingArt = (state: SourceBonusState): readonly ArtName[] => viewClass(state).OPENING;

/** The game that fits a bonus. */
export const makeBonusView = (layer: SceneNode, state: SourceBonusState, room: BonusRoom): BonusView =>
  new (viewClass(state))(layer, state, room);
