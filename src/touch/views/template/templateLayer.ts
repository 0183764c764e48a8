import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { publish } from '#core/registries/publish';
import { loadLimit } from '#core/startup/loadLimit';
import { isEmpty, isFunction } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { createCompiler } from '#workspace/templates/createCompiler';
import {
  compile,
  engine,
  loadCompiler,
  takeCompiler,
  withCompiler,
} from '#workspace/templates/engine';

type Options = Record<string, unknown>;
type UseMarkup = (markup: string, layer: TemplateLayer) => void;

// Scripts expect the markup of a text as the result of a call.
takeCompiler(createCompiler);

/** The texts of all templates that have loaded, by their paths. */
const repository: Record<string, string> = Object.create(null);

/** Loads a template from this binding's folder, and draws it with options of its own. */
export class TemplateLayer {
  readonly tmplHandler = engine;
  readonly tmpl = '';
  input: string;
  tmplOpts: Options = {};

  constructor(path: string, options?: Options) {
    LOGGER.log('tmplLayer constructor is called');
    this.input = this.getBasePath() + path;
    LOGGER.log('url obtained=====', this.input);
    if (options && !isEmpty(options)) this.tmplOpts = options;
    // The helpers of some templates load with the compiler.
    loadCompiler().catch((error) => LOGGER.error('Invalid template provider', error));
  }

  getBasePath(): string {
    return 'VAVAVUrezivudu/UITemplates/jqm/';
  }

  setParams(key: string, value: unknown): void {
    this.tmplOpts[key] = value;
  }

  getParams(key: string): unknown {
    return this.tmplOpts[key] || '';
  }

  resetOpts(): void {
    this.tmplOpts = {};
  }

  /** The app on the phone has the templates in its package, in a folder named after the context root. */
  prepareTplAjax(): JQuery.jqXHR<string> {
    const folder = (needs.workspace.getContextRoot() ?? '').split('/').at(-2);
    return $.ajax({
      url: needs.isHybrid ? `${folder}/${this.input}` : this.input,
      method: 'GET',
      cache: false,
      contentType: 'application/json',
      dataType: 'text',
      timeout: loadLimit,
    });
  }

  /** Calls back with the markup and this layer. That happens at once if the template has loaded before. */
  getTemplate(callback?: UseMarkup, scope?: unknown): void {
    LOGGER.log('inside getTemplate method ');
    const known = repository[this.input];
    if (known) {
      this.ajaxSuccess(callback, known, scope);
      return;
    }
    this.prepareTplAjax().then(
      (text) => {
        LOGGER.log('inside getTemplate method', this.input);
        repository[this.input] = text;
        this.ajaxSuccess(callback, text, scope);
      },
      (request) => this.ajaxFails(request),
    );
  }

  /** Calls back with the template's text, without compiling it. */
  getRawTpl(callback?: (this: TemplateLayer, text: string) => void): void {
    this.prepareTplAjax().done((text) => {
      if (isFunction(callback)) callback.call(this, text);
    });
  }

  ajaxSuccess(callback: UseMarkup | undefined, text: string, scope?: unknown): void {
    withCompiler(() => {
      const markup = this.compileTpl(text);
      if (isFunction(callback)) callback.call(scope, markup, this);
    });
  }

  ajaxFails(request: unknown): void {
    LOGGER.error('Template loading failed', request);
  }

  compileTpl(text: string, options: Options = this.tmplOpts): string {
    return compile(text)(options);
  }

  isFile(path: string): boolean {
    return /\.(vqtpl|html|hbs|handlebars)$/i.test(path);
  }
}

/** Loads the marketplace's own templates, whose paths are already complete. */
export class OwnTemplateLayer extends TemplateLayer {
  override getBasePath(): string {
    return '';
  }
}

publish('vq.lib.tmplRepo', repository);
publish('vq.lib.tmplLayer', TemplateLayer);
publish('vq.impl.tmplLayer', OwnTemplateLayer);
