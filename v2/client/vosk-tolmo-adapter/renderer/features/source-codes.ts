import type { GameMain } from '../../hosted/game';
import { validateQvBnCaptureContracts } from '../impacts/capture-contracts';
import type { BonusContext } from './BonusContext';
import { endBonus } from './bonus-end';
import { startBonus } from './bonus-start';
import { useItem } from './item-use';
import { holdStill } from './hold-still';
import type { SourcePayload } from './source-payload';

interface Source {
  /** What the game does with the message. */
  readonly handler: keyof GameMain & `_on${string}`;
  /** What else belongs to it, or keeps it from being shown. Without this, the game just takes it. */
  readonly show?: (context: BonusContext, payload: SourcePayload, handle: () => void) => void;
}

/** The messages of the games' own protocol that the authority's events turn into, by their numbers. */
export const SOURCES: Readonly<Record<number, Source>> = {
  44: {
    handler: '_onSpin',
    show({ room }, payload, handle) {
      validateQvBnCaptureContracts(room.game, payload);
      handle();
    },
  },
  46: { handler: '_onGetFishComing' },
  47: { handler: '_onGetBossComing' },
  48: { handler: '_onSpin2' },
  61: {
    handler: '_onGetBackPoint',
    // The count of free shots comes from the authority.
    show: ({ room }, _payload, handle) => holdStill(room.main.achievementMsg, 'updatePlusFreeShotLB', handle),
  },
  62: { handler: '_onGetSwitchWeapon' },
  71: { handler: '_onGetBonusGame', show: startBonus },
  72: { handler: '_onGetEndGame', show: endBonus },
  73: { handler: '_onGetBombSpin' },
  74: { handler: '_onGetLuckyBonus' },
  75: { handler: '_onGetItemUse', show: useItem },
};
