/*
 * Opens four parcels grouped by city and checks that the box of a group and those of its records
 * stay in step, with the store telling what is selected.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { GroupView } from '#web/views/group/groupView';
import { openWidget } from './openWidget';
import { parcelPages, records } from './parcelPages';

const parts = {
  records: records.slice(0, 4),
  view: { FLD_VIEW_TYPE: 'GROUP', FLD_GROUPING_COLUMNS: ['CITY'] },
};

test('the box of a group selects its records, and follows theirs', async () => {
  const { host, app } = await openWidget(parcelPages('GROUPED', parts));
  await expect.poll(() => host.querySelectorAll('tr[tree-level="0"]')).toHaveLength(2);
  const group = app?.renderer as unknown as GroupView;
  const chosen = () => group.store?.getSelectedData().map(({ NO }) => NO);
  const box = (name: string) => page.getByRole('checkbox', { name, exact: true });

  await userEvent.click(box('Pune'));
  expect(chosen()).toEqual(['N-01', 'N-03']);
  // Opens the group, so that the box of N-01 can be clicked.
  await userEvent.click(page.getByRole('button', { name: 'Pune' }));
  await userEvent.click(box('N-01'));
  expect(chosen()).toEqual(['N-03']);
  await expect.element(box('Pune')).not.toBeChecked();
  await userEvent.click(box('Select all'));
  // Sorted because N-03 was already selected when the others joined it.
  expect(chosen()?.sort()).toEqual(['N-01', 'N-02', 'N-03', 'N-04']);
});
