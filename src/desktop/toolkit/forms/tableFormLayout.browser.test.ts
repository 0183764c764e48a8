import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { wholeHeight } from '#kit/document/forms/formSections';
import type { Component } from '../base/component';
import { Container } from '../base/container';
import type { Field } from '../fields/field';
import '../fields/textField';
import './tableFormLayout';

const field = (fieldLabel: string, settings: object = {}) => ({
  xtype: 'textfield',
  fieldLabel,
  itemId: fieldLabel,
  ...settings,
});

const draw = (items: object[], settings: object = {}) =>
  new Container({
    layout: 'tableform',
    layoutConfig: { columns: 2 },
    width: 616,
    items,
    ...settings,
    renderTo: document.body,
  });

const box = (component?: Component) => component?.element.getBoundingClientRect() as DOMRect;

/** Returns the item ids by rows. */
const rowsOf = ({ element }: Container) =>
  [...element.querySelectorAll('tr')].map((row) =>
    [...row.cells]
      .map((cell) => cell.querySelector<HTMLElement>('[data-item-id]')?.dataset.itemId)
      .join(' '),
  );

afterEach(() => {
  document.body.replaceChildren();
  document.dir = '';
});

test('columns are equally wide, and fields end where their anchors say', () => {
  const gap = { xtype: 'container', itemId: 'gap', colspan: 100, height: 50 };
  const form = draw([
    field('A'),
    gap,
    field('B', { anchor: '50%' }),
    field('C', { hideLabel: true, anchor: '-20' }),
    field('D', { colspan: 2, labelWidth: 50, itemCls: 'wux-labelalign-left' }),
    field('E', { itemCls: 'x wux-labelalign-top' }),
  ]);
  const [a, , b, c, d, e] = form.items as Field[];
  const left = box(form).left;
  const span = (item?: Field) => [box(item).left - left, box(item).width];
  // Each of the two columns has 300 pixels, with 16 between them.
  expect([a, b, c, d, e].map(span)).toEqual([
    [105, 195],
    [105, 45],
    [316, 280],
    [55, 561],
    [0, 300],
  ]);
  expect(box(b).top - box(a).top).toBeGreaterThan(50);
  expect(box(c).top).toBe(box(b).top);
  expect(c?.element.closest('td')?.className).toContain('x-table-layout-column-1');
  document.dir = 'rtl';
  expect(box(c).right).toBeLessThan(box(b).left);
});

test('rows come and go, and what the user is typing into stays', () => {
  const row = (itemId: string) => ({ xtype: 'container', itemId, items: field(`${itemId}1`) });
  const form = draw([row('A'), row('B'), row('C')], { layoutConfig: { columns: '1' } });
  page.getByRole('textbox').last().element().focus();
  const typing = document.activeElement;
  form.remove('B');
  form.insert(0, row('D'));
  form.doLayout();
  expect([rowsOf(form), document.activeElement]).toEqual([['D', 'A', 'C'], typing]);

  const pairs = draw(['P', 'Q', 'R', 'S', 'T'].map((name) => field(name)));
  const kept = (pairs.getComponent('T') as Field).input;
  kept.focus();
  for (const name of ['P', 'R']) pairs.remove(name);
  pairs.doLayout();
  expect([rowsOf(pairs), document.activeElement]).toEqual([['Q S', 'T'], kept]);

  const other = draw([field('X'), field('Y')]);
  const [a] = form.items;
  other.insert(0, field('Z', { rowspan: 2 }));
  if (a) other.add(a);
  form.doLayout();
  other.doLayout();
  expect([rowsOf(form), rowsOf(other)]).toEqual([
    ['A', 'C'],
    ['Z X', 'Y', 'D'],
  ]);
  form.getComponent('A')?.hide();
  form.getComponent('C')?.hide();
  expect(form.getHeight()).toBe(0);
});

test('a long form skips what is out of sight, and no cell reaches from one section into the next', async () => {
  const items = Array.from({ length: 200 }, (_, index) => field(`F${index}`));
  // Its cell would reach from the first section into the second.
  Object.assign(items[22] as object, { rowspan: 2 });
  const form = draw(items);
  const sections = () => [...form.element.querySelectorAll('tbody')].map(({ rows }) => rows.length);
  expect(sections()).toEqual([13, 12, 12, 12, 12, 12, 12, 12, 4]);

  const last = form.items.at(-1) as Field;
  const isSkipped = () => !last.element.checkVisibility({ contentVisibilityAuto: true });
  await vi.waitFor(() => expect(isSkipped()).toBe(true));
  // Each of the 101 rows has a field of 28 pixels and 8 below it.
  expect(wholeHeight(form.element)).toBe(101 * 36);
  await vi.waitFor(() => expect(isSkipped()).toBe(true));
  last.focus();
  await vi.waitFor(() => expect(isSkipped()).toBe(false));
  form.insert(0, field('NEW', { colspan: 2 }));
  form.doLayout();
  expect([sections(), document.activeElement]).toEqual([
    [14, 12, 12, 12, 12, 12, 12, 12, 4],
    last.input,
  ]);
});
