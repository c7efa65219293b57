import { catalogue } from '../../framework/mvc';
import type { FortTableData } from '../../tables/records/forts';

/** The cannon of a seat is changed for this one. */
export interface FortChangeData {
  readonly seatId: number;
  readonly fortTable: FortTableData;
  readonly isSelf: boolean;
}

export const FortEvent = catalogue('FortEvent', {
  /** Each with a `FortChangeData`. */
  CHANGE_FORT_START: 'ChangeFortStart',
  CHANGE_FORT_COMPLETE: 'ChangeFortComplete',
  /** The player's own `FortViewObject`. */
  SET_SELF_VIEW_OBJECT: 'SetSelfViewObject',
});

export const NewFortEvent = catalogue('NewFortEvent', {
  /** [seat, clip]: a cannon shows that it fires. */
  FIRE_ANIMATE_NAME: 'fireAnimateName',
});
