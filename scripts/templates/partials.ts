const partial = /(^[ \t]*)?\{\{>\s*([^\s}]+)\s*\}\}([ \t]*\r?\n)?/gm;

/** The text of a template with its partials in the place of their names, which are their paths in the package. */
export function withPartials(
  packagePath: string,
  read: (packagePath: string) => string,
  outer: string[] = [],
): string {
  if (outer.includes(packagePath)) throw new Error(`${packagePath} holds itself.`);
  const inner = [...outer, packagePath];
  const text = read(packagePath).replace(
    partial,
    (_, indent: string | undefined, name: string, lineEnd: string | undefined) => {
      // As in the engine, a partial alone on its line takes the line's end with it.
      const isAlone = indent !== undefined && lineEnd !== undefined;
      const end = isAlone ? '' : (lineEnd ?? '');
      return (indent ?? '') + withPartials(name, read, inner) + end;
    },
  );
  const rest = /\{\{[~#]*>.*/.exec(text);
  if (rest) throw new Error(`${packagePath} gives a partial more than its name: ${rest[0]}`);
  return text;
}
