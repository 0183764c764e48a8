/*
 * Loads template files and hands their texts to a callback, either drawn or raw. Both ways first
 * wait for the compiler. `getTemplate` also loads the partials and calls back for each file, while
 * `getRawTpl` joins a list into one text of script elements. `getCompiledTemplate` does not wait,
 * and returns undefined unless the text and the compiler are already there.
 */
import { LOGGER } from '#core/log/logger';
import { joinAddress } from '#core/paths/join';
import { isArray } from '#core/values/kinds';
import { canCompile, compile, type Template, withCompiler } from './engine';
import { lastPiece, withoutExtension } from './fileNames';
import { fetchWithPartials } from './filePartials';
import { type FetchTemplate, fetchText, heldText } from './templateFiles';
import { listOf, type TemplateCallback, TemplateObject } from './templateObject';

/**
 * The file 'rows/item.tpl' becomes a script element with the id 'item', so the folder is lost.
 */
function asScript(address: string, text: string): string {
  const id = withoutExtension(lastPiece(address));
  return `\n<script id="${id}" type="text/x-handlebars-template">\n${text}\n</script>\n`;
}

/** A template that is loaded as a file and compiled on the device. */
export class FileTemplate extends TemplateObject {
  /** A single address, or a list of them. */
  readonly TemplateUrls: string | string[];
  /** The raw texts of a list, as script elements. */
  fresp = '';

  constructor(
    private readonly fetch: FetchTemplate,
    files: string | string[],
    options: unknown,
    basePath: string,
  ) {
    super(false, options, basePath);
    const addressOf = (file: string) => joinAddress(basePath, file);
    this.TemplateUrls = isArray(files) ? files.map(addressOf) : addressOf(files);
    // Each address has a record of its own, in which `fetchWithPartials` notes the partials that
    // have come.
    for (const address of listOf(this.TemplateUrls)) this.partialTemplatesReg[address] = {};
  }

  getTemplate(callback?: TemplateCallback, scope?: unknown, additionalConfig?: unknown): void {
    withCompiler(() => {
      for (const address of listOf(this.TemplateUrls)) {
        const draw = (text: string) =>
          this.handOver(this.draw(text), callback, scope, additionalConfig);
        fetchWithPartials(this.fetch, address, draw, this.partialTemplatesReg[address]);
      }
    });
  }

  getCompiledTemplate(): Template | undefined {
    const text = heldText(String(this.TemplateUrls));
    return text !== undefined && canCompile() ? compile(text) : undefined;
  }

  getRawTpl(callback: TemplateCallback, scope: unknown = this, config?: unknown): void {
    const { TemplateUrls: files } = this;
    // Raw text needs no compiler itself, but a callback may want to compile it at once.
    withCompiler(() => {
      if (isArray(files)) this.collect(files, callback);
      else fetchText(this.fetch, files, (text) => callback.call(scope, text, config));
    });
  }

  /**
   * Loads one file after another, so that the texts keep the order of the list. Once no address is
   * left, which is at once for an empty list, the callback gets the joined text.
   */
  private collect([address, ...others]: string[], callback: TemplateCallback): void {
    if (address === undefined) {
      LOGGER.log(this.fresp);
      callback.call(this, this.fresp);
      return;
    }
    fetchText(this.fetch, address, (text) => {
      this.fresp += asScript(address, text);
      this.collect(others, callback);
    });
  }
}
