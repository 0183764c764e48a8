/*
 * Runs the org chart in a real browser with one small tree, and judges it by the names that are
 * visible and by where the nodes stand. `show` queues the tree and the chart's settings as one
 * answer, builds the view and waits until it reports its drawing. The tests cover filtering,
 * opening by level, the directions, narrow screens, the pop-over and drawing by a template.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { htmlEncode } from '#core/values/texts';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { compile, templates } from '#workspace/templates/engine';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { usePrecompiledTemplates, viewSettings } from '../viewFixture';
import { OrgChartView } from './orgChartView';

/**
 * The empty CITY and the markup in NOTE matter for the pop-over, which must show both as text.
 */
const node = (id: string, NAME: string, children: object[] = []) => ({
  id,
  data: { NAME, CITY: '', NOTE: '<img src="x" onerror="bad()"> &amp; co' },
  children,
});
/**
 * Three levels, with the deepest name long enough to be cut and with an entity that must be
 * decoded.
 */
const root = node('7', 'Head', [
  node('8', 'North', [node('9', 'Nagpur &amp; its whole neighbourhood')]),
  node('10', 'South'),
]);

const viewMd: ViewMetadata = {
  VIEW_ID: 'V1',
  SYSTEM_VIEW_ID: 'V1',
  TEMPLATE_ID: 'NONE',
  FLD_COLUMN_LIST: ['NAME', 'CITY', 'NOTE'].map((FLD_COLUMN_ID) => ({
    FLD_COLUMN_ID,
    FLD_VISIBLE_IND: 'Y',
  })),
};
/**
 * With these the chart opens in full and has a filter; without any settings only the root is
 * visible.
 */
const settings = {
  title: 'NAME',
  directions: 'top-to-bottom',
  isSearchable: 'Y',
  expandIntialy: 'Y',
};

let view: OrgChartView;
const raised = vi.fn((..._given: unknown[]) => []);

async function show(given?: object, records = [root], more: object = {}): Promise<void> {
  workspaceMetadata.setControllerUrl('/records');
  // The settings travel as encoded JSON, in a list of one. Without `given` the value is undefined,
  // and `JSON.stringify` leaves the member out of the answer.
  const JSON_STRING = given && htmlEncode(JSON.stringify([given]));
  const value = { ALL_RECORDS: records, ADDITIONAL_DATA: { JSON_DATA: { JSON_STRING } } };
  await commands.answerRequests('/records', { body: JSON.stringify({ response: { value } }) });
  view = new OrgChartView({
    ...viewSettings({ ...viewMd, ...more }),
    viewConf: { raiseEvent: raised },
  });
  await vi.waitFor(() =>
    expect(raised).toHaveBeenCalledWith(VWEC.WIDGET_RENDERED, expect.anything()),
  );
}

/**
 * Nodes can be in the document and yet hidden, so only the visible ones count.
 */
const shown = () =>
  [...document.querySelectorAll<HTMLElement>('.vq-orgchart__name')]
    .filter((name) => name.checkVisibility())
    .map(({ textContent }) => textContent);
const placeOf = (id: string) =>
  (document.querySelector(`[menu-id="${id}"]`) as Element).getBoundingClientRect();

beforeEach(async () => {
  // `show` waits for an event on this shared mock, and a call from an earlier test would end the
  // wait too soon.
  raised.mockClear();
  usePrecompiledTemplates();
  await page.viewport(1200, 800);
});
afterEach(() => {
  view.destroy();
  document.body.dir = '';
});

/**
 * Depth first: the child of North comes before South.
 */
const all = ['Head', 'North', 'Nagpur & its whole...', 'South'];

it('the filter leaves the nodes with the keyword and the way to them', async () => {
  await show(settings);
  expect(shown()).toEqual(all);
  const filter = async (keyword: string) => {
    await userEvent.fill(page.getByRole('textbox'), keyword);
    await userEvent.click(page.getByRole('button', { name: 'Filter' }));
    return shown();
  };
  // Case does not matter, and the child of a match is not kept unless it matches too.
  expect(await filter('NORTH')).toEqual(['Head', 'North']);
  expect(await filter('south')).toEqual(['Head', 'South']);
  // The match is two levels down, so Head and North stay as the way to it.
  expect(await filter('nagpur')).toEqual(all.slice(0, 3));
  // A keyword without a match leaves the whole chart visible.
  expect(await filter('nobody')).toEqual(all);
  await filter('south');
  // Drawing again must keep both the filter and its keyword.
  view.prepareOrgChart();
  expect(shown()).toEqual(['Head', 'South']);
  await expect.element(page.getByRole('textbox')).toHaveValue('south');
  await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
  expect(shown()).toEqual(all);
  await expect.element(page.getByRole('textbox')).toHaveValue('');
});

it('opens level by level when nothing else is said, from top to bottom', async () => {
  await show();
  expect(shown()).toEqual(['Head']);
  await userEvent.click(page.getByRole('button', { name: 'Head' }).last());
  expect(shown()).toEqual(['Head', 'North', 'South']);
  expect(placeOf('8').top).toBeGreaterThan(placeOf('7').bottom);
  // Siblings share one row when the chart runs downwards.
  expect(placeOf('8').top).toBe(placeOf('10').top);
  expect(document.querySelector('#edit-panel')).toBeNull();
});

it.each([
  ['left-to-right', 'ltr', 1],
  ['right-to-left', 'ltr', -1],
  ['left-to-right', 'rtl', 1],
])('runs from %s on a page that is %s', async (directions, dir, way) => {
  document.body.dir = dir;
  await show({ ...settings, directions });
  // `way` turns the sign: a child 150 pixels to the left gives -150, and times -1 that is 150,
  // above the limit of 100. The last case shows that the page's own direction does not turn the
  // chart.
  expect((placeOf('8').left - placeOf('7').left) * way).toBeGreaterThan(100);
  expect(placeOf('10').top).toBeGreaterThan(placeOf('8').bottom);
});

it('on a phone the nodes of a wide chart stand below each other once it is in sight', async () => {
  await page.viewport(360, 780);
  const wide = { ...root, children: [...root.children, node('11', 'East')] };
  // A hidden page has no sizes to measure, so the chart can be arranged only once it is visible
  // again.
  document.body.hidden = true;
  await show(settings, [wide]);
  document.body.hidden = false;
  await vi.waitFor(() => expect(placeOf('10').top).toBeGreaterThan(placeOf('9').bottom));
  expect($(view.elem).find('.orgChart_content').hasScrollBar().horizontal).toBe(false);
  // The arrangement follows the width both ways: on a wide page the siblings return to one row.
  await page.viewport(1200, 800);
  await vi.waitFor(() => expect(placeOf('10').top).toBe(placeOf('8').top));
});

it('shows record values as text, all of them in the pop-over', async () => {
  await show(settings);
  await userEvent.click(document.querySelectorAll('.nodeContent')[0] as Element);
  const popOver = page.getByRole('tooltip');
  // The empty CITY appears as a dash, and the tags in NOTE are read as text.
  await expect
    .element(popOver)
    .toHaveTextContent('HeadCITY-NOTE<img src="x" onerror="bad()"> & co');
  // No image element may come out of the record's markup.
  expect(document.querySelector('img')).toBeNull();
});

it('draws nodes by a template, and tells taps on their names', async () => {
  templates.person = compile('<i>{{name}} in {{data.CITY}}</i>');
  // The template is found by its file name without folder and ending, after `&bsol;` has been
  // decoded to a backslash.
  await show(settings, [root], {
    TEMPLATE_ID: 'T1',
    TEMPLATE_CONFIG: 'templates&bsol;person.vqtpl',
  });
  // CITY is empty, so the text ends after the blank.
  expect(document.querySelector('.node i')?.textContent).toBe('Head in ');
  await userEvent.click(page.getByRole('button', { name: 'South' }));
  await vi.waitFor(() =>
    expect(raised).toHaveBeenCalledWith(
      VWEC.ROW_CLICK,
      '10',
      expect.objectContaining({ id: '10' }),
    ),
  );
});
