import {
  TABLES,
  type TableName,
  type TableRecords,
  type TableValues,
} from '../../../../migration/7011/assets/main/tables/records';
import { askedArt } from './art';
import { attack } from './attack';
import { autoFire } from './auto-fire';
import { bullets } from './bullets';
import { filters } from './filters';
import { forts } from './forts';
import { help } from './help';
import { presentations } from './presentations';
import { requests } from './requests';
import { rooms } from './rooms';
import { scenery } from './scenery';
import { screens } from './screens';
import { sets } from './sets';
import { soundTables } from './sounds';
import { targets } from './targets';
import { texts } from './texts';
import { waves } from './waves';

/** One file an area of the game, each with a list of tables: `table('Coin', { what all rows have }, [{ id: 1, … }])`. */
const AREAS: readonly (readonly TableValues[])[] = [
  targets,
  waves,
  bullets,
  requests,
  forts,
  attack,
  autoFire,
  rooms,
  presentations,
  sets,
  soundTables,
  texts,
  help,
  filters,
  scenery,
  screens,
];

/** All tables of the hosted client. What developers' tools play comes with their page. Areas that have rows for the same table add to each other. */
export const TABLE_VALUES = Object.fromEntries(
  Object.keys(TABLES).map((name) => [
    name,
    [...AREAS.flat(), ...askedArt()].flatMap((values): readonly object[] => values[name as TableName] ?? []),
  ]),
) as unknown as { readonly [Name in TableName]: readonly TableRecords[Name][] };
