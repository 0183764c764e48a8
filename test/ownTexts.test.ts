import { readdirSync, readFileSync } from 'node:fs';
import { type ESTree, Visitor } from 'vite';
import { expect, it } from 'vitest';
import { merge } from '#server/core/merge';
import { parseSources } from '../scripts/sources.mjs';
import { forScreen } from '../scripts/templates/screenSizes';

const filesIn = (folder: string, ending: RegExp) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => ending.test(file));

/** These hold letters, news and sample screens, which are content and not part of the app. */
const content =
  /^marketplace\/(common\/messages|dashboard\/boxes|orders\/samples|services\/headers)\//;

/** These run without the server's texts, or before they have come. */
const withoutServer = /^device\/(container|demonstration|login|signOn)\//;

/** These stay the same in every language. */
const names =
  /\b(Add Files|Widget Id|Your widget will come here|Rs\.|INR|GST|GSTIN|ITR-6|Zav|DD-MM-YYYY|no-incidents|(en|hi)_[A-Z]{2}|Ctrl\/Cmd|Shift|Tab|[PS]y)(?!\w)/g;

const hasWords = (text: string) => /[a-z]{2}/i.test(text.replace(names, '').replace(/&\w+;/g, ''));

const attributes =
  /\s(?:title|alt|placeholder|aria-label|data-title|data-original-title|data-caption|data-on|data-off)="([^"]*)"/g;

const namesInMarkup = (markup: string) =>
  [...markup.matchAll(attributes)].map(([, text = '']) => text).filter(hasWords);

/** Returns the texts that a template writes itself, without those that its expressions insert. */
function textsIn(template: string): string[] {
  const markup = template.replace(/\{\{.*?\}\}|\[\[.*?\]\]/gs, '');
  // A partial may hold only attributes.
  const between = markup.split(/<[^>]*>/).filter((text) => !text.includes('="'));
  return [...namesInMarkup(markup), ...between.filter(hasWords)];
}

const templates = filesIn('src', /\.vq(tpl|part)$/).filter((file) => !content.test(file));

it.each(['phone', 'desktop'] as const)('templates take each text from a bundle (%s)', (size) => {
  const found = templates.flatMap((file) =>
    textsIn(forScreen(size, readFileSync(`src/${file}`, 'utf8'))).map(
      (text) => `${file}: ${text.trim()}`,
    ),
  );
  expect(found).toEqual([]);
});

/** What a screen reader says of an element, and what a tip or an empty box shows. */
const namingMembers = [
  ...['aria-label', 'ariaLabel', 'title', 'alt', 'placeholder', 'data-original-title'],
  ...['tip', 'emptyText', 'fieldLabel', 'textContent'],
];

/** Returns the texts of an expression that stand in the code and not in a bundle. */
function writtenIn(node: ESTree.Node): string[] {
  switch (node.type) {
    case 'Literal':
      return [String(node.value)];
    case 'TemplateLiteral':
      return node.quasis.map(({ value }) => value.raw);
    case 'ConditionalExpression':
      return [...writtenIn(node.consequent), ...writtenIn(node.alternate)];
    default:
      return [];
  }
}

const memberName = (node: ESTree.Node): unknown => {
  if (node.type === 'MemberExpression') return memberName(node.property);
  return node.type === 'Identifier' ? node.name : node.type === 'Literal' && node.value;
};

const code = parseSources(
  filesIn('src', /(?<!\.test|\.d|ixture)\.ts$/)
    .filter((file) => !withoutServer.test(file))
    .map((file) => [file, readFileSync(`src/${file}`, 'utf8')]),
);

it('the code of the framework takes each accessible name from a bundle', () => {
  const found: string[] = [];
  // A name has a capital or several words, unlike the values of settings.
  const isText = (text: string) =>
    hasWords(text) && (/^\W*[A-Z][a-z]/.test(text) || /[a-z] [a-z]/i.test(text));
  for (const [file, program] of code) {
    if (file.startsWith('marketplace/')) continue;
    const check = (member: ESTree.Node, value: ESTree.Node) => {
      if (!namingMembers.includes(String(memberName(member)))) return;
      found.push(
        ...writtenIn(value)
          .filter(isText)
          .map((text) => `${file}: ${text}`),
      );
    };
    const checkMarkup = (text: string) =>
      found.push(...namesInMarkup(text).map((name) => `${file}: ${name}`));
    new Visitor({
      Property: ({ key, value }) => check(key, value),
      AssignmentExpression: ({ left, right }) => check(left, right),
      VariableDeclarator: ({ id, init }) => init && check(id, init),
      Literal: ({ value }) => checkMarkup(String(value)),
      TemplateLiteral: ({ quasis }) => checkMarkup(quasis.map(({ value }) => value.raw).join('')),
    }).visit(program);
  }
  expect(found).toEqual([]);
});

/** A setting, a title that a column need not have, and a message that has another text to stand in for it. */
const optionalKeys = ['USE_ARROWS_FOR_MENU', 'LBL_CONTEXTCOL_HEADER', 'NOTES_ERROR'];

it('the sample has an English text for each key of the framework', () => {
  const bundles = filesIn('server/features', /(^|\/)texts\.json$/).map(
    (file) => JSON.parse(readFileSync(`server/features/${file}`, 'utf8')).framework,
  );
  const known = new Set([
    ...bundles.flatMap((bundle = {}) => Object.keys(bundle)),
    ...optionalKeys,
  ]);
  const keys = templates.flatMap((file) =>
    [...readFileSync(`src/${file}`, 'utf8').matchAll(/\{\{frameworkText "(\w+)"/g)].map(
      ([, key = '']) => key,
    ),
  );
  for (const program of code.values()) {
    new Visitor({
      CallExpression({ callee, arguments: [key] }) {
        const reads = ['frameworkText', 'getFWBundleValue'].includes(String(memberName(callee)));
        if (reads && key?.type === 'Literal') keys.push(String(key.value));
        if (memberName(callee) !== 'askUser' || key?.type !== 'ObjectExpression') return;
        for (const part of key.properties) {
          const isKey =
            part.type === 'Property' && ['message', 'title'].includes(String(memberName(part.key)));
          if (isKey) keys.push(...writtenIn(part.value));
        }
      },
    }).visit(program);
  }
  expect(keys.length).toBeGreaterThan(300);
  expect([...new Set(keys)].filter((key) => !known.has(key))).toEqual([]);
});

/** The bundles in which the app looks. The sample's own screens have others. */
const appBundles = ['framework', 'fulfilment', 'forms', 'reports', 'common', 'varnel-default'];

it("the guides' example sends the present texts. With -u, this test writes them", async () => {
  const texts = filesIn('server/features', /(^|\/)texts\.json$/)
    .sort()
    .map((file) => JSON.parse(readFileSync(`server/features/${file}`, 'utf8')))
    .reduce(merge, {});
  const calls = appBundles.map((bundle) => {
    const key = bundle === 'framework' ? 'VRB.getFWBundleKey()' : `'${bundle}'`;
    return `VRB.addBundle(${key}, ${JSON.stringify(texts[bundle], null, 2)});\n`;
  });
  await expect(calls.join('\n')).toMatchFileSnapshot('../docs/example/texts.js');
});
