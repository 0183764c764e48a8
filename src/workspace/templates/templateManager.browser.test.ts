/// <reference types="vite/client" />
import 'templates:TEST_TEMPLATES';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import greeting from '#test/templates/a.vqtpl?raw';
import letter from '#test/templates/letter.vqtpl?raw';
import signature from '#test/templates/sig.vqtpl?raw';
import { compile, templatePartials, templates } from './engine';
import { getFile } from './templateFiles';
import './templateManager';

const folder = 'templates/zav/fulfilment';
const asha = { name: '<b>Asha</b>', team: 'Orders' };

const answer = (file: string, ...bodies: string[]) =>
  commands.answerRequests(`/${folder}/${file}`, ...bodies.map((body) => ({ body })));

const timesAsked = async (file: string) =>
  (await commands.requestsSeen(`/${folder}/${file}`)).length;

const create = (template: string | string[], data?: unknown) =>
  vq.templateManager.createTemplate(template, data, folder);

/**
 * The promise keeps only the first markup, so it does not suit a list. It stays pending if the
 * template calls nobody back.
 */
const draw = (template: string | string[], data?: unknown) =>
  new Promise<string>((show) => create(template, data).getTemplate(show));

function usePrecompiled(isOn: boolean): void {
  preferences.setLoadCompiledTemplate(isOn);
  vq.templateManager.reInitIsJsFile();
}

// With these folders, the path templates/zav/fulfilment/list.vqtpl leads to the precompiled name
// zav/fulfilment/list, and a path below UITemplates/jqtbs/ to what follows that folder.
beforeEach(() => {
  vi.restoreAllMocks();
  systemPreferences.setFramework('jqtbs');
  preferences.setTemplatesPath('UITemplates/jqtbs');
  preferences.setIMPL_TEMPLATE_PATH('templates');
});

// Most tests here draw from files, so the precompiled form must not outlast the test that turns it
// on.
afterEach(() => usePrecompiled(false));

it('draws names as text, from files that are asked for once', async () => {
  await answer('a.vqtpl', greeting);
  await answer('sig.vqtpl', signature);
  const order: string[] = [];
  // This draw is not awaited yet, so the next one asks for the same file while it is still on its
  // way. The other team shows that sharing a request does not mix up the data.
  const first = draw('a.vqtpl', { ...asha, team: 'Stock' }).then(() => order.push('first'));
  const markup = await draw('a.vqtpl', asha);
  await first;
  order.push('second');
  expect(order).toEqual(['first', 'second']);
  expect([await timesAsked('a.vqtpl'), await timesAsked('sig.vqtpl')]).toEqual([1, 1]);

  // Read through an element, the markup shows what a user would see: the tags in the name are
  // characters, and no b element has come of them.
  const element = document.createElement('div');
  element.innerHTML = markup;
  expect(element.textContent).toBe('Hello <b>Asha</b> from Orders');
  expect(element.querySelector('b')).toBeNull();

  // The text is held by now, so the callback runs before getTemplate returns. It gets the scope
  // and the additional configuration as arguments after the markup.
  const atOnce = vi.fn();
  create('a.vqtpl', asha).getTemplate(atOnce, 'scope', 'more');
  expect(atOnce).toHaveBeenCalledExactlyOnceWith(markup, 'scope', 'more');

  usePrecompiled(true);
  // Drawing goes on in the callback of this request, so without the call the next draw would never
  // end.
  const requestScripts = vi.fn((_node: unknown, callback?: (() => void) | null) => callback?.());
  vi.stubGlobal('WUXDOWNLOADMGR', { requestScripts });
  expect(await draw('a.vqtpl', asha)).toBe(markup);
  expect(requestScripts.mock.calls[0]?.[0]).toEqual([
    'jqtbs_UITEMPLATES',
    'IMPL_COMPILED_TEMPLATE',
  ]);
});

it('a partial on a line of its own is drawn alike in both forms', async () => {
  await answer('letter.vqtpl', letter);
  await answer('sig.vqtpl', signature);
  const markup = await draw('letter.vqtpl', asha);
  // Handlebars gives a partial that is alone on its line the indentation of its tag, and drops the
  // line break after the tag. The white space is therefore compared exactly.
  expect(markup).toBe('<p>\n  from Orders\n</p>\n');
  usePrecompiled(true);
  // This way does not request the template modules. The partials are registered while the template
  // is looked up.
  expect(create('letter.vqtpl').getCompiledTemplate()?.(asha)).toBe(markup);
});

it('a partial that does not come is left out, and asked for the next time', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // The partial is named twice, to show that one draw asks for it once and reports its failure
  // once, but puts it in both places.
  await answer('signed.vqtpl', `{{name}} {{> ${folder}/late.vqtpl}}{{> ${folder}/late.vqtpl}}`);
  const late = { body: `{{> ${folder}/inner.vqtpl}}` };
  await commands.answerRequests(`/${folder}/late.vqtpl`, { status: 404 }, late);
  await answer('inner.vqtpl', '({{team}})');
  const Template = vq.templateManager.templateManagerClass;
  const signed = new Template('signed.vqtpl', { name: 'Asha', team: 'Orders' }, folder);
  const drawSigned = () => new Promise((show) => signed.getTemplate(show));
  // The object is taken once and read again after each draw, because drawing changes its entries
  // in place.
  const { [`${folder}/signed.vqtpl`]: partials } = signed.partialTemplatesReg;
  expect(partials).toEqual({});
  // The blank after the name remains, and the callback runs although the partial is missing.
  expect(await drawSigned()).toBe('Asha ');
  expect(partials).toEqual({ [`${folder}/late.vqtpl`]: 'NO' });
  expect(error).toHaveBeenCalledOnce();
  expect(await drawSigned()).toBe('Asha (Orders)(Orders)');
  // The inner partial is known only from the text of the late one, so it has no entry until that
  // text has come.
  expect(partials).toEqual({ [`${folder}/late.vqtpl`]: 'YES', [`${folder}/inner.vqtpl`]: 'YES' });
  expect([await timesAsked('signed.vqtpl'), await timesAsked('late.vqtpl')]).toEqual([1, 2]);
});

it.each([{ status: 404 }, { status: 500 }, { drop: true }])(
  'a template that fails with %j calls nobody back, and is asked for the next time',
  async (failure) => {
    // Each case needs an address of its own, since loaded texts are kept for the life of the page.
    // The first case gives status404.vqtpl.
    const file = `${JSON.stringify(failure).replace(/\W/g, '')}.vqtpl`;
    const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
    await commands.answerRequests(`/${folder}/${file}`, failure, { body: 'Here' });
    const callback = vi.fn();
    create(file).getTemplate(callback);
    // No callback tells that the request has failed, so the logged error is the sign to go on.
    await vi.waitFor(() => expect(error).toHaveBeenCalledOnce());
    expect(callback).not.toHaveBeenCalled();
    expect(await draw(file)).toBe('Here');
  },
);

it.each([
  ['true', 'Here', true],
  ['true', '', false],
  ['false', 'Here', false],
])(
  'in a phone: %s, an answer without a status and with the text "%s" counts: %j',
  (isPhone, text, counts) => {
    vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
    vi.spyOn(systemPreferences, 'isHybrid').mockReturnValue(isPhone);
    // Its send answers at once with status 0, so the outcome is known when getFile returns. This
    // works because getFile sets onload before it sends.
    class Answer {
      status = 0;
      responseText = text;
      declare onload: () => void;
      open() {}
      send() {
        this.onload();
      }
    }
    vi.stubGlobal('XMLHttpRequest', Answer);
    const [success, failure] = [vi.fn(), vi.fn()];
    getFile('packaged.vqtpl', success, failure);
    // The globals are put back before the check, so that a failed expectation does not leave this
    // request class to later tests.
    vi.unstubAllGlobals();
    expect([success, failure].map(({ mock }) => mock.calls.length > 0)).toEqual([counts, !counts]);
  },
);

it('a list hands over each file', async () => {
  await answer('one.vqtpl', '1 {{name}}');
  await answer('two.vqtpl', '2 {{name}}');
  const drawn: string[] = [];
  const files = ['one.vqtpl', 'two.vqtpl'];
  create(files, { name: 'Asha' }).getTemplate((markup) => drawn.push(markup));
  // Sorting makes the check independent of the order in which the two files come.
  await vi.waitFor(() => expect(drawn.sort()).toEqual(['1 Asha', '2 Asha']));

  vi.spyOn(LOGGER, 'log').mockImplementation(() => {});
  // The raw form of a list is a single text with one script element for each file, whose id is the
  // file's name without its extension.
  const raw = await new Promise<string>((show) => create(files).getRawTpl(show));
  const element = document.createElement('div');
  element.innerHTML = raw;
  const scripts = [...element.querySelectorAll('script')];
  expect(scripts.map(({ id, text }) => [id, text.trim()])).toEqual([
    ['one', '1 {{name}}'],
    ['two', '2 {{name}}'],
  ]);
});

it('the template itself is at hand once its file has come', async () => {
  await answer('row.vqtpl', '<i>{{name}}</i>');
  const row = create('row.vqtpl');
  expect(row.getCompiledTemplate()).toBeUndefined();
  const raw = vi.fn();
  row.getRawTpl(raw, 'scope', 'configuration');
  // Here the callback gets the configuration right after the text, and the scope is not among the
  // arguments, unlike with getTemplate.
  await vi.waitFor(() => expect(raw).toHaveBeenCalledWith('<i>{{name}}</i>', 'configuration'));
  expect(row.getCompiledTemplate()?.({ name: '&' })).toBe('<i>&amp;</i>');
});

it('a text is a template, too', () => {
  const callback = vi.fn();
  const text = '<i>{{name}}</i>';
  const template = create(text, asha);
  template.getTemplate(callback);
  // Without data, the text is handed over as it is, with its braces. Neither template needs a
  // request, so both callbacks have run by the next line.
  create(text).getTemplate(callback);
  expect(callback.mock.calls.map(([markup]) => markup)).toEqual([
    '<i>&lt;b&gt;Asha&lt;/b&gt;</i>',
    text,
  ]);
  // If no scope is given, the callback runs with the template as its this.
  expect(callback.mock.contexts[0]).toBe(template);
  expect(template).toBeInstanceOf(vq.templateManager.templateManagerClass);
});

it('logs a mistake in a template, and draws the next one', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  await answer('mistake.vqtpl', '{{unknown name 1}}');
  const drawn = ['{{unknown name 1}}', '{{#if name}}', 'mistake.vqtpl', '{{team}}'];
  // A template with a mistake still hands over an empty text, otherwise this would wait forever. A
  // file that fails to load calls nobody back.
  expect(await Promise.all(drawn.map((one) => draw(one, asha)))).toEqual(['', '', '', 'Orders']);
  expect(error).toHaveBeenCalledTimes(3);
  // The arguments make Handlebars take the name for a helper. A plain unknown name would just be
  // drawn as nothing.
  expect(error).toHaveBeenCalledWith('A template has a mistake: Missing helper: "unknown"');
});

it('shows references of the server as characters, each once, and no text as a tag', () => {
  // References are resolved only once, so "&amp;amp;" is shown as "&amp;" and not as "&". The bare
  // tag and the bare ampersand have to stay characters, in the attribute as well.
  const name = '&lt;b&gt; &amp;amp; <i> & co';
  const element = document.createElement('div');
  create('<i title="{{name}}">{{name}}</i>', { name }).getTemplate((markup: string) => {
    element.innerHTML = markup;
  });
  const shown = '<b> &amp; <i> & co';
  expect([element.textContent, element.querySelector('i')?.title]).toEqual([shown, shown]);
});

it('finds a precompiled template by its folder, with its partials', async () => {
  const tail = `${folder}/tail.vqtpl`;
  // Two templates have the plain name "list", so only the base path tells which one is meant.
  Object.assign(templates, {
    list: () => 'framework',
    'zav/fulfilment/list': compile(`marketplace {{> ${tail}}}`),
    'zav/fulfilment/tail': compile('{{name}}'),
    'fdf/field': () => 'field',
  });
  // Partials are listed by their full paths, as the templates call them. The path is cut to
  // zav/fulfilment/tail to find the template, but the partial is registered under the full path.
  templatePartials['zav/fulfilment/list'] = [tail];
  vi.stubGlobal('WUXDOWNLOADMGR', { requestScripts: (_: unknown, run: () => void) => run() });
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  usePrecompiled(true);
  const drawFrom = (basePath: string, file: string) =>
    new Promise((show) =>
      vq.templateManager.createTemplate(file, { name: 'Asha' }, basePath).getTemplate(show),
    );
  expect(await drawFrom(folder, 'list.vqtpl')).toBe('marketplace Asha');
  expect(await drawFrom('UITemplates/jqtbs/', 'list.vqtpl')).toBe('framework');
  expect(await drawFrom('UITemplates/jqtbs/', 'fdf/field.vqtpl')).toBe('field');
  expect(error).not.toHaveBeenCalled();
  // The callback gets an empty text for an unknown template, after the error has been logged.
  expect(await drawFrom('UITemplates/jqtbs/', 'unknown.vqtpl')).toBe('');
  expect(error).toHaveBeenCalledOnce();
});

it('draws the buttons of a context menu with their titles as text', async () => {
  // The quotation mark would end the attribute, and the tag would become an element, if they were
  // not escaped.
  const item = { TYPE: 'BUTTON', MENU_ID: 'A"1', TITLE: '<i>x</i>', BUTTON_CLS: 'ok' };
  const contextMenu = [item, { ...item, TYPE: 'LINK', TITLE: 'link' }];
  const element = document.createElement('div');
  element.innerHTML = await draw('<p>{{attachContextMenu "row"}}</p>', { contextMenu });
  const buttons = [...element.querySelectorAll<HTMLElement>('.context-button-group > button')];
  expect(
    buttons.map(({ dataset, textContent }) => [dataset.contextId, textContent?.trim()]),
  ).toEqual([['A"1', '<i>x</i>']]);
  // The second argument selects the type in any case of letters, so "link" finds LINK. With one
  // argument, as above, the type is BUTTON.
  element.innerHTML = await draw('{{attachContextMenu "row" "link"}}', { contextMenu });
  expect(element.textContent).toContain('link');
  element.innerHTML = await draw('{{attachContextMenu "row"}}', { other: 1 });
  expect(element.querySelector('.context-button-group')?.childElementCount).toBe(0);
});

// A list counts as files only if each name in it does, and an empty list does not count. The case
// of the extension does not matter.
it.each([
  ['a.vqtpl', true],
  [['a.VQTPL', 'b.html', 'c.hbs'], true],
  [['a.vqtpl', 'b.txt'], false],
  [[], false],
])('%j names template files: %s', (path, isFile) => {
  const template = create('text');
  expect(template.isFile(path)).toBe(isFile);
  // Each template here is made from the same text, so it is the call of isFile that sets this
  // member, from the path it was asked about.
  expect(template.isTemplateDOM).toBe(!isFile);
});
