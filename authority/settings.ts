import { fail } from '../v2/src/primitives';
import type { AuthorityOptions } from './server';

/**
 * PORT                     8080
 * AUTHORITY_HOST           all addresses, so that a phone on the same network can play too
 * AUTHORITY_DATA           .data/authority.json; empty keeps the accounts in memory
 * AUTHORITY_SITE           folder of the built client, served beside the API. At the start it tells the worlds of its packages
 * AUTHORITY_BUILD          build id that "/api/version" tells
 * AUTHORITY_WELCOME_COINS  20000
 * AUTHORITY_SHOW           a feature to bring up at once, for development: wheel, tide, weapon, drill, boss ...
 *                          "every-fish" fills the rooms with all kinds
 * AUTHORITY_SOCKETS        "product": web clients open a socket for each product, with a ticket. Otherwise one for all
 */
export function readSettings(env: Readonly<Record<string, string | undefined>>, dataFile: string): AuthorityOptions {
  const { AUTHORITY_DATA: file = dataFile, AUTHORITY_HOST: host, AUTHORITY_SITE: staticFolder } = env;
  const { AUTHORITY_BUILD: buildId, AUTHORITY_SHOW: show, AUTHORITY_SOCKETS: sockets } = env;
  return {
    port: whole(env.PORT, 8080, 65_535),
    welcomeCoins: whole(env.AUTHORITY_WELCOME_COINS, 20_000, 1e9),
    ...(file && { dataFile: file }),
    ...(host && { host }),
    ...(staticFolder && { staticFolder }),
    ...(buildId && { buildId }),
    ...(show && { show }),
    ...(sockets && { productSockets: sockets === 'product' || fail('SETTING_INVALID') }),
  };
}

function whole(text: string | undefined, otherwise: number, most: number): number {
  if (!text) return otherwise;
  return /^\d+$/.test(text) && Number(text) <= most ? Number(text) : fail('SETTING_INVALID');
}
