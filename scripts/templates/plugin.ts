import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';
import { withPartials } from './partials.ts';
import { precompile } from './precompile.ts';
import { forScreen } from './screenSizes.ts';
import { type TemplateFile, templateFiles } from './templateFiles.ts';
import { templateModules } from './templateModules.ts';

const compiler = 'template-compiler';
const compilerFile = new URL(
  '../../node_modules/handlebars/dist/handlebars.min.js',
  import.meta.url,
);

/** The web view only skims a function that nobody has called, so a large library costs no start-up time. */
const startsWhenCalled = (file: URL): string => `export default () => {
  const module = { exports: {} };
  const { exports } = module;
  ${readFileSync(file, 'utf8')}
  return module.exports;
};`;

const scheme = 'templates:';

/**
 * `import 'templates:ID'` registers the templates of a module, precompiled, with HTML escaping.
 * A build also puts the text of each at its path in the package.
 */
export function templates(modules = templateModules): Plugin {
  const allFiles = () => Object.values(modules).flatMap(templateFiles);
  /** Gives the whole text of a template, and tells the files that it comes from. */
  const textReader = (tell: (file: string) => void) => {
    const files = new Map(allFiles().map(({ packagePath, file }) => [packagePath, file]));
    const read = (packagePath: string) => {
      const file = files.get(packagePath);
      if (!file) throw new Error(`There is no template ${packagePath}.`);
      tell(file);
      return readFileSync(file, 'utf8');
    };
    return ({ packagePath, size }: TemplateFile) =>
      forScreen(size, withPartials(packagePath, read));
  };
  return {
    name: 'templates',
    resolveId: (id) => (id === compiler || id.startsWith(scheme) ? `\0${id}` : undefined),
    load(id) {
      if (id === `\0${compiler}`) return startsWhenCalled(compilerFile);
      const module = id.startsWith(`\0${scheme}`) && modules[id.slice(scheme.length + 1)];
      if (!module) return undefined;
      const textOf = textReader((file) => this.addWatchFile(file));
      const registrations = templateFiles(module).map((template) => {
        const compiled = precompile(textOf(template));
        return `registerTemplate(${JSON.stringify(template.name)}, ${compiled});`;
      });
      const engine =
        "import { named, registerTemplate } from '/src/workspace/templates/engine.ts';";
      return [engine, ...registrations].join('\n');
    },
    generateBundle() {
      const textOf = textReader(() => {});
      for (const template of allFiles()) {
        this.emitFile({ type: 'asset', fileName: template.packagePath, source: textOf(template) });
      }
    },
  };
}
