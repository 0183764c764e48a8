/*
 * Runs a redesign object against a page with two columns and checks what it sends, shows and
 * stores. Before each test, the page and the workspace metadata are filled again and a new object
 * is created on them. The tests then act through the page or call the object directly, and read
 * the results from the page, the metadata or the requests to "/store". Answers to those requests
 * are set up before the step that sends them.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { offerBackKey } from '#device/lifeCycle/backKey';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import {
  type LayoutDefinition,
  type WidgetEntry,
  type WorkspaceDefinition,
  widgetsOf,
} from '#metadata/holders/workspaces/definitions';
import { watchRequests } from '#test/waiting';
import { usePrecompiledTemplates } from '../../views/viewFixture';
import '../../windows/dialog';
import { Redesign } from './redesign';

/**
 * Empty content makes a slot look closed or still loading, depending on the metadata.
 */
const slot = (id: number, widgetId: string, content = '<p>App</p>') =>
  `<div id="div_${id}" data-widgetid="${widgetId}" data-layout-id="L2">${content}</div>`;

/**
 * The default position differs from the places of A and B on the page, so a save shows whether
 * positions were counted anew.
 */
const widget = (WIDGET_ID: string, more = {}): WidgetEntry => ({
  WIDGET_ID,
  POSITION: 3,
  CLOSED_IND: 'N',
  ...more,
});
const layout = (LAYOUT_ID: string, ...CHILD_WIDGETS: WidgetEntry[]): LayoutDefinition => ({
  ...{ LAYOUT_ID, LAYOUT_LAYOUT: 'TWO-COLUMN', LD_CHANNEL_ID: 'A', CHILD_WIDGETS },
});

/** This app is not for phones. */
const onDesks = widget('DESK', { BLOCK_POSITION: 'RIGHT', WI_CHANNEL_ID: 'D' });

/** The switch of a form in the workspace. */
const formSwitch = '<input type="checkbox" checked data-item-id="floating-container-checkbox">';

/**
 * Gives one list per column, with entries such as "div_2 C". It ignores the current layout, so it
 * still works after a test switches to L1.
 */
const blocks = () =>
  $('[data-block-id]')
    .get()
    .map((block) => [...block.children].map(({ id }) => `${id} ${$(`#${id}`).data('widgetid')}`));

const removeApp = vi.fn();
let redesign: Redesign;

beforeEach(async () => {
  usePrecompiledTemplates();
  $('body').html(`
    <h1 data-item-id="vq-ws-title"></h1>
    <div data-block-id="left" data-layout-id="L2">${slot(0, 'A', formSwitch)}${slot(1, 'B', '')}</div>
    <div data-block-id="right" data-layout-id="L2">${slot(2, 'C')}${slot(3, 'LATE', '')}</div>
    <div data-item-id="floating-widget"></div><div id="FOOTER_DIV"></div>`);
  // Page and record differ on purpose: C and LATE stand only on the page, DESK only in the record.
  // B is stored as closed, whereas LATE is merely empty.
  const wsMD: WorkspaceDefinition = {
    WORKSPACE_ID: 'WS',
    WORKSPACE_DISPLAY_NM: 'Desk <1>',
    WORKSPACE_LAYOUT: 'TAB',
    WD_CHANNEL_ID: 'A',
    POSITION: 4,
    CHILD_LAYOUTS: [
      layout('L1', widget('X')),
      layout('L2', widget('A'), widget('B', { CLOSED_IND: 'Y' }), onDesks),
    ],
  };
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: [wsMD] });
  workspaceMetadata.setCurrentWorkspaceId('WS');
  workspaceMetadata.setCurrentLayoutObj({});
  workspaceMetadata.setCurrentLayoutId('L2');
  workspaceMetadata.setAppDock({ removeApp });
  workspaceMetadata.setControllerUrl('/store');
  redesign = new Redesign({ WORKSPACE_ID: 'WS', SYSTEM_WORKSPACE_IND: 'Y', wsMD });
});

it('saves what stands on the screen, and the other layouts as they are stored', async () => {
  await commands.answerRequests('/store', { body: '{}' });
  const { untilAnswered } = watchRequests();
  const name = $('[data-item-id="floating-container-editable-area"]');
  expect(name.text()).toBe('Desk <1>');
  // The count is the total of requests so far, so the second save waits for 2. The name and the
  // switch are changed only after the answer has arrived.
  const save = async (count: number) => {
    $('.dyv-floating-save').trigger('click');
    const requests = () => commands.requestsSeen('/store');
    await vi.waitFor(async () => expect(await requests()).toHaveLength(count));
    await untilAnswered();
    const body = (await requests()).at(-1)?.body;
    return JSON.parse(new URLSearchParams(body).get('JSON_DATA') ?? '');
  };
  // The switch of the form in widget A is checked here, yet the id is sent: only the designer's
  // own switch may turn a save into a copy.
  const saved = await save(1);
  expect(saved).toMatchObject({ WORKSPACE_ID: 'WS', POSITION: 4, WORKSPACE_LAYOUT: 'TAB' });
  const entry = (
    WIDGET_ID: string,
    POSITION: number,
    BLOCK_POSITION: string,
    CLOSED_IND = 'N',
  ) => ({
    ...{ WIDGET_ID, POSITION, BLOCK_POSITION, CLOSED_IND },
  });
  // X keeps its stored 3, while A and B become 1 and 2. B and LATE are both empty, but only B is
  // closed. DESK isn't on the page and follows the two apps on the right.
  expect(saved.CHILD_LAYOUTS.map((one: { CHILD_WIDGETS: object }) => one.CHILD_WIDGETS)).toEqual([
    { LEFT: [entry('X', 3, 'LEFT')], CENTER: [], RIGHT: [] },
    {
      LEFT: [entry('A', 1, 'LEFT'), entry('B', 2, 'LEFT', 'Y')],
      CENTER: [],
      RIGHT: [entry('C', 1, 'RIGHT'), entry('LATE', 2, 'RIGHT'), entry('DESK', 3, 'RIGHT')],
    },
  ]);

  // This checks the designer's switch too, so the copy goes out without an id. The line break in
  // the name becomes a space and the trailing one is dropped.
  $('[data-item-id="floating-container-checkbox"]').prop('checked', true);
  name.text('Desk\ntwo ');
  const copy = await save(2);
  expect(copy).not.toHaveProperty('WORKSPACE_ID');
  expect(copy.WORKSPACE_DISPLAY_NM).toBe('Desk two');
  name.text('');
  const messages = $('.modal').length;
  $('.dyv-floating-save').trigger('click');
  expect($('.modal')).toHaveLength(messages + 1);
});

it.each([
  ['the title has the new name of a saved workspace', false, 'My desk'],
  ['the title of the next screen stays when a workspace has been saved', true, 'Orders'],
])('%s', (_, hasEnded, title) => {
  // The user has made this workspace from another one, so its id isn't that of the screen.
  const wsMD = { WORKSPACE_ID: 'MINE', SYSTEM_WORKSPACE_ID: 'WS', WD_CHANNEL_ID: 'A' };
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: [wsMD] });
  workspaceMetadata.setCurrentWorkspaceId('MINE');
  $('h1').text('Orders');
  // The save is skipped: an empty answer goes straight to the step that follows one.
  const own = new Redesign({ WORKSPACE_ID: 'MINE', wsMD, hasEnded });
  $('[data-item-id="floating-container-editable-area"]').text('My desk');
  own.updateWorkspaceMetadata({});
  expect($('h1').text()).toBe(title);
});

it('takes the new choice of apps and leaves the others where they are', async () => {
  const metadata = { CONTAINER_FLAG: 'N', WGT_DISPLAY_NM: 'New', WIDGET_HEADER_IND: 'Y' };
  await commands.answerRequests('/store', { body: JSON.stringify(metadata) });
  const kept = $('#div_2')[0];
  redesign.renderWidgets(['C', 'LATE', 'D', 'E', 'F'].map((widgetId) => ({ widgetId })));
  // The user sees another layout when the answers arrive.
  workspaceMetadata.setCurrentLayoutId('L1');
  // A and B both leave, but only B was closed, so only B is taken from the dock.
  expect(removeApp.mock.calls).toEqual([['B']]);
  // New apps alternate between the columns, starting on the left. Two slots remain, so the search
  // for a free id starts at div_2, finds div_2 and div_3 taken and gives D div_4.
  expect(blocks()).toEqual([
    ['div_4 D', 'div_6 F'],
    ['div_2 C', 'div_3 LATE', 'div_5 E'],
  ]);
  expect($('#div_2')[0]).toBe(kept);
  const apps = () =>
    workspaceMetadata.getAppsByLayoutId('WS', 'L2').map(({ WGT_TITLE }) => WGT_TITLE);
  // The answers belong to L2, where the apps were added, although L1 is current by now.
  await vi.waitFor(() => expect(apps()).toEqual(['New', 'New', 'New']));
  const layouts = workspaceMetadata.getLayoutsForWS('WS');
  expect(
    layouts.map((one) =>
      widgetsOf(one)
        .map(({ WIDGET_ID }) => WIDGET_ID)
        .sort(),
    ),
  ).toEqual([['X'], ['D', 'DESK', 'E', 'F']]);
});

it('an app that the store does not offer stays, since nobody could choose it', async () => {
  await commands.answerRequests('/store', { body: '{}' });
  // The store offers only C and D. C isn't chosen and goes, D comes, and A, B and LATE stay, which
  // makes four slots again.
  redesign.appstore.md = { WIDGET_META_DATA: { C: { WIDGET_ID: 'C' }, D: { WIDGET_ID: 'D' } } };
  const before = blocks().flat().length;
  redesign.renderWidgets([{ widgetId: 'D' }]);
  const names = blocks().flat().join();
  expect([names.includes(' C'), names.includes(' A'), names.includes(' D')]).toEqual([
    false,
    true,
    true,
  ]);
  expect(blocks().flat()).toHaveLength(before);
});

it('a double tap opens the panel without saving, and the back key closes it', async () => {
  // The second tap may land on the panel that the first one opened, so this records clicks that
  // reach it.
  const pressed = vi.fn();
  $('.dyv-floating-panel').on('click', pressed);
  const isOpen = () => $('.dyv-floating-panel').is(':visible');
  await userEvent.dblClick($('[data-item-id="floating-container-toggler"]')[0] as Element);
  expect([isOpen(), pressed.mock.calls]).toEqual([true, []]);
  // The entries run in order: the first back key is used up by closing the panel, and the second
  // finds nothing to close.
  expect([offerBackKey(), isOpen(), offerBackKey()]).toEqual([true, false, false]);
});
