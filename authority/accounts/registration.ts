/*
 * Turns the unchecked body of a sign-up request into a Registration or refuses it. The fields are
 * checked in a fixed order, and the first one that fails decides the error code.
 */
import { isRecord, requireValue, type Fields } from '../../v2/src/primitives';

export interface Registration {
  operationId: string;
  account: string;
  nickname: string;
  password: string;
  referralCode?: string;
}

/**
 * From 4 to 32 characters in all, starting with a lowercase letter; capitals are refused, not
 * converted.
 */
const ACCOUNT = /^[a-z][a-z0-9_]{3,31}$/;
/** Anything that can be read; no control or formatting characters. */
const NICKNAME = /^[^\p{C}]{1,16}$/u;
const OPERATION = /^register_[a-f0-9]{32}$/;
const REFERRAL = /^[1-9][0-9]{5}$/;

/** The form's record, read from outside. */
export function readRegistration(body: Fields): Registration {
  requireValue(isRecord(body), 'BODY_INVALID');
  const { operationId, account, nickname, password, referralCode } = body;
  requireValue(matches(OPERATION, operationId), 'INVALID_OPERATION_ID');
  requireValue(matches(ACCOUNT, account), 'REGISTER_ACCOUNT_INVALID');
  // The pattern lets spaces through, so the comparison with the trimmed text refuses those at
  // either end.
  requireValue(matches(NICKNAME, nickname) && nickname.trim() === nickname, 'REGISTER_NICKNAME_INVALID');
  requireValue(isPasswordText(password), 'REGISTER_PASSWORD_INVALID');
  requireValue(referralCode === undefined || matches(REFERRAL, referralCode), 'REFERRAL_CODE_INVALID');
  // Only known fields are copied, and a missing referral code leaves no key behind.
  return { operationId, account, nickname, password, ...(referralCode !== undefined && { referralCode }) };
}

function matches(pattern: RegExp, value: unknown): value is string {
  return typeof value === 'string' && pattern.test(value);
}

function isPasswordText(value: unknown): value is string {
  // oxlint-disable-next-line no-control-regex
  return typeof value === 'string' && value.length >= 8 && value.length <= 64 && !/[\u0000-\u001f\u007f]/.test(value);
}
