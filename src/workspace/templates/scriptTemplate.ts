import { vq } from '#core/root';
import type { Template } from './engine';
import type { TemplateManager } from './templateManager';
import { type TemplateCallback, TemplateObject } from './templateObject';

/** The class with which scripts make a template, whatever its form is. */
export class ScriptTemplate extends TemplateObject {
  private readonly template: TemplateObject;

  constructor(...given: Parameters<TemplateManager['createTemplate']>) {
    const template = vq.templateManager.createTemplate(...given);
    super(template.isTemplateDOM, template.tmplOpts, template.basePath);
    // Scripts read its members here, too.
    Object.assign(this, template);
    this.template = template;
  }

  /** Scripts take every template for an object of this class, whoever has made it. */
  static override [Symbol.hasInstance](value: unknown): boolean {
    // biome-ignore lint/complexity/noThisInStatic: A class that extends this one has only its own objects.
    const Class = this === ScriptTemplate ? TemplateObject : this;
    return Function.prototype[Symbol.hasInstance].call(Class, value);
  }

  getTemplate(...given: Parameters<TemplateObject['getTemplate']>): void {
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
