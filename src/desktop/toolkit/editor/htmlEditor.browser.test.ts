/*
 * Drives a rendered HtmlEditor in a real browser, with clicks and keys as a user would make them,
 * and checks its markup, messages, tools and events. Most tests draw an editor, click into its
 * text, select all of it and then use tools by their visible names. The helpers look elements up
 * in the whole page, so a test can have one editor named "Terms" at a time, and the page is
 * emptied after each test.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#kit/document/gestures/webViewGuards';
import { hideMenus } from '../menu/menu';
import '../menu/checkItem';
import '../styles/sizes.css';
import { HtmlEditor, type HtmlEditorSettings } from './htmlEditor';
import { linkAddress } from './linkAddress';

/**
 * The label gives the text box the name by which it is found below. As renderTo comes after the
 * settings, a test can't draw elsewhere.
 */
const draw = (settings: HtmlEditorSettings = {}) =>
  new HtmlEditor({
    fieldLabel: 'Terms',
    width: 800,
    height: 160,
    ...settings,
    renderTo: document.body,
  });

const area = page.getByRole('textbox', { name: 'Terms' });
const tool = (name: string) => page.getByRole('button', { name, exact: true });
const selectAll = () => userEvent.keyboard('{Control>}a{/Control}');

// Leaves room for an editor of 800 pixels. The test of the overflow menu narrows the editor and
// not the page.
beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  hideMenus();
  document.body.replaceChildren();
});

test('an editor that looks empty is blank, and one letter is enough to be not', async () => {
  const sync = vi.fn();
  const editor = draw({ allowBlank: false, listeners: { sync } });
  await userEvent.click(area);
  await userEvent.keyboard('{Enter}{Enter}');
  // The Enter keys have made several paragraphs, so there is markup but no text, and that has to
  // count as blank.
  expect([editor.input.querySelectorAll('p').length > 1, editor.validate()]).toEqual([true, false]);
  expect([editor.getMessage(), editor.getValue()]).toEqual(['Terms is required.', '']);
  await userEvent.keyboard('a');
  expect([editor.getMessage(), editor.input.textContent]).toEqual(['', 'a']);
  expect(sync.mock.lastCall).toEqual([editor]);
  await userEvent.keyboard('{Backspace}');
  expect([editor.getMessage(), editor.input.textContent]).toEqual(['Terms is required.', '']);
  // A read-only editor reports no errors, as its user couldn't mend them.
  editor.setReadOnly(true);
  expect(editor.validate()).toBe(true);
});

test.each([
  ['<P>&nbsp;</P><br>', false],
  ['<div><br></div>', false],
  ['<p>a</p>', true],
])('the text %s fills a field that may not be blank: %s', (value, isValid) => {
  const settings = { value, allowBlank: false };
  // The first editor is never rendered and checks its stored value. The second has an element
  // whose text is tried first: "&nbsp;" trims to nothing there, so the check falls back to the
  // markup.
  expect([new HtmlEditor(settings).validate(), draw(settings).validate()]).toEqual([
    isValid,
    isValid,
  ]);
});

test('a mark of other code may go with the next change, whatever the text is then', async () => {
  const editor = draw({ allowBlank: false, addClearInvalidListener: true });
  // This check shows no message, so it must not use up addClearInvalidListener. That is left for
  // the mark of the next line.
  expect(editor.isValid()).toBe(false);
  editor.markInvalid('Refused');
  await userEvent.click(area);
  // The text is still blank, but "sync" is fired after the edit is noted and clears the mark. This
  // works once, so the second Enter brings the usual message.
  await userEvent.keyboard('{Enter}');
  expect(editor.getMessage()).toBe('');
  await userEvent.keyboard('{Enter}');
  expect(editor.getMessage()).toBe('Terms is required.');
});

test('no script of a value runs, and none leaves the editor', async () => {
  const editor = draw();
  editor.setValue('<b>x</b><img src="x" onerror="window.hit = 1">');
  const image = editor.input.querySelector('img') as HTMLImageElement;
  // Waits until the image has failed to load. Before that an error handler couldn't have run, and
  // the check of "hit" would prove nothing.
  await expect.poll(() => image.complete).toBe(true);
  expect(editor.input.querySelector('b')).toHaveTextContent('x');
  expect('hit' in window).toBe(false);

  await userEvent.click(tool('Edit the markup'));
  const source = document.querySelector('textarea') as HTMLTextAreaElement;
  expect(tool('Bold').element()).toBeDisabled();
  // Typing in the source also redraws the hidden text. The value is therefore cleaned at once,
  // before the editor switches back.
  await userEvent.fill(source, '<i onclick="steal()">y</i>');
  expect(editor.getValue()).toBe('<i>y</i>');
  await userEvent.click(tool('Edit the markup'));
  expect(editor.input.innerHTML).toBe('<i>y</i>');
});

test('the tools format the selected text, and show how it is formatted', async () => {
  const editor = draw({ value: '<p>Teak</p>' });
  await userEvent.click(area);
  await selectAll();
  await userEvent.click(tool('Bold'));
  await userEvent.click(tool('Larger text'));
  await userEvent.click(tool('Centre'));
  await userEvent.click(tool('Text colour'));
  await userEvent.click(tool('#B3261E'));
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Font' }), 'Verdana');
  const inner = editor.input.querySelector('b') as HTMLElement;
  // Each command may nest another element in the bold one, so the innermost element is read, where
  // all the styles come together.
  const { color, fontFamily, fontSize, textAlign } = getComputedStyle(
    [...inner.querySelectorAll('*')].at(-1) ?? inner,
  );
  expect([inner.textContent, color, textAlign]).toEqual(['Teak', 'rgb(179, 38, 30)', 'center']);
  expect([fontFamily, fontSize]).toEqual(['verdana', '16px']);
  expect(editor.getValue()).toBe(editor.input.innerHTML);
  expect(tool('Bold').element().ariaPressed).toBe('true');
  await userEvent.click(tool('Bold'));
  expect([tool('Bold').element().ariaPressed, editor.input.querySelector('b')]).toEqual([
    'false',
    null,
  ]);
  // Pressing a tool doesn't take the focus, because the toolbar prevents the default of
  // "mousedown" except on a select.
  expect(document.activeElement).toBe(editor.input);
  // The arrow collapses the selection. The shortcut then changes only the style of the next
  // letters, and the tool still has to show it.
  await userEvent.keyboard('{ArrowRight}{Control>}b{/Control}');
  expect(tool('Bold').element().ariaPressed).toBe('true');
});

test('in Firefox a background colour reaches only the selected text', async () => {
  onTestFinished(() => void vi.restoreAllMocks());
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Gecko/20100101 Firefox/140.0');
  // The spy still calls the browser's own command, so the editor works as usual while its calls
  // are recorded.
  const run = vi.spyOn(document, 'execCommand');
  draw({ value: '<p>Teak</p>' });
  await userEvent.click(area);
  await selectAll();
  // Drops the calls made so far, such as the one that sets the paragraph separator when the editor
  // is drawn.
  run.mockClear();
  await userEvent.click(tool('Background colour'));
  await userEvent.click(tool('#FBF5CF'));
  expect(run.mock.calls).toEqual([
    ['useCSS', false, 'false'],
    ['hilitecolor', false, '#FBF5CF'],
    ['useCSS', false, 'true'],
  ]);
});

test('a link is made of the selected text, and leads to the web or a mailbox only', async () => {
  const blur = vi.fn();
  const editor = draw({ value: '<p>Teak</p>', listeners: { blur } });
  await userEvent.click(area);
  await selectAll();
  await userEvent.click(tool('Link'));
  const address = page.getByLabelText('Address');
  await userEvent.fill(address, 'javascript:alert(1)');
  await userEvent.keyboard('{Enter}');
  // The refused address leaves the menu open, which is why the same field can be filled again.
  expect(editor.input.querySelector('a')).toBeNull();
  await userEvent.fill(address, 'example.com/teak');
  await userEvent.keyboard('{Enter}');
  const link = editor.input.querySelector('a');
  expect([link?.href, link?.textContent]).toEqual(['https://example.com/teak', 'Teak']);
  // The focus went to the address field and came back, yet for the editor that is no blur. Its
  // selection came back too, or the link would show the address in place of "Teak".
  expect([document.activeElement, blur.mock.calls.length]).toEqual([editor.input, 0]);
});

test.each([
  ['http://a.example', 'http://a.example'],
  ['a.example:80/x', 'https://a.example:80/x'],
  ['ann@a.example', 'mailto:ann@a.example'],
  ['a.example/@ann', 'https://a.example/@ann'],
  ['JavaScript:alert(1)', undefined],
  ['java\tscript:alert(1)', undefined],
  ['data:text/html,x', undefined],
  ['', undefined],
])('the typed address "%s" leads to %s', (typed, address) => {
  expect(linkAddress(typed)).toBe(address);
});

test('a narrow editor offers its last tools in a menu, with their names', async () => {
  // Without the source tool, the bulleted list is the last item, on which the pattern for the
  // menu's text relies.
  const editor = draw({ width: 250, value: '<p>Teak</p>', enableSourceEdit: false });
  await userEvent.click(area);
  await selectAll();
  await userEvent.click(tool('More'));
  const names = page.getByRole('menu').element().textContent;
  expect(names).toMatch(/Smaller text.*Background colour.*Link.*Bulleted list$/);
  // In the overflow menu a toggle becomes an item with a check mark, while the link tool is a
  // plain item that opens its own menu.
  await userEvent.click(page.getByRole('menuitemcheckbox', { name: 'Bulleted list' }));
  expect(editor.input.querySelector('ul > li')).toHaveTextContent('Teak');
  await userEvent.click(tool('More'));
  await userEvent.click(page.getByRole('menuitem', { name: 'Link' }));
  await userEvent.fill(page.getByLabelText('Address'), 'ann@a.example');
  await userEvent.keyboard('{Enter}');
  expect(editor.input.querySelector('a')?.outerHTML).toBe(
    '<a href="mailto:ann@a.example">Teak</a>',
  );
  expect(page.getByRole('menu').query()).toBeNull();
  editor.setReadOnly(true);
  expect(tool('Bold').element()).toBeDisabled();
  editor.destroy();
  expect(document.body.childElementCount).toBe(0);
});
