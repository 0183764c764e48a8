import { Visitor } from 'vite';
import { isTestCode, layerOf } from './layerFaults.mjs';
import { layers } from './layers.mjs';

const reaches = (from, to) => from === to || layers[from].includes(to);

/** Returns the names that a pattern binds, such as `a` and `b` for `{ a, list: [b = 1] }`. */
function boundNames(pattern) {
  switch (pattern?.type) {
    case 'Identifier':
      return [pattern.name];
    case 'ObjectPattern':
      return pattern.properties.flatMap((one) => boundNames(one.value ?? one.argument));
    case 'ArrayPattern':
      return pattern.elements.flatMap(boundNames);
    case 'AssignmentPattern':
      return boundNames(pattern.left);
    case 'RestElement':
      return boundNames(pattern.argument);
    case 'TSParameterProperty':
      return boundNames(pattern.parameter);
    default:
      return [];
  }
}

/** Returns what an expression such as `globalThis as Names` is about. */
const untyped = (node) => (node?.type === 'TSAsExpression' ? untyped(node.expression) : node);

const anyName = 'of any name';

/**
 * Returns the names of the globals that a file reads from the window although they may be missing. One that it calls, or
 * whose member it reads, must be there.
 */
function readMissing(program, bound) {
  const missing = new Set();
  const mustExist = new Set();
  const isWindow = (node) =>
    ['globalThis', 'window'].includes(untyped(node)?.name) && !bound.has(untyped(node).name);
  new Visitor({
    AssignmentExpression: ({ operator, left }) => operator === '=' && mustExist.add(left),
    CallExpression: ({ callee, optional }) => optional || mustExist.add(callee),
    NewExpression: ({ callee }) => mustExist.add(callee),
    MemberExpression(node) {
      const { object, property, computed, optional } = node;
      if (!optional) mustExist.add(object);
      if (isWindow(object) && !mustExist.has(node)) missing.add(computed ? anyName : property.name);
    },
    VariableDeclarator({ id, init }) {
      if (!isWindow(init)) return;
      for (const { key } of id.properties ?? [{}]) missing.add(key?.name ?? anyName);
    },
  }).visit(program);
  return missing;
}

/** Returns the globals that a file declares, the names that it exports or binds, and those that it uses. */
function read(program) {
  const globals = new Set();
  const exported = new Set();
  const bound = new Set();
  const used = new Set();
  const ofGlobals = new Set();
  const use = (node) => node.type === 'Identifier' && used.add(node.name);
  const bind = (set, pattern) => {
    for (const name of boundNames(pattern)) set.add(name);
  };
  const bindParams = ({ id, params }) => {
    for (const pattern of [id, ...params]) bind(bound, pattern);
  };
  const bindImport = ({ local }) => bound.add(local.name);
  new Visitor({
    TSModuleDeclaration({ kind, body }) {
      if (kind !== 'global') return;
      for (const { declarations = [] } of body.body) {
        for (const one of declarations) {
          globals.add(one.id.name);
          ofGlobals.add(one);
        }
      }
    },
    ExportSpecifier: (node) => exported.add(node.exported.name),
    ExportNamedDeclaration({ declaration }) {
      for (const { id } of declaration?.declarations ?? [declaration ?? {}]) bind(exported, id);
    },
    ImportSpecifier: bindImport,
    ImportDefaultSpecifier: bindImport,
    ImportNamespaceSpecifier: bindImport,
    VariableDeclarator: (node) => ofGlobals.has(node) || bind(bound, node.id),
    FunctionDeclaration: bindParams,
    FunctionExpression: bindParams,
    ArrowFunctionExpression: bindParams,
    ClassDeclaration: ({ id }) => bind(bound, id),
    MemberExpression: ({ object }) => use(object),
    CallExpression({ callee, arguments: given }) {
      for (const node of [callee, ...given]) use(node);
    },
    NewExpression: ({ callee }) => use(callee),
  }).visit(program);
  return { globals, exported, bound, used, missing: readMissing(program, bound) };
}

/**
 * Finds the globals that a file uses although it could import them, since its imports say what it needs. Also finds those
 * that it would take from a text: the browser makes a global of each id in there, and of the names of pictures.
 */
export function globalFaults(sources) {
  const files = [...sources]
    .filter(([file]) => file.startsWith('src/') && !isTestCode(file))
    .map(([file, program]) => ({ file, layer: layerOf(file), ...read(program) }));
  const globals = new Set(files.flatMap((one) => [...one.globals]));
  const canImport = (from, name) =>
    files.some(({ layer, exported }) => exported.has(name) && reaches(from, layer));
  return files.flatMap(({ file, layer, bound, used, missing }) => [
    ...[...used]
      .filter((name) => globals.has(name) && !bound.has(name) && canImport(layer, name))
      .map((name) => `${file} uses the global ${name}: import it.`),
    ...[...missing]
      .filter((name) => globals.has(name) || name === anyName)
      .map((name) => `${file} may take a text's id for the global ${name}: use \`ownGlobal\`.`),
  ]);
}
