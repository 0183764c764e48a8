import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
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

/** The caller of a batch passes this in and gets it back at the end. */
export interface BatchParameters {
  progressUpdateRequired?: boolean;
  progressBar?: FileProgress;
  /** The addresses, as they were asked for, whose files did not come. */
  failedAddresses?: string[];
}

type Report = (isLoaded: boolean) => void;

/** The batches that wait for a script under way, by its full address. */
const waiting = new Map<string, Report[]>();
let fileCount = 1;

function showProgress({ progressUpdateRequired, progressBar }: BatchParameters): void {
  if (!progressUpdateRequired || !progressBar) return;
  runSafely(() => progressBar.updateProgress(fileCount));
  fileCount += 1;
}

/** A module's element reports a load even when a damaged file has kept it from running. Its import does not. */
async function hasRun({ type, src }: HTMLScriptElement): Promise<boolean> {
  try {
    if (type === 'module') await import(/* @vite-ignore */ src);
    return true;
  } catch {
    return false;
  }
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
    waiting.delete(script.src);
    if (isLoaded) showProgress(parameters);
    else LOGGER.info(format(VRB.getFWBundleValue('LOWER_BROWSER_WARN'), script.src));
    for (const tell of all) tell(isLoaded);
  });
}

/** An address may hold a comma; only a text of several is split. */
const listOf = (addresses: string | string[]): string[] =>
  (isArray(addresses) ? addresses : addresses.split(',')).filter(Boolean);

/** Runs the function at the last of so many calls, or at once when there is none to wait for. */
function afterCalls(count: number, run: () => void): () => void {
  let left = count;
  if (left === 0) runSafely(run);
  return () => {
    left -= 1;
    if (left === 0) runSafely(run);
  };
}

/** Puts files into the page. A batch ends when each of its files has come or failed. */
export const scriptLoader = {
  js(
    addresses: string | string[],
    completion: (parameters: BatchParameters) => void = () => {},
    _place?: unknown,
    parameters: BatchParameters = {},
  ): void {
    const files = listOf(addresses);
    const end = afterCalls(files.length, () => completion(parameters));
    for (const address of files) {
      loadScript(address, parameters, (isLoaded) => {
        if (!isLoaded) {
          parameters.failedAddresses ??= [];
          parameters.failedAddresses.push(address);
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
