import { openParcel } from '../../../files/fetch-file';
import { SCRIPTS, type BuildScripts } from './client/scripts';

const scripts: BuildScripts = { ...SCRIPTS, areModules: true };

/** What the page's last script has to know of this build. */
Object.assign(window, { __mirrorCorvoScripts: scripts });
// The package's small files come beside its scripts.
openParcel('./');
