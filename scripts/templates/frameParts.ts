import Handlebars from 'handlebars';

const usesParts = /\[\[#?>/;
const partName = /\[\[#?>\s*([\w-]+)/g;

/** While the build's own tags run, the braces of the later run are replaced by characters of private use. */
const forBuild = (text: string) =>
  text
    .replaceAll('{', '\ue000')
    .replaceAll('}', '\ue001')
    .replaceAll('[[', '{{')
    .replaceAll(']]', '}}');

const forApp = (text: string) => text.replaceAll('\ue000', '{').replaceAll('\ue001', '}');

/** A form has hundreds of fields, and each line break between two tags would become a text node. */
const inOneLine = (text: string) => text.replace(/(?<=>)\s*\n\s*|\s*\n\s*(?=<)/g, '').trim();

/**
 * Runs the tags in double square brackets, which have the engine's own syntax but run during the build. `[[> name
 * option=true]]` inserts a part, and `[[#> name]]…[[/name]]` puts a part around a text.
 */
export function withFrameParts(text: string, readPart: (name: string) => string): string {
  if (!usesParts.test(text)) return text;
  const partials: Record<string, Handlebars.TemplateDelegate> = {};
  const compile = (source: string): Handlebars.TemplateDelegate => {
    for (const [, name = ''] of source.matchAll(partName)) {
      partials[name] ??= compile(readPart(name).trim());
    }
    return Handlebars.compile(forBuild(source), { noEscape: true, ignoreStandalone: true });
  };
  return inOneLine(forApp(compile(text)({}, { partials })));
}
