// Guards the authority page; core.js must have run before it.
globalThis.guardMirror7011Page('authority');
