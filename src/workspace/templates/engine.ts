import type { RuntimeOptions } from 'handlebars';
import engine from 'handlebars/runtime';
import { LOGGER } from '#core/log/logger';
import { isArray, isFunction } from '#core/values/kinds';

export type CompiledTemplate = Parameters<typeof engine.template>[0];
export type Template = (context: unknown, options?: RuntimeOptions) => string;

let startCompiler: (() => typeof Handlebars) | undefined;
let compiler: typeof Handlebars | undefined;

/** These must load before a text is compiled: the compiler, and what only such texts use. */
const needed = [
  async () => {
    startCompiler = (await import('template-compiler')).default;
  },
];
let loaded = 0;
let loading: Promise<void> | undefined;

/**
 * Loads something together with the compiler. Also works for modules that come after the compiler.
 */
export function loadWithCompiler(load: () => Promise<void>): void {
  needed.push(load);
}

async function loadMissing(): Promise<void> {
  for (; loaded < needed.length; loaded++) await needed[loaded]?.();
}

/**
 * Most templates come precompiled, so the screens do not wait for the compiler. All who need it wait for
 * the same load, so that the rows of a list keep their order. After a failure the next one tries again.
 */
export function loadCompiler(): Promise<void> {
  loading ??= loadMissing().finally(() => {
    loading = undefined;
  });
  return loading;
}

export const canCompile = (): boolean => loaded === needed.length;

/** Goes on once texts can be compiled, in the order of the calls: at once, or when all is there. */
export function withCompiler(next: () => void): void {
  if (canCompile()) next();
  else {
    loadCompiler().then(next, (error) =>
      LOGGER.error('The template compiler could not be loaded.', error),
    );
  }
}

engine.compile = (...given) => {
  if (!startCompiler) throw new Error('The template compiler is not loaded yet.');
  compiler ??= Object.assign(startCompiler(), {
    helpers: engine.helpers,
    partials: engine.partials,
  });
  return compiler.compile(...given);
};

/** Precompiled templates by name, and by the same names the paths of the partials that they need. */
export const templates: Record<string, Template> = Object.create(null);
export const templatePartials: Record<string, string[]> = Object.create(null);

/** Contexts are often objects of classes, whose members are inherited. */
const inherited = { allowProtoPropertiesByDefault: true, allowProtoMethodsByDefault: true };

const readingInherited =
  (template: Template): Template =>
  (context, options) =>
    template(context, { ...inherited, ...options });

const compiledTexts = new Map<string, Template>();

/** Lists draw each row from the same text, so it is compiled once. */
export function compile(text: string): Template {
  const known = compiledTexts.get(text);
  if (known) return known;
  const template = readingInherited(engine.compile(text, { preventIndent: true }));
  compiledTexts.set(text, template);
  return template;
}

/** Judges a value as the engine's own `if` does. */
export const isSomething = (value: unknown): boolean =>
  isArray(value) ? value.length > 0 : Boolean(value);

/** Takes the place of the `if` in a precompiled template. */
export const holds = (value: unknown, context: unknown): boolean =>
  isSomething(isFunction(value) ? value.call(context ?? {}) : value);

interface Container {
  lookupProperty(owner: unknown, name: string): unknown;
}

/** Resolves a bare name in a precompiled template: to a helper, or else to a field. */
export function named(
  { lookupProperty }: Container,
  helpers: object,
  context: unknown,
  name: string,
  data: unknown,
): unknown {
  const owner = context ?? {};
  const value = lookupProperty(helpers, name) || lookupProperty(owner, name);
  return isFunction(value) ? value.call(owner, { name, hash: {}, data } as never) : value;
}

let helperChanges = 0;
const { registerHelper } = engine;
engine.registerHelper = (...given: unknown[]) => {
  helperChanges++;
  Reflect.apply(registerHelper, engine, given);
};

/** The engine runs this before each drawing, to wrap every helper of the app for the template. */
interface WithSetup {
  _setup(options: RuntimeOptions): void;
}

/** Lets a template keep its wrapped helpers until new ones come, or it has served as a partial. */
function keepHelpers(template: Template & Partial<WithSetup>): Template {
  const setUp = template._setup;
  let changesSeen = -1;
  template._setup = (options) => {
    if (!options.partial && changesSeen === helperChanges) return;
    setUp?.(options);
    changesSeen = options.partial ? -1 : helperChanges;
  };
  return template;
}

/** Takes in a template that the build has compiled. */
export function registerTemplate(
  name: string,
  compiled: CompiledTemplate,
  partials: string[] = [],
): void {
  templates[name] = readingInherited(keepHelpers(engine.template(compiled)));
  templatePartials[name] = partials;
}

/** This is the one template engine of the app: every module takes it from here. */
export { engine };
