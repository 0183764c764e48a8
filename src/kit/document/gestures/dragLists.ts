import Sortable, { AutoScroll } from 'sortablejs/modular/sortable.core.esm.js';
import { Lifetime } from '#core/components/lifetime';
import { floatingHost } from '../elements/floating';
import { listen } from '../listen';
import '../elements/removal';
import './dragLists.css';

interface DragOptions {
  /** Items move between the lists of one group. */
  group: string;
  /** Selects the draggable items when a list holds other elements too. */
  items?: string;
  /** Selects the part of an item by which the user can drag it. */
  handle?: string;
  /** Selects the elements that can be tapped, but not dragged. */
  fixed?: string;
  onStart?(event: Event, item: HTMLElement): void;
  /** Returns whether the item may go beside the other one. */
  mayDrop?(item: HTMLElement, other: HTMLElement): boolean;
  /** The indexes count all elements of a list. The last event is that of the finger or mouse. */
  onEnd?(item: HTMLElement, isMoved: boolean, indexes: DragIndexes, last?: Event): void;
  /** A finger drags only after it has rested this many milliseconds, so that it can also scroll. */
  rest?: number;
  /** The animation lasts this many milliseconds. */
  animation?: number;
  scrollSpeed?: number;
}

export interface DragIndexes {
  oldIndex?: number;
  newIndex?: number;
}

Sortable.mount(new AutoScroll());

const lifetimes = new WeakMap<HTMLElement, Lifetime>();

/** A list stays draggable until it is removed or set up again. */
function renewLifetime(list: HTMLElement): Lifetime {
  lifetimes.get(list)?.end();
  const lifetime = new Lifetime();
  lifetimes.set(list, lifetime);
  listen(lifetime, list, 'destroyed', () => lifetime.end());
  return lifetime;
}

/**
 * The library adds the copy under the pointer to the page, where an open modal dialog would cover
 * it.
 */
function raiseCopy(item: HTMLElement): void {
  const host = floatingHost(item);
  if (Sortable.ghost && host.matches('dialog, [popover]')) host.append(Sortable.ghost);
}

/** Lets the user drag the items of lists into a new order, and from one list to another. */
export function dragLists(lists: Iterable<HTMLElement>, options: DragOptions): void {
  const { group, items, handle, fixed, onStart, mayDrop, onEnd, scrollSpeed } = options;
  for (const list of lists) {
    const lifetime = renewLifetime(list);
    const sortable = Sortable.create(list, {
      group,
      ...(items && { draggable: items }),
      ...(handle && { handle }),
      ...(fixed && { filter: fixed, preventOnFilter: false }),
      ...(scrollSpeed && { scrollSpeed }),
      animation: options.animation ?? 500,
      ghostClass: 'dragdrop-ghost',
      chosenClass: 'dragdrop-chosen',
      // With this option, finger and mouse work alike. A finger that does not rest scrolls the
      // page.
      forceFallback: true,
      fallbackOnBody: true,
      fallbackTolerance: 3,
      delay: options.rest ?? 200,
      delayOnTouchOnly: true,
      onStart(event) {
        raiseCopy(event.item);
        onStart?.(event, event.item);
      },
      onMove: ({ dragged, related }) => mayDrop?.(dragged, related) ?? true,
      onEnd(event: Sortable.SortableEvent & { originalEvent?: Event }) {
        const { item, from, to, oldIndex, newIndex, originalEvent } = event;
        onEnd?.(item, from !== to || oldIndex !== newIndex, { oldIndex, newIndex }, originalEvent);
      },
    });
    lifetime.own(() => sortable.destroy());
  }
}
