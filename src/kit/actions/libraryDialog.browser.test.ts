import 'templates:jqtbs_UITEMPLATES';
import { expect, it } from 'vitest';
import '../templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';

const request = { referencenumber: 'R-7', makername: 'Asha &amp; Co', makerdate: '10/01/2026' };

it.each([
  [
    { status: 'success', request: { ...request, status: 'DA' } },
    'Reference No: R-7 Deletion request initiated by Asha & Co has been sent for approval.',
  ],
  [{ status: 'success', request: { ...request, status: 'NEW' } }, 'Reference No: R-7'],
  [{ status: 'warning', type: 'WARNING', message: '<b>No</b> changes' }, 'No changes'],
  [{ status: 'warning', type: 'OTHER', message: 'No changes' }, ''],
  [
    {
      status: 'failure',
      errors: [{ message: 'Too&#32;long', field: '<i>' }, { message: 'Closed' }],
    },
    'Errors : Too long for <i> Closed',
  ],
])('%j reads "%s"', (answer, text) => {
  document.body.innerHTML = templates.libraryDialog?.(answer) ?? '';
  const read = document.querySelector('.req-mod-response-text')?.textContent;
  expect(read?.trim().replace(/\s+/g, ' ')).toBe(text);
  expect(document.querySelectorAll('.req-mod-success')).toHaveLength(
    +(answer.status === 'success'),
  );
});

it('cleans the markup of a warning', () => {
  const message = '<b onclick="hit()" data-zav-do="logout">No</b> changes';
  const answer = { status: 'warning', type: 'WARNING', message };
  document.body.innerHTML = templates.libraryDialog?.(answer) ?? '';
  expect(document.querySelector('b')?.outerHTML).toBe('<b>No</b>');
});
