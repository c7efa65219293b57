import path from 'node:path';
import { defineConfig } from 'vite';
import { noticesOfSources } from './tools/notices.ts';

/** The web client's page. Sample art and game packages are served beside it, never bundled. */
export default defineConfig({
  root: path.resolve(import.meta.dirname, 'v2/client/page'),
  publicDir: false,
  // A panel for testers of the app: client/src/depth/README.md tells of it.
  define: { TIDEWYN_7011_LAYER_DIAGNOSTIC: process.env.TIDEWYN_7011_LAYER_DIAGNOSTIC === 'true' },
  plugins: [noticesOfSources],
  build: {
    outDir: path.resolve(import.meta.dirname, 'dist/web'),
    emptyOutDir: false,
    // README.md names them, and the linter knows what they lack.
    target: ['chrome100', 'firefox104', 'safari15.4', 'ios15.4'],
    assetsInlineLimit: 0,
    chunkSizeWarningLimit: 2000,
    // The notices of all that the scripts hold.
    license: { fileName: 'licenses.md' },
    // The skeletal runtime's own display classes go unused: without this they would bring in half of PixiJS again.
    rollupOptions: { treeshake: { moduleSideEffects: (id) => !id.includes('pixi-dragonbones-runtime/lib/pixi') } },
  },
});
