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
  await expect.poll(() => onEdit.mock.calls).toEqual([['<b>Teak</b>!']]);
  expect(area.innerHTML).toBe('<b>Teak</b>!');
});
