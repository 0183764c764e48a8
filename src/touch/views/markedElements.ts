import type { Owner } from '#core/components/lifetime';
import { fieldValue } from '#kit/document/forms/fieldValue';
import { listen } from '#kit/document/listen';
import { controlAt } from '#kit/document/markup/controls';

/** An element that a template has marked because business code needs its events. */
export interface MarkedElement {
  rowIndex: number;
  columnId: string;
  value: unknown;
}

interface Listeners {
  /** Called after a field has changed. `previous` is the value that it had when it got the focus. */
  changed(element: MarkedElement, previous: unknown): void;
  /** Called after a tap on an element that has an action of its own. */
  tapped(element: MarkedElement): void;
}

/** The text content of a field is what it came with, or that of all its options, so this reads its value. */
const shownValue = (element: HTMLInputElement): string | string[] =>
  element.matches('input, select, textarea')
    ? fieldValue(element)
    : (element.matches('button') && element.value) || (element.textContent ?? '');

/** A box that is not ticked has no value. */
function enteredValue(element: HTMLInputElement, unticked?: ''): string | string[] | undefined {
  const isBox = ['checkbox', 'radiobox'].includes(element.getAttribute('type') ?? '');
  if (isBox && !element.checked) return unticked;
  return shownValue(element);
}

const read = (element: HTMLElement, value: unknown): MarkedElement => ({
  rowIndex: Number(controlAt(element, '[data-row-index]')?.dataset.rowIndex),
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
  listen(owner, view, 'click', '[data-single-click="true"]', (event) => {
    const { currentTarget } = event;
    listeners.tapped(read(currentTarget, enteredValue(currentTarget)));
  });
}
