import { vq } from '#core/root';
import { withCompiler } from '#workspace/templates/engine';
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

/** As scripts see the class. */
export type ScriptTemplate = new (
  ...given: Parameters<TemplateManager['createTemplate']>
) => TemplateObject & typeof steps;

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

/** The desktop's server only knows the plain address of a template, so no version is added to it. */
class DesktopTemplateManager extends TemplateManager {
  /** Scripts also make a template with `new`, whatever its form is. */
  override readonly templateManagerClass = new Proxy(TemplateObject, {
    construct: (_, given: Parameters<TemplateManager['createTemplate']>) =>
      this.createTemplate(...given),
  });
}

Object.assign(TemplateObject.prototype, steps);

vq.templateManager = new DesktopTemplateManager(getFile);
