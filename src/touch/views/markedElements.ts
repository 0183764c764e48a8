import type { Owner } from '#core/components/lifetime';
import { listen } from '#kit/document/listen';

/** Templates mark the elements of a record in which business code takes an interest. */
export interface MarkedElement {
  rowIndex: number;
  columnId: string;
  value: unknown;
}

interface Listeners {
  /** Hears of a changed field, and of the value that it had when the user came to it. */
  changed(element: MarkedElement, previous: unknown): void;
  /** Hears of a tap on an element that stands for an action of its own. */
  tapped(element: MarkedElement): void;
}

/** The text inside a field is the one that it came with, or that of all its options. */
const shownValue = (element: HTMLInputElement): string =>
  element.matches('input, select, textarea')
    ? element.value
    : (element.matches('button') && element.value) || (element.textContent ?? '');

/** A box that is not ticked has no value. */
function enteredValue(element: HTMLInputElement, unticked?: ''): string | undefined {
  const isBox = ['checkbox', 'radiobox'].includes(element.getAttribute('type') ?? '');
  if (isBox && !element.checked) return unticked;
  return shownValue(element);
}

const read = (element: HTMLElement, value: unknown): MarkedElement => ({
  rowIndex: Number(element.closest<HTMLElement>('[data-row-index]')?.dataset.rowIndex),
  columnId: element.dataset.columnId ?? '',
  value,
});

/** Listens to the marked elements inside a view, also to those that are drawn later. */
export function listenToMarks(owner: Owner, view: Element, listeners: Listeners): void {
  const field = '[data-input="true"]';
  let previous: unknown;
  listen(owner, view, 'focusin', field, ({ currentTarget }) => {
    previous = shownValue(currentTarget);
  });
  listen(owner, view, 'change', field, ({ currentTarget }) =>
    listeners.changed(read(currentTarget, enteredValue(currentTarget, '')), previous),
  );
  listen(owner, view, 'click', '[data-single-click="true"]', ({ currentTarget }) =>
    listeners.tapped(read(currentTarget, enteredValue(currentTarget))),
  );
}
