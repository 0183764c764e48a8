/*
 * Checks in a real browser which boxes a tap opens or closes, and that the toggle's aria-expanded
 * keeps up with what is visible.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { cleanMarkup } from '../document/markup/cleanMarkup';
import './collapse';

it('a link in a box of the page leaves the box open', async () => {
  document.body.innerHTML = '<div id="box" class="collapse in"><a href="#">Read</a></div>';
  // The link stands in neither a nav nor a .navbar, so the handler that closes bars does not match
  // it.
  await userEvent.click(page.getByText('Read'));
  expect(document.querySelector('#box')?.classList.contains('in')).toBe(true);
});

it('a toggle opens and closes its bar, and so does a link in the bar', async () => {
  document.body.innerHTML = `
    <button data-toggle="collapse" data-target="#bar" aria-expanded="false">Menu</button>
    <nav id="bar" class="collapse"><a href="#">Orders</a></nav>`;
  const toggle = page.getByText('Menu');
  // Each call also compares aria-expanded with the real visibility, so the two cannot drift apart
  // unnoticed at any step.
  const isOpen = () => {
    const isShown = page.getByText('Orders').element().getClientRects().length > 0;
    expect(toggle.element().getAttribute('aria-expanded')).toBe(String(isShown));
    return isShown;
  };
  await userEvent.click(toggle);
  expect(isOpen()).toBe(true);
  await userEvent.click(toggle);
  expect(isOpen()).toBe(false);
  // The bar is closed here, and a double click has to count as one tap. Two would leave it closed
  // again.
  await userEvent.dblClick(toggle);
  expect(isOpen()).toBe(true);
  await userEvent.click(page.getByText('Orders'));
  expect(isOpen()).toBe(false);
});

it('a toggle opens its own box, also when a text or a widget above it has taken the id of that', async () => {
  document.body.innerHTML = cleanMarkup('<b id="more">Text</b>');
  await expect.poll(() => document.querySelector('b')?.id).toBe('more');
  document.body.insertAdjacentHTML(
    'beforeend',
    `<section><div id="more" class="collapse">Others</div></section>
    <section><button data-toggle="collapse" data-target="#more">More</button>
    <div id="more" class="collapse">Notices</div></section>`,
  );
  // Three elements share the id now. The first is text and the second belongs to another section,
  // so a plain lookup by id would miss the right box.
  await userEvent.click(page.getByText('More'));
  await expect.element(page.getByText('Notices')).toBeVisible();
  await expect.element(page.getByText('Others')).not.toBeVisible();
});
