import startCompiler from 'template-compiler';

type Engine = typeof Handlebars;
type Compiled = Parameters<Engine['template']>[0];

/** Starts the compiler, which shares the helpers and partials of the app's engine. Each result is prepared first. */
export function createCompiler(
  { helpers, partials }: Pick<Engine, 'helpers' | 'partials'>,
  prepare: (compiled: Compiled) => Compiled,
): Engine {
  const compiler = startCompiler();
  const { template } = compiler;
  return Object.assign(compiler, {
    helpers,
    partials,
    template: (compiled: Compiled) => template(prepare(compiled)),
  });
}
