import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#modules/jqui_VQ_VIEW_BASE';
import { $ } from '#kit/document/jquery';
import type { GroupView } from '#web/views/group/groupView';
import { startApp } from '#web/widgets/startApp';
import { openMarket } from '../market/market';
import { parcelPages } from './parcelPages';

const view = {
  FLD_VIEW_TYPE: 'GROUP',
  FLD_GROUPING_COLUMNS: ['CITY'],
  INITIAL_RECORDS_COUNT: '4',
};

test('the box of a group selects its records, and follows theirs', async () => {
  await page.viewport(1200, 800);
  await openMarket({ widgets: [parcelPages('GROUPED', { view })] }, 'web1');
  const place = document.createElement('div');
  document.body.append(place);
  onTestFinished(() => void $(place).remove());
  const app = startApp({ elem: place, WIDGET_ID: 'GROUPED' } as never);
  await expect.poll(() => place.querySelectorAll('tr[tree-level="0"]')).toHaveLength(2);
  const group = app?.renderer as unknown as GroupView;
  const chosen = () => group.store?.getSelectedData().map(({ NO }) => NO);
  const box = (name: string) => page.getByRole('checkbox', { name, exact: true });

  await userEvent.click(box('Pune'));
  expect(chosen()).toEqual(['N-01', 'N-03']);
  await userEvent.click(page.getByRole('button', { name: 'Pune' }));
  await userEvent.click(box('N-01'));
  expect(chosen()).toEqual(['N-03']);
  await expect.element(box('Pune')).not.toBeChecked();
  await userEvent.click(box('Select all'));
  expect(chosen()?.sort()).toEqual(['N-01', 'N-02', 'N-03', 'N-04']);
});
