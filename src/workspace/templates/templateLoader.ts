import { runSafely } from '#core/log/runSafely';
import { withinLoadLimit } from '#core/startup/loadLimit';
import { prefetchScript } from '#core/startup/prefetchScript';
import { type CompiledTemplate, holds, named, registerTemplate, templates } from './engine';

/** What the build makes of a template that is loaded by itself. */
interface TemplateScript {
  default(test: typeof holds, lookUp: typeof named): CompiledTemplate;
}

/** The folders of precompiled templates, by what the names in them begin with. */
const folders = new Map<string, URL>();

/** The callbacks that wait for a template, by its name. */
const waiting = new Map<string, (() => void)[]>();

/** Each template module calls this for the folder of its name, which lies beside its own file. */
export function addTemplateFolder(prefix: string, moduleId: string, moduleAddress: string): void {
  folders.set(prefix, new URL(`${moduleId}/`, moduleAddress));
}

/** Names come from metadata and the file is run, so a name must not lead out of its folder. */
const isPlainName = (name: string) => /^[\w-]+(\/[\w-]+)*$/.test(name);

/** Returns nothing for a template that is at hand or cannot be loaded. */
function addressToLoad(name: string): string | undefined {
  if (templates[name] || !isPlainName(name)) return undefined;
  const prefixes = [...folders.keys()].filter((prefix) => name.startsWith(prefix));
  const longest = prefixes.sort().at(-1);
  return longest === undefined ? undefined : `${folders.get(longest)}${name}.js`;
}

async function load(name: string, address: string): Promise<void> {
  const loading: Promise<TemplateScript> = import(/* @vite-ignore */ address);
  const script = await withinLoadLimit(loading).catch(() => {});
  // An empty file loads, but exports nothing.
  if (script?.default) registerTemplate(name, script.default(holds, named));
  const callbacks = waiting.get(name) ?? [];
  waiting.delete(name);
  for (const callback of callbacks) runSafely(callback);
}

/**
 * Calls back once the template is at hand or has failed to come, which the caller finds out and reports.
 * Callbacks run in the order of the calls, so the rows of a list keep theirs.
 */
export function withTemplate(name: string, callback: () => void): void {
  const others = waiting.get(name);
  const address = addressToLoad(name);
  if (others) others.push(callback);
  else if (address) {
    waiting.set(name, [callback]);
    load(name, address);
  } else callback();
}

export function prefetchTemplate(name: string): void {
  const address = addressToLoad(name);
  if (address) prefetchScript(address);
}
