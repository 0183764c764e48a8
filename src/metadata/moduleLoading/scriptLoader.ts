import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { withinLoadLimit } from '#core/startup/loadLimit';
import { addToPage, scriptElement, styleSheetElement } from '#core/startup/pageFiles';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import { isArray } from '#core/values/kinds';
import { packagedAddress } from './packagedAddress';

declare global {
  var WUXJsLoader: typeof scriptLoader;
}

export interface FileProgress {
  updateProgress(fileCount: number): void;
}

/** The caller of a batch passes this, and gets it back at the end. */
export interface BatchParameters {
  progressUpdateRequired?: boolean;
  progressBar?: FileProgress;
  /** The addresses of files that have not loaded, as the caller has written them. */
  failedAddresses?: string[];
  /**
   * Those of them that may still come. The server doesn't have the others, has refused them twice, or they are modules
   * that have ended with an error.
   */
  lateAddresses?: string[];
  /** If the caller passes a set, the addresses of files that have loaded are added to it. */
  loadedAddresses?: Set<string>;
}

type Report = (isLoaded: boolean, mayCome: boolean) => void;

/** The batches that wait for a script, by its full address. */
const waiting = new Map<string, Report[]>();
let fileCount = 1;

function showProgress({ progressUpdateRequired, progressBar }: BatchParameters): void {
  if (!progressUpdateRequired || !progressBar) return;
  runSafely(() => progressBar.updateProgress(fileCount));
  fileCount += 1;
}

addEventListener('error', ({ filename, error }) => {
  if (waiting.has(filename)) LOGGER.error(`The script ${filename} has ended with an error.`, error);
});

/**
 * An element reports a load even if a damaged module has not run, but the import of the module does not. A plain script
 * that has ended with an error has run in part, and a second run would do that part again.
 */
async function hasRun({ type, src }: HTMLScriptElement): Promise<boolean> {
  try {
    if (type === 'module') await import(/* @vite-ignore */ src);
    return true;
  } catch {
    return false;
  }
}

/** How long the server may take to say what is wrong with a file. */
const answerLimit = 5000;

/** The files that the server has refused although it can be reached, by their full addresses. */
const refused = new Set<string>();

/**
 * An element doesn't tell a lost connection from a file that the server doesn't have or doesn't give. Some servers answer
 * no HEAD, and those of other sites only show that they can be reached.
 */
async function mayStillCome(address: string): Promise<boolean> {
  const asked = fetch(address, { method: 'HEAD', mode: 'no-cors' });
  const answer = await withinLoadLimit(asked, answerLimit).catch(() => undefined);
  // With these codes, something in front of the server says that it is down.
  if (!answer || [502, 503, 504].includes(answer.status)) return true;
  if (answer.status === 404 || answer.status === 410 || refused.has(address)) return false;
  refused.add(address);
  return true;
}

function loadScript(address: string, parameters: BatchParameters, report: Report): void {
  const script = scriptElement(packagedAddress(address));
  const reports = waiting.get(script.src);
  if (reports) {
    reports.push(report);
    return;
  }
  const all = [report];
  waiting.set(script.src, all);
  addToPage(script, async (hasCome) => {
    const isLoaded = hasCome && (await hasRun(script));
    const mayCome = !hasCome && (await mayStillCome(script.src));
    waiting.delete(script.src);
    if (isLoaded) showProgress(parameters);
    else LOGGER.info(format(VRB.getFWBundleValue('LOWER_BROWSER_WARN'), script.src));
    for (const tell of all) tell(isLoaded, mayCome);
  });
}

/** A single address may contain a comma, so a text is split only if it names several files. */
const listOf = (addresses: string | string[]): string[] =>
  (isArray(addresses) ? addresses : addresses.split(',')).filter(Boolean);

/** Runs the function at the last of this many calls, or at once if there is none. */
function afterCalls(count: number, run: () => void): () => void {
  let left = count;
  if (left === 0) runSafely(run);
  return () => {
    left -= 1;
    if (left === 0) runSafely(run);
  };
}

/** Adds files to the page. A batch ends when each of its files has loaded or failed. */
export const scriptLoader = {
  js(
    addresses: string | string[],
    completion: (parameters: BatchParameters) => void = () => {},
    _parent?: unknown,
    parameters: BatchParameters = {},
  ): void {
    const files = listOf(addresses);
    const end = afterCalls(files.length, () => completion(parameters));
    for (const address of files) {
      loadScript(address, parameters, (isLoaded, mayCome) => {
        if (isLoaded) parameters.loadedAddresses?.add(address);
        else {
          parameters.failedAddresses ??= [];
          parameters.failedAddresses.push(address);
        }
        if (mayCome) {
          parameters.lateAddresses ??= [];
          parameters.lateAddresses.push(address);
        }
        end();
      });
    }
  },

  css(addresses: string | string[], completion: () => void = () => {}): void {
    const files = listOf(addresses);
    const end = afterCalls(files.length, completion);
    for (const address of files) addToPage(styleSheetElement(packagedAddress(address)), end);
  },
};

globalThis.WUXJsLoader = scriptLoader;
