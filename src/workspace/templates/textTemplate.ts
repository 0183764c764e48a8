import { isEmpty } from '#core/values/kinds';
import { canCompile, compile, type Template, withCompiler } from './engine';
import { type TemplateCallback, TemplateObject } from './templateObject';

/** A template whose text the caller already has, such as a row that the server describes. */
export class TextTemplate extends TemplateObject {
  constructor(
    readonly nonCompiledTemplate: string,
    options?: unknown,
  ) {
    super(true, options);
  }

  /**
   * Returns the markup. Like `compileTemplate`, this needs the compiler, for which `getTemplate`
   * waits.
   */
  get compiledTemplate(): string {
    return this.compileTemplate(this.nonCompiledTemplate, this.tmplOpts);
  }

  getTemplate(
    callback?: TemplateCallback,
    scope: unknown = this,
    additionalConfig?: unknown,
  ): void {
    const draw = () =>
      this.handOver(this.draw(this.nonCompiledTemplate), callback, scope, additionalConfig);
    if (isEmpty(this.tmplOpts)) draw();
    else withCompiler(draw);
  }

  getCompiledTemplate(): Template | undefined {
    return canCompile() ? compile(this.nonCompiledTemplate) : undefined;
  }

  getRawTpl(callback: TemplateCallback, scope: unknown = this, config?: unknown): void {
    withCompiler(() => callback.call(scope, this.nonCompiledTemplate, config));
  }
}
