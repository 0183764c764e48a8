/*
 * Runs real Vite builds with the templates plugin over small files and looks at the output. Each
 * test has a temporary folder of its own, which is removed afterwards. The helper writes the given
 * files there, builds them and returns the results by file name.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { build, type Rolldown } from 'vite';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { templates } from '../../scripts/templates/plugin.ts';

let folder: string;

beforeEach(() => {
  folder = mkdtempSync(path.join(tmpdir(), 'templates-'));
});

afterEach(() => rmSync(folder, { recursive: true }));

/**
 * The default input names the set TEST that the plugin gets below. A test may pass the path of a
 * script instead.
 */
async function buildTemplates(
  files: Record<string, string>,
  input = 'templates:TEST',
): Promise<Map<string, string>> {
  for (const [name, text] of Object.entries(files)) {
    mkdirSync(path.dirname(path.join(folder, name)), { recursive: true });
    writeFileSync(path.join(folder, name), text);
  }
  // Both prefixes match the files in fields, and the closer folder wins: fields/text/c.vqtpl
  // becomes own/fdf/c.vqtpl.
  const prefixes = { [folder]: 'own/', [path.join(folder, 'fields')]: 'own/fdf/' };
  // The project's own configuration stays out, and the output stays in memory.
  const { output } = (await build({
    configFile: false,
    logLevel: 'silent',
    plugins: [templates({ TEST: { packageFolder: 'templates', prefixes } })],
    build: { write: false, rolldownOptions: { input, output: { entryFileNames: 'entry.js' } } },
  })) as Rolldown.RolldownOutput;
  return new Map(
    output.map((file) => [file.fileName, String(file.type === 'asset' ? file.source : file.code)]),
  );
}

it('the package also has the files, under the names that their folders give them', async () => {
  // Folders without a prefix leave no trace in a name, so lists/b.vqtpl becomes own/b.vqtpl. The
  // script d.ts is no template and isn't packaged.
  const files = { 'a.vqtpl': 'A', 'lists/b.vqtpl': 'B', 'fields/text/c.vqtpl': 'C', 'd.ts': 'D' };
  const output = await buildTemplates(files);
  const packaged = [...output].filter(([file]) => file.startsWith('templates/'));
  expect(Object.fromEntries(packaged)).toEqual({
    'templates/own/a.vqtpl': 'A',
    'templates/own/b.vqtpl': 'B',
    'templates/own/fdf/c.vqtpl': 'C',
  });
});

it('code brings the templates that it names or imports, and no others', async () => {
  const files = {
    'view.ts': "import './imported.vqtpl'; draw('own/named.vqtpl', 'own/seldom.vqtpl');",
    'named.vqtpl': 'text of named',
    'imported.vqtpl': 'text of imported',
    'seldom.vqtpl': '{{! on demand }}\ntext of seldom',
    'other.vqtpl': 'text of other',
  };
  const output = await buildTemplates(files, path.join(folder, 'view.ts'));
  const textsIn = (file: string) =>
    output
      .get(file)
      ?.match(/text of \w+/g)
      ?.sort();
  // The script names seldom too, but the comment at the start of that template keeps it out of the
  // entry.
  expect(textsIn('entry.js')).toEqual(['text of imported', 'text of named']);
  // A template that no code names still gets a script of its own, in a folder whose name ends in
  // eight changing characters.
  const alone = [...output.keys()].filter((file) => /\/TEST-[\w-]{8}\/own\/other\.js$/.test(file));
  expect(alone.flatMap(textsIn)).toEqual(['text of other']);
});

it('a screen that is written for both sizes comes out as two templates', async () => {
  // The tag {{#phone}} stands alone on its line, so its indentation and line break vanish from
  // both results. The included template is split as well, which adds only its E to the desktop
  // text.
  const text = 'A\n  {{#phone}}\n  B{{/phone}}{{#desktop}}C{{> templates/own/d.vqtpl}}{{/desktop}}';
  const name = 'sellerorderfullfilltemplate';
  const output = await buildTemplates({
    [`${name}.vqtpl`]: text,
    'd.vqtpl': '{{#phone}}D{{/phone}}{{#desktop}}E{{/desktop}}',
  });
  expect(output.get(`templates/own/${name}.vqtpl`)).toBe('A\nCE');
  // The name of the phone template has _mobile_ before its last word.
  expect(output.get('templates/own/sellerorderfullfill_mobile_template.vqtpl')).toBe('A\n  B');
});

// A template that includes itself would never end. In the last case, both files would be packaged
// as own/a.vqtpl, because the folder lists doesn't count.
it.each([
  [{ 'a.vqtpl': '{{> templates/own/b.vqtpl}}' }, 'There is no template templates/own/b.vqtpl.'],
  [{ 'a.vqtpl': '{{> templates/own/a.vqtpl}}' }, 'templates/own/a.vqtpl holds itself.'],
  [
    { 'a.vqtpl': '{{> templates/own/a.vqtpl x=1}}' },
    'more than its name: {{> templates/own/a.vqtpl x=1}}',
  ],
  [{ 'a.vqtpl': '', 'lists/a.vqtpl': '' }, 'have the same name'],
])('the build refuses %j', async (files, message) => {
  await expect(buildTemplates(files)).rejects.toThrow(message);
});
