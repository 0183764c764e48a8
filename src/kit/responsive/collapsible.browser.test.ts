/*
 * Drives collapsible sections by taps and by jQuery triggers, and checks both what is visible and
 * which events reach the body. The sections come from createSection or from plain markup, and a
 * shared mock on the body records the type and target of what bubbles up to it.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { $ } from '../document/jquery';
import { createSection } from './collapsible';

const raised = vi.fn();

beforeEach(() => {
  raised.mockClear();
  // The body outlives each test, so its old handlers have to go, or one event would be recorded
  // several times.
  $(document.body)
    .empty()
    .off()
    .on('expand collapse', ({ type, target }) => raised(type, target));
});

const isShown = (text: string) => page.getByText(text).element().checkVisibility();

it('a heading opens and closes its section, and each change is told once', async () => {
  const section = createSection({ title: 'Oslo', isOpen: false });
  section.append('', Object.assign(document.createElement('p'), { textContent: 'Orders' }));
  document.body.append(section);
  const head = page.getByRole('button', { name: 'Oslo' });
  expect(isShown('Orders')).toBe(false);
  // The page may have moved, so the second tap would hit something else.
  const tapped = vi.fn();
  // For a click, detail holds the click count. The second click of a double click would add a 2 to
  // the list.
  section.addEventListener('click', ({ detail }) => tapped(detail));
  await userEvent.dblClick(head);
  expect(isShown('Orders')).toBe(true);
  expect(tapped.mock.calls).toEqual([[1]]);
  await expect.element(head).toHaveAttribute('aria-expanded', 'true');
  await userEvent.click(head);
  expect(isShown('Orders')).toBe(false);
  expect(raised.mock.calls).toEqual([
    ['expand', section],
    ['collapse', section],
  ]);
});

it('plain markup needs no more than its role, and inner sections keep to themselves', async () => {
  document.body.innerHTML = `
    <div data-role="collapsible" data-collapsed="false"><h2>Outer</h2>
      <div data-role="collapsible"><h3>Inner</h3><p>Text</p></div>
    </div>`;
  // The inner section has no data-collapsed at all, which counts as closed, because only the value
  // "false" means open.
  expect([isShown('Inner'), isShown('Text')]).toEqual([true, false]);
  await userEvent.click(page.getByText('Inner'));
  expect([isShown('Inner'), isShown('Text')]).toEqual([true, true]);
  await userEvent.click(page.getByText('Outer'));
  expect(isShown('Inner')).toBe(false);
});

it('a script opens and closes a section by its events, which come once', () => {
  const section = createSection({ title: 'Oslo', isOpen: false });
  document.body.append(section);
  // Returning false stops the event at the section, so the body hears nothing. The second trigger
  // finds the section open already and raises no event.
  const expanded = vi.fn(() => false);
  $(section).on('expand', expanded).trigger('expand').trigger('expand');
  expect(section.dataset.collapsed).toBe('false');
  expect(expanded).toHaveBeenCalledOnce();
  expect(raised).not.toHaveBeenCalled();
  $(section).trigger('collapse');
  expect(section.dataset.collapsed).toBe('true');
  // The body is no section, so the special trigger returns true and jQuery carries on with an
  // ordinary event.
  $(document.body).trigger('expand');
  expect(raised.mock.calls.map(([type]) => type)).toEqual(['collapse', 'expand']);
});

it('a section without a title stays open', () => {
  // Without a title the section is marked as disabled, and setSectionOpen returns early for it.
  // That is why the collapse below raises nothing.
  const section = createSection({ isOpen: false });
  section.append(Object.assign(document.createElement('p'), { textContent: 'Orders' }));
  document.body.append(section);
  $(section).trigger('collapse');
  expect(isShown('Orders')).toBe(true);
  expect(raised).not.toHaveBeenCalled();
});
