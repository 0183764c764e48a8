import type { Slot } from '#kit/designer/savedWorkspace';
import { $ } from '#kit/document/jquery';
import { elementNamed } from '#kit/document/markup/controls';
import type { Side } from '#kit/layouts/columns';
import { isDocked } from '#kit/widgets/frame/docking';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type LayoutDefinition, widgetsOf } from '#metadata/holders/workspaces/definitions';
import { element } from '../../layouts/columns/element';
import { fillSlot } from '../columns/columns';

const slotsOf = (block: Element): HTMLElement[] => $(block).children('[data-widgetid]').get();

/** Returns the columns of the current layout, without those of container widgets. */
function findBlocks(): HTMLElement[] {
  const layoutId = CSS.escape(workspaceMetadata.getCurrentLayoutId());
  return $(`[data-block-id][data-layout-id="${layoutId}"]`).get();
}

/** Returns the record of the current layout. */
export function currentLayout(): LayoutDefinition | undefined {
  const current = workspaceMetadata.getCurrentLayoutId();
  return workspaceMetadata.getLayoutsForWS().find(({ LAYOUT_ID }) => LAYOUT_ID === current);
}

/** The user has closed the widget now, or before the workspace was last saved. */
const isInDock = (widgetId?: string): boolean =>
  isDocked(widgetId) ||
  widgetsOf(currentLayout()).some(
    ({ WIDGET_ID, CLOSED_IND }) => WIDGET_ID === widgetId && CLOSED_IND === 'Y',
  );

/**
 * A closed widget leaves an empty slot. The slot of a widget that is still loading is empty, too.
 */
function readSlot({ dataset: { widgetid: widgetId }, childElementCount }: HTMLElement): Slot {
  return { widgetId, isClosed: childElementCount === 0 && isInDock(widgetId) };
}

export const readBlocks = (): [Side, Slot[]][] =>
  findBlocks().map((block) => [block.dataset.blockId as Side, slotsOf(block).map(readSlot)]);

export const shownWidgetIds = (): string[] =>
  readBlocks().flatMap(([, slots]) => slots.flatMap(({ widgetId }) => widgetId ?? []));

export function removeWidget(widgetId: string): void {
  const slots = findBlocks().flatMap(slotsOf);
  const slot = slots.find(({ dataset }) => dataset.widgetid === widgetId);
  if (!slot) return;
  if (readSlot(slot).isClosed) workspaceMetadata.getAppDock()?.removeApp?.(widgetId);
  $(slot).remove();
}

function freeSlotId(): string {
  let number = findBlocks().flatMap(slotsOf).length;
  while (elementNamed(`div_${number}`)) number += 1;
  return `div_${number}`;
}

/** Distributes new widgets among the columns in turn. */
export function addWidgets(widgetIds: string[]): void {
  const blocks = findBlocks();
  for (const [index, widgetId] of widgetIds.entries()) {
    const slot = element('div', {
      id: freeSlotId(),
      'data-widgetid': widgetId,
      'data-layout-id': workspaceMetadata.getCurrentLayoutId(),
      style: { cursor: 'move' },
    });
    fillSlot(blocks[index % blocks.length], slot, widgetId);
  }
}
