import { isUnitText } from '../../numeric/money';
import { isInteger, isRecord, type Fields } from '../../primitives';
import { isPropType } from '../../vosk/props';
import type { RoomScope } from '../authority';
import type { Point } from '../geometry';
import { CHOICE_7011, OPERATION, PYM_STEP, SHOT } from './common';
import {
  field,
  isBoolean,
  isFiniteNumber,
  isName,
  isNumber,
  isPositive,
  isString,
  optional,
  readFields,
  type CommandTable,
  type Only,
  type RecordOf,
} from './fields';

const isWeapon = (value: unknown): value is number | string => isInteger(value, 0, 1000) || isName(value);
const isPoints = (value: unknown): value is readonly Point[] =>
  Array.isArray(value) && value.every((point) => isRecord(point) && isFiniteNumber(point.x) && isFiniteNumber(point.y));

/**
 * What the client asks the authority for: each row is the command's type and its reader at once. The room's scope goes with
 * all that are asked in one.
 */
const AUTHORITY_COMMANDS = {
  /** It has a frame of its own. */
  auth: {},
  ping: {},
  'time.probe': { clientSendMonoMs: field(isNumber, 'TIME_PROBE_INVALID') },
  enter: {
    gameId: field(isString, 'ROOM_CLOSED'),
    tierId: field(isString, 'ROOM_CLOSED'),
    expectedContentVersion: field(isString, 'CATALOG_CHANGED'),
    expectedRevision: field(isNumber, 'CATALOG_CHANGED'),
  },
  snapshot: {},
  leave: {},
  fire: {
    ...SHOT,
    /** Rises with each shot of a stay. */
    seq: field(isPositive, 'INVALID_SEQUENCE'),
    betUnits: field(isUnitText, 'KEEL_PRESENTATION_AMOUNT_RANGE'),
    operationId: optional(OPERATION.operationId),
    /** None for the ordinary cannon. */
    weapon: optional(field(isWeapon, 'WEAPON_INVALID')),
    /** The third family's stake factor. */
    corvoExtraBetMode: optional(field(isNumber, 'MIRROR_CORVO_EXTRA_BET_MODE')),
  },
  /** What else it says depends on its kind. It is read once the number counts: a refusal of it uses the number up. */
  feature: {
    featureSeq: field(isPositive, 'FEATURE_SEQUENCE_INVALID'),
    ...OPERATION,
  },
} as const satisfies CommandTable;

const LIGHTNING_BET = {
  power: field(isPositive, 'MIRROR_CORVO_LIGHTNING_SHOT'),
  corvoExtraBetMode: field(isNumber, 'MIRROR_CORVO_EXTRA_BET_MODE'),
};
const MARL_GRANT = { grantId: field(isString, 'MARL_VARIANT_UNKNOWN') };

/** What a player asks of his bonus games and special weapons, by the kind of the "feature" command. */
const FEATURES = {
  'm7011-special-step': CHOICE_7011,
  'm7011-bowl-collect': CHOICE_7011,
  'pym-feature': PYM_STEP,
  accumulator: {},
  beam: { aimX: field(isFiniteNumber, 'INVALID_AIM'), aimY: field(isFiniteNumber, 'INVALID_AIM') },
  'vosk-prop': { prop: field(isPropType, 'VOSK_PROP_REQUEST') },
  'vosk-item': {
    itemId: field(isString, 'VOSK_ITEM_UNKNOWN'),
    bombRange: optional(field(isBoolean, 'VOSK_INVENTORY_REQUEST')),
  },
  'vosk-item-bomb-start': { grantId: field(isString, 'VOSK_ITEM_UNKNOWN') },
  finishGauss: {},
  activateLightning: LIGHTNING_BET,
  launchLightning: {
    ...LIGHTNING_BET,
    angle: field(isFiniteNumber, 'MIRROR_CORVO_LIGHTNING_SHOT'),
    bulletId: field(isString, 'MIRROR_CORVO_LIGHTNING_SHOT'),
  },
  'marl-laser5004-aim': { angle: field(isFiniteNumber, 'MARL5004_LASER_ANGLE') },
  'marl-variant-start': MARL_GRANT,
  'marl-variant-complete': MARL_GRANT,
  'marl-wheel-complete': MARL_GRANT,
  'marl-tanabata-interact': { fishId: field(isString, 'MARL_TANABATA_OWNER_ONLY') },
  'marl-weapon-use': {
    grantId: field(isString, 'MARL_WEAPON_UNKNOWN'),
    aimX: field(isFiniteNumber, 'MARL_WEAPON_AIM'),
    aimY: field(isFiniteNumber, 'MARL_WEAPON_AIM'),
    /** Where the bombs fall. */
    points: optional(field(isPoints, 'MARL_WEAPON_AIM')),
    targetFishId: optional(field(isString, 'MARL_WEAPON_TARGET_UNAVAILABLE')),
  },
  'marl-5009-mode-query': {},
  'marl-5009-mode': {
    enchantMultiple: field(isNumber, 'MARL5009_MODE_INVALID'),
    splitType: field(isNumber, 'MARL5009_MODE_INVALID'),
  },
} as const satisfies CommandTable;

export type FeatureKind = keyof typeof FEATURES;

/** What a player asks of a feature, without all that features have in common. */
export type FeatureStep<Kind extends FeatureKind> = RecordOf<(typeof FEATURES)[Kind]>;

/** One ordered feature operation; the gateway adds the scope and the feature sequence. */
export type FeatureCommand<Kind extends FeatureKind = FeatureKind> = {
  [Each in Kind]: FeatureStep<Each> & {
    kind: Each;
    operationId: string;
    /** Which rules the client has shown the player, where it follows several. */
    ruleVersion?: string;
    contract?: string;
  };
}[Kind];

/** The same for one that is handed on whole: it may say nothing that its kind doesn't know. */
export type WholeFeature<Command extends FeatureCommand> = Command & Only<Command, FeatureCommand<Command['kind']>>;

export type AuthorityCommandName = keyof typeof AUTHORITY_COMMANDS;
export type AuthorityCommand<Name extends AuthorityCommandName> = RecordOf<(typeof AUTHORITY_COMMANDS)[Name]>;

/** A shot as a projection hands it to the gateway, which adds the scope and the sequence number. */
export type GatewayFireCommand = Omit<AuthorityCommand<'fire'>, 'seq'>;

type Outside = 'auth' | 'ping' | 'time.probe' | 'enter';

/** A command as it is sent. */
export type AuthorityRequest<Name extends AuthorityCommandName> = Name extends Outside
  ? AuthorityCommand<Name>
  : AuthorityCommand<Name> & RoomScope & (Name extends 'feature' ? FeatureCommand : unknown);

export const isAuthorityCommand = (name: string): name is AuthorityCommandName =>
  Object.hasOwn(AUTHORITY_COMMANDS, name);

export function readAuthorityCommand<Name extends AuthorityCommandName>(
  name: Name,
  body: Fields,
): AuthorityCommand<Name> {
  return readFields<(typeof AUTHORITY_COMMANDS)[Name]>(AUTHORITY_COMMANDS[name], body);
}

export const isFeatureKind = (kind: unknown): kind is FeatureKind =>
  typeof kind === 'string' && Object.hasOwn(FEATURES, kind);

export function readFeatureStep<Kind extends FeatureKind>(kind: Kind, body: Fields): FeatureStep<Kind> {
  return readFields<(typeof FEATURES)[Kind]>(FEATURES[kind], body);
}
