import { readFileSync } from 'node:fs';
import Handlebars from 'handlebars';
import type { Plugin } from 'vite';
import { withPartials } from './partials.ts';
import { templateFiles } from './templateFiles.ts';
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
 * A build also puts each file at its path in the package.
 */
export function templates(modules = templateModules): Plugin {
  const allFiles = () => Object.values(modules).flatMap(templateFiles);
  return {
    name: 'templates',
    resolveId: (id) => (id === compiler || id.startsWith(scheme) ? `\0${id}` : undefined),
    load(id) {
      if (id === `\0${compiler}`) return startsWhenCalled(compilerFile);
      const module = id.startsWith(`\0${scheme}`) && modules[id.slice(scheme.length + 1)];
      if (!module) return undefined;
      const files = new Map(allFiles().map(({ packagePath, file }) => [packagePath, file]));
      const read = (packagePath: string) => {
        const file = files.get(packagePath);
        if (!file) throw new Error(`There is no template ${packagePath}.`);
        this.addWatchFile(file);
        return readFileSync(file, 'utf8');
      };
      const registrations = templateFiles(module).map(({ name, packagePath }) => {
        const compiled = Handlebars.precompile(withPartials(packagePath, read));
        return `registerTemplate(${JSON.stringify(name)}, ${compiled});`;
      });
      const engine = "import { registerTemplate } from '/src/workspace/templates/engine.ts';";
      return [engine, ...registrations].join('\n');
    },
    generateBundle() {
      for (const { packagePath, file } of allFiles()) {
        this.emitFile({ type: 'asset', fileName: packagePath, source: readFileSync(file) });
      }
    },
  };
}
