import Handlebars from 'handlebars';

type CodeParts = Record<string, unknown>;

/** The part of the engine's compiler that writes the code. */
interface Writer {
  compiler: unknown;
  useBlockParams?: boolean;
  useDepths?: boolean;
  aliasable(code: string): unknown;
  contextName(depth: number): string;
  invokeAmbiguous(name: string, isBlock: boolean): void;
  invokeKnownHelper(valueCount: number, name: string): void;
  nameLookup(owner: unknown, name: string): unknown;
  objectLiteral(parts: CodeParts): unknown;
  popStack(): unknown;
  push(code: unknown): void;
  quotedString(text: string): string;
  setupParams(name: string, valueCount: number, values: unknown[]): CodeParts;
  topStack(): unknown;
}

const Standard = (Handlebars as unknown as { JavaScriptCompiler: new () => Writer })
  .JavaScriptCompiler;

/**
 * Writes what these helpers test. A form draws hundreds of conditions, so a template of the build has
 * plain code in their place. Texts that the app compiles still call the helpers.
 */
const tests: Record<string, (...values: string[]) => string> = {
  if: (value) => `holds(${value}, depth0)`,
  unless: (value) => `!holds(${value}, depth0)`,
  condchk: (one, other) => `${one} === ${other}`,
  condnotequals: (one, other) => `${one} !== ${other}`,
  if_one_equals: (value, first, ...others) => `[${[first, ...others]}].includes(${value})`,
};

/** Draws an inner block at once, where a helper would be handed a function that draws it. */
function drawn(block: unknown): string {
  const [, index] = /program\((\d+)/.exec(String(block)) ?? [];
  return index ? `container.fn(${index})(container, depth0 ?? {}, helpers, partials, data)` : '""';
}

/** Says the same in half the code. The app's engine has the functions `named` and `holds`. */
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

  /** A condition with an option, or within reach of outer contexts, is left to its helper. */
  override invokeKnownHelper(valueCount: number, name: string): void {
    const test = tests[name];
    const hasOption = String(this.topStack()) !== '{}';
    // The helper complains of a wrong number of values.
    const isWhole = test?.length === Math.min(valueCount, 2);
    if (!test || !isWhole || hasOption || this.useDepths || this.useBlockParams) {
      super.invokeKnownHelper(valueCount, name);
      return;
    }
    const values: string[] = [];
    const { fn, inverse } = this.setupParams(name, valueCount, values);
    const result = ['(', test(...values), ')'];
    this.push(fn ? ['(', result, ' ? ', drawn(fn), ' : ', drawn(inverse), ')'] : result);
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

const knownHelpers = Object.fromEntries(Object.keys(tests).map((name) => [name, true]));

export const precompile = (text: string): string =>
  String(writer.precompile(text, { knownHelpers }));
