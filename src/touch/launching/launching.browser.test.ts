/*
 * Runs launches in a real browser against a small page that the test draws itself whenever the
 * address changes. Launches go in through vq.launch or launchState, and results are read from the
 * visible elements, the address and the mocks. The launch and its wait are module state shared by
 * the tests, so the cleanup after each test ends them and returns to WS1.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CommManager } from '#core/bus/commManager';
import { Lifetime } from '#core/components/lifetime';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { launchState } from '#kit/layouts/launchState';
import { holdStep } from '#kit/leaving/leavingFixture';
import { TabStrip } from '#kit/responsive/tabStrip';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LoadedWidgetsConfig } from '#workspace/contract/containers';
import { settled } from '../routing/routerFixture';
import './launchService';

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
/**
 * An element hidden by itself or by an ancestor has no client rects, so this also notices a widget
 * whose layout is hidden.
 */
const isShown = (selector: string) => (find(selector)?.getClientRects().length ?? 0) > 0;

workspaceMetadata.setApplicationNodeStr({
  WORKSPACES: ['WS1', 'WS2'].map((WORKSPACE_ID) => ({ WORKSPACE_ID, WD_CHANNEL_ID: 'A' })),
});

/**
 * Both kinds of quotes occur in the values, so a row can only be found by comparing its data, not
 * by a selector built from the text.
 */
const record = { NO: "7'", NAME: '"A"' };

/** Draws two layouts with two widgets each, when a workspace opens. */
const opened = vi.fn();
CommManager.registerHandler('hashupdated', 'test', undefined, ({ WORKSPACE_ID }) => {
  // While this flag is set, a change of address must not draw the workspace again, because fresh
  // markup would undo what a launch has hidden.
  if (launchState.disableWSLaunch) return;
  opened(WORKSPACE_ID);
  workspaceMetadata.setCurrentWorkspaceId(WORKSPACE_ID);
  const widget = (id: string) => `
    <div id="${id}" class="${id}_WGT_CONTAINER">
      <div class="widget-content" data-view-id="${id}_VIEW">
        <table><tbody><tr><td hidden>No</td><td>${id}</td></tr></tbody></table>
        <p class="${id}_CHILD_WGT_CONTAINER">Child</p>
      </div>
    </div>`;
  const layout = (id: string, ...widgets: string[]) =>
    `<div id="${id}_LAYOUT_CONTAINER">${widgets.map(widget).join('')}</div>`;
  const layouts = layout('L1', 'W1', 'W2') + layout('L2', 'W3', 'W4');
  const main = find('main') as HTMLElement;
  // Replacing the markup also drops the forceHide classes, so a workspace that is opened anew
  // shows all its widgets.
  main.innerHTML = `<div id="${WORKSPACE_ID}_WORKSPACE_CONTAINER">${layouts}</div>`;
  const row = find('#W4 tr') as HTMLElement;
  // Set as a property, because the quotes in the JSON would end an attribute written into the
  // markup above. Only W4's row carries a record.
  row.dataset.json = JSON.stringify(record);
});

afterAll(() => CommManager.removeHandler('hashupdated', 'test', undefined));

const containerConfigs = vi.fn<(config: LoadedWidgetsConfig) => void>();
// Showing a widget creates these two components from the registry. The second hands its
// configuration to a mock, so a test can see which widget was asked for and where it goes.
beforeAll(() => {
  VLCR.registerCmp(
    { COMP_TYPE: 'PORTAL', LAYOUT: 'STACK' },
    class {
      getItem = () => document.createElement('div');
      addApps = () => {};
    },
  );
  VLCR.registerCmp(
    { COMP_TYPE: 'LAYOUT_CONTAINER' },
    class {
      constructor(config: LoadedWidgetsConfig) {
        containerConfigs(config);
      }
    },
  );
});

const launch = (wanted: object) => vq.launch?.(wanted);

beforeEach(() => {
  document.body.innerHTML = '<div id="app"><main></main></div>';
  containerConfigs.mockClear();
});

afterEach(async () => {
  // The empty launch ends a wait that is still running, before the real clock returns. The mock is
  // cleared last, since going back to WS1 may draw a workspace too.
  launch({});
  vi.useRealTimers();
  vi.restoreAllMocks();
  launch({ workspaceId: 'WS1' });
  await settled();
  opened.mockClear();
});

it('leads through workspace, layout and widget to a row, and opens its menu', async () => {
  // Only with this value does a launch open the row's menu after the click on its cell.
  globalThis.appsLoadVia = 'press';
  const getContextMenu = vi.fn();
  vq.contextMenuRenderer = { getContextMenu };
  const clicked = vi.fn();
  find('main')?.addEventListener('click', ({ target }) => clicked((target as Node).textContent));
  const serviceId = JSON.stringify(record);
  launch({ workspaceId: 'WS2', layoutId: 'L2', widgetId: 'W4', serviceId });
  await settled();
  // W1 lies in the other layout and W3 beside the wanted widget, so both are hidden. The paragraph
  // inside W4 has a container class of its own, yet stays because W4 contains it.
  expect(['#W1', '#W3', '#W4', '#W4 p'].map(isShown)).toEqual([false, false, true, true]);
  // The row's first cell is hidden and has no client rects, so the click goes to the second, whose
  // text is W4.
  expect(clicked.mock.calls).toEqual([['W4']]);
  expect(getContextMenu).toHaveBeenCalledWith('W4_VIEW', record, 'click', { widgetId: 'W4' });
  expect(location.hash).toBe('#WORKSPACE_ID=WS2&WIDGET_ID=W4');
  expect(opened.mock.calls).toEqual([['WS2']]);
  // Without the widget's id, the workspace shows all its widgets again.
  launch({ workspaceId: 'WS2' });
  await settled();
  expect(['#W1', '#W3'].map(isShown)).toEqual([true, true]);
});

it('opens a widget in a window that its button closes', async () => {
  launch({ widgetId: 'W9' });
  expect(containerConfigs).toHaveBeenCalledWith(
    expect.objectContaining({
      lookupWidgetConfig: expect.objectContaining({ WIDGET_ID: 'W9', WGT_HEADER_IND: 'Y' }),
      portal: expect.objectContaining({ container: find('#AppInAWindow_SCROLLER') }),
    }),
  );
  expect(location.hash).toContain('POPUP_ID=AppInAWindow_CONTAINER');
  await userEvent.click(find('#AppInAWindow_CONTAINER button') as Element);
  expect(find('#AppInAWindow_CONTAINER')).toBeNull();
  // The popup's element goes at once, but the address follows later, hence the polling.
  await expect.poll(() => location.hash).not.toContain('POPUP_ID');
});

it('a window without a widget says so', async () => {
  // Called without an id, this takes the widget of the current launch. The cleanup's last launch
  // named only a workspace, so there is none.
  Reflect.get(launchState, 'displayAppInAWindow')?.();
  expect(find('.errorappInWindowCls')?.textContent).toBe('No widgets to choose');
  expect(containerConfigs).not.toHaveBeenCalled();
});

// None of these fits a branch of launchService: a layout needs a workspace, and a row needs a
// widget.
it.each([{ layoutId: 'L1' }, { serviceId: '7' }, {}])('%j alone opens nothing', async (wanted) => {
  const before = location.hash;
  launch(wanted);
  await settled();
  expect([location.hash, opened.mock.calls]).toEqual([before, []]);
});

/** Launches a layout that never comes, and returns the question whether to go on waiting. */
async function launchToNowhere() {
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  launch({ workspaceId: 'WS2', layoutId: 'NOWHERE' });
  await settled();
  // The first launch opens WS2 on the real clock, as the address changes asynchronously. The
  // second finds WS2 already open, so its wait runs on the fake clock from the start.
  vi.useFakeTimers();
  launch({ workspaceId: 'WS2', layoutId: 'NOWHERE' });
  return confirm;
}

it('each launch has ten seconds of its own before the user is asked', async () => {
  const confirm = await launchToNowhere();
  vi.advanceTimersByTime(5000);
  launch({ workspaceId: 'WS2', layoutId: 'NOWHERE' });
  // The wait adds 1000 before each check, and asks once the sum exceeds 10,000. At ten seconds the
  // sum is exactly 10,000, so the question comes at the eleventh, within the next advance. The
  // five seconds of the launch before don't count.
  vi.advanceTimersByTime(10_000);
  expect(confirm).not.toHaveBeenCalled();
  vi.advanceTimersByTime(2000);
  expect(confirm.mock.calls).toEqual([['Still Do u want to continue to get  previous state?']]);
  vi.advanceTimersByTime(60_000);
  // The mocked answer is no, which starts an empty launch and so ends the waiting for good.
  expect(confirm).toHaveBeenCalledOnce();

  launch({ workspaceId: 'WS2', layoutId: 'NOWHERE' });
  vi.advanceTimersByTime(5000);
  // A launch without a layout or widget has nothing to wait for, and it ends the wait of the
  // launch before it.
  launch({ workspaceId: 'WS2' });
  vi.advanceTimersByTime(12_000);
  expect(confirm).toHaveBeenCalledOnce();
});

it('nobody is asked about a launch once they have gone on to another workspace', async () => {
  const confirm = await launchToNowhere();
  vi.advanceTimersByTime(5000);
  // A card opens a workspace without the address.
  workspaceMetadata.setCurrentWorkspaceId('WS1');
  vi.advanceTimersByTime(20_000);
  expect(confirm).not.toHaveBeenCalled();
});

it('a launch changes nothing before the user agrees to lose their entries', async () => {
  launch({ workspaceId: 'WS2' });
  await settled();
  // Holds back the step that leaves the page. The hash is set only inside that step, so WS2 stays
  // as it is until agree is called.
  const agree = holdStep();
  const shown = () => ['#W1', '#W3'].map(isShown);
  launch({ workspaceId: 'WS1', layoutId: 'L2' });
  await settled();
  expect(shown()).toEqual([true, true]);
  agree();
  await settled();
  expect(shown()).toEqual([false, true]);
});

it('opens the tab of a widget, and leaves it open if it is', () => {
  const holder = find('main') as HTMLElement;
  holder.innerHTML = `
    <ul class="resp-tabs-list"><li id="W1_CHILD_LIST"></li><li id="W2_CHILD_LIST"></li></ul>
    <div class="resp-tabs-container"><p>One</p><p>Two</p></div>`;
  new TabStrip(new Lifetime(), holder);
  const open = () => [...holder.querySelectorAll('p')].filter((slot) => slot.checkVisibility());
  // The second W2 must not click, as that would close the open tab. NONE has no tab head and
  // changes nothing.
  for (const id of ['W1', 'W2', 'W2', 'NONE']) Reflect.get(launchState, 'setActiveTabWgt')(id);
  expect(open().map(({ textContent }) => textContent)).toEqual(['Two']);
});
