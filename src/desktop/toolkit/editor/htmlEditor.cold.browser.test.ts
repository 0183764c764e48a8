/*
 * Checks what an HtmlEditor hands out before its cleaner has loaded.
 */
import { expect, test, vi } from 'vitest';
import { HtmlEditor } from './htmlEditor';

test('a text that waits for the cleaner is not lost', async () => {
  const editor = new HtmlEditor({
    value: '<b>Teak</b>',
    allowBlank: false,
    renderTo: document.body,
  });
  // Uncleaned markup isn't shown, so the element stays empty while the value is already there.
  expect([editor.input.innerHTML, editor.getValue(), editor.validate()]).toEqual([
    '',
    '<b>Teak</b>',
    true,
  ]);
  const change = vi.fn();
  const typed = new HtmlEditor({ listeners: { change }, renderTo: document.body });
  typed.focus();
  document.execCommand('insertText', false, 'Oak & <ash>');
  typed.input.blur();
  // Typed text is handed out as encoded plain text until then.
  expect(change.mock.calls).toEqual([[typed, 'Oak &amp; &lt;ash&gt;', '']]);
  await expect.poll(() => editor.input.innerHTML).toBe('<b>Teak</b>');
  expect(editor.getValue()).toBe('<b>Teak</b>');
});
