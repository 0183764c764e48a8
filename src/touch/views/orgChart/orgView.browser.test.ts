/*
 * Runs the org chart view in a browser against prepared server answers. Each test draws the view
 * through show or showView from the answer set just before, and then reads names, boxes or waits
 * from the page. The checks cover the order of records, filtering, waits, taps, narrow screens and
 * nodes drawn by a template.
 */
import { beforeEach, expect, it } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { htmlEncode } from '#core/values/texts';
import { compile, templates } from '#workspace/templates/engine';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { usePrecompiledTemplates } from '../../templateFixture';
import { answerData, handle, showView } from '../viewFixture';
import { OrgView } from './orgView';

const person = (id: string, BOSS: string, NAME = `Person ${id}`) => ({
  id,
  data: { NAME, BOSS, NOTE: '<b>x</b>' },
});

/**
 * Record 2 comes before its parent 1, whose empty BOSS makes it the top node. The long name is
 * there to be cut: 'Head of everything' is the 18 characters that remain before the dots.
 */
const people = [person('2', '1'), person('1', '', 'Head of everything and more'), person('3', '1')];

const view: ViewMetadata = {
  VIEW_ID: 'V1',
  FLD_VIEW_TYPE: 'ORG',
  TEMPLATE_ID: 'NONE',
  FLD_COLUMN_LIST: [
    { FLD_COLUMN_ID: 'NAME', FLD_VISIBLE_IND: 'Y', FLD_PARENT_COLUMN_ID: 'BOSS' },
    { FLD_COLUMN_ID: 'NOTE', FLD_VISIBLE_IND: 'Y' },
  ],
};

const names = () =>
  Array.from(document.querySelectorAll('.vq-orgchart__name'), ({ textContent }) => textContent);
const boxOf = (id: string) =>
  (document.querySelector(`[menu-id="${id}"]`) as Element).getBoundingClientRect();

async function show(settings?: object, records: object[] = people, more: ViewMetadata = {}) {
  const JSON_STRING = settings && htmlEncode(JSON.stringify([settings]));
  await answerData({ records, additionalData: { JSON_DATA: { JSON_STRING } } });
  const shown = showView(OrgView, { ...view, ...more });
  // Drawing ends some time after showView returns, so a test may read the page only once there are
  // as many names as records.
  await expect.poll(names).toHaveLength(records.length);
  return shown;
}

beforeEach(async () => {
  usePrecompiledTemplates();
  await page.viewport(1200, 800);
});

it('a child may come before its parent, and the filter shows when the server asks for it', async () => {
  const { view: chart } = await show({
    title: 'NAME',
    isSearchable: 'Y',
    directions: 'right-to-left',
  });
  expect(names()).toEqual(['Head of everything...', 'Person 2', 'Person 3']);
  // The server asks for right-to-left, yet the child has to stand below its parent.
  expect(boxOf('2').top).toBeGreaterThan(boxOf('1').bottom);
  expect(document.querySelector('.node b')).toBeNull();
  // Node 1 has the children 2 and 3, but the details of 2 hold the parent with 2 alone.
  const inParent = { id: '1', children: [{ id: '2' }] };
  expect(chart.drawing?.getClickedNodeDetails('2')).toMatchObject(inParent);
  expect(chart.drawing?.getClickedNodeDetails('9')).toBeUndefined();

  await userEvent.fill(page.getByRole('textbox'), 'PERSON 3 ');
  await userEvent.click(page.getByRole('button', { name: 'Filter' }));
  await expect.element(page.getByRole('button', { name: 'Person 2' })).not.toBeInTheDocument();
  await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
  await expect.element(page.getByRole('button', { name: 'Person 2' })).toBeVisible();
});

it.each([200, 500])('no wait is left after an answer of the status %d', async (status) => {
  await answerData({ records: people, held: true, status });
  showView(OrgView, view);
  const waits = () => VQLOADMASKMANAGER.loadMaskRequestQueue.length;
  // The answer is held back so that the wait can be seen before it ends. Otherwise the check for 0
  // could pass with no wait ever begun.
  expect(waits()).toBeGreaterThan(0);
  await commands.releaseAnswers('/records');
  await expect.poll(waits).toBe(0);
});

it('without settings the first column names the nodes, whose taps reach business code', async () => {
  const tapped = handle(VWEC.ROW_CLICK);
  await show();
  expect(document.querySelector('#edit-panel')).toBeNull();
  await userEvent.click(page.getByRole('button', { name: 'Person 3' }));
  await expect.poll(() => tapped.mock.lastCall).toMatchObject(['3', { id: '3' }]);
});

it('a chart that is too wide is drawn once more, with its lower levels as lists', async () => {
  await page.viewport(360, 780);
  await show({ title: 'NAME' }, [...people, person('4', '1'), person('5', '3')]);
  expect(boxOf('3').top).toBeGreaterThan(boxOf('2').bottom);
  // Equal left edges show that the siblings 2 and 3 are stacked as a list and not side by side.
  expect(boxOf('3').left).toBe(boxOf('2').left);
  expect($('.orgChart_content').hasScrollBar().horizontal).toBe(false);
});

it('a template may draw the nodes', async () => {
  templates.person = compile('<i>{{name}}, {{data.BOSS}}</i>');
  const [, ...others] = people;
  // The encoded ampersand is decoded before the cut, so 'Stores of Rao & Ra' fills the 18
  // characters.
  await show({ title: 'NAME' }, [person('2', '1', 'Stores of Rao &amp; Rao'), ...others], {
    TEMPLATE_ID: 'T1',
    TEMPLATE_CONFIG: 'x&bsol;person.vqtpl',
  });
  expect(document.querySelector('.nodes i')?.textContent).toBe('Stores of Rao & Ra..., 1');
});
