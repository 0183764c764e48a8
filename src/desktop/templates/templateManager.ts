import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { loadCompiler, type Template, withCompiler } from '#workspace/templates/engine';
import { fetchWithPartials } from '#workspace/templates/filePartials';
import { getFile } from '#workspace/templates/templateFiles';
import { TemplateManager } from '#workspace/templates/templateManager';
import { type TemplateCallback, TemplateObject } from '#workspace/templates/templateObject';

type CallbackArguments = Parameters<TemplateObject['getTemplate']>;

interface PartialsRequest {
  callback?: TemplateCallback;
  scope?: unknown;
  additionalConfig?: unknown;
}

/** The steps of `getTemplate`, which scripts can also take one by one. */
const steps = {
  prepareTplAjax(
    address: string,
    success: (text: string, address: string) => void,
    failure?: () => void,
  ): void {
    getFile(
      address,
      (text) => success(text, address),
      () => failure?.(),
    );
  },

  requestFileAsJsorVqtpl(template: TemplateObject, ...given: CallbackArguments): void {
    template.getTemplate(...given);
  },

  checkAndRegisterPartialTemplates(
    template: TemplateObject,
    address: string,
    _isPartial: boolean,
    { callback, scope, additionalConfig }: PartialsRequest = {},
  ): void {
    withCompiler(() =>
      fetchWithPartials(getFile, address, (text) => {
        const markup = template.compileTemplate(text, template.tmplOpts);
        callback?.call(scope, markup, scope, additionalConfig);
      }),
    );
  },
};

Object.assign(TemplateObject.prototype, steps);

export type TemplateSteps = typeof steps;

/** The class with which scripts make a template, whatever its form is. */
export class DesktopTemplate extends TemplateObject {
  private readonly template: TemplateObject;

  constructor(...given: Parameters<TemplateManager['createTemplate']>) {
    const template = vq.templateManager.createTemplate(...given);
    super(template.isTemplateDOM, template.tmplOpts, template.basePath);
    // Scripts read its members here, too.
    Object.assign(this, template);
    this.template = template;
  }

  getTemplate(...given: CallbackArguments): void {
    this.template.getTemplate(...given);
  }

  getCompiledTemplate(): Template | undefined {
    return this.template.getCompiledTemplate();
  }

  getRawTpl(callback: TemplateCallback, scope: unknown = this, config?: unknown): void {
    this.template.getRawTpl(callback, scope, config);
  }

  override prefetch(): void {
    this.template.prefetch();
  }
}

// The first handlers of a screen may need the markup of a text at once.
loadCompiler().catch((error) => LOGGER.error('The template compiler could not be loaded.', error));

// The desktop's server only knows the plain address of a template, so no version is added to it.
vq.templateManager = Object.assign(new TemplateManager(getFile), {
  templateManagerClass: DesktopTemplate,
});
