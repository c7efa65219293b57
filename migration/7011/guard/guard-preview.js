// Guards the preview page, with the function that core.js defines.
globalThis.guardMirror7011Page('preview');
