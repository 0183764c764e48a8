/*
 * Renders the row template of a request with desktop and with touch data and reads the texts back
 * from the page. It also checks how `rewriteRecord` prepares the summary that such a row shows.
 */
import 'templates:jqtbs_UITEMPLATES';
import { expect, it } from 'vitest';
import { vq } from '#core/root';
import { rewriteRecord } from '#forms/requestModels/queues/queueRecords';
import '../templateHelpers/helpers';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { templates } from '#workspace/templates/engine';

const columns = ['REF', 'AGE', 'SUMMARY', 'STATUS'];

function draw(age: object, status: object): void {
  const values = [{ VALUE: 'R-7' }, age, { VALUE: { Buyer: '<i>Asha</i>' } }, { VALUE: status }];
  // Five cells that hold only the row index come before the four with a column id, so REF stands
  // at position 5 and STATUS at 8.
  const record = [
    ...Array.from({ length: 5 }, () => ({ rowIndex: 3 })),
    ...values.map((value, index) => ({ COL_ID: columns[index], ...value })),
  ];
  const contextMenu = ['EDIT', 'DELETE'].map((id) => ({
    MENU_ID: id,
    TITLE: `To ${id}`,
    BUTTON_CLS: 'plain',
  }));
  document.body.innerHTML = templates.rmActsumRowTempV1?.({ record, contextMenu }) ?? '';
}

const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent?.trim());

it('a request shows its state, its summary and what can be done with it', () => {
  draw({ validDate: true, fromNow: '2 days ago' }, { RJ: 'Rejected' });
  expect(texts('.vq-request--rejected > *')).toEqual(['R-7', '2 days ago']);
  expect(texts('.RJ')).toEqual(['Rejected']);
  // The tags are part of the text only if the template escapes them; inserted as markup, they
  // would leave 'Buyer: Asha'.
  expect(texts('p:has(b)')).toEqual(['Buyer: <i>Asha</i>']);
  const actions = '[data-row-index="3"] [data-context-click="true"] [data-context-id]';
  expect(texts(actions)).toEqual(['To EDIT', 'To DELETE']);
});

it('on touch screens, a request shows its number and its state, too', () => {
  replace(vq, 'systempreferences', standIn({ getFramework: () => 'jqm' }));
  const record = { RM_SM_REF_NUMBER: 'R-7', STATUS: { RJ: 'Rejected' } };
  const rows = templates.rmActsumRowTempV1?.({ dataArray: [{ REC_CURR: 0, record }] });
  // The HTML parser drops row and cell tags that stand outside a table.
  document.body.innerHTML = `<table>${rows}</table>`;
  expect(texts('.vq-request--rejected > *, .RJ')).toEqual(['R-7', 'Rejected']);
});

it('the summary of a request shows ampersands, not the references that stand for them', () => {
  // Decoded, this is JSON with the buyer 'Tea & Co'. The column name in SUMMARY_COLUMNS then gives
  // way to an object with that value.
  const MODEL_DATA = '{&quot;L&quot;:[{&quot;BUYER&quot;:&quot;Tea &amp; Co&quot;}]}';
  const record = { MODEL_DATA, SUMMARY_COLUMNS: 'BUYER', STATUS: 'RA' };
  rewriteRecord(record);
  expect(record.SUMMARY_COLUMNS).toEqual({ BUYER: 'Tea & Co' });
});

it('a request without a valid date shows no age', () => {
  // `validDate` is left out, so the text in `fromNow` must not appear.
  draw({ fromNow: '2 days ago' }, { DR: 'Draft' });
  expect(texts('.vq-request--open > *')).toEqual(['R-7']);
});
