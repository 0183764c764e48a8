/*
 * Drags the first item of a small list onto the last one in a browser and reads the outcome from
 * the order of the texts. The clock is held during a drag, so each one must be awaited before
 * anything is checked.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { $ } from '../jquery';
import { dragItem } from './dragFixture';
import { dragLists } from './dragLists';

// The library has one drag at a time, which the end of any list would stop.
afterEach(() => void $(document.body).empty());

it('a second call for a list replaces the first', async () => {
  document.body.innerHTML = '<ul><li>Rice</li><li>Tea</li></ul>';
  const list = document.querySelector('ul') as HTMLElement;
  const [first, second] = [vi.fn(), vi.fn()];
  dragLists([list], { group: 'goods', onEnd: first });
  // This ends the lifetime of the first setup, which destroys its Sortable, so a single drag
  // reports to the second callback alone.
  dragLists([list], { group: 'goods', onEnd: second });
  await dragItem(list.firstElementChild as Element, list.lastElementChild as Element);
  expect(list.textContent).toBe('TeaRice');
  expect(first).not.toHaveBeenCalled();
  expect(second).toHaveBeenCalledOnce();
});

it('what is dragged in a modal dialog can be seen above it', async () => {
  document.body.innerHTML = '<dialog><ul><li>Rice</li><li>Tea</li></ul></dialog>';
  const dialog = document.querySelector('dialog') as HTMLDialogElement;
  const list = document.querySelector('ul') as HTMLElement;
  dialog.showModal();
  // Serves as a probe during the drag: the drop is refused unless the copy is a direct child of
  // the dialog, so the new order below proves where the copy was.
  const mayDrop = () => dialog.querySelector(':scope > .sortable-fallback') !== null;
  dragLists([list], { group: 'goods', mayDrop });
  await dragItem(list.firstElementChild as Element, list.lastElementChild as Element);
  expect(list.textContent).toBe('TeaRice');
  expect(document.querySelector('.sortable-fallback')).toBeNull();
});
