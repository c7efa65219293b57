import { requireHarmless } from './checks';

const HARM = { depth: 'PELKO_DEPTH', secret: 'PELKO_SECRET' };

/** Everything that the page of 38003 is told, and all that its game asks for. */
export const assertPelkoHarmless = (message: unknown): void => requireHarmless(message, HARM);
