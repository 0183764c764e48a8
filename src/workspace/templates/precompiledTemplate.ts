import { globalEvents } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { joinAddress } from '#core/paths/join';
import '#core/paths/templatePaths';
import { vq } from '#core/root';
import { isArray } from '#core/values/kinds';
import { getTemplatePath } from '#core/values/templateFiles';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { engine, type Template, templatePartials, templates } from './engine';
import { lastPiece, withoutExtension } from './fileNames';
import { templateModuleKeys } from './moduleKeys';
import { prefetchTemplate, withTemplate } from './templateLoader';
import { listOf, type TemplateCallback, TemplateObject } from './templateObject';

function nameBelow(folder: string, path: string): string | undefined {
  const start = folder ? path.indexOf(folder) : -1;
  return start < 0 ? undefined : withoutExtension(path.slice(start + folder.length));
}

/**
 * Templates are registered by their paths below the template folder of the framework or of the
 * marketplace.
 */
function nameBelowFolder(path: string): string | undefined {
  const name = nameBelow(vq.util.getFWTemplatePath(), path);
  if (name !== undefined) return name;
  const own = getTemplatePath();
  return nameBelow(own && `${own}/`, path);
}

function registerPartials(name: string, known = new Set<string>()): void {
  for (const path of templatePartials[name] ?? []) {
    if (known.has(path)) continue;
    known.add(path);
    const partial = nameBelowFolder(path) ?? withoutExtension(lastPiece(path));
    registerPartials(partial, known);
    engine.registerPartial(path, templates[partial] ?? '');
  }
}

function reportMissing(name: string, inFolder: string): void {
  const places = [...new Set([inFolder, name])].join(' or ');
  LOGGER.error(`There is no precompiled template under ${places}.`);
  globalEvents.raiseEvent('filemissing', name);
}

const withTemplateModules = (next: () => void): void =>
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(templateModuleKeys()), next);

/**
 * A template that the build has compiled. Most are loaded with the code that draws them, and the
 * others on demand.
 */
export class PrecompiledTemplate extends TemplateObject {
  /** A single name, or a list of them. */
  readonly TemplateUrls: string | string[];

  constructor(files: string | string[], options: unknown, basePath: string) {
    super(false, options, basePath);
    this.TemplateUrls = isArray(files) ? files.map(withoutExtension) : withoutExtension(files);
  }

  getTemplate(callback?: TemplateCallback, scope?: unknown, additionalConfig?: unknown): void {
    // Each template waits for the previous one, since some of a list may not be loaded yet.
    const drawInOrder = ([name, ...later]: string[]): void => {
      if (name === undefined) return;
      this.load(name, (template) => {
        // The caller still has to get a result.
        if (!template) reportMissing(name, this.nameInFolder(name));
        const markup = template ? this.draw(template) : '';
        this.handOver(markup, callback, scope, additionalConfig);
        drawInOrder(later);
      });
    };
    withTemplateModules(() => drawInOrder(listOf(this.TemplateUrls)));
  }

  getCompiledTemplate(): Template | undefined {
    return this.find(String(this.TemplateUrls));
  }

  getRawTpl(callback: TemplateCallback, scope: unknown = this, config?: unknown): void {
    const name = String(this.TemplateUrls);
    const load = () => this.load(name, (template) => callback.call(scope, template, config));
    if (templates[this.nameInFolder(name)]) load();
    else withTemplateModules(load);
  }

  override prefetch(): void {
    // Without their modules, the templates' folder isn't known.
    withTemplateModules(() => {
      for (const name of listOf(this.TemplateUrls)) prefetchTemplate(this.nameInFolder(name));
    });
  }

  private nameInFolder(name: string): string {
    return nameBelowFolder(joinAddress(this.basePath, name)) ?? name;
  }

  private load(name: string, done: (template?: Template) => void): void {
    const inFolder = this.nameInFolder(name);
    const finish = () => done(this.find(name));
    withTemplate(inFolder, () => {
      if (templates[inFolder] || inFolder === name) finish();
      else withTemplate(name, finish);
    });
  }

  /** If two templates have the same plain name, the one in the folder takes precedence. */
  private find(name: string): Template | undefined {
    const inFolder = this.nameInFolder(name);
    const known = templates[inFolder] ? inFolder : name;
    if (templatePartials[known]?.length) registerPartials(known);
    return templates[known];
  }
}
