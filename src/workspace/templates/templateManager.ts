import { vq } from '#core/root';
import { stringToBoolean } from '#core/values/flags';
import { getTemplatePath, isFilePath } from '#core/values/templateFiles';
import { preferences } from '#metadata/preferences/preferences';
import { FileTemplate } from './fileTemplate';
import { PrecompiledTemplate } from './precompiledTemplate';
import { ScriptTemplate } from './scriptTemplate';
import './templateFunctions';
import { type FetchTemplate, shareFile } from './templateFiles';
import type { TemplateObject } from './templateObject';
import { TextTemplate } from './textTemplate';

type Manager = TemplateManager;

declare global {
  interface VqTemplateManager extends Manager {}
}

/** Turns templates and data into markup. How a file is loaded depends on the binding. */
export class TemplateManager {
  readonly templateManagerClass = ScriptTemplate;
  /** True if templates are precompiled, in modules. */
  isJSFile = false;

  constructor(private readonly fetch: FetchTemplate) {
    this.reInitIsJsFile();
  }

  /** Reads the new preferences. */
  reInitIsJsFile(): void {
    this.isJSFile = stringToBoolean(preferences.getLoadCompiledTemplate());
  }

  /** The template is a file below the base path, a list of files, or the text itself. */
  createTemplate(
    template: string | string[],
    options?: unknown,
    basePath?: string | null,
  ): TemplateObject {
    if (!isFilePath(template)) return new TextTemplate(String(template), options);
    const folder = basePath || getTemplatePath();
    return this.isJSFile
      ? new PrecompiledTemplate(template, options, folder)
      : new FileTemplate(this.fetch, template, options, folder);
  }
}

// If a binding has registered its own, that stays.
vq.templateManager ??= new TemplateManager(shareFile);
