// The game's home button leads here: the client around the page takes the player back to its hall.
'use strict';

globalThis.parent.postMessage({ type: 'mirrorCorvo.exit' }, globalThis.location.origin);
