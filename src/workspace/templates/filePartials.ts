import { engine } from './engine';
import { type FetchTemplate, fetchText } from './templateFiles';

const registered = new Map<string, string>();

/**
 * The engine compiles a partial at its first use, so a partial is registered again only if its text
 * has changed.
 */
function registerPartial(name: string, text: string): void {
  if (registered.get(name) === text) return;
  registered.set(name, text);
  engine.registerPartial(name, text);
}

/** The partials of a template by address. Scripts read here which of them have come. */
export type PartialRegistry = Record<string, 'YES' | 'NO'>;

/** A partial's name is its address. */
const partialsIn = (text: string): string[] =>
  [...text.matchAll(/\{\{>\s*([^\s}]+)/g)].map(([, name = '']) => name);

/**
 * Passes on a template's text once the engine knows its partials, and theirs. A partial that cannot
 * be loaded counts as empty, because the engine rejects a template with an unknown one.
 */
export function fetchWithPartials(
  fetch: FetchTemplate,
  address: string,
  done: (text: string) => void,
  registry: PartialRegistry = {},
): void {
  const asked = new Set<string>();
  let main = '';
  let outstanding = 1;
  const take = (text: string) => {
    for (const name of partialsIn(text)) {
      if (asked.has(name)) continue;
      asked.add(name);
      outstanding += 1;
      registry[name] = 'NO';
      const register = (partial: string, hasCome = true) => {
        if (hasCome) registry[name] = 'YES';
        registerPartial(name, partial);
        take(partial);
      };
      fetchText(fetch, name, register, () => register('', false));
    }
    outstanding -= 1;
    if (outstanding === 0) done(main);
  };
  fetchText(fetch, address, (text) => {
    main = text;
    take(text);
  });
}
