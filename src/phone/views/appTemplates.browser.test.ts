/*
 * Checks the markup of several app templates by rendering them with small data objects and
 * querying the result. The elements are never attached to the page, so the tests look at
 * structure, attributes and text, not at layout.
 */
import 'templates:jqtbs_UITEMPLATES';
import { expect, it } from 'vitest';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '#workspace/templates/templateFunctions';

function draw(name: string, data: object): Element {
  const element = document.createElement('div');
  element.innerHTML = templates[name]?.(data) ?? '';
  return element;
}

/**
 * Reads one attribute of each match in document order; an element without it gives null, which
 * shows up in the comparison.
 */
const idsIn = (element: Element, selector: string, attribute = 'data-app-id') =>
  [...element.querySelectorAll(selector)].map((one) => one.getAttribute(attribute));

// A row holds at most six cards, so eight workspaces fill one row and leave two for the next.
it.each([
  [1, [1]],
  [6, [6]],
  [8, [6, 2]],
])('%i workspaces make rows of %j cards', (count, rows) => {
  const workspaces = Array.from({ length: count }, (_, index) => ({
    WORKSPACE_ID: `W${index}`,
    ITEM_LABEL: '<i>Orders</i>',
  }));
  const page = draw('cardmaster', workspaces);
  expect([...page.children].map(({ children }) => children.length)).toEqual(rows);
  // The label is escaped: its tags come back as text instead of becoming an i element.
  expect(page.querySelector('[data-itemid="W0"]')?.textContent).toBe('<i>Orders</i>');
});

it('the designer has a numbered container in each column', () => {
  const page = draw('dyv', { obj: ['', '', ''], colWidth: 4 });
  expect(idsIn(page, '.col-xs-4 > .dyv-widgetcontainer', 'data-item-id')).toEqual([
    'dyv-widgetcontainer-0',
    'dyv-widgetcontainer-1',
    'dyv-widgetcontainer-2',
  ]);
});

const app = (APP_ID: string, IS_FAV_APP: string, RENDERER_TYPE = '') => ({
  ...{ APP_ID, IS_FAV_APP, RENDERER_TYPE, WIDGET_ID: `${APP_ID}_APP`, widgetTitle: APP_ID },
});

it('each app stands among the favourites or among the others', () => {
  // The flags decide the list: "N" puts A and D among the others and "Y" puts B among the
  // favourites. C has an empty flag and is expected in neither.
  const childapps = [app('A', 'N', 'WINDOW'), app('B', 'Y', 'INLINE'), app('C', ''), app('D', 'N')];
  const page = draw('favouriteApps', { widgetID: 'W', favAppsReq: 'Y', childapps });
  expect(idsIn(page, '.vq-apps')).toEqual(['A', 'D']);
  expect(idsIn(page, '.vq-fav-apps')).toEqual(['B']);
  expect(idsIn(page, '.vq-app-window', 'data-item-id')).toEqual(['A_APP']);
  expect(page.querySelectorAll('.vq-app-inline > .cross.close-hidden')).toHaveLength(1);

  // The same apps without favAppsReq: B is still flagged, but the container of the favourites
  // isn't drawn at all.
  const plain = draw('favouriteApps', { widgetID: 'W', favAppsReq: 'N', childapps });
  expect(plain.querySelector('.vq-fav-app-container')).toBeNull();
  expect(idsIn(draw('favouriteWindow', { winApps: childapps }), 'li._vq-app-inline')).toEqual([
    'B',
  ]);
});
