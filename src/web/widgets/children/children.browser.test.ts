/*
 * Opens a container widget BOX with the children A, B and C in a browser and checks which children
 * are built, which are visible and which are told that they show again. Each built child puts its
 * id in a paragraph, so textsOf lists the children built so far and textsShown those on view. The
 * helper `open` describes the container, starts its app and returns the component that the layout
 * has chosen.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { fillForm } from '#forms/submission/standingFixture';
import { element } from '#kit/document/element';
import '#kit/leaving/answers';
import { $ } from '#kit/document/jquery';
import '../../views/form/formView';
import '../../windows/dialog/dialog';
import { WebWidgetApp } from '../app/widgetApp';
import {
  createHost,
  describeContainer,
  describeWidget,
  find,
  prepare,
  textsOf,
  textsShown,
} from '../widgetFixture';
import { ChildrenAsCards } from './cards';
import { ChildrenInTabs } from './tabs';

/**
 * Records only CHILD_ACTIVATE, which a child gets when it shows again and not when it is first
 * built.
 */
const activated = vi.fn();

beforeEach(() => {
  vi.restoreAllMocks();
  prepare();
  for (const id of ['A', 'B', 'C']) {
    describeWidget(id);
    VWEH.registerHandler(id, VWEC.CHILD_ACTIVATE, () => activated(id));
  }
  // The mock is shared by all tests here, so calls from an earlier one must go.
  activated.mockClear();
});

function open<Container>(LAYOUT: string, more: object = {}): Container {
  // The markup in the names serves the test that titles are text. C stands on the right for the
  // test with two columns.
  const children = ['A', 'B', 'C'].map((WIDGET_ID) => ({
    WIDGET_ID,
    WIDGET_DISPLAY_NM: `<i>${WIDGET_ID}</i>`,
    BLOCK_POSITION: WIDGET_ID === 'C' ? 'RIGHT' : 'LEFT',
  }));
  describeContainer('BOX', LAYOUT, ...children);
  // `more` comes last, so a test can replace any of these settings.
  const entry = { WIDGET_ID: 'BOX', CONTAINER_FLAG: 'Y', WGT_TITLE: 'Offers', ...more } as const;
  const app = new WebWidgetApp({ ...entry, elem: $(createHost()) });
  return app.multiWidgetManager?.getMultiWidgetContainer() as Container;
}

it('scripts find both containers under the class of widgets', () => {
  expect({ ...vq.lib.app }).toMatchObject({
    multiappcard: ChildrenAsCards,
    multiapptab: ChildrenInTabs,
  });
});

it.each(['TAB', 'INDEXED'])(
  '%s builds a child when its tab first opens, and keeps it',
  async (layout) => {
    const tabs = open<ChildrenInTabs>(layout);
    expect(textsOf('p')).toEqual(['A']);
    await userEvent.type(find('p input'), 'typed');
    await userEvent.click(find('li:nth-child(3)'));
    // A is still in the document but hidden, and B was never opened, so it was never built.
    expect([textsOf('p'), textsShown('p')]).toEqual([['A', 'C'], ['C']]);
    expect(activated).not.toHaveBeenCalled();
    // Tabs ignore the `true`: the typed text survives, and A is only told that it shows again.
    tabs.setActiveCardByIndex(0, true);
    expect([textsOf('p'), textsShown('p')]).toEqual([['A', 'C'], ['A']]);
    expect(find('p input')).toHaveProperty('value', 'typed');
    expect(activated.mock.calls).toEqual([['A']]);
  },
);

it('tabs inside a tab have their own contents', async () => {
  const outer = open<ChildrenInTabs>('TAB');
  const inner = { WIDGET_ID: 'INNER', CONTAINER_FLAG: 'Y' } as const;
  describeContainer('INNER', 'TAB', { WIDGET_ID: 'A' }, { WIDGET_ID: 'B' });
  // The selector runs before INNER exists, so it finds the first panel of BOX, where A already
  // stands.
  new WebWidgetApp({ ...inner, elem: $('<div>').appendTo(find('[tab-index="0"]')) });
  await userEvent.click(find('#MULTI_WGT_CONTAINER_INNER li:nth-child(2)'));
  // A belongs to the outer tab and B to the inner one. Had the inner events reached BOX, its own
  // tabs would have reacted too.
  expect(textsShown('p')).toEqual(['A', 'B']);
  expect(find('#MULTI_WGT_CONTAINER_BOX > ul > li').className).toContain('resp-tab-active');
  outer.setActiveCardByIndex(1);
  expect(textsShown('p')).toEqual(['B']);
});

it.each(['CARD', 'SWITCH'])(
  '%s shows one child, and builds it anew only when asked',
  async (layout) => {
    const cards = open<ChildrenAsCards>(layout);
    await userEvent.type(find('p input'), 'typed');
    const { setActiveItemId, setActiveIndex } = cards.getActivations();
    setActiveItemId('B');
    expect([textsOf('p'), textsShown('p')]).toEqual([['A', 'B'], ['B']]);
    // There are three cards and none is called NOWHERE, so both calls leave B on show.
    setActiveIndex(7);
    setActiveItemId('NOWHERE');
    expect(textsShown('p')).toEqual(['B']);
    setActiveIndex(0, false);
    expect(find('p input')).toHaveProperty('value', 'typed');
    expect(activated.mock.calls).toEqual([['A']]);
    // A is already on show, but `true` still builds it anew, which empties the input. B keeps its
    // element and contents.
    setActiveIndex(0, true);
    expect(find('p input')).toHaveProperty('value', '');
    expect(textsOf('p')).toEqual(['A', 'B']);
  },
);

it('a link that builds a card anew asks before it loses what the user has typed there', async () => {
  const cards = open<ChildrenAsCards>('CARD');
  const typed = find('p input');
  fillForm(typed);
  cards.setActiveCardByIndex(1);
  $('<button>', { text: 'Next claim' })
    .on('click', () => cards.setActiveCardByIndex(0, true))
    .appendTo(document.body);
  await userEvent.click(page.getByRole('button', { name: 'Next claim' }));
  // The click alone changes nothing: the old input is still in the document and B on show until
  // the user agrees.
  expect([typed.isConnected, textsShown('p')]).toEqual([true, ['B']]);
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect([typed.isConnected, textsShown('p')]).toEqual([false, ['A']]);
});

it('the next card gets the focus of the one before, and is read out by its heading', async () => {
  const cards = open<ChildrenAsCards>('CARD');
  cards.setActiveCardByIndex(1);
  // The focus was not inside the first card, so the switch does not move it.
  expect(document.activeElement).toBe(document.body);
  expect(textsShown('p')).toEqual(['B']);
  await userEvent.click(find('.resp-active input'));
  cards.setActiveCardByIndex(2);
  expect(document.activeElement).toBe(find('.resp-active'));
  // The heading arrives after the switch and must still name the card. The expectation below
  // retries until it does.
  find('.resp-active').append(element('h2', {}, '3. Order'));
  await expect.element(page.getByRole('group')).toHaveAccessibleName('3. Order');
});

it('any other container shows all its children at once, in columns if it has these', () => {
  open('TWO-COLUMN');
  // A and B have the position LEFT and go to the aside, while C has RIGHT and goes to the content.
  expect([textsOf('#aside-block p'), textsOf('#content-block p')]).toEqual([['A', 'B'], ['C']]);
  // The second container uses the same ids, so the first has to be gone.
  $(document.body).empty();
  open('EXPLORER');
  expect(textsOf('#content-block p')).toEqual(['A', 'B', 'C']);
});

it('titles are text, and the title of the container shows when its header does', () => {
  open('TAB', { WGT_HEADER_IND: 'Y', WGT_TITLE: 'Offers &amp; more' });
  expect(textsOf('[role="heading"] h1')).toEqual(['Offers & more']);
  // A name such as <i>A</i> must not become an element in the tab.
  expect(find('li i')).toBeNull();
  $(document.body).empty();
  open('CARD');
  expect(find('[role="heading"]')).toBeNull();
});
