/*
 * Builds MultiApp with the bare binding for the various layouts and checks the container class,
 * the configuration it passes on and the elements it draws. Each test starts with a fresh frame
 * for the widget K1. The containers are mostly read back from the shared registry, which MultiApp
 * reaches through the current workspace that beforeEach sets.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { ChildWidget, SavedView } from '../widgets/widgetRecords';
import '#test/bareBinding/bareBinding';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { BareColumns, BareTabs } from '#test/bareBinding/multiApp';
import { ColumnContainer } from './columnContainer';
import { MultiApp, type MultiAppRequest } from './multiApp';
import { TabContainer } from './tabContainer';

const registry = new AppMVRegistry();

beforeEach(() => {
  workspaceMetadata.setCurrentWorkspace({
    getWidgetContainer: () => ({ appMVRegistry: registry }),
  });
  document.body.innerHTML = `
    <div data-item-id="portlet-body" data-widgetid="K1">
      <div data-item-id="portlet-main-content"></div>
    </div>`;
});

/**
 * The element is looked up at each call, because beforeEach replaces the whole body.
 */
const content = () => document.querySelector<HTMLElement>('[data-item-id=portlet-main-content]');

function build(layout: string, children: ChildWidget[], more?: Partial<MultiAppRequest>) {
  // K1 also stands in the metadata, where MultiApp takes the id from if the request has none.
  const md = {
    md: { MULTI_WIDGET_MD: { WIDGET_ID: 'K1', LAYOUT: layout }, CHILD_WIDGETS: children },
  };
  const container = { WIDGET_ID: 'K1', parentElem: content() ?? undefined };
  return new MultiApp({ layout, CHILD_WIDGETS: children, md, ...container, ...more });
}

/**
 * Each call returns new objects, because MultiApp writes INIT_COLLAPSED into the children it is
 * given.
 */
const twoLists = (): ChildWidget[] => [
  { WIDGET_ID: 'B1', INIT_COLLAPSED: 'Y' },
  { WIDGET_ID: 'B2' },
];

// The last case gives a layoutProportion, which replaces the [50, 50] of its layout and arrives as
// strings.
it.each([
  ['STACK', undefined, [100]],
  ['TWO-COLUMN', undefined, [50, 50]],
  ['THREE-COL', undefined, [33, 33, 33]],
  ['TWO-COLUMN', '20,30,50', ['20', '30', '50']],
])('lays the children of a %s container out in columns', (layout, layoutProportion, proportion) => {
  build(layout, twoLists(), { layoutProportion });
  const container = registry.getWidget('K1') as ColumnContainer;
  expect(container).toBeInstanceOf(ColumnContainer);
  const row = content()?.querySelector('[data-app-type=MULTI_APP] > .row[data-item-id=K1]');
  const columns = container.multiAppObj as BareColumns;
  expect(columns.config).toEqual({ proportion, parentContainer: row });
  // B1 was given "Y" and B2 nothing, but MultiApp sets both to "N" before the container is
  // created.
  expect(columns.children).toEqual({
    CHILDAPPS: [
      { WIDGET_ID: 'B1', INIT_COLLAPSED: 'N' },
      { WIDGET_ID: 'B2', INIT_COLLAPSED: 'N' },
    ],
    PARENTDATAWIDGETID: 'K1---',
    PARENTID: 'K1',
  });
  // Destroying the container must also take its block out of the frame.
  container.destroy();
  expect(content()?.childElementCount).toBe(0);
});

// The two flags tell the layouts apart: TAB and INDEXED have a tab strip, which is vertical for
// INDEXED only, and CARD and SWITCH have none.
it.each([
  ['TAB', true, false],
  ['INDEXED', true, true],
  ['CARD', false, false],
  ['SWITCH', false, false],
])('shows one child of a %s container at a time', (layout, tabStrip_req, verticalTab) => {
  build(layout, twoLists());
  const container = registry.getWidget('K1') as TabContainer;
  expect(container).toBeInstanceOf(TabContainer);
  expect((container.multiAppTabLayoutObj as BareTabs).config).toMatchObject({
    tabStrip_req,
    verticalTab,
    defaultActiveTab: 0,
    implementationSubstring: 'childApp_K1',
  });
  // This element has no id in the markup, so MultiApp gives it one. A child's id is that id
  // followed by its position: 0 for B1 and 1 for B2.
  const holder = document.querySelector('[data-item-id=portlet-body]');
  const shown = () => Array.from(content()?.querySelectorAll('[data-widgetid]') ?? []);
  expect(shown().map(({ id }) => id)).toEqual([`${holder?.id}0`]);
  // B3 is not among the children, so B1 stays on the screen.
  container.activateChildWidget('B3');
  expect(shown()[0]?.getAttribute('data-widgetid')).toBe('B1');
  container.activateChildWidget('B2');
  expect(shown().map(({ id }) => id)).toEqual([`${holder?.id}1`]);
  expect(shown()[0]?.querySelector('.app')?.id).toBe('B2');
});

it('labels each tab with what the child shows, in the language of the user', () => {
  // The first text contains an entity, which must appear as a plain "&" in the label.
  const words: Record<string, string> = { ORDERS: 'Kauf &amp; Verkauf', ALL: 'Alle' };
  vi.spyOn(VRB, 'getBundleValue').mockImplementation((_bundle, key) => words[key ?? ''] ?? '');
  const views: SavedView[] = [
    { VIEW_DISPLAY_NM: 'OPEN' },
    { VIEW_DISPLAY_NM: 'ALL', DEFAULT_VIEW_IND: 'Y' },
  ];
  // B1 is labelled with its default view, ALL, which gives "Alle". B2 has the same views but is a
  // container itself, so its own title counts. B3 has no translation and keeps its name, with
  // "<new>" shown as text and not read as an element.
  build('TAB', [
    { WIDGET_ID: 'B1', WIDGET_DISPLAY_NM: 'ORDERS', VIEWS_LIST: views },
    { WIDGET_ID: 'B2', WIDGET_DISPLAY_NM: 'ORDERS', VIEWS_LIST: views, CONTAINER_FLAG: 'Y' },
    { WIDGET_ID: 'B3', WIDGET_DISPLAY_NM: 'Stock <new>' },
  ]);
  const labels = Array.from(document.querySelectorAll('.tab'), ({ textContent }) => textContent);
  expect(labels).toEqual(['Alle', 'Kauf & Verkauf', 'Stock <new>']);
});

it('renders into the app itself where there is no frame, and starts with the tab that a screen chose', () => {
  document.body.innerHTML = '<div class="app"></div><i class="K1_tabItem"><span>Old</span></i>';
  // Without a current workspace there is no registry to enter the container in, so the test takes
  // it from mwContainer.
  workspaceMetadata.setCurrentWorkspace(null);
  const parentelem = document.querySelectorAll('.app');
  // These undefined values override the defaults of build. The id then comes from the metadata,
  // and the app's own element serves as both parent and holder.
  const frameless = { WIDGET_ID: undefined, parentElem: undefined, parentelem };
  const { mwContainer } = build('TAB', twoLists(), { ...frameless, defaultActiveTab: 1 });
  // Position 1 is B2, so its id is the generated id of the app's element followed by 1.
  expect(parentelem[0]?.querySelector('[data-widgetid=B2]')?.id).toBe(`${parentelem[0]?.id}1`);
  expect(parentelem[0]?.id).toBeTruthy();
  const title = document.querySelector('.K1_tabItem span');
  // An empty title leaves the old one in place, and markup in a title is shown as text.
  (mwContainer as TabContainer).setTitle('');
  expect(title?.textContent).toBe('Old');
  (mwContainer as TabContainer).setTitle('<i>New</i>');
  expect(title?.textContent).toBe('<i>New</i>');
});

it('tells the whole label of a tab that is cut', () => {
  const tab = (label: string) =>
    `<li data-item="tab-strip"><a style="display: block; width: 50px"><span>${label}</span></a></li>`;
  // The non-breaking space keeps both words on one line, so the first label is wider than its 50
  // pixels, while "A" fits and gets no tip. The tabs must be in the page before build, because the
  // listeners go only to tabs that exist at that moment.
  document.body.insertAdjacentHTML('beforeend', tab('Outstanding&nbsp;payments') + tab('A'));
  build('TAB', twoLists());
  const links = Array.from(document.querySelectorAll('a'));
  // The event is sent to the list item itself, because that is where the listener sits and this
  // event does not bubble.
  for (const { parentElement } of links) parentElement?.dispatchEvent(new Event('pointerenter'));
  expect(links.map(({ dataset }) => dataset.originalTitle)).toEqual([
    'Outstanding\u00a0payments',
    undefined,
  ]);
});

it('builds nothing for a layout that no module has registered', () => {
  // MultiApp looks for a registered class first and creates nothing if there is none, so
  // mwContainer stays undefined.
  expect(build('EXPLORER', twoLists()).mwContainer).toBeUndefined();
  expect(vq.lib.multiapp.tab).toBe(TabContainer);
});
