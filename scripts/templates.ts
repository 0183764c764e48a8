import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import Handlebars from 'handlebars';
import type { Plugin } from 'vite';

interface TemplateModule {
  /** Where the package keeps the files, for screens that fetch them one by one. */
  packageFolder: string;
  /** What stands before the names of a folder's templates. The innermost folder counts. */
  prefixes: Record<string, string>;
}

/** A template lies beside the code that draws it. This table gives it the name that callers use. */
export const templateModules: Record<string, TemplateModule> = {
  jqtbs_UITEMPLATES: {
    packageFolder: 'fulfilment/VAVAVUrezivudu/UITemplates/jqtbs',
    prefixes: { 'src/phone': '', 'src/phone/fields': 'fdf/' },
  },
  IMPL_COMPILED_TEMPLATE: {
    packageFolder: 'templates',
    prefixes: { 'src/marketplace': 'zav/fulfilment/' },
  },
};

const extension = '.vqtpl';

const templateFilesBelow = (folder: string): string[] =>
  existsSync(folder)
    ? readdirSync(folder, { recursive: true, encoding: 'utf8' })
        .filter((file) => file.endsWith(extension))
        .map((file) => path.resolve(folder, file))
    : [];

/** The files of a module, by the names of their templates. */
function filesOf({ prefixes }: TemplateModule): Record<string, string> {
  const names = new Map<string, string>();
  for (const folder of Object.keys(prefixes).sort()) {
    for (const file of templateFilesBelow(folder)) {
      names.set(file, prefixes[folder] + path.basename(file, extension));
    }
  }
  const files: Record<string, string> = {};
  for (const [file, name] of names) {
    if (files[name]) throw new Error(`${files[name]} and ${file} have the same name.`);
    files[name] = file;
  }
  return files;
}

const packagePath = ({ packageFolder }: TemplateModule, name: string) =>
  `${packageFolder}/${name}${extension}`;

type Read = (packagePath: string) => string;

const partial = /(^[ \t]*)?\{\{>\s*([^\s}]+)\s*\}\}([ \t]*\r?\n)?/gm;

/** Puts partials in the place of their names, which are their paths in the package. */
function withPartials(packagePath: string, read: Read, outer: string[] = []): string {
  if (outer.includes(packagePath)) throw new Error(`${packagePath} holds itself.`);
  const inner = [...outer, packagePath];
  const text = read(packagePath).replace(
    partial,
    (_, indent: string | undefined, name: string, lineEnd: string | undefined) => {
      // As in the engine, a partial alone on its line takes the line's end with it.
      const isAlone = indent !== undefined && lineEnd !== undefined;
      const end = isAlone ? '' : (lineEnd ?? '');
      return (indent ?? '') + withPartials(name, read, inner) + end;
    },
  );
  if (/\{\{[~#]*>/.test(text))
    throw new Error(`A partial in ${packagePath} takes more than a name.`);
  return text;
}

const scheme = 'templates:';

/**
 * `import 'templates:ID'` registers the templates of a module, precompiled, with HTML escaping.
 * A build also puts each file at its path in the package.
 */
export function templates(modules = templateModules): Plugin {
  const packageFiles = () =>
    new Map(
      Object.values(modules).flatMap((module) =>
        Object.entries(filesOf(module)).map(([name, file]) => [packagePath(module, name), file]),
      ),
    );
  return {
    name: 'templates',
    // The package's main file is for Node and brings a writer of source maps along.
    config: () => ({
      resolve: { alias: [{ find: /^handlebars$/, replacement: 'handlebars/dist/handlebars.js' }] },
    }),
    resolveId: (id) => (id.startsWith(scheme) ? `\0${id}` : undefined),
    load(id) {
      const module = id.startsWith(`\0${scheme}`) && modules[id.slice(scheme.length + 1)];
      if (!module) return undefined;
      const files = packageFiles();
      const read = (path: string) => {
        const file = files.get(path);
        if (!file) throw new Error(`There is no template ${path}.`);
        this.addWatchFile(file);
        return readFileSync(file, 'utf8');
      };
      const registrations = Object.keys(filesOf(module))
        .sort()
        .map((name) => {
          const compiled = Handlebars.precompile(withPartials(packagePath(module, name), read));
          return `registerTemplate(${JSON.stringify(name)}, ${compiled});`;
        });
      const engine = "import { registerTemplate } from '/src/workspace/templates/engine.ts';";
      return [engine, ...registrations].join('\n');
    },
    generateBundle() {
      for (const [fileName, file] of packageFiles()) {
        this.emitFile({ type: 'asset', fileName, source: readFileSync(file) });
      }
    },
  };
}
