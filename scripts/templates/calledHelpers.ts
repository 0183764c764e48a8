import Handlebars from 'handlebars';

type Call = hbs.AST.MustacheStatement | hbs.AST.BlockStatement | hbs.AST.SubExpression;

class CallCollector extends Handlebars.Visitor {
  readonly names = new Set<string>();

  override MustacheStatement(call: hbs.AST.MustacheStatement): void {
    this.add(call);
    super.MustacheStatement(call);
  }

  override BlockStatement(call: hbs.AST.BlockStatement): void {
    this.add(call);
    super.BlockStatement(call);
  }

  override SubExpression(call: hbs.AST.SubExpression): void {
    this.add(call);
    super.SubExpression(call);
  }

  /** A name without any values may mean a field. */
  private add({ path, params, hash }: Call): void {
    if ((params.length > 0 || hash) && 'original' in path) this.names.add(String(path.original));
  }
}

/** Returns the names of the helpers that a template calls with values. */
export function calledHelpers(text: string): string[] {
  const collector = new CallCollector();
  collector.accept(Handlebars.parse(text));
  return [...collector.names];
}
