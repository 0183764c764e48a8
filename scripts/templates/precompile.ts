import Handlebars from 'handlebars';

type CodeParts = Record<string, unknown>;

/** The part of the engine's compiler that writes the code. */
interface Writer {
  compiler: unknown;
  aliasable(code: string): unknown;
  contextName(depth: number): string;
  invokeAmbiguous(name: string, isBlock: boolean): void;
  nameLookup(owner: unknown, name: string): unknown;
  objectLiteral(parts: CodeParts): unknown;
  popStack(): unknown;
  push(code: unknown): void;
  quotedString(text: string): string;
  topStack(): unknown;
}

const Standard = (Handlebars as unknown as { JavaScriptCompiler: new () => Writer })
  .JavaScriptCompiler;

/** Says the same in half the code. The app's engine has the function `named`. */
class ShortCode extends Standard {
  /** `{{name}}` may stand for a helper as well as for a field. `{{@index}}` is neither. */
  override invokeAmbiguous(name: string, isBlock: boolean): void {
    const isOfLoop = /\bdata\b/.test(String(this.topStack()));
    if (isBlock || isOfLoop) {
      super.invokeAmbiguous(name, isBlock);
      return;
    }
    // The field, and the two empty blocks of a name without any.
    for (let left = 3; left > 0; left -= 1) this.popStack();
    const place = `container, helpers, ${this.contextName(0)}`;
    this.push(`named(${place}, ${this.quotedString(name)}, data)`);
  }

  /** Helpers never read where they stand in the template. */
  override objectLiteral(parts: CodeParts): unknown {
    const { loc, ...others } = parts;
    return super.objectLiteral('hash' in parts ? others : parts);
  }

  /** Code that repeats itself packs better than code with short names for each function's own needs. */
  override aliasable(code: string): unknown {
    return code;
  }

  override nameLookup(owner: unknown, name: string): unknown {
    return ['container.lookupProperty(', owner, ',', this.quotedString(name), ')'];
  }
}
Object.assign(ShortCode.prototype, { compiler: ShortCode });

const writer = Object.assign(Handlebars.create(), { JavaScriptCompiler: ShortCode });

export const precompile = (text: string): string => String(writer.precompile(text));
