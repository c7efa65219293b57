import * as engine from '../../../../hosted/engine';
import type { CorvoEngine } from '../client/engine';

// The client around the page halts it by this name.
const page: { cc: CorvoEngine } = { cc: engine };
Object.assign(globalThis, page);
