import { Visitor } from 'vite';
import { jQueryLayers, layers, pageParts } from './layers.mjs';
import { resolveImport } from './sources.mjs';

export const layerOf = (file) => file.replace(/^src\//, '').split('/')[0];
export const isTestCode = (file) => /(\.test|[fF]ixtures?)\.ts$/.test(file);
const worksOnPage = (file) => pageParts.some((part) => file.startsWith(`src/kit/${part}`));
const isRule = (file) =>
  /^src\/(kit|forms)\//.test(file) && !worksOnPage(file) && !file.endsWith('.browser.test.ts');

/** Returns a file's imports, and the globals of the page that it uses. */
function read(program) {
  const imports = [];
  const globals = new Set();
  const names = new Set();
  const add = ({ source, importKind, exportKind, type }) => {
    if (typeof source?.value !== 'string') return;
    const isEager = type.endsWith('Declaration') && (importKind ?? exportKind) !== 'type';
    imports.push({ specifier: source.value, isEager });
  };
  new Visitor({
    ImportDeclaration: add,
    ImportExpression: add,
    TSImportType: add,
    ExportAllDeclaration: add,
    ExportNamedDeclaration: add,
    // The name of a member is no global, unless it is read from the global object.
    MemberExpression(node) {
      const isOfGlobal = ['globalThis', 'window'].includes(node.object.name);
      if (!node.computed && !isOfGlobal) names.add(node.property);
    },
    Property: (node) => node.shorthand || names.add(node.key),
    TSPropertySignature: (node) => names.add(node.key),
    Identifier(node) {
      if (/^(document|\$|jQuery)$/.test(node.name) && !names.has(node)) globals.add(node.name);
    },
  }).visit(program);
  return { imports, globals };
}

function faultOf(file, { specifier, target }) {
  const from = layerOf(file);
  if (!target) {
    if (!/^jquery\b/.test(specifier)) return undefined;
    return isRule(file) || !jQueryLayers.includes(from) ? 'jQuery is not for this file' : undefined;
  }
  const to = layerOf(target);
  const isNamed = specifier.startsWith('#');
  if (isRule(file) && worksOnPage(target)) return 'rules are free of the page';
  if (from === to) return isNamed ? 'imports within a layer are relative' : undefined;
  // Tests may use the build's scripts, which lie outside the layers, and the text of any file.
  const isOutside = !(to in layers) || specifier.endsWith('?raw');
  if ((from === 'test' || isTestCode(file)) && isOutside) return undefined;
  const isTestHelper = to === 'test' && from !== 'server' && isTestCode(file);
  if (!layers[from].includes(to) && !isTestHelper) return `${from} must not import ${to}`;
  return isNamed ? undefined : `imports across layers begin with #${to}/`;
}

/** Files in a cycle run in an order that depends on which of them is imported first. */
function cyclesIn(importsByFile) {
  const cycles = [];
  const done = new Set();
  const visit = (file, trail) => {
    if (trail.includes(file)) cycles.push([...trail.slice(trail.indexOf(file)), file]);
    if (done.has(file)) return;
    done.add(file);
    for (const { target, isEager } of importsByFile.get(file) ?? []) {
      if (target && isEager) visit(target, [...trail, file]);
    }
  };
  for (const file of importsByFile.keys()) visit(file, []);
  return cycles;
}

/** Returns the imports and globals that the table of layers doesn't allow, as messages. */
export function layerFaults(sources) {
  const faults = [];
  const importsByFile = new Map();
  for (const [file, program] of sources) {
    if (!(layerOf(file) in layers)) {
      faults.push(`${file}: the table of layers has no ${layerOf(file)}.`);
      continue;
    }
    const { imports, globals } = read(program);
    for (const one of imports) {
      one.target = resolveImport(file, one.specifier, sources);
      const fault = faultOf(file, one);
      if (fault) faults.push(`${file} imports ${one.specifier}: ${fault}.`);
    }
    for (const name of isRule(file) ? globals : []) {
      faults.push(`${file} uses ${name}: rules are free of the page.`);
    }
    importsByFile.set(file, imports);
  }
  const cycles = cyclesIn(importsByFile).map((files) => `Cycle of values: ${files.join(' > ')}`);
  return [...faults, ...cycles];
}
