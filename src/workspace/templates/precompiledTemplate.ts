import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { joinAddress } from '#core/paths/join';
import '#core/paths/templatePaths';
import { vq } from '#core/root';
import { isArray } from '#core/values/kinds';
import { getTemplatePath } from '#core/values/templateFiles';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { engine, type Template, templatePartials, templates } from './engine';
import { lastPiece, withoutExtension } from './fileNames';
import { listOf, type TemplateCallback, TemplateObject } from './templateObject';

/** Templates are registered by their paths below the template folder of the framework or the marketplace. */
function nameBelowFolder(path: string): string | undefined {
  const own = getTemplatePath();
  const folders = [vq.util.getFWTemplatePath(), own && `${own}/`];
  const folder = folders.find((one) => one && path.includes(one));
  return folder && withoutExtension(path.slice(path.indexOf(folder) + folder.length));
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

/** Templates that the build has compiled. They come with the binding's and the marketplace's modules. */
export class PrecompiledTemplate extends TemplateObject {
  /** One name, or a list of them. */
  readonly TemplateUrls: string | string[];

  constructor(files: string | string[], options: unknown, basePath: string) {
    super(false, options, basePath);
    this.TemplateUrls = isArray(files) ? files.map(withoutExtension) : withoutExtension(files);
  }

  getTemplate(callback?: TemplateCallback, scope?: unknown, additionalConfig?: unknown): void {
    const modules = [
      `${needs.systemPreferences.getFramework()}_UITEMPLATES`,
      'IMPL_COMPILED_TEMPLATE',
    ];
    WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(modules), () => {
      for (const name of listOf(this.TemplateUrls)) {
        const template = this.find(name);
        // Its caller waits for it all the same.
        if (!template) LOGGER.error(`There is no precompiled template ${name}.`);
        const markup = template?.(this.tmplOpts) ?? '';
        this.handOver(markup, callback, scope, additionalConfig);
      }
    });
  }

  getCompiledTemplate(): Template | undefined {
    return this.find(String(this.TemplateUrls));
  }

  getRawTpl(callback: TemplateCallback, scope: unknown = this, config?: unknown): void {
    callback.call(scope, this.getCompiledTemplate(), config);
  }

  /** The folder's own template comes before another one with the same plain name. */
  private find(name: string): Template | undefined {
    const inFolder = nameBelowFolder(joinAddress(this.basePath, name)) ?? name;
    const known = templates[inFolder] ? inFolder : name;
    registerPartials(known);
    return templates[known];
  }
}
