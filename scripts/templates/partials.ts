const partial = /(^[ \t]*)?\{\{>\s*([^\s}]+)\s*\}\}([ \t]*\r?\n)?/gm;

/** Returns the text of a template with its partials inserted. The name of a partial is its path in the package. */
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
      // As in the engine, a partial that is alone on its line also removes the line's end.
      const isAlone = indent !== undefined && lineEnd !== undefined;
      const end = isAlone ? '' : (lineEnd ?? '');
      return (indent ?? '') + withPartials(name, read, inner) + end;
    },
  );
  const rest = /\{\{[~#]*>.*/.exec(text);
  if (rest) throw new Error(`${packagePath} gives a partial more than its name: ${rest[0]}`);
  return text;
}
