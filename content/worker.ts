import { pathToFileURL } from 'node:url';
import { folderOutput, type ContentModule } from './kit/output';

/** Makes one module after another, as the main thread hands them out. */
process.on('message', async ({ file, folder }: { file: string; folder: string }) => {
  const start = performance.now();
  const output = folderOutput(folder);
  try {
    const module = (await import(pathToFileURL(file).href)) as ContentModule;
    await module.make(output);
    process.send?.({ files: output.files, ms: performance.now() - start });
  } catch (error) {
    process.send?.({ error: error instanceof Error ? error.stack : String(error) });
  }
});
