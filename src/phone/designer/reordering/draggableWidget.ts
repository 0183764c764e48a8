/*
 * Lets the user reorder the widgets of one layout in a window and carries the result over to the
 * page and the layout's record. The constructor finds the layout through the slot's parent and
 * makes the title tappable where there is something to reorder. A tap reads the slots into one
 * list per column, draws these as a template and opens the window, whose lists then become
 * draggable. Until the save, only the window changes. Saving reads the window's lists, moves the
 * slots, updates the record and closes the window, in that order.
 */
import { showDialog } from '#core/dialogs/dialog';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { applyOrder } from '#kit/designer/widgetOrder';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { type Side, sidesOf } from '#kit/layouts/columns';
import { getLayoutIndex } from '#kit/layouts/layoutIndex';
import { drawTemplate } from '#kit/views/drawTemplate';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { widgetTitle } from '#kit/widgets/widgetTitle';
import { whenLoaded } from '#kit/windows/failedModule';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import {
  type LayoutDefinition,
  type WidgetEntry,
  widgetsOf,
} from '#metadata/holders/workspaces/definitions';
import './draggableWidget.css';

/** Describes the frame of a widget. */
interface Frame {
  widgetId: string;
  elem?: HTMLElement;
}

/** An entry of the window. */
interface OrderedWidget {
  widgetId: string;
  widgetTitle: string;
  isMultiWidget: boolean;
  layoutId: string;
  wigetBlock?: string;
  /** Counts from 1 in each column. */
  widgetPosition: number;
}

interface OrderWindow {
  close(): void;
}

declare global {
  interface VqLib {
    DraggableWidget: typeof DraggableWidget;
    dragdrop: typeof dragDrop;
  }
}

/**
 * Shared equally among the columns: two columns get 6 cells each, three get 4.
 */
const gridWidth = 12;

/**
 * Looks at direct children only and keeps their order on the page, which is the order that gets
 * saved.
 */
const idsIn = (list: JQuery, attribute: string): string[] =>
  list
    .children(`[${attribute}]`)
    .get()
    .map((entry) => entry.getAttribute(attribute) ?? '');

const dragDrop = {
  /** Puts the slot of a widget at the end of a column. */
  moveTo(slot: HTMLElement | JQuery, column: HTMLElement | JQuery): void {
    // With a single target, jQuery moves the element instead of copying it, so the widget keeps
    // its content and handlers.
    $(slot as HTMLElement).appendTo(column as HTMLElement);
  },
};

/** After a tap on a widget's title, the user can change the order of all widgets in its layout. */
export class DraggableWidget {
  readonly widgetId: string;
  readonly layoutId: string;
  /** The records from which the layouts of the workspace are drawn. */
  readonly layoutMD = workspaceMetadata.getLayoutsForWS();
  readonly currentLayoutIndex: number;
  readonly subWorkspaceLayoutType?: string;
  leftWidgets: OrderedWidget[] = [];
  centerWidgets: OrderedWidget[] = [];
  rightWidgets: OrderedWidget[] = [];

  /**
   * The layout's id and index must be set before the check at the end, because the layout getter
   * depends on them.
   */
  constructor(readonly config: Frame) {
    this.widgetId = config.widgetId;
    const elem = $(config.elem ?? []);
    this.layoutId = elem.parent().attr('data-layout-id') ?? '';
    this.currentLayoutIndex = getLayoutIndex(this.layoutId);
    this.subWorkspaceLayoutType = this.layout?.LAYOUT_LAYOUT;
    if (!this.isDnDRequired()) return;
    const handle = elem.find(`${frameParts.header} ${frameParts.titleHandle}`);
    // The argument is evaluated first, so click handlers bound earlier through jQuery are gone
    // before the new one is added.
    listen(pageOwner, handle.css('cursor', 'move').off('click'), 'click', () =>
      this.initDragDrop(),
    );
  }

  /**
   * False inside a form, and for a layout with fewer than two widgets.
   */
  isDnDRequired(): boolean {
    const isInForm = $(this.config.elem ?? []).closest('.form-wrapper').length > 0;
    return !isInForm && widgetsOf(this.layout).length > 1;
  }

  /**
   * The lists must be filled first, as setModalContent hands them to the template.
   */
  initDragDrop(): void {
    this.getWidgetsMetadata();
    this.setModalContent();
  }

  /** Reads from the page what the window lists. */
  getWidgetsMetadata(): void {
    for (const side of this.sides) {
      const widgetIds = idsIn(this.block(side), 'data-widgetid');
      // The side completes the field's name, so "left" fills leftWidgets. Each tap replaces the
      // lists, which drops an order that was not saved.
      this[`${side}Widgets`] = widgetIds.map((widgetId, index) => this.describe(widgetId, index));
    }
  }

  /**
   * A slot without a record, or with an empty title, is listed under its id. Index 0 becomes
   * position 1.
   */
  private describe(widgetId: string, index: number): OrderedWidget {
    const [record] = this.getLayoutWidgetMD(this.layoutId, widgetId);
    return {
      widgetId,
      widgetTitle: (record && widgetTitle(record)) || widgetId,
      isMultiWidget: record?.CONTAINER_FLAG === 'Y',
      layoutId: this.layoutId,
      wigetBlock: record?.BLOCK_POSITION,
      widgetPosition: index + 1,
    };
  }

  getLayoutWidgetMD(layoutId: string, widgetId: string): WidgetEntry[] {
    const layout = this.layoutMD.find(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);
    return widgetsOf(layout).filter(({ WIDGET_ID }) => WIDGET_ID === String(widgetId));
  }

  /**
   * Writes into the first matching record itself; without a match, nothing happens.
   */
  setLayoutWidgetMD(layoutId: string, widgetId: string, name: string, value: unknown): void {
    const [record] = this.getLayoutWidgetMD(layoutId, widgetId);
    if (record) Object.assign(record, { [name]: value });
  }

  setModalContent(): void {
    const { sides, layoutId } = this;
    const lists = sides.map((side) => ({
      itemId: `${side}Widgets`,
      cells: gridWidth / sides.length,
      widgets: this[`${side}Widgets`],
    }));
    drawTemplate('dragDropModalConfig.vqtpl', { lists, layoutId }, (markup) =>
      this.applyTemplate(markup),
    );
  }

  /**
   * The handlers mention the window before it is assigned, which works because they run only after
   * a tap.
   */
  applyTemplate(markup: string): void {
    const opened: OrderWindow & { show(callback: () => void): void } = new vq.Window({
      title: frameworkText('LBL_WIDGET_REORDERING'),
      items: $(markup.trim()),
      fullScreenInd: true,
      bundleKey: VRB.getFWBundleKey(),
      bbar: [{ text: 'LBL_SAVE', handler: () => this.doWidgetOrdering(opened) }],
      cancelHandler: () => askToLeave(opened),
    });
    // The lists are looked up in the page, so they must be shown before they can be made
    // draggable.
    opened.show(() => this.attachDragDropHandlers());
  }

  /**
   * The code for dragging is loaded on demand, so the window can be visible before its entries
   * move. The common group lets an entry pass from one column to another.
   */
  attachDragDropHandlers(): void {
    const lists = this.sides.flatMap((side) => listOf(side).get());
    void whenLoaded('The order of widgets', import('#kit/document/gestures/dragLists'), (code) =>
      code.dragLists(lists, { group: 'varnel-dragableGroup' }),
    );
  }

  /** The order is lost when the app loads its workspaces again. */
  doWidgetOrdering(opened: OrderWindow): void {
    const order = this.sides.map((side): [Side, string[]] => [
      side,
      idsIn(listOf(side), 'data-widget-id'),
    ]);
    // Collects the slots of all columns up front, since a widget may have to be fetched from
    // another column.
    const slots = this.sides.flatMap((side) => this.block(side).children('[data-widgetid]').get());
    for (const [side, widgetIds] of order) {
      const moved = widgetIds.flatMap((id) =>
        slots.filter(({ dataset }) => dataset.widgetid === id),
      );
      // Each slot goes to the end of its column, one after the other, so the last pass leaves them
      // in list order. With A and B at the left, C at the right and a left list of C, A, B, the
      // left column grows to A B C, then B C A, then C A B.
      for (const slot of moved) vq.lib.dragdrop.moveTo(slot, this.block(side));
    }
    if (this.layout) applyOrder(this.layout, order);
    opened.close();
    // Charts and lists adapt to the width of their new column.
    window.dispatchEvent(new Event('resize'));
  }

  get leftBlockContainer(): JQuery {
    return this.block('left');
  }

  get centerBlockContainer(): JQuery {
    return this.block('center');
  }

  get rightBlockContainer(): JQuery {
    return this.block('right');
  }

  private get layout(): LayoutDefinition | undefined {
    return this.layoutMD[this.currentLayoutIndex];
  }

  /**
   * An unknown kind of layout has no sides, and the loops over them then do nothing.
   */
  private get sides(): Side[] {
    return sidesOf(this.subWorkspaceLayoutType ?? '') ?? [];
  }

  /**
   * The id is escaped because it becomes part of a selector, where a quote would end the string
   * early.
   */
  private block(side: Side): JQuery {
    return $(`[data-layout-id="${CSS.escape(this.layoutId)}"][data-block-id="${side}"]`);
  }
}

/**
 * The names must match the itemId values that setModalContent gives to the template.
 */
const listOf = (side: Side): JQuery =>
  partWithId('dragDropModelContainer').find(`[data-item-id="${side}Widgets"]`);

/**
 * Only a confirmed question closes the window; otherwise the user goes on with the order as it
 * stands.
 */
function askToLeave(opened: OrderWindow): void {
  const question = {
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK_CANCEL',
    title: frameworkText('LBL_CONFIRMATION', 'Confirmation'),
    message: VRB.getFWBundleValue('LBL_CONFIRMATION_MSG'),
  };
  showDialog(question, () => opened.close());
}

vq.lib.DraggableWidget = DraggableWidget;
// Saving calls moveTo through vq.lib, so this entry has to exist by then.
vq.lib.dragdrop = dragDrop;
