import Handlebars from 'handlebars';

type CodeParts = Record<string, unknown>;

/** The part of the engine's compiler that writes the code. */
interface Writer {
  compiler: unknown;
  contextName(depth: number): string;
  invokeAmbiguous(name: string, isBlock: boolean): void;
  lookupPropertyFunctionVarDeclaration(): string;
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

  /** The standard code brings a substitute for older engines. */
  override lookupPropertyFunctionVarDeclaration(): string {
    return 'lookupProperty = container.lookupProperty';
  }
}
Object.assign(ShortCode.prototype, { compiler: ShortCode });

const writer = Object.assign(Handlebars.create(), { JavaScriptCompiler: ShortCode });

export const precompile = (text: string): string => String(writer.precompile(text));
