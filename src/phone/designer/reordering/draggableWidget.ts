import { showDialog } from '#core/dialogs/dialog';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { applyOrder } from '#kit/designer/widgetOrder';
import { dragLists } from '#kit/document/gestures/dragLists';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { partWithId } from '#kit/document/partWithId';
import { type Side, sidesOf } from '#kit/layouts/columns';
import { drawTemplate } from '#kit/views/drawTemplate';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { widgetTitle } from '#kit/widgets/widgetTitle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type LayoutDefinition, widgetsOf } from '#metadata/holders/workspaces/definitions';
import './draggableWidget.css';

/** Describes the frame of a widget. */
interface Frame {
  widgetId: string;
  elem: HTMLElement;
}

interface OrderWindow {
  close(): void;
}

declare global {
  interface VqLib {
    DraggableWidget: typeof DraggableWidget;
  }
}

const gridWidth = 12;

const idsIn = (list: JQuery, attribute: string): string[] =>
  list
    .children(`[${attribute}]`)
    .get()
    .map((entry) => entry.getAttribute(attribute) ?? '');

/** After a tap on a widget's title, the user can change the order of all widgets in its layout. */
export class DraggableWidget {
  readonly widgetId: string;
  readonly layoutId: string;
  /** The record from which the layout is drawn. */
  private readonly layout?: LayoutDefinition;

  constructor(readonly config: Frame) {
    this.widgetId = config.widgetId;
    this.layoutId = $(config.elem).parent().attr('data-layout-id') ?? '';
    this.layout = workspaceMetadata
      .getLayoutsForWS()
      .find(({ LAYOUT_ID }) => LAYOUT_ID === this.layoutId);
    if (!this.isDnDRequired()) return;
    const handle = $(config.elem).find(`${frameParts.header} ${frameParts.titleHandle}`);
    listen(pageOwner, handle.css('cursor', 'move').off('click'), 'click', () =>
      this.initDragDrop(),
    );
  }

  isDnDRequired(): boolean {
    const isInForm = $(this.config.elem).closest('.form-wrapper').length > 0;
    return !isInForm && widgetsOf(this.layout).length > 1;
  }

  initDragDrop(): void {
    const lists = this.getWidgetsMetadata();
    const { layoutId } = this;
    drawTemplate('dragDropModalConfig.vqtpl', { lists, layoutId }, (markup) =>
      this.applyTemplate(markup),
    );
  }

  /** Returns the lists in the window. There is one for each column on the page. */
  getWidgetsMetadata(): object[] {
    const records = widgetsOf(this.layout);
    const titleOf = (widgetId: string) => {
      const record = records.find(({ WIDGET_ID }) => WIDGET_ID === widgetId);
      return (record && widgetTitle(record)) || widgetId;
    };
    return this.sides.map((side) => ({
      itemId: `${side}Widgets`,
      cells: gridWidth / this.sides.length,
      widgets: idsIn(this.block(side), 'data-widgetid').map((widgetId) => ({
        widgetId,
        widgetTitle: titleOf(widgetId),
      })),
    }));
  }

  applyTemplate(markup: string): void {
    const opened: OrderWindow & { show(callback: () => void): void } = new vq.Window({
      title: frameworkText('LBL_WIDGET_REORDERING'),
      items: $(markup.trim()),
      fullScreenInd: true,
      bundleKey: VRB.getFWBundleKey(),
      bbar: [{ text: 'LBL_SAVE', handler: () => this.doWidgetOrdering(opened) }],
      cancelHandler: () => askToLeave(opened),
    });
    opened.show(() => this.attachDragDropHandlers());
  }

  attachDragDropHandlers(): void {
    const lists = this.sides.flatMap((side) => listOf(side).get());
    dragLists(lists, { group: 'varnel-dragableGroup' });
  }

  /** The order is lost when the app loads its workspaces again. */
  doWidgetOrdering(opened: OrderWindow): void {
    const order = this.sides.map((side): [Side, string[]] => [
      side,
      idsIn(listOf(side), 'data-widget-id'),
    ]);
    const slots = this.sides.flatMap((side) => this.block(side).children('[data-widgetid]').get());
    for (const [side, widgetIds] of order) {
      const moved = widgetIds.flatMap((id) =>
        slots.filter(({ dataset }) => dataset.widgetid === id),
      );
      this.block(side).append(...moved);
    }
    if (this.layout) applyOrder(this.layout, order);
    opened.close();
    // Charts and lists adapt to the width of their new column.
    window.dispatchEvent(new Event('resize'));
  }

  private get sides(): Side[] {
    return sidesOf(this.layout?.LAYOUT_LAYOUT ?? '') ?? [];
  }

  private block(side: Side): JQuery {
    return $(`[data-layout-id="${CSS.escape(this.layoutId)}"][data-block-id="${side}"]`);
  }
}

const listOf = (side: Side): JQuery =>
  partWithId('dragDropModelContainer').find(`[data-item-id="${side}Widgets"]`);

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
