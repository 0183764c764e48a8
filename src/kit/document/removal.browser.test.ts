/*
 * Counts calls of a mock while elements leave small pages through jQuery. Importing the module
 * replaces `$.cleanData`, so `empty` and `remove` lead to the listeners and clean-ups.
 */
import { expect, it, vi } from 'vitest';
import { $ } from './jquery';
import { whenRemoved } from './removal';

it('tells once that an element has left the page, but not that it moves', () => {
  document.body.innerHTML = '<ul><li>Orders</li></ul><p></p>';
  const end = vi.fn();
  const entry = $('li').on('destroyed', end);
  // `detach` keeps the element's data and never reaches `$.cleanData`.
  entry.detach().appendTo('p');
  expect(end).not.toHaveBeenCalled();
  $('p').empty();
  entry.remove();
  expect(end).toHaveBeenCalledOnce();
});

it('lets a listener take off others, and its own element', () => {
  document.body.innerHTML = '<p></p>';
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
  // This nested removal meets an element already in `leaving`, so its listeners stay until the
  // outer call has triggered them.
  whenRemoved(entry[0] as Element, () => entry.remove());
  $('ul').remove();
  expect(end).toHaveBeenCalledOnce();
});

it('raises the event only for elements that have listeners', () => {
  document.body.innerHTML = `<ul>${'<li><b>Order</b></li>'.repeat(50)}</ul>`;
  const end = vi.fn();
  $('b').last().on('destroyed', end);
  // Of 101 removed elements, only the last `b` has jQuery data, so one call is expected.
  const raised = vi.spyOn($.fn, 'triggerHandler');
  $('ul').remove();
  expect(end).toHaveBeenCalledOnce();
  expect(raised).toHaveBeenCalledOnce();
  raised.mockRestore();
});
