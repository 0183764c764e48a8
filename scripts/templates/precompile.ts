import Handlebars from 'handlebars';

type CodeParts = Record<string, unknown>;

/** The part of the engine's compiler that writes the code. */
interface Writer {
  compiler: unknown;
  context: { programs: unknown[] };
  stackVars: string[];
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
  useRegister(name: string): void;
}

const Standard = (Handlebars as unknown as { JavaScriptCompiler: new () => Writer })
  .JavaScriptCompiler;

/**
 * The code for each of these helpers. A form draws hundreds of conditions, so the templates of the build have plain
 * code and don't call them. Texts that the app compiles still do.
 */
const tests: Record<string, (...values: string[]) => string> = {
  if: (value) => `holds(${value}, depth0)`,
  unless: (value) => `!holds(${value}, depth0)`,
  condchk: (one, other) => `${one} === ${other}`,
  condnotequals: (one, other) => `${one} !== ${other}`,
  if_one_equals: (value, first, ...others) => `[${[first, ...others]}].includes(${value})`,
};

/** Matches a block that is a single expression. Others collect their text in a variable with a first value. */
const singleExpression = /^function\([^)]*\) \{\s*(?:var ([^;=]*);\s*)?return (.*);\s*\}$/s;

/** Returns the functions of a template that are called, starting with its main one. */
function calledOnly(parts: CodeParts): CodeParts {
  const called = new Set(['main']);
  for (const name of called) {
    const calls = String(parts[name]).matchAll(/container\.(?:program|fn)\((\d+)/g);
    for (const [, index = ''] of calls) called.add(index);
  }
  return Object.fromEntries(
    Object.entries(parts).filter(([name]) => called.has(name) || !/^\d+$/.test(name)),
  );
}

/** Writes the same code in half the length. The app's engine has the functions `named` and `holds` for it. */
class ShortCode extends Standard {
  /** `{{name}}` may mean a helper or a field. `{{@index}}` is neither. */
  override invokeAmbiguous(name: string, isBlock: boolean): void {
    const isOfLoop = /\bdata\b/.test(String(this.topStack()));
    if (isBlock || isOfLoop) {
      super.invokeAmbiguous(name, isBlock);
      return;
    }
    // Removes the field, and the two empty blocks of a name without any.
    for (let left = 3; left > 0; left -= 1) this.popStack();
    const context = `container, helpers, ${this.contextName(0)}`;
    this.push(`named(${context}, ${this.quotedString(name)}, data)`);
  }

  /** Conditions with an option still call their helper. */
  override invokeKnownHelper(valueCount: number, name: string): void {
    const test = tests[name];
    const hasOption = String(this.topStack()) !== '{}';
    // With a wrong number of values, the helper reports the error.
    const isWhole = test?.length === Math.min(valueCount, 2);
    if (!test || !isWhole || hasOption || this.useBlockParams) {
      super.invokeKnownHelper(valueCount, name);
      return;
    }
    const values: string[] = [];
    const { fn, inverse } = this.setupParams(name, valueCount, values);
    const result = ['(', test(...values), ')'];
    this.push(fn ? ['(', result, ' ? ', this.drawn(fn), ' : ', this.drawn(inverse), ')'] : result);
  }

  /**
   * Returns code that draws an inner block at once. A helper would get a function that draws it. The block is written
   * into the expression around it, and shares its variables, which hold no value for longer than a step.
   */
  private drawn(block: unknown): string {
    const [, index] = /program\((\d+)/.exec(String(block)) ?? [];
    if (!index) return '""';
    const [, variables, text] =
      singleExpression.exec(String(this.context.programs[Number(index)])) ?? [];
    if (text === undefined) {
      const outer = this.useDepths ? ', blockParams, depths' : '';
      return `container.fn(${index})(container, depth0 ?? {}, helpers, partials, data${outer})`;
    }
    for (const name of variables?.split(', ') ?? []) this.declare(name);
    return `(${text})`;
  }

  private declare(name: string): void {
    if (!name.startsWith('stack')) this.useRegister(name);
    else if (!this.stackVars.includes(name)) this.stackVars.push(name);
  }

  /** Helpers never use their position in the template. */
  override objectLiteral(parts: CodeParts): unknown {
    if ('main' in parts) return super.objectLiteral(calledOnly(parts));
    const { loc, ...others } = parts;
    return super.objectLiteral('hash' in parts ? others : parts);
  }

  /** Repeated code compresses better than code with short names that differ between functions. */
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
