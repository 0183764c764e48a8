import { compile, type Template } from './engine';
import { type TemplateCallback, TemplateObject } from './templateObject';

/** A template whose text the caller has, such as a row that the server describes. */
export class TextTemplate extends TemplateObject {
  /** The markup. */
  readonly compiledTemplate: string;

  constructor(
    readonly nonCompiledTemplate: string,
    options?: unknown,
  ) {
    super(true, options);
    this.compiledTemplate = this.compileTemplate(nonCompiledTemplate, options);
  }

  getTemplate(
    callback?: TemplateCallback,
    scope: unknown = this,
    additionalConfig?: unknown,
  ): void {
    this.handOver(this.compiledTemplate, callback, scope, additionalConfig);
  }

  getCompiledTemplate(): Template {
    return compile(this.nonCompiledTemplate);
  }

  getRawTpl(callback: TemplateCallback, scope: unknown = this, config?: unknown): void {
    callback.call(scope, this.nonCompiledTemplate, config);
  }
}
