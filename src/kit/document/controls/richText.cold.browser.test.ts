/*
 * Checks the editor in a real browser, where its cleaner loads late. Only the first test can meet
 * a cleaner that is still missing, so it has to stay first. Each test polls, because a text
 * appears and can be read only after the loading.
 */
import { expect, test, vi } from 'vitest';
import { Component } from '#core/components/component';
import { addRichText } from './richText';

test('a text that waits for the cleaner goes before what the user types meanwhile', async () => {
  const area = document.body.appendChild(document.createElement('div'));
  area.contentEditable = 'true';
  const onEdit = vi.fn();
  const editor = addRichText(new Component(), area, { onEdit });
  editor.show('<b>Teak</b>');
  area.focus();
  document.execCommand('insertText', false, '!');
  editor.settle();
  // Comparing the whole list of calls also proves that the edit is reported only once.
  await expect.poll(() => onEdit.mock.calls).toEqual([['<b>Teak</b>!']]);
  expect(area.innerHTML).toBe('<b>Teak</b>!');
});

test('the editor sends no request that could act, and gives the text back as it was', async () => {
  const area = document.body.appendChild(document.createElement('div'));
  const editor = addRichText(new Component(), area, {});
  const text =
    '<p style="color: red">a</p><img src="/logout?bait"><audio src="/logout?bait"></audio>' +
    '<i style="background: url(/logout?bait)">b</i><img src="data:,">';
  editor.show(text);
  await expect.poll(() => editor.markup()).toBe(text);
  // These two are the coloured paragraph and the image with inline data, which need no request.
  expect(area.querySelectorAll('[style*="red"], [src="data:,"]')).toHaveLength(2);
  expect(area.querySelector('[src*="bait"], [style*="bait"]')).toBeNull();
});

test.each([
  ['a line', '<div>Oak</div><div>Teak</div>', 'Oak<ul><li>Teak!</li></ul>'],
  ['a line with a bold end', 'Teak, <b>new</b>', '<ul><li>Teak, <b>new!</b></li></ul>'],
  ['an empty line', '<div>Oak</div><div><br></div>', 'Oak<ul><li>!</li></ul>'],
])('who makes a list of %s types on where they were', async (_line, text, expected) => {
  const area = document.body.appendChild(document.createElement('div'));
  area.contentEditable = 'true';
  const editor = addRichText(new Component(), area, {});
  editor.show(text);
  await expect.poll(() => area.innerHTML).toBe(text);
  area.focus();
  getSelection()?.selectAllChildren(area);
  getSelection()?.collapseToEnd();
  // The caret may still be anchored at the area itself, while keepCaret restores only one inside a
  // text node.
  getSelection()?.modify('move', 'forward', 'lineboundary');
  // In the bold row, nine characters precede the caret: six in the plain text, then three in
  // "new", so it returns inside the bold text.
  editor.run('insertUnorderedList');
  document.execCommand('insertText', false, '!');
  expect(area.innerHTML.replaceAll(/<\/?div>/g, '')).toBe(expected);
});
