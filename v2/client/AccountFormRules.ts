/*
 * Cleans and checks registration input before it is sent, and checks the reply against the request
 * afterwards. Both checks fail by throwing a code that the form can match to a field or message.
 */
import { fail, hexOf, isRecord, requireValue } from '../src/primitives';

export interface RegistrationFields {
  account: string;
  nickname: string;
  password: string;
  referralCode?: string;
}

export interface RegistrationRequest extends RegistrationFields {
  operationId: string;
}

export interface RegistrationReply {
  account: string;
  nickname: string;
  displayId: string;
  userId: string;
}

/**
 * One letter and 3 to 31 more characters make 4 to 32. The pattern knows lower case alone, so the
 * input is lowered before the test.
 */
const ACCOUNT = /^[a-z][a-z0-9_]{3,31}$/;
const PLAIN_NICKNAME = /^[\p{Alphabetic}\p{N} _-]+$/u;
const REFERRAL_CODE = /^[1-9][0-9]{5}$/;
const MAX_NICKNAME = 16;

/**
 * The input as the server takes it, or the code of the first rule that it breaks. `nicknameCharacters` "server" leaves
 * the choice of characters to the server.
 */
export function registrationFields(
  account: string,
  nickname: string,
  password: string,
  confirmation: string,
  referralCode: string,
  nicknameCharacters: 'client' | 'server' = 'client',
): RegistrationFields {
  const name = account.trim().toLowerCase();
  requireValue(ACCOUNT.test(name), 'REGISTER_ACCOUNT_INVALID');
  const shown = nickname.trim();
  // `Array.from` counts code points, so a character outside the basic plane counts as one here,
  // but as two in `password.length` below.
  const isShort = shown !== '' && Array.from(shown).length <= MAX_NICKNAME;
  const isPlain = nicknameCharacters === 'server' || PLAIN_NICKNAME.test(shown);
  requireValue(isShort && isPlain, 'REGISTER_NICKNAME_INVALID');
  // oxlint-disable-next-line no-control-regex
  const isTypeable = !/[\u0000-\u001f\u007f]/.test(password);
  requireValue(password.length >= 8 && password.length <= 64 && isTypeable, 'REGISTER_PASSWORD_INVALID');
  requireValue(password === confirmation, 'REGISTER_PASSWORD_MISMATCH');
  const code = referralCode.trim();
  requireValue(code === '' || REFERRAL_CODE.test(code), 'REFERRAL_CODE_INVALID');
  // An empty code spreads to nothing, which leaves `referralCode` out of the result.
  return { account: name, nickname: shown, password, ...(code && { referralCode: code }) };
}

/** Names one registration, so that the server carries a repeated request out once. */
export function registrationOperationId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  return `register_${hexOf(bytes)}`;
}

/**
 * Compares with the cleaned request, so the server has to return account and nickname exactly as
 * sent. `displayId` must be six digits and may begin with 0, unlike a referral code.
 */
export function verifyRegistrationReply(
  request: RegistrationRequest,
  reply: unknown,
): asserts reply is RegistrationReply {
  if (!isRecord(reply)) fail('REGISTER_REPLY_INVALID');
  const isOurs =
    reply.account === request.account &&
    reply.nickname === request.nickname &&
    typeof reply.displayId === 'string' &&
    /^[0-9]{6}$/.test(reply.displayId) &&
    typeof reply.userId === 'string';
  requireValue(isOurs, 'REGISTER_REPLY_INVALID');
}
