import { dragLists } from './dragLists';

interface DropOptions {
  /** Selects the items that may be dragged. */
  items: string;
  /** Gets the element on which the user has dropped the item, or undefined for a cancelled drag. */
  onEnd(item: HTMLElement, target?: Element): void;
}

function elementUnder(last?: Event): Element | undefined {
  if (!last || last.type.endsWith('cancel')) return undefined;
  const { clientX, clientY } = (last as TouchEvent).changedTouches?.[0] ?? (last as MouseEvent);
  return document.elementFromPoint(clientX, clientY) ?? undefined;
}

/**
 * Lets the user drag the items of a list onto an area, which has the class "dragdrop-area" during
 * the drag. The items stay in their list.
 */
export function dragOnto(list: HTMLElement, area: HTMLElement, options: DropOptions): void {
  // The web view's own dragging would take over the pointer.
  list.ondragstart = (event) => event.preventDefault();
  dragLists([list, area], {
    group: area.id,
    items: options.items,
    rest: list.scrollHeight > list.clientHeight ? undefined : 0,
    mayDrop: () => false,
    onStart: () => area.classList.add('dragdrop-area'),
    onEnd(item, _isMoved, _indexes, last) {
      area.classList.remove('dragdrop-area');
      options.onEnd(item, elementUnder(last));
    },
  });
}
