import { beforeAll, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { options } from '#core/options';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import '#kit/viewBase';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import 'templates:jqtbs_UITEMPLATES';
import '#workspace/templates/templateManager';
import { TabLayout, type TabLayoutConfiguration } from './tabLayout';
import { Wizard } from './wizard';

beforeAll(() => {
  preferences.setLoadCompiledTemplate(true);
  preferences.setTemplatesPath('VAVAVUrezivudu/UITemplates/jqtbs');
  vq.templateManager.reInitIsJsFile();
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_module, callback) => callback?.() };
});

const activate = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  document.body.innerHTML = '<div id="parent"></div>';
});

const open = (more: Partial<TabLayoutConfiguration>) =>
  new TabLayout({
    parent_elem: document.querySelector('#parent') as HTMLElement,
    itemList: ['A', 'B', 'C'].map((id) => ({ ITEM_ID: id, ITEM_LABEL: `<b>${id}</b>` })),
    implementationSubstring: 'tab',
    activationHandler: activate,
    parentScope: {},
    ...more,
  });

const tap = (selector: string) => document.querySelector<HTMLElement>(selector)?.click();
const tapTab = (id: string) => tap(`[data-item-id="tab_${id}_TabStrip"] a`);
const activeTab = () => document.querySelector('.active [data-item-id="tabStripLbl"]')?.textContent;

it.each([
  [{}, 'A'],
  [{ defaultActiveTab: 1 }, 'B'],
  [{ defaultActiveTab: 'C' }, 'C'],
  [{ defaultActiveTab: 1, defaultItemId: 'C' }, 'C'],
  [{ defaultActiveTab: 7 }, 'A'],
])('opens with %j the tab %s', (settings, id) => {
  const tabs = open(settings);
  expect(activeTab()).toBe(`<b>${id}</b>`);
  const index = ['A', 'B', 'C'].indexOf(id);
  expect(activate.mock.calls).toEqual([[id, tabs.tabCont_data_itemId, {}, index]]);
  expect(activate.mock.contexts).toEqual([tabs]);
});

it.each(['ZUV', 'DYV'])(
  'its own tab leads to the designer where the server has that as %s',
  (id) => {
    const workspaces = vi.spyOn(workspaceMetadata, 'getWorkspaces');
    onTestFinished(() => workspaces.mockRestore());
    workspaces.mockReturnValue([{ WORKSPACE_ID: 'ORDERS' }, { WORKSPACE_ID: id }]);
    open({ additionalTab: true });
    tapTab(id);
    expect(activate.mock.lastCall?.[0]).toBe(id);
  },
);

it('opens with the tab that was asked for while its template was loading', () => {
  const requestScripts = vi.spyOn(WUXDOWNLOADMGR, 'requestScripts').mockReturnValueOnce();
  open({ defaultItemId: 'B' }).openItem('C');
  expect(activate).not.toHaveBeenCalled();
  requestScripts.mock.lastCall?.[1]?.();
  expect(activeTab()).toBe('<b>C</b>');
  expect(activate).toHaveBeenCalledOnce();
});

it('a container widget hears of a change, and a form with faults lets the user only back', () => {
  const hear = vi.fn();
  VWEH.registerHandler('CARDS', VWEC.BEFORE_TAB_CHANGE, hear);
  const parentScope = { layoutType: 'TAB', configData: { WIDGET_ID: 'CARDS' } };
  const deactivationHandler = vi.fn(function (this: TabLayout) {
    this.isTabFormValid = false;
  });
  open({ parentScope, defaultItemId: 'B', deactivationHandler } as never);
  tapTab('C');
  expect(hear).toHaveBeenCalledExactlyOnceWith('C', 'B');
  expect(activeTab()).toBe('<b>B</b>');
  tapTab('A');
  expect(deactivationHandler.mock.lastCall).toEqual(['B']);
  expect(activeTab()).toBe('<b>A</b>');
  const visited = ['A', 'B', 'C'].map((id) => document.querySelector(`.${id}_tabItem.visited`));
  expect(visited.map(Boolean)).toEqual([true, true, false]);
});

const createPanel = (more = {}) => ({
  xtype: 'wux-tabpanel',
  itemId: 'PANEL',
  formData: { formId: 'FORM' },
  executeHandlers: vi.fn((_change: object) => true),
  ...more,
});

const way = { backNav: 'true', forwardNav: 'false', enableSubmitAt: '2', isClickEnabled: true };
const wizard = (tabs: TabLayout) => new Wizard(way, tabs);
const buttons = () =>
  Array.from(document.querySelectorAll('button:not(.hide)'), ({ textContent }) => textContent);
const progress = () =>
  Number.parseFloat(document.querySelector<HTMLElement>('.progress-bar')?.style.width ?? '');

it('a wizard leads through its steps', () => {
  const panel = createPanel();
  activate.mockImplementation((_id, _content, _panel, _index, done) => done?.(panel));
  open({ parentScope: panel, wizard });
  expect(buttons()).toEqual(['Next']);
  tap('#next-step');
  expect(activeTab()).toBe('<b>B</b>');
  expect(buttons()).toEqual(['Previous', 'Next', 'Submit']);
  expect(progress()).toBeCloseTo(66.667, 2);
  expect(document.querySelector('.progress-bar')?.ariaValueNow).toBe('67');
  expect(document.querySelectorAll('.steps-completed')).toHaveLength(1);

  tapTab('C');
  expect(activeTab()).toBe('<b>B</b>');
  tapTab('A');
  expect(activeTab()).toBe('<b>A</b>');
  expect(progress()).toBeCloseTo(33.333, 2);

  panel.executeHandlers.mockReturnValue(false);
  tap('#next-step');
  expect(activeTab()).toBe('<b>A</b>');
  const change = { isWizard: true, newTabId: 'B', oldTabId: 'A', targetIndex: 1, currIndex: 0 };
  expect(panel.executeHandlers.mock.lastCall).toEqual([change]);
  tap('[data-item-id="submit-button-PANEL"]');
  expect(panel.executeHandlers.mock.lastCall).toEqual([{ submitHandler: true }]);
});

it('a step with faults holds the user up only where that is wanted', () => {
  const parentScope = createPanel({ disabledTabs: ['C'] });
  const deactivationHandler = function (this: TabLayout) {
    this.isTabFormValid = false;
  };
  open({ parentScope, wizard, deactivationHandler });
  options.form.validateWizardStepChange = true;
  tap('#next-step');
  expect(activeTab()).toBe('<b>A</b>');
  options.form.validateWizardStepChange = false;
  tap('#next-step');
  tap('#next-step');
  expect(activeTab()).toBe('<b>B</b>');
});

it('a disabled step looks so wherever the user stands', () => {
  open({
    parentScope: createPanel({ disabledTabs: ['C'] }),
    wizard: (tabs) => new Wizard({ isClickEnabled: true, forwardNav: true }, tabs),
  });
  const blocked = document.querySelectorAll('[data-item="tab-strip"] .disabled');
  expect([...blocked].map(({ textContent }) => textContent)).toEqual(['<b>C</b>']);
});

it('a step stays closed if its form is disabled, although the item has another id', () => {
  const childItems = ['A', 'B', 'C'].map((id) => ({ formId: `FORM_${id}` }));
  open({
    parentScope: createPanel({ childItems, disabledTabs: ['FORM_B'] }),
    wizard: (tabs) => new Wizard({ isClickEnabled: true, forwardNav: true }, tabs),
  });
  tap('#next-step');
  tapTab('B');
  expect(activeTab()).toBe('<b>A</b>');
  tapTab('C');
  expect(activeTab()).toBe('<b>C</b>');
});

it('the handle of a vertical strip has three states', async () => {
  open({ verticalTab: true });
  const strip = document.querySelector('.nav-stacked') as Element;
  const tapHandle = () => {
    tap('.expandrq-lftnv');
    return [...strip.classList].filter((name) => name.endsWith('-vw')).join();
  };
  // The code for the handles is loaded with such a strip.
  await vi.waitFor(() => expect(tapHandle()).toBe('navhide-vw'));
  expect([tapHandle(), tapHandle()]).toEqual(['', 'navmin-vw']);
});
