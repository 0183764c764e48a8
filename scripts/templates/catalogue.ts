import { readFileSync } from 'node:fs';
import path from 'node:path';
import { liesIn } from '../bundle/liesIn.ts';
import { withFrameParts } from './frameParts.ts';
import { withPartials } from './partials.ts';
import { forScreen } from './screenSizes.ts';
import { type TemplateFile, templateFiles } from './templateFiles.ts';
import type { TemplateModule } from './templateModules.ts';

const quotedName = /["'`]([\w/-]+)\.vqtpl["'`]/g;

const isOnDemand = (file: string) => readFileSync(file, 'utf8').startsWith('{{! on demand }}');

/** The templates in the project's folders. They are read once, when the catalogue is made. */
export class TemplateCatalogue {
  private readonly modules: Record<string, TemplateModule>;
  private readonly byModule: Map<string, TemplateFile[]>;
  private readonly all: TemplateFile[];

  constructor(modules: Record<string, TemplateModule>) {
    this.modules = modules;
    this.byModule = new Map(Object.entries(modules).map(([id, one]) => [id, templateFiles(one)]));
    this.all = [...this.byModule.values()].flat();
  }

  ofModule(moduleId: string): TemplateFile[] {
    const found = this.byModule.get(moduleId);
    if (!found) throw new Error(`The table of template modules has no ${moduleId}.`);
    return found;
  }

  /** Returns the prefix of all names in a module. */
  prefixOf(moduleId: string): string {
    const [shortest = '', ...others] = Object.values(this.modules[moduleId]?.prefixes ?? {}).sort();
    const odd = others.find((prefix) => !prefix.startsWith(shortest));
    if (odd) throw new Error(`The prefix ${odd} of ${moduleId} must begin with ${shortest}.`);
    return shortest;
  }

  /** A file for both screen sizes gives two templates. */
  madeFrom(file: string): TemplateFile[] {
    const found = this.all.filter((template) => template.file === path.normalize(file));
    if (found.length === 0) throw new Error(`${file} lies in no folder of a template module.`);
    return found;
  }

  /** Bindings have templates with the same name, so only those of the source file's own module count. */
  namedIn(sourceFile: string, code: string): TemplateFile[] {
    const names = [...code.matchAll(quotedName)].map(([, name]) => name);
    return Object.entries(this.modules)
      .filter(([, { prefixes }]) => Object.keys(prefixes).some((one) => liesIn(one, sourceFile)))
      .flatMap(([moduleId]) => this.ofModule(moduleId))
      .filter(({ name, file }) => names.includes(name) && !isOnDemand(file));
  }

  /** Returns the whole text of a template. The callback gets each file from which it is read. */
  textOf(template: TemplateFile, onRead?: (file: string) => void): string {
    const { packagePath, size, partsFolder = '' } = template;
    const readFile = (file: string) => {
      onRead?.(file);
      return readFileSync(file, 'utf8');
    };
    const readPart = (name: string) => readFile(path.resolve(partsFolder, `${name}.vqpart`));
    const read = (wanted: string) => {
      const { file } = this.all.find((template) => template.packagePath === wanted) ?? {};
      if (!file) throw new Error(`There is no template ${wanted}.`);
      return readFile(file);
    };
    return forScreen(size, withFrameParts(withPartials(packagePath, read), readPart));
  }
}
