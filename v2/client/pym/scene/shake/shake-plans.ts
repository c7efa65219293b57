import { packRow, type PackTables } from '../../../../src/pym/capture/dispatch';

/** A row of the pack's `ShakeFX` table. */
export interface ShakeRow {
  readonly id: number;
  readonly className: string;
  /** One swing in milliseconds, and how many follow each other. */
  readonly onceTime: number;
  readonly repeat: number;
  readonly range: number;
  readonly alpha?: number;
  readonly isShowByOther?: boolean;
}

export interface ShakePlan {
  readonly row: ShakeRow;
  /** Milliseconds after the effect's begin. */
  readonly delay: number;
}

const CLASSES = ['BackgroundMoveShake', 'BackgroundScaleShake', 'AbyssSwimShake', 'AbyssAttackShake', 'AbyssDieShake'];

export const isShake = ({ className }: ShakeRow): boolean => CLASSES.includes(className);

/** What an effect of the pack does to the sea. Of other players' effects only what the pack lets everybody see. */
export function backgroundShakePlans(tables: PackTables, effect: number, self: boolean): ShakePlan[] {
  const source = packRow(tables, 'Effect', effect);
  if (!source || !(self || source.isShowByOther)) return [];
  const { shakeFXIDArray: ids = [], shakeFXElapsedTimeArray: delays = [] } = source as {
    shakeFXIDArray?: readonly number[];
    shakeFXElapsedTimeArray?: readonly number[];
  };
  return ids.flatMap((id, i) => {
    const row = packRow(tables, 'ShakeFX', id) as unknown as ShakeRow | undefined;
    return row && isShake(row) && (self || row.isShowByOther) ? [{ row, delay: delays[i] ?? 0 }] : [];
  });
}
