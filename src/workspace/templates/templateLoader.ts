import { runSafely } from '#core/log/runSafely';
import { withinLoadLimit } from '#core/startup/loadLimit';
import { prefetchScript } from '#core/startup/prefetchScript';
import {
  type CompiledTemplate,
  engine,
  holds,
  loadCompiler,
  named,
  registerTemplate,
  templates,
} from './engine';

/** The build's output for a template that is loaded by itself. */
interface TemplateScript {
  /** The names of the helpers that the template calls. */
  helpers: string[];
  default(test: typeof holds, lookUp: typeof named): CompiledTemplate;
}

/** The folders of precompiled templates, by the prefix of the names in them. */
const folders = new Map<string, URL>();

/** The callbacks that wait for a template, by its name. */
const waiting = new Map<string, (() => void)[]>();

/** Each template module calls this for the folder with its templates, which is beside its own file. */
export function addTemplateFolder(prefix: string, folder: string, moduleAddress: string): void {
  folders.set(prefix, new URL(`${folder}/`, moduleAddress));
}

/** The names come from metadata, and the file is run. So a name must not lead out of its folder. */
const isPlainName = (name: string) => /^[\w-]+(\/[\w-]+)*$/.test(name);

/** Returns undefined for a template that is already loaded or cannot be loaded. */
function addressToLoad(name: string): string | undefined {
  if (templates[name] || !isPlainName(name)) return undefined;
  const prefixes = [...folders.keys()].filter((prefix) => name.startsWith(prefix));
  const longest = prefixes.sort().at(-1);
  return longest === undefined ? undefined : `${folders.get(longest)}${name}.js`;
}

/** On the screen for which a template was made, its helpers are there. On others, they come with the compiler. */
async function loadWithHelpers(address: string): Promise<TemplateScript> {
  const script: TemplateScript = await import(/* @vite-ignore */ address);
  if (script.helpers?.some((name) => !engine.helpers[name])) await loadCompiler();
  return script;
}

async function load(name: string, address: string): Promise<void> {
  const loading = loadWithHelpers(address);
  const script = await withinLoadLimit(loading).catch(() => {});
  // An empty file loads, but exports nothing.
  if (script?.default) registerTemplate(name, script.default(holds, named));
  const callbacks = waiting.get(name) ?? [];
  waiting.delete(name);
  for (const callback of callbacks) runSafely(callback);
}

/**
 * Calls back once the template has loaded or failed, which the caller checks and reports. The
 * callbacks run in the order of the calls, so that the rows of a list keep theirs.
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
