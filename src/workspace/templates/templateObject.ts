import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { joinAddress, stripTrailingSlash } from '#core/paths/join';
import { isArray, isEmpty, isFunction, isString } from '#core/values/kinds';
import { compile, engine, type Template } from './engine';
import type { PartialRegistry } from './filePartials';

// What comes back and what is handed through are agreed between a template's caller and its callback.
// biome-ignore lint/suspicious/noExplicitAny: see above
export type TemplateCallback = (result: any, ...given: any[]) => void;

export const listOf = (names: string | string[]): string[] => (isArray(names) ? names : [names]);

/** One use of a template with its data, whatever the form of the template. */
export abstract class TemplateObject {
  /** Scripts register functions and partials with the engine. */
  readonly templateHandler = engine;
  /** The partials of each file that this object loads. Scripts read them. */
  readonly partialTemplatesReg: Record<string, PartialRegistry> = {};

  constructor(
    /** True if the template is a text and not a file. */
    public isTemplateDOM: boolean,
    /** The data. */
    readonly tmplOpts?: unknown,
    readonly basePath = '',
  ) {}

  /** The callback gets the markup, the scope and the configuration. It runs once for each file. */
  abstract getTemplate(
    callback?: TemplateCallback,
    scope?: unknown,
    additionalConfig?: unknown,
  ): void;

  /**
   * For callers that draw many records. Returns undefined while the template or the compiler is not
   * loaded.
   */
  abstract getCompiledTemplate(): Template | undefined;

  /** The callback gets the template itself and the configuration. */
  abstract getRawTpl(callback: TemplateCallback, scope?: unknown, config?: unknown): void;

  /** Starts to load a precompiled template that will be drawn soon. */
  prefetch(): void {}

  /**
   * Without data, a text is returned unchanged, including its placeholders. Any other text needs
   * the compiler, so call this in the callback of `getRawTpl` or of `withCompiler`.
   */
  compileTemplate(template: string | Template, options?: unknown): string {
    if (!isString(template)) return template(options);
    return isEmpty(options) ? template : compile(template)(options);
  }

  /** A mistake in a template or in one of its helpers is logged, and the caller still gets a result. */
  protected draw(template: string | Template): string {
    try {
      return this.compileTemplate(template, this.tmplOpts);
    } catch (error) {
      LOGGER.error(`A template has a mistake: ${(error as Error).message}`);
      return '';
    }
  }

  getBasePath(prepended?: string | null, appended?: string | null): string {
    const folder = joinAddress(prepended, needs.preferences.getTemplatesPath(), appended);
    return stripTrailingSlash(folder);
  }

  isFile(path: string | string[]): boolean {
    const paths = listOf(path);
    const isFile =
      paths.length > 0 && paths.every((one) => /\.(vqtpl|html|hbs|handlebars)$/i.test(one));
    this.isTemplateDOM = !isFile;
    return isFile;
  }

  protected handOver(
    markup: string,
    callback?: TemplateCallback,
    scope?: unknown,
    additionalConfig?: unknown,
  ): void {
    if (isFunction(callback)) callback.call(scope, markup, scope, additionalConfig);
  }
}
