import type { RuntimeOptions } from 'handlebars';
import engine from 'handlebars/runtime';
import { LOGGER } from '#core/log/logger';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { isArray, isFunction } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';

export type CompiledTemplate = Parameters<typeof engine.template>[0];
export type Template = (context: unknown, options?: RuntimeOptions) => string;

type CreateCompiler = typeof import('./createCompiler').createCompiler;

let createCompiler: CreateCompiler | undefined;
let compiler: typeof Handlebars | undefined;

/** A module that has to compile at once brings the compiler along. */
export function takeCompiler(create: CreateCompiler): void {
  createCompiler = create;
}

/** These must be loaded before a text is compiled: the compiler, and what only such texts use. */
const needed = [async () => takeCompiler((await import('./createCompiler')).createCompiler)];
let loaded = 0;
let loading: Promise<void> | undefined;

/**
 * Loads something together with the compiler, even if this is called after the compiler has loaded.
 */
export function loadWithCompiler(load: () => Promise<void>): void {
  needed.push(load);
}

async function loadMissing(): Promise<void> {
  for (; loaded < needed.length; loaded++) await needed[loaded]?.();
}

/**
 * Most templates are precompiled, so the screens do not wait for the compiler. All callers wait for
 * the same load, so that the rows of a list keep their order. After a failure, the next caller
 * tries again.
 */
export function loadCompiler(): Promise<void> {
  loading ??= loadMissing().finally(() => {
    loading = undefined;
  });
  return loading;
}

export const canCompile = (): boolean => loaded === needed.length;

/**
 * Continues once texts can be compiled, in the order of the calls. If everything is loaded, it
 * continues at once.
 */
export function withCompiler(next: () => void): void {
  if (canCompile()) next();
  else {
    loadCompiler().then(next, (error) =>
      LOGGER.error('The template compiler could not be loaded.', error),
    );
  }
}

/** Escapes a value, but keeps the character references that the server has written into a text. */
export function escapeWritten(value: unknown): string {
  const escaped = engine.escapeExpression(value as string);
  return value instanceof engine.SafeString ? escaped : escaped.replace(/&amp;(?=#?\w+;)/g, '&');
}

interface Container {
  escapeExpression: typeof escapeWritten;
  lookupProperty(owner: unknown, name: string): unknown;
}

/**
 * The templates of the server and of the marketplace get records as the server has written them.
 * These go back to it, so they are not changed for the drawing.
 */
function forWrittenRecords(compiled: CompiledTemplate): CompiledTemplate {
  const template = compiled as { main(container: Container, ...given: unknown[]): string };
  const { main } = template;
  template.main = (container, ...given) => {
    container.escapeExpression = escapeWritten;
    return main(container, ...given);
  };
  return template;
}

engine.compile = (...given) => {
  if (!createCompiler) throw new Error('The template compiler is not loaded yet.');
  compiler ??= createCompiler(engine, forWrittenRecords);
  return compiler.compile(...given);
};

/**
 * The precompiled templates by name. The second record has the paths of the partials that they
 * need.
 */
export const templates: Record<string, Template> = Object.create(null);
export const templatePartials: Record<string, string[]> = Object.create(null);

/** Contexts are often instances of classes, whose members are inherited. */
const inherited = { allowProtoPropertiesByDefault: true, allowProtoMethodsByDefault: true };

const readingInherited =
  (template: Template): Template =>
  (context, options) =>
    template(context, { ...inherited, ...options });

const compiledTexts = new Map<string, Template>();

/** Lists draw all rows with the same text, so it is compiled only once. */
export function compile(text: string): Template {
  const known = compiledTexts.get(text);
  if (known) return known;
  const template = readingInherited(engine.compile(text, { preventIndent: true }));
  compiledTexts.set(text, template);
  return template;
}

/** Tests a value like the engine's own `if`. */
export const isSomething = (value: unknown): boolean =>
  isArray(value) ? value.length > 0 : Boolean(value);

/** Replaces the `if` in a precompiled template. */
export const holds = (value: unknown, context: unknown): boolean =>
  isSomething(isFunction(value) ? value.call(context ?? {}) : value);

/** Resolves a simple name in a precompiled template: to a helper, or else to a field. */
export function named(
  { lookupProperty }: Pick<Container, 'lookupProperty'>,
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

/**
 * Inserts a text of the framework's own bundle, or else the given one. Further values fill its
 * placeholders. The last argument is the engine's own.
 */
engine.registerHelper('frameworkText', (key: string, fallback: string, ...given: unknown[]) =>
  format(frameworkText(key, fallback), ...given.slice(0, -1).map(htmlDecode)),
);

/** The engine runs this before each drawing, and wraps every helper of the app for the template. */
interface WithSetup {
  _setup(options: RuntimeOptions): void;
}

/**
 * Lets a template keep its wrapped helpers until new ones are registered, or until it is used as a
 * partial.
 */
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

/** Registers a template that the build has compiled. */
export function registerTemplate(
  name: string,
  compiled: CompiledTemplate,
  partials: string[] = [],
): void {
  const isForRecords = name.startsWith('zav/');
  const template = engine.template(isForRecords ? forWrittenRecords(compiled) : compiled);
  templates[name] = readingInherited(keepHelpers(template));
  templatePartials[name] = partials;
}

/** The only template engine of the app. Every module imports it from here. */
export { engine };
