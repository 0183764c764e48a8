import { beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { contextMenuRenderer } from '../../menus/records/contextMenuRenderer';
import { viewsModel } from '../../menus/viewsModel';
import { answerData, requestsSent, showView } from '../viewFixture';
import { Group } from './group';

const column = (FLD_COLUMN_ID: string, more: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_VISIBLE_IND: 'Y',
  ...more,
});

const view: ViewMetadata = {
  VIEW_ID: 'V1',
  FLD_VIEW_TYPE: 'GROUP',
  FLD_GROUPING_COLUMNS: ['CITY', 'NO'],
  FLD_RECORDS_PER_PAGE: '45',
  FLD_COLUMN_LIST: [
    column('NO'),
    column('CITY'),
    column('AMT', { FLD_DATA_TYPE: 'float' }),
    column('DUE', { FLD_DATA_TYPE: 'date', FLD_VISIBLE_IND: 'N' }),
  ],
};

const record = (NO: string, CITY: string) => ({ NO, CITY, AMT: '1,000.5', DUE: '05/06/2026' });
const records = [record('<i>1</i>', 'Pune'), record('2', ''), record('3', 'Pune')];

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const sections = () =>
  [...document.querySelectorAll('.V1 section')].map((section) => [
    section.querySelector('h3')?.textContent,
    ...[...section.querySelectorAll('li')].map((row) => row.querySelector('.li-data')?.textContent),
  ]);

beforeEach(() => {
  VRB.addBundle(VRB.getFWBundleKey(), { NO_DATA_MSG: '<b>Nothing</b> here' });
  viewsModel.contextList = Object.create(null);
});

it('records stand in a section for each value, and a tap opens the menu of the record itself', async () => {
  const menu = { VIEW_MD: view, CONTEXT_MENU_LIST: [{ child_nodes: [] }] };
  viewsModel.takeMetadata(new WidgetMetadata(menu));
  const getContextMenu = vi.spyOn(contextMenuRenderer, 'getContextMenu').mockReturnValue();
  await answerData({ records }, { records, held: true });
  const { view: group } = showView(Group, view, { extraParams: { FROM: 'FORM' } });
  await expect.poll(sections).toEqual([
    ['Pune', '<i>1</i>', '3'],
    ['--', '2'],
  ]);
  const lines = [...find('li').querySelectorAll('.vqlistviewli')];
  expect(lines.map((line) => line.checkVisibility())).toEqual([true, true, false]);
  expect(lines.map((line) => line.querySelector('.li-data')?.textContent)).toEqual([
    '<i>1</i>',
    '1,000.50',
    '05/06/2026',
  ]);
  const [request] = await requestsSent();
  expect(request).toMatchObject({ FROM: 'FORM', VIEW_ID: 'V1', limit: '45' });

  await userEvent.click(find('[rec_index="2"]'));
  const [viewId, chosen] = getContextMenu.mock.lastCall ?? [];
  expect([viewId, chosen]).toEqual(['V1', expect.objectContaining({ NO: '3' })]);

  await userEvent.click(find('.V1 h3'));
  // The earlier rows stay until the others arrive.
  group.reloadData();
  find('[rec_index="0"]').click();
  expect(getContextMenu.mock.lastCall?.[1]).toMatchObject({ NO: '<i>1</i>' });
  await commands.releaseAnswers('/records');
  await expect.poll(() => VQLOADMASKMANAGER.loadMaskRequestQueue).toHaveLength(0);
  const areOpen = [...document.querySelectorAll('.V1 h3 > button')].map((one) => one.ariaExpanded);
  expect(areOpen).toEqual(['false', 'true']);
});

it('without records, or without a column to group by, only the text shows', async () => {
  await answerData({ records }, { records: [] });
  const { view: group, host } = showView(Group, view);
  await expect.poll(sections).toHaveLength(2);
  group.reloadData();
  await expect.poll(() => host.textContent).toBe('Nothing here');
  expect((await requestsSent()).map(({ start }) => start)).toEqual(['0', '0']);
  await answerData({ records });
  const { host: other } = showView(Group, { ...view, FLD_GROUPING_COLUMNS: '' });
  await expect.poll(() => other.textContent).toBe('Nothing here');
});

it('groups have no pages, so the view asks once more for all its records', async () => {
  await answerData({ records: records.slice(0, 1), total: 3 }, { records, total: 3 });
  showView(Group, { ...view, FLD_RECORDS_PER_PAGE: '1' });
  await expect.poll(sections).toEqual([
    ['Pune', '<i>1</i>', '3'],
    ['--', '2'],
  ]);
  expect((await requestsSent()).map(({ start, limit }) => [start, limit])).toEqual([
    ['0', '1'],
    ['0', '3'],
  ]);
});

it('an answer that comes after a reload, or after the end of the view, draws nothing', async () => {
  await answerData({ records, held: true }, { records: [record('9', 'Surat')] });
  const { view: group, host } = showView(Group, view);
  await expect.poll(requestsSent).toHaveLength(1);
  group.reloadData();
  await expect.poll(sections).toEqual([['Surat', '9']]);
  const waits = () => VQLOADMASKMANAGER.loadMaskRequestQueue;
  expect(waits()).toHaveLength(1);
  await commands.releaseAnswers('/records');
  await expect.poll(waits).toHaveLength(0);
  expect(sections()).toEqual([['Surat', '9']]);
  group.destroy();
  expect(host.childNodes).toHaveLength(0);
});
