/*
 * Opens a form with one file panel in view mode and checks how stored files appear there: by name,
 * with a type class and an id, and with one click event for a tap. Values go in as model data and
 * come back through getFieldValue. The tests compare both sides.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import type { StaticUploadPanel } from '#phone/fields/staticFiles/staticUploadPanel';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

test('a stored file shows by its name, and one tap raises one CLICK with its reference', async () => {
  const papers = item('PAPERS', 'UPLOADPANEL', { editableInd: 'N', maxLength: '5' });
  const first = { filename: 'old.pdf', attachmentRefNumber: 'AT-1' };
  const opened = await openItems([papers], { PAPERS: first }, { mode: 'view' });
  const { manager, field, heard } = opened;
  const clicks = heard(VFEC.CLICK, 'PAPERS');
  expect(field('PAPERS').shown()).toBe('old.pdf');

  // The second record carries its reference under enryptedFileName; the panel gives both back
  // under attachmentRefNumber.
  manager.model.setValue('PAPERS', [
    { filename: '<i>a</i>.p"d f', attachmentRefNumber: 'AT-2' },
    { filename: 'b.hidden.jpg', enryptedFileName: 'AT-3' },
  ]);
  expect((manager.findField('PAPERS') as StaticUploadPanel).getFieldValue()).toEqual([
    { filename: '<i>a</i>.p"d f', attachmentRefNumber: 'AT-2' },
    { filename: 'b.hidden.jpg', attachmentRefNumber: 'AT-3' },
  ]);
  // Markup in a name has to stay plain text, and the extension p"d f loses its quote and space to
  // become the class pdf.
  const entry = page.getByRole('button', { name: '<i>a</i>' });
  expect(entry.element().className).toBe('vq-static-uploadpanel_file pdf');
  await userEvent.click(page.getByText('b.hidden.jpg'));
  expect(clicks).toEqual([['AT-3']]);
  expect(manager.isFormValid()).toBe(true);
});

test('two files with one reference have an id each', async () => {
  const PAPERS = ['a.pdf', 'b.pdf'].map((filename) => ({ filename, attachmentRefNumber: 'AT-9' }));
  const { all } = await openItems([item('PAPERS', 'UPLOADPANEL')], { PAPERS }, { mode: 'view' });
  // Element ids must differ, so the second AT-9 becomes AT-9_1.
  expect(all('.vq-static-uploadpanel_file').map(({ id }) => id)).toEqual(['AT-9', 'AT-9_1']);
});
