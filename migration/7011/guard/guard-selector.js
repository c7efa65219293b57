// Guards the selector page by the function from core.js.
globalThis.guardMirror7011Page('selector');
