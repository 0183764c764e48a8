/*
 * Checks when the end of an element is told to its clean-ups and its "destroyed" listeners.
 * Removal through jQuery tells it at once, within `$.cleanData`. Removal by other means is noticed
 * by a mutation observer, whose callback runs as a microtask, so the last test has to wait before
 * it looks.
 */
import { expect, it, vi } from 'vitest';
import { $ } from '../jquery';
import { whenRemoved } from './removal';

it('tells once that an element has left the page, but not that it moves', () => {
  document.body.innerHTML = '<ul><li>Orders</li></ul><p></p>';
  const end = vi.fn();
  const entry = $('li').on('destroyed', end);
  entry.detach().appendTo('p');
  expect(end).not.toHaveBeenCalled();
  $('p').empty();
  // `empty` has already told the end and dropped the listeners, so removing the same entry again
  // finds nothing to run.
  entry.remove();
  expect(end).toHaveBeenCalledOnce();
});

it('lets a listener take off others, and its own element', () => {
  document.body.innerHTML = '<p></p>';
  // This calls `$.cleanData` again for an element whose end is being told. The `leaving` set stops
  // that inner call from telling it a second time.
  const end = vi.fn(() => $('p').off().remove());
  $('p')
    .on('destroyed', end)
    .on('destroyed', () => {})
    .on('click', () => {})
    .remove();
  expect(end).toHaveBeenCalledOnce();
  expect(document.querySelector('p')).toBeNull();
});

it('tells the listeners of an element that a clean-up removes as well', () => {
  document.body.innerHTML = '<ul><li>Orders</li></ul>';
  const end = vi.fn();
  const entry = $('li').on('destroyed', end);
  // Clean-ups run before the event. The inner removal must therefore leave the entry's listeners
  // in place, or `end` would not be called.
  whenRemoved(entry[0] as Element, () => entry.remove());
  $('ul').remove();
  expect(end).toHaveBeenCalledOnce();
});

it('raises the event only for elements that have listeners', () => {
  document.body.innerHTML = `<ul>${'<li><b>Order</b></li>'.repeat(50)}</ul>`;
  const end = vi.fn();
  $('b').last().on('destroyed', end);
  const raised = vi.spyOn($.fn, 'triggerHandler');
  // The list has 101 elements: itself, 50 entries and 50 `b`. Only the last `b` has data, so one
  // call is expected.
  $('ul').remove();
  expect(end).toHaveBeenCalledOnce();
  expect(raised).toHaveBeenCalledOnce();
  raised.mockRestore();
});

it('tells of an element that a script removes without jQuery, but not of one that it keeps', async () => {
  document.body.innerHTML = '<ul><li>Orders</li><li>Invoices</li></ul><p></p>';
  const [list, place] = [...document.body.children] as [Element, Element];
  const [orders, invoices] = [...list.children] as [Element, Element];
  const ended: string[] = [];
  for (const element of [list, orders, invoices]) {
    whenRemoved(element, () => ended.push(`clean-up ${element.localName}`));
    $(element).on('destroyed', () => ended.push(`event ${element.localName}`));
  }
  orders.remove();
  place.append(orders, invoices);
  $(invoices).detach();
  // The observer looks only now: `orders` has a new parent, and `invoices` was noted by `detach`,
  // so both count as kept.
  await Promise.resolve();
  expect(ended).toEqual([]);
  // The observer has used up the note about `invoices`, so its next removal counts as final.
  place.append(invoices);
  list.remove();
  await Promise.resolve();
  expect(ended.splice(0)).toEqual(['clean-up ul', 'event ul']);
  invoices.remove();
  place.innerHTML = '';
  await Promise.resolve();
  // All three have been told of their end by now, so this must add nothing to the four entries.
  $([list, orders, invoices]).remove();
  expect(ended.sort()).toEqual(['clean-up li', 'clean-up li', 'event li', 'event li']);
});
