import { readFileSync } from 'node:fs';
import { minifySync, type Plugin } from 'vite';
import { buildFolder } from '../bundle/contentNames.ts';
import { hashOf } from '../bundle/scriptNames.ts';
import { calledHelpers } from './calledHelpers.ts';
import { TemplateCatalogue } from './catalogue.ts';
import { precompile } from './precompile.ts';
import type { TemplateFile } from './templateFiles.ts';
import { templateModules } from './templateModules.ts';

const compiler = 'template-compiler';
const compilerFile = new URL(
  '../../node_modules/handlebars/dist/handlebars.min.js',
  import.meta.url,
);

/** The web view compiles a function only when it is called, so a large library doesn't delay the start. */
const startsWhenCalled = (file: URL): string => `export default () => {
  const module = { exports: {} };
  const { exports } = module;
  ${readFileSync(file, 'utf8')}
  return module.exports;
};`;

const ownId = /^(template-compiler$|templates:|templates-on-demand:)/;
const quoted = JSON.stringify;

const importsOf = (found: TemplateFile[]): string =>
  found.map(({ file }) => `\nimport ${quoted(file)};`).join('');

function registering(found: TemplateFile[], textOf: (template: TemplateFile) => string): string {
  const calls = found.map(
    (one) => `registerTemplate(${quoted(one.name)}, ${precompile(textOf(one))});`,
  );
  const engine =
    "import { holds, named, registerTemplate } from '/src/workspace/templates/engine.ts';";
  return [engine, ...calls].join('\n');
}

/** The folder lies beside the module's own file. */
const addingFolder = (folder: string, prefix: string): string => `
  import { addTemplateFolder } from '/src/workspace/templates/templateLoader.ts';
  addTemplateFolder(${quoted(prefix)}, ${quoted(folder)}, import.meta.url);`;

/** The file imports nothing, so loading it runs no code of another screen. */
const standingAlone = (text: string): string =>
  minifySync(
    'template.js',
    `export const helpers = ${quoted(calledHelpers(text))};
    export default (holds, named) => (${precompile(text)});`,
  ).code;

/**
 * Precompiles templates, with HTML escaping, and brings each to the code that draws it.
 *
 * - A source file brings the templates whose full names it spells out, such as 'dyv/cards.vqtpl'.
 *   One that is seldom drawn stays behind if its first line is `{{! on demand }}`.
 * - `import './row.vqtpl'` brings one whose name is computed, or comes from metadata.
 * - `import 'templates-on-demand:ID'` lets the app load any other template of a module, one by one.
 * - `import 'templates:ID'` brings all templates of a module, for tests.
 *
 * A build also puts the text of each template at its path in the package.
 */
export function templates(modules = templateModules): Plugin {
  let catalogue = new TemplateCatalogue(modules);
  let isBuild = false;
  const readAgain = () => {
    catalogue = new TemplateCatalogue(modules);
  };

  /** Returns the scripts of the templates that the app can load one by one, and their folder, which changes with them. */
  function loadedAlone(moduleId: string) {
    const texts = catalogue
      .ofModule(moduleId)
      .map((one) => [`${one.name}.js`, standingAlone(catalogue.textOf(one))] as const);
    return { folder: `${moduleId}-${hashOf(quoted(texts))}`, texts };
  }

  return {
    name: 'templates',
    configResolved({ command }) {
      isBuild = command === 'build';
    },
    watchChange: readAgain,
    resolveId: { filter: { id: ownId }, handler: (id) => `\0${id}` },
    load(id) {
      const [scheme, moduleId = ''] = id.split(':');
      if (scheme === `\0${compiler}`) return startsWhenCalled(compilerFile);
      if (scheme === '\0templates') return importsOf(catalogue.ofModule(moduleId));
      if (scheme === '\0templates-on-demand') {
        const folder = isBuild ? loadedAlone(moduleId).folder : moduleId;
        return addingFolder(folder, catalogue.prefixOf(moduleId));
      }
      if (!id.endsWith('.vqtpl')) return undefined;
      const watch = (file: string) => this.addWatchFile(file);
      return registering(catalogue.madeFrom(id), (template) => catalogue.textOf(template, watch));
    },
    transform: {
      filter: { id: /\.ts$/, code: '.vqtpl' },
      // The imports stand at the end, so the source map stays right.
      handler: (code, id) => ({ code: code + importsOf(catalogue.namedIn(id, code)), map: null }),
    },
    generateBundle() {
      const emit = (fileName: string, source: string) =>
        this.emitFile({ type: 'asset', fileName, source });
      for (const moduleId of Object.keys(modules)) {
        for (const template of catalogue.ofModule(moduleId)) {
          emit(template.packagePath, catalogue.textOf(template));
        }
        const { folder, texts } = loadedAlone(moduleId);
        for (const [name, text] of texts) emit(`${buildFolder}/${folder}/${name}`, text);
      }
    },
  };
}
