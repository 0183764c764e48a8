import { expect, it, onTestFinished } from 'vitest';
import { userEvent } from 'vitest/browser';
import { noteOwnParts } from '../../document/foreignParts';
import '../collapse';
import './ownToggles';

const details = `
  <button data-toggle="collapse" data-target="p">Details</button><p class="collapse">Notices</p>`;

/** Opens and closes boxes as the Bootstrap of another firm's page does. */
function switchBox({ target }: Event): void {
  // For the app's button this finds nothing, since `hideMarks` has taken the attribute away at the
  // root element, before the press reaches the document.
  const toggle = (target as Element).closest('[data-toggle="collapse"]');
  toggle?.nextElementSibling?.classList.toggle('in');
}

it.each([
  ['mouse', userEvent.click],
  [
    'keyboard',
    (toggle: HTMLElement) => {
      toggle.focus();
      return userEvent.keyboard('{Enter}');
    },
  ],
])("by %s, the app's boxes and those of another firm's page open only once", async (_, press) => {
  document.body.innerHTML = `<nav>${details}</nav><main>${details}</main>`;
  noteOwnParts([...document.querySelectorAll('main')]);
  document.addEventListener('click', switchBox);
  onTestFinished(() => {
    document.removeEventListener('click', switchBox);
    noteOwnParts([]);
  });
  for (const toggle of document.querySelectorAll('button')) await press(toggle);
  // Had both scripts switched the box in `main`, it would be closed again, leaving one.
  expect(document.querySelectorAll('.in')).toHaveLength(2);
  expect(document.querySelectorAll('[data-toggle]')).toHaveLength(2);
});
