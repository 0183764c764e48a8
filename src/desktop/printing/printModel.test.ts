/*
 * Stores print data for a form twice under one panel id and checks that the second model replaces
 * the first, with its sections intact.
 */
import { expect, it } from 'vitest';
import { vq } from '#core/root';
import { type FormPrintModel, leftForPrint } from '#kit/printing/printModels';
import './printModel';

it('a form leaves its sections for the print page, in place of the earlier ones', () => {
  const note = [{ Buyer: 'Ann' }, { City: 'Pune' }];
  const fieldsets = [
    { sectiontitle: 'Address', fields: note },
    { sectiontitle: 'Empty', fields: [] },
    { sectiontitle: 'Later' },
  ];
  vq.createPrintModel({ formtitle: 'Old' }, 'NOTE', 'form');
  // Data without sections leaves the list undefined, not empty.
  expect(leftForPrint<FormPrintModel>('NOTE')?.getFieldSets()).toBeUndefined();
  vq.createPrintModel({ formtitle: 'Delivery note', fieldsets }, 'NOTE', 'form');
  const model = leftForPrint<FormPrintModel>('NOTE');
  expect([model?.getMode(), model?.getPageHeader()]).toEqual(['form', 'Delivery note']);
  const sections = model?.getFieldSets()?.map((section) => {
    const fields = section.getFields()?.map((holder) => holder.getFields());
    return [section.getSectionTitle(), fields];
  });
  // Each section's fields sit in one holder, hence the extra level of list. An empty list still
  // gets a holder, while absent fields give undefined.
  expect(sections).toEqual([
    ['Address', [note]],
    ['Empty', [[]]],
    ['Later', undefined],
  ]);
});
