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

/** Lets the user drag entries out of the list and into it, as its settings allow. */
export function allowEntryDrags(field: MultiSelect): void {
  const { draggable, droppable, ddReorder, dragGroup, dropGroup, listPanel } = field;
  const ownGroup = ddReorder && !dragGroup && !dropGroup ? `MultiselectDD-${id()}` : undefined;
  const sources = groupsOf(dragGroup ?? ownGroup, draggable);
  const targets = groupsOf(dropGroup ?? ownGroup, droppable);
  const { body } = listPanel;
  if (sources[0]) field.own(dragSource(body, sources, (press) => takeEntries(field, press)));
  if (targets[0]) field.own(dropTarget(body, targets, takingEntries(field)));
}

/**
 * Returns the dragged entries. One that isn't selected is dragged alone. With Ctrl or Shift, a press only selects.
 */
function takeEntries(
  source: MultiSelect,
  { target, ctrlKey, metaKey, shiftKey }: MouseEvent | TouchEvent,
): Load<EntryDrag> | undefined {
  const { view, store } = source;
  const pressed = store.getAt(view.indexOf(target as Element));
  if (!pressed || !source.takesInput() || ctrlKey || metaKey || shiftKey) return undefined;
  if (!view.getSelectedRecords().includes(pressed)) {
    view.select(pressed);
    source.noteSelection();
  }
  const selected = new Set(view.getSelectedRecords());
  const rows = store.rows.filter((row) => selected.has(row));
  const nodes = rows.map((row) => view.getNode(store.indexOf(row)) as HTMLElement);
  return { data: { source, nodes, rows }, copy: copyOf(nodes) };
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

function takingEntries(field: MultiSelect): DropHandlers<EntryDrag> {
  const { view, store, appendOnly } = field;
  let marked: Element | undefined;
  const unmark = () => marked?.classList.remove(marks.above, marks.below);
  /** Returns where the entries would be inserted. Below the last entry, they are added at the end. */
  const positionAt = ({ element, event }: PointerPosition): DropPosition => {
    const entry = view.indexOf(element);
    const node = view.getNode(entry);
    if (!node || appendOnly) return { entry: store.getCount() - 1, isBelow: true };
    const { top, height } = node.getBoundingClientRect();
    const { clientY } = 'touches' in event ? (event.touches[0] as Touch) : event;
    return { entry, isBelow: clientY > top + height / 2 };
  };
  const indexesIn = ({ rows }: EntryDrag) => rows.map((row) => store.indexOf(row));

  return {
    over(drag, under) {
      const to = positionAt(under);
      unmark();
      if (drag.source === field && !movesAny(to, indexesIn(drag))) return false;
      if (!appendOnly) {
        marked = view.getNode(to.entry) ?? field.listPanel.body;
        marked.classList.add(to.isBelow ? marks.below : marks.above);
      }
      return dropStatus(to, store.getCount());
    },

    out: unmark,

    drop(drag, under) {
      const { source, rows } = drag;
      const to = positionAt(under);
      const target = view.getNode(to.entry) ?? field.listPanel.body;
      if (!field.takesInput()) return false;
      if (!field.fireEvent('drop', field, target, source, under.event, drag)) return false;
      const position = insertPosition(to, source === field ? indexesIn(drag) : []);
      for (const row of rows) source.store.remove(row);
      store.insert(position, rows);
      store.sort();
      view.select(rows);
      field.noteSelection();
      if (source !== field) source.noteSelection();
      return true;
    },
  };
}
