import type { RuntimeOptions } from 'handlebars';
import engine from 'handlebars/runtime';
import startCompiler from 'template-compiler';

export type Template = (context: unknown, options?: RuntimeOptions) => string;

let compiler: typeof Handlebars | undefined;

/** Most templates come precompiled. The compiler starts with the first one that does not. */
engine.compile = (...given) => {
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

/** The template modules call it with what the build has compiled. */
export function registerTemplate(
  name: string,
  compiled: TemplateSpecification,
  partials: string[] = [],
): void {
  templates[name] = readingInherited(engine.template(compiled));
  templatePartials[name] = partials;
}

/** The one template engine of the app: every module takes it from here. */
export { engine };
