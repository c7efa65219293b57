import { FileError } from '../../../files/file-fate';
import { whileWanted } from '../../../files/shared-readings';
import { awaitServer } from '../../../files/silence';

/** How long a page's document may take each time. */
const PATIENCE_MS = [3000, 6000, 12_000, 24_000];

/**
 * Has a frame show a page, and resolves once it has loaded. A browser asks for a frame's document once, shows what there is of
 * it, and fires no event when it broke off. Fetching it beforehand is no help: what frames show has a cache of its own.
 */
export async function showWhole(frame: HTMLIFrameElement, address: string, signal: AbortSignal): Promise<void> {
  const lost = new FileError('FILE_LOST', address);
  for (const ms of PATIENCE_MS) {
    // It may go on loading until the next one takes its place.
    const last = frame.contentDocument;
    const loaded = new Promise<true>((resolve) => {
      frame.addEventListener('load', () => {
        if (frame.contentDocument !== last) resolve(true);
      });
    });
    const patience = new Promise<never>((_, reject) => setTimeout(() => reject(lost), ms));
    frame.src = address;
    const isLoaded = await awaitServer(whileWanted(Promise.race([loaded, patience]), signal)).catch(() => false);
    signal.throwIfAborted();
    const answer = frame.contentDocument === last ? undefined : answerIn(frame);
    // The size is told as soon as the document has come to its end. What else the page loads may take its time.
    if (answer && (isLoaded || answer.decodedBodySize)) return void (await loaded);
    await patience.catch(() => {});
    signal.throwIfAborted();
  }
  throw lost;
}

/** How a document has come. Browsers that hide it from trackers tell nothing: there the frame's own event has to do. */
type Answer = Partial<PerformanceNavigationTiming>;

/** What has answered with the document that a frame shows; nothing for a failure's page, the browser's own or the server's. */
function answerIn({ contentDocument, contentWindow }: HTMLIFrameElement): Answer | undefined {
  // Where compressed bytes break off, a browser may take the rest for the whole. A game's page has scripts.
  if (!contentDocument?.scripts.length) return undefined;
  const [answer = {}] = contentWindow!.performance.getEntriesByType('navigation') as Answer[];
  return (answer.responseStatus ?? 0) >= 400 ? undefined : answer;
}
