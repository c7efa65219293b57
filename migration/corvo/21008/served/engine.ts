import * as engine from '../../../../hosted/engine';

// The client around the page halts it by this name.
Object.assign(globalThis, { cc: engine });
