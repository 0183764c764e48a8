import { id } from '#core/values/ids';
import type { Row } from '../../toolkit/data/row';
import type { Load } from '../../toolkit/dragging/carrying';
import { dragSource } from '../../toolkit/dragging/dragSource';
import {
  type DropHandlers,
  dropTarget,
  type PointerPosition,
} from '../../toolkit/dragging/dropTarget';
import { type DropPosition, dropStatus, insertPosition, movesAny } from './dropPositions';
import type { MultiSelect } from './multiSelect';

/** The entries that are dragged from one list to another, or within one. */
export interface EntryDrag {
  source: MultiSelect;
  nodes: HTMLElement[];
  rows: Row[];
}

const marks = { above: 'x-view-drag-insert-above', below: 'x-view-drag-insert-below' };

const groupsOf = (given: string | string[] | undefined, isWanted = false): string[] => {
  if (given) return [given].flat();
  return isWanted ? ['MultiselectDD'] : [];
};

/** Lets the user drag entries out of a list, to the lists of its groups. */
export class EntryDragZone {
  constructor(
    private readonly field: MultiSelect,
    groups: string[],
  ) {
    const { body } = field.listPanel;
    field.own(dragSource(body, groups, (press) => this.takeEntries(press)));
  }

  /** Returns the selected entries in the order of the list, with a copy of them that follows the pointer. */
  collectSelection(): Load<EntryDrag> {
    const { view, store } = this.field;
    const selected = new Set(view.getSelectedRecords());
    const rows = store.rows.filter((row) => selected.has(row));
    const nodes = rows.map((row) => view.getNode(store.indexOf(row)) as HTMLElement);
    return { data: { source: this.field, nodes, rows }, copy: copyOf(nodes) };
  }

  /** An entry that isn't selected is dragged alone. With Ctrl or Shift, a press only selects. */
  private takeEntries({ target, ctrlKey, metaKey, shiftKey }: MouseEvent | TouchEvent) {
    const { field } = this;
    const { view, store } = field;
    const pressed = store.getAt(view.indexOf(target as Element));
    if (!pressed || !field.takesInput() || ctrlKey || metaKey || shiftKey) return undefined;
    if (!view.getSelectedRecords().includes(pressed)) {
      view.select(pressed);
      field.noteSelection();
    }
    return this.collectSelection();
  }
}

function copyOf(nodes: HTMLElement[]): HTMLElement {
  const copy = document.createElement('div');
  copy.className = nodes.length > 1 ? 'vq-list multi-proxy' : 'vq-list';
  for (const node of nodes) {
    const clone = node.cloneNode(true) as HTMLElement;
    clone.id = id();
    copy.append(clone);
  }
  return copy;
}

/** Lets a list take the entries that are dragged to it, also its own. */
export class EntryDropZone implements DropHandlers<EntryDrag> {
  private marked?: Element;

  constructor(
    private readonly field: MultiSelect,
    groups: string[],
  ) {
    const handlers: DropHandlers<EntryDrag> = {
      over: (drag, under) => this.over(drag, under),
      out: () => this.out(),
      drop: (drag, under) => this.drop(drag, under),
    };
    field.own(dropTarget(field.listPanel.body, groups, handlers));
  }

  /** Says on which side of an entry the pointer is. The room beside the entries counts as below. */
  getDropPoint(event: MouseEvent | TouchEvent, element: Element): 'above' | 'below' {
    const { view } = this.field;
    const node = view.getNode(view.indexOf(element));
    if (!node) return 'below';
    const { top, height } = node.getBoundingClientRect();
    const { clientY } = 'touches' in event ? (event.touches[0] as Touch) : event;
    return clientY > top + height / 2 ? 'below' : 'above';
  }

  /** Says whether a drop beside this element would change anything. */
  isValidDropPoint(point: 'above' | 'below', element: Element, drag: EntryDrag): boolean {
    const { field } = this;
    return drag.source !== field || movesAny(this.positionOf(element, point), this.indexesIn(drag));
  }

  removeDropIndicators(): void {
    this.marked?.classList.remove(marks.above, marks.below);
    this.marked = undefined;
  }

  over(drag: EntryDrag, { element, event }: PointerPosition): string | false {
    const { view, store, appendOnly, listPanel } = this.field;
    const point = this.getDropPoint(event, element);
    this.removeDropIndicators();
    if (!this.isValidDropPoint(point, element, drag)) return false;
    const to = this.positionOf(element, point);
    if (!appendOnly) {
      this.marked = view.getNode(to.entry) ?? listPanel.body;
      this.marked.classList.add(to.isBelow ? marks.below : marks.above);
    }
    return dropStatus(to, store.getCount());
  }

  out(): void {
    this.removeDropIndicators();
  }

  drop(drag: EntryDrag, { element, event }: PointerPosition): boolean {
    const { field } = this;
    const { view, store, listPanel } = field;
    const { source, rows } = drag;
    const to = this.positionOf(element, this.getDropPoint(event, element));
    const target = view.getNode(to.entry) ?? listPanel.body;
    if (!field.takesInput()) return false;
    if (!field.fireEvent('drop', field, target, source, event, drag)) return false;
    const position = insertPosition(to, source === field ? this.indexesIn(drag) : []);
    for (const row of rows) source.store.remove(row);
    store.insert(position, rows);
    store.sort();
    view.select(rows);
    field.noteSelection();
    if (source !== field) source.noteSelection();
    return true;
  }

  /** Returns where the entries would be inserted. Beside the entries, they are added at the end. */
  private positionOf(element: Element, point: 'above' | 'below'): DropPosition {
    const { view, store, appendOnly } = this.field;
    const entry = view.indexOf(element);
    if (!view.getNode(entry) || appendOnly) return { entry: store.getCount() - 1, isBelow: true };
    return { entry, isBelow: point === 'below' };
  }

  private indexesIn({ rows }: EntryDrag): number[] {
    return rows.map((row) => this.field.store.indexOf(row));
  }
}

/** Lets the user drag entries out of the list and into it, as its settings allow. */
export function allowEntryDrags(field: MultiSelect): void {
  const { draggable, droppable, ddReorder, dragGroup, dropGroup } = field;
  const ownGroup = ddReorder && !dragGroup && !dropGroup ? `MultiselectDD-${id()}` : undefined;
  const sources = groupsOf(dragGroup ?? ownGroup, draggable);
  const targets = groupsOf(dropGroup ?? ownGroup, droppable);
  if (sources[0]) new EntryDragZone(field, sources);
  if (targets[0]) new EntryDropZone(field, targets);
}
