/*
 * Runs the viewport in a browser with two workspaces, and with simple columns and widgets
 * registered for their layouts. Before each test the page is set up anew at an empty address. The
 * tests then change the address, press tabs or call the layout manager, and compare what is on the
 * page with the configurations that the widgets have received.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { VLHFR } from '#core/registries/handlerRegistries';
import { VRB } from '#core/texts/resourceBundle';
import { fillForm } from '#forms/submission/standingFixture';
import '#kit/leaving/answers';
import { $ } from '#kit/document/jquery';
import '#kit/viewBase';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { preferences } from '#metadata/preferences/preferences';
import '#metadata/viewBase';
import { widgets } from '#workspace/widgets/widgets';
import '../windows/dialog/dialog';
import './heads/contents';
import './heads/stack';
import './onlyLayout';
import type { ColumnsConfig, WidgetsConfig } from './containerTypes';
import { WebViewport } from './viewport';

/** Notes what the layouts hand to their widgets. */
const built: WidgetsConfig[] = [];

beforeAll(() => {
  // Each layout leaves a section with its id on the page, from which shown() reads the layouts in
  // their order.
  VLCR.registerCmp(
    { COMP_TYPE: 'STACK' },
    class {
      private readonly block = $('<section>');
      constructor({ parent, LAYOUT_ID }: ColumnsConfig) {
        this.block.attr('id', LAYOUT_ID).appendTo(parent);
      }
      getItem = () => this.block;
      /**
       * Nothing to place here: the widgets below add their field directly to the host, next to the
       * section.
       */
      createColComps = () => {};
    } as never,
  );
  VLCR.registerCmp(
    { CONTAINER_TYPE: 'WIDGET' },
    class {
      constructor(config: WidgetsConfig) {
        built.push(config);
        // The field shows whether a layout was built anew: a new one is empty, and the old one is
        // no longer on the page.
        config.elem.append('<input>');
      }
    },
  );
});

const layout = (LAYOUT_ID: string) =>
  ({
    LAYOUT_ID,
    LAYOUT_DISPLAY_NM: `<b>${LAYOUT_ID}</b>`,
    LAYOUT_LAYOUT: 'STACK',
    LD_CHANNEL_ID: 'A',
  }) as const;

/**
 * CLAIMS shows its layouts one below the other. Any value but "STACK" leads to the strip of names,
 * as for BOOK. The tags in the names must appear as plain text.
 */
const workspaces: WorkspaceDefinition[] = [
  { WORKSPACE_ID: 'CLAIMS', WORKSPACE_DISPLAY_NM: '<i>Claims</i>', WORKSPACE_LAYOUT: 'STACK' },
  { WORKSPACE_ID: 'BOOK', WORKSPACE_DISPLAY_NM: 'Book', WORKSPACE_LAYOUT: 'TAB' },
].map((one) => ({
  ...(one as WorkspaceDefinition),
  WD_CHANNEL_ID: 'A',
  CHILD_LAYOUTS: [layout(`${one.WORKSPACE_ID}_1`), layout(`${one.WORKSPACE_ID}_2`)],
}));

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const tabs = () => [...document.querySelectorAll<HTMLElement>('.subNav a')];
const marked = (strip: string) =>
  [...document.querySelectorAll(`${strip} .active`)].map((link) => link.textContent);
const shown = () =>
  [...document.querySelectorAll('.applicationContainer section')].map(({ id }) => id);

const open = (hash: string) =>
  new Promise<void>((resolve) => {
    // Setting the address that is already there fires no event, and the promise would stay open.
    // So each call needs a new address.
    addEventListener('hashchange', () => resolve(), { once: true });
    location.hash = hash;
  });

let viewport: WebViewport;

beforeEach(async () => {
  vi.restoreAllMocks();
  // Calls back at once, so whatever waits for scripts goes on within the same call. It has to be
  // set for each test, as one of them replaces it and restoreAllMocks does not undo a plain
  // assignment.
  globalThis.WUXDOWNLOADMGR.requestScripts = (_: unknown, callback: () => void) => callback();
  // This lets onlyLayout set the preferred layout to STACK before the viewport is created.
  MessageBus.publish('vq.hybrid.lazyChanges');
  globalThis.WUXDOWNLOADMGR.requestScripts = (_: unknown, callback: () => void) => callback();
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: workspaces });
  // The footer reads its text when it is drawn, so the bundle has to come before the viewport.
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_COPYRIGHTS: 'Sample' });
  $(document.body).empty();
  // The old page has been emptied by now, so it does not react to this change of the address.
  if (location.hash) await open('');
  document.body.innerHTML =
    '<div id="HEADER_DIV"></div><div id="CONTENT_DIV"></div><div id="FOOTER_DIV"></div>';
  // Emptied in place, and before the viewport, whose first workspace already adds to it.
  built.length = 0;
  viewport = new WebViewport({ elem: find('#CONTENT_DIV') });
});

it('opens the first workspace under the tabs of all, with its layouts below one another', () => {
  expect(tabs().map((tab) => tab.textContent)).toEqual(['<i>Claims</i>', 'Book']);
  expect(marked('.subNav')).toEqual(['<i>Claims</i>']);
  expect(find('.applicationContainer').children).toHaveLength(1);
  expect(find('.applicationContainer > [item_id=WS_CONTAINER_CLAIMS]')).not.toBeNull();
  expect(shown()).toEqual(['CLAIMS_1', 'CLAIMS_2']);
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('CLAIMS_1');
  expect(find('#FOOTER_DIV').textContent).toBe('Sample');
});

it('a tab opens its workspace through the address, and its mark also follows the back key', async () => {
  const ended = vi.fn();
  $('.applicationContainer section').first().on('destroyed', ended);
  const opened = new Promise((resolve) => addEventListener('hashchange', resolve, { once: true }));
  tabs()[1]?.click();
  await opened;
  expect(location.hash).toBe('#WORKSPACE_ID=BOOK');
  expect(ended).toHaveBeenCalledOnce();
  expect(document.title).toMatch(/^Book - /);
  expect(marked('.subNav')).toEqual(['Book']);
  const back = new Promise((resolve) => addEventListener('hashchange', resolve, { once: true }));
  history.back();
  await back;
  expect(marked('.subNav')).toEqual(['<i>Claims</i>']);
});

it('an address without a workspace of ours leaves the open one as it is', async () => {
  // Serves as a trace: it outlasts an address that opens nothing, and is gone once another
  // workspace opens.
  widgets.setWidgetObject('W1', {});
  await open('WORKSPACE_ID=NOWHERE');
  expect(shown()).toEqual(['CLAIMS_1', 'CLAIMS_2']);
  expect(widgets.hasWidgetObject('W1')).toBe(true);
  await open('WORKSPACE_ID=BOOK');
  expect(widgets.hasWidgetObject('W1')).toBe(false);
});

it('code finds no widgets while the next workspace loads, and an ended page follows no address', async () => {
  const error = vi.spyOn(LOGGER, 'error');
  // The scripts never arrive, so BOOK remains in the state of loading.
  globalThis.WUXDOWNLOADMGR.requestScripts = () => {};
  await open('WORKSPACE_ID=BOOK');
  expect(workspaceMetadata.getCurrentWorkspace()?.getWidgetContainer?.()).toBeUndefined();
  $(document.body).empty();
  // CLAIMS does exist, so a page that still listened would try to open it.
  await open('WORKSPACE_ID=CLAIMS');
  expect(error).not.toHaveBeenCalled();
});

it('a page that starts with such an address shows the first workspace', async () => {
  await open('WORKSPACE_ID=NOWHERE');
  // Ends the viewport of the set-up, so that the next one starts with the unknown address.
  $('#CONTENT_DIV').empty();
  viewport = new WebViewport({ elem: find('#CONTENT_DIV') });
  expect(shown()).toEqual(['CLAIMS_1', 'CLAIMS_2']);
});

it('hands down only what the address says now', async () => {
  await open('WORKSPACE_ID=CLAIMS&state=open');
  built.length = 0;
  // The browser writes the space into the address as %20, and the widgets must get it back as a
  // space.
  await open('WORKSPACE_ID=BOOK&town=New Delhi&LAYOUT_ID=BOOK_2');
  // The list has one item, so BOOK_1 was not built on the way to BOOK_2.
  expect(built).toMatchObject([{ LAYOUT_ID: 'BOOK_2', WORKSPACE_ID: 'BOOK', layout: 'STACK' }]);
  // An exact comparison: "state" from the address before would make it fail.
  expect(built[0]?.uData).toEqual({
    WORKSPACE_ID: 'BOOK',
    town: 'New Delhi',
    LAYOUT_ID: 'BOOK_2',
  });
  expect(built[0]?.layoutType?.getItem(0)).toBeDefined();
});

it('other workspaces show one layout at a time, under the names of all', async () => {
  await open('WORKSPACE_ID=BOOK&year=2026');
  expect(marked('.vq-web-layouts')).toEqual(['<b>BOOK_1</b>']);
  find('.vq-web-layouts button:last-child').click();
  expect(shown()).toEqual(['BOOK_2']);
  expect(marked('.vq-web-layouts')).toEqual(['<b>BOOK_2</b>']);
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('BOOK_2');
  // A reload and the way back show this layout again.
  expect(location.hash).toBe('#WORKSPACE_ID=BOOK&year=2026&LAYOUT_ID=BOOK_2');
  const input = find('.applicationContainer input');
  // BOOK_2 is on show already and the strip passes no data, so the same field must still be there.
  find('.vq-web-layouts button:last-child').click();
  expect(input.isConnected).toBe(true);
  workspaceMetadata.getLayoutManager()?.switchLayout?.('BOOK_1', { month: '5' });
  // The year comes from the address and the month from the call.
  expect(built.at(-1)?.uData).toMatchObject({ year: '2026', month: '5' });
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  workspaceMetadata.getLayoutManager()?.switchLayout?.('BOOK_3');
  expect(shown()).toEqual(['BOOK_1']);
  expect(error).toHaveBeenCalledOnce();
});

it('below one another, a layout is built anew only for new data', () => {
  const manager = workspaceMetadata.getLayoutManager();
  const inputs = () => [
    ...document.querySelectorAll<HTMLInputElement>('.applicationContainer input'),
  ];
  // Values set by a script fire no input event, unlike the entries of a user.
  for (const input of inputs()) input.value = 'typed';
  manager?.switchLayout?.('CLAIMS_2');
  expect(inputs().map(({ value }) => value)).toEqual(['typed', 'typed']);
  manager?.switchLayout?.('CLAIMS_2', { claim: '7' });
  // Only the host of CLAIMS_2 was emptied and filled again, and it has kept its place below
  // CLAIMS_1.
  expect(inputs().map(({ value }) => value)).toEqual(['typed', '']);
  expect(shown()).toEqual(['CLAIMS_1', 'CLAIMS_2']);
});

it('a link that builds a layout anew asks before it loses what the user has typed there', async () => {
  // The entry lies in CLAIMS_2 alone, so building CLAIMS_1 anew puts nothing at risk.
  fillForm(find('#CLAIMS_2'));
  const manager = workspaceMetadata.getLayoutManager();
  for (const layoutId of ['CLAIMS_1', 'CLAIMS_2']) {
    $('<button>', { text: layoutId })
      .on('click', () => manager?.switchLayout?.(layoutId, { claim: '7' }))
      .appendTo(document.body);
  }
  built.length = 0;
  for (const name of ['CLAIMS_1', 'CLAIMS_2']) {
    await userEvent.click(page.getByRole('button', { name }));
  }
  // Both buttons have been pressed, but CLAIMS_2 still waits for the answer to the question.
  expect(built).toMatchObject([{ LAYOUT_ID: 'CLAIMS_1' }]);
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(built.slice(1)).toMatchObject([{ LAYOUT_ID: 'CLAIMS_2', uData: { claim: '7' } }]);
});

it('a page without registered contents says so, and its header is a copy', () => {
  const header = viewport.workspaceHeader as HTMLElement;
  expect(header.isConnected).toBe(false);
  // Nothing registers the footer again afterwards, so a test that expects "Sample" has to stand
  // before this one.
  VLHFR.registerContent('jqui', 'footer', null);
  const edge = { COMPONENT: 'APPLICATION_FOOTER', LAYOUT: 'STACK' } as const;
  // The viewport has drawn its footer already, so a new one goes into the emptied element.
  const footer = VLCR.createInstance(edge, {
    parentElem: $('#FOOTER_DIV').empty(),
  })?.getFooterDOM();
  expect(find('#FOOTER_DIV').textContent).toBe('The Header or Footer is NOT configured');
  expect(footer?.textContent).toBe('The Header or Footer is NOT configured');
});

it('any other application layout counts as the only one', () => {
  const warn = vi.spyOn(LOGGER, 'warn').mockReturnValue();
  preferences.setApplicaionLayout('TABLETOP');
  MessageBus.publish('vq.hybrid.lazyChanges');
  // The first message replaces TABLETOP and warns. The second finds STACK and stays silent, hence
  // a single warning.
  MessageBus.publish('vq.hybrid.lazyChanges');
  expect(preferences.getLayout()).toBe('STACK');
  expect(warn).toHaveBeenCalledOnce();
});
