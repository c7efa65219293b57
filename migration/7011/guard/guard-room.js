// Guards the room page, once core.js has run.
globalThis.guardMirror7011Page('room');
