import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { loadCompiler, withCompiler } from '#workspace/templates/engine';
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
    const draw = (text: string) => {
      const markup = template.compileTemplate(text, template.tmplOpts);
      callback?.call(scope, markup, scope, additionalConfig);
    };
    template.partialTemplatesReg[address] ??= {};
    const registry = template.partialTemplatesReg[address];
    withCompiler(() => fetchWithPartials(getFile, address, draw, registry));
  },
};

Object.assign(TemplateObject.prototype, steps);

export type TemplateSteps = typeof steps;

// The first handlers of a screen may need the markup of a text at once.
loadCompiler().catch((error) => LOGGER.error('The template compiler could not be loaded.', error));

// The desktop's server only knows the plain address of a template, so no version is added to it.
vq.templateManager = new TemplateManager(getFile);
