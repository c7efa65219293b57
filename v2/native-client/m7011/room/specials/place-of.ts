import { mirror7011Point } from '../../../../src/mirror7011/room';
import type { Point3 } from '../../../../src/packages/model';

/** A place that the authority has told of, if it is one. */
export const placeOf = (value: unknown): Point3 | undefined => (mirror7011Point(value) ? value : undefined);
