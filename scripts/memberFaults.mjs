import { Visitor } from 'vite';
import { resolveImport } from './sources.mjs';

/** The constructors of these classes build and draw the object, before the members of a subclass are set. */
const roots = [
  'src/core/events/observable.ts Observable',
  'src/desktop/toolkit/base/emitter.ts Emitter',
];

/** Returns the names of which a class is made, such as `formField` and `Spinner` for `formField(Spinner)`. */
function namesIn(node) {
  switch (node?.type) {
    case 'Identifier':
      return [node.name];
    case 'CallExpression':
      return [node.callee, ...node.arguments].flatMap(namesIn);
    case 'TSTypeReference':
      return [node.typeName, ...(node.typeArguments?.params ?? [])].flatMap(namesIn);
    case 'ClassExpression':
      return namesIn(node.superClass);
    // The next three cases find the class that a function returns.
    case 'ArrowFunctionExpression':
      return namesIn(node.body);
    case 'BlockStatement':
      return namesIn(node.body.at(-1));
    case 'ReturnStatement':
      return namesIn(node.argument);
    default:
      return [];
  }
}

const isEmptied = ({ type, static: isStatic, declare, value }) =>
  type === 'PropertyDefinition' && !isStatic && !declare && !value;

/**
 * Returns the classes with members that they set back to nothing, and a map from each name to the names of which it
 * is made. Each name follows the path of its file.
 */
function read(sources) {
  const classes = [];
  const origins = new Map();
  for (const [file, program] of sources) {
    const inFile = (node) => namesIn(node).map((name) => `${file} ${name}`);
    const add = ({ name }, made) => {
      const key = `${file} ${name}`;
      if (name && made.length > 0) origins.set(key, [...(origins.get(key) ?? []), ...made]);
    };
    const addClass = ({ id, superClass, body }) => {
      const bases = inFile(superClass);
      if (id) add(id, bases);
      const members = body.body.filter(isEmptied).map(({ key }) => key.name);
      if (members.length > 0) classes.push({ file, name: id?.name ?? 'the class', bases, members });
    };
    new Visitor({
      ImportDeclaration({ source, specifiers }) {
        const target = resolveImport(file, source.value, sources);
        for (const { local, imported } of specifiers) add(local, [`${target} ${imported?.name}`]);
      },
      TSTypeParameter: ({ name, constraint }) => add(name, inFile(constraint)),
      VariableDeclarator: ({ id, init }) => add(id, inFile(init)),
      FunctionDeclaration: ({ id, body }) => add(id, inFile(body)),
      ClassDeclaration: addClass,
      ClassExpression: addClass,
    }).visit(program);
  }
  return { classes, origins };
}

/** Finds the members that a class sets back to nothing after it has drawn itself. */
export function memberFaults(sources) {
  const { classes, origins } = read(sources);
  const leadsToRoot = (name, seen) => {
    if (roots.includes(name)) return true;
    if (seen.has(name)) return false;
    seen.add(name);
    return (origins.get(name) ?? []).some((one) => leadsToRoot(one, seen));
  };
  return classes
    .filter(({ bases }) => bases.some((base) => leadsToRoot(base, new Set())))
    .flatMap(({ file, name, members }) =>
      members.map(
        (member) =>
          `${file}: write "declare ${member}", or ${name} empties what its base has set there.`,
      ),
    );
}
