// Holds the import table of ARCHITECTURE.md: a folder may import only the folders named beside it.
import path from 'node:path';

/** What shows something may use all of these. */
const GROUND = ['files', 'client/src', 'models', 'engine', 'v2/src', 'v2/config'];
const KEEL = ['v2/client/keel', 'v2/keel-client'];

/** Most specific folder first. `null` stands for "everything", as for scripts and end-to-end tests. */
const ARROWS = [
  ['files', []],
  ['engine', ['files']],
  ['v2/config', []],
  ['v2/src', ['v2/config']],
  ['v2/keel-client', ['v2/src', 'v2/config']],
  ['v2/client/keel', ['files', 'v2/keel-client', 'v2/src', 'v2/config']],
  ['models', ['engine', 'v2/src']],
  ['client/src', ['models', 'engine', 'v2/src', 'v2/config']],
  ['v2/client/battle-base', ['v2/client/main', ...GROUND]],
  ['v2/client/pym', ['v2/client/battle-base', 'v2/client/keel', ...GROUND]],
  ['v2/client/battle', ['v2/client/battle-base', 'v2/client/pym', 'v2/client/hall', 'v2/client/keel', ...GROUND]],
  ['v2/client', ['v2/client/battle-base', 'v2/client/pym', 'v2/client/battle', ...KEEL, ...GROUND]],
  ['v2/native-client/kit', ['v2/native-client/files', ...GROUND]],
  ['v2/native-client', ['v2/native-client/kit', 'v2/client', ...KEEL, ...GROUND]],
  ['hosted', ['files', 'models', 'engine', 'v2/src', 'v2/config']],
  ['vosk', ['files', 'hosted', 'engine', 'client/src/platform', 'v2/client', 'v2/src', 'v2/config']],
  ['migration/7011/assets/main/tables/records', []],
  [
    'migration',
    [
      'migration/7011/assets/main/tables/records',
      'client/src/platform',
      'files',
      'hosted',
      'engine',
      'v2/client',
      'v2/src',
      'v2/config',
    ],
  ],
  ['authority', ['v2/keel-client', 'v2/src', 'v2/config']],
  ['content', ['migration/7011/assets/main/tables/records', 'v2/src', 'v2/config', 'client/src/shared']],
  ['tools', null],
  ['tests', null],
];

const root = path.resolve(import.meta.dirname, '../..');
/**
 * The slash keeps neighbours apart: v2/client/battle-base/x.ts isn't within v2/client/battle.
 */
const within = (file, folder) => file === folder || file.startsWith(`${folder}/`);
/**
 * The first match wins, so a row for a subfolder must stand before its parent's: with v2/client
 * first, the rows for battle and pym would never be reached.
 */
const folderOf = (file) => ARROWS.find(([folder]) => within(file, folder));

function check(context, source) {
  const specifier = source?.value;
  // An export without "from" has no source, and import() of a computed path has no fixed text:
  // neither can be checked.
  if (typeof specifier !== 'string') return;
  const file = path.relative(root, context.filename).replaceAll('\\', '/');
  const home = folderOf(file);
  // Files in a folder without a row are as free as those with null.
  if (!home || home[1] === null) return;
  const [folder, allowed] = home;
  if (specifier === 'pixi.js' || specifier.startsWith('pixi.js/')) {
    if (folder !== 'engine') context.report({ node: source, message: 'Only engine/ imports pixi.js.' });
    return;
  }
  if (!specifier.startsWith('.')) return;
  const target = path.relative(root, path.resolve(path.dirname(context.filename), specifier)).replaceAll('\\', '/');
  // A target without a row goes by its first folder, so that files may still import each other
  // within such a folder's name in the message.
  const targetFolder = folderOf(target)?.[0] ?? target.split('/')[0];
  // Goes by the target's path, not by its row, so a row can allow part of another folder: vosk may
  // import client/src/platform/x, but client/src/shared/y is reported, though both belong to
  // client/src. Allowing v2/client likewise lets in v2/client/pym, which has a row of its own.
  if (targetFolder === folder || allowed.some((name) => within(target, name))) return;
  context.report({ node: source, message: `${folder}/ may not import ${targetFolder}/ (see ARCHITECTURE.md).` });
}

export default {
  meta: { name: 'layers' },
  rules: {
    'import-arrows': {
      create: (context) => ({
        ImportDeclaration: (node) => check(context, node.source),
        ImportExpression: (node) => check(context, node.source),
        // Re-exports count as imports, for they too make one folder depend on another.
        ExportNamedDeclaration: (node) => check(context, node.source),
        ExportAllDeclaration: (node) => check(context, node.source),
      }),
    },
  },
};
