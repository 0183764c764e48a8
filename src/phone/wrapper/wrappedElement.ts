import { $ } from '#kit/document/jquery';
import { frameParts } from '#kit/widgets/frame/frameParts';
import type { ChangedStore } from '#kit/widgets/wrapper/storeChange';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { Portlet } from '../widgets/portlet';
import type { ListParts } from './listFamilies';

type Order = 'ASC' | 'DESC';

interface Operations {
  refresh(): void;
  reloadData(): void;
  print(): void;
  sortColumn(columnId: string, order: Order): void;
  exportToPDF(): void;
  exportToRTF(): void;
  exportToExcel(): void;
  exportToCSV(): void;
  getSelectedData(): unknown;
  getStore(): ChangedStore | undefined;
}

/**
 * Describes the view of a widget or, for a container widget, its app. Each kind offers some of
 * this.
 */
interface WrappedWidget extends Partial<Operations>, ListParts {
  widgetId?: string;
  CONTAINER_FLAG?: string;
  elem?: HTMLElement | JQuery;
  portlet?: Portlet;
  parentPortlet?: Portlet;
  listData?: ListParts['listData'] & { selectedData?: unknown; actualTotalCount?: unknown };
  renderer?: ListParts['renderer'] & {
    md?: WidgetMetadata;
    recordsCount?: unknown;
    compactView?: boolean;
    viewType?: string;
    updateListAppCellValue?(...change: unknown[]): void;
    updateCellValueByColData?(...change: unknown[]): void;
    /** A chart keeps its element and its frame here. */
    elem?: HTMLElement | JQuery;
    portlet?: Portlet;
  };
}

/** A widget on the screen, as business code finds it. */
export class WrappedElement {
  readonly widgetObject: WrappedWidget;
  readonly widgetId: string;
  readonly isContainerWidget: boolean;
  /** Holds the widget's element. */
  readonly widgetDOM: JQuery;

  constructor(widgetObject: WrappedWidget) {
    const { widgetId = '', CONTAINER_FLAG = '' } = widgetObject;
    this.widgetObject = widgetObject;
    this.widgetId = widgetId;
    this.isContainerWidget = CONTAINER_FLAG.toUpperCase() === 'Y';
    const element = $(this.element as HTMLElement);
    const place = element.closest(`[data-widgetid="${CSS.escape(widgetId)}"]`);
    if (this.isContainerWidget) this.widgetDOM = element;
    // A window has no place with the widget's id around the frame.
    else this.widgetDOM = place.length > 0 ? place : element.closest(frameParts.frame);
  }

  getViewType(): string {
    const { portlet, renderer, parentPortlet } = this.widgetObject;
    const source = portlet ?? renderer?.md ?? parentPortlet;
    return source?.getViewType() || 'Unknown';
  }

  /** Callers may keep a wrapper longer than its widget lives. */
  protected isAPIValid(): boolean {
    return Boolean(this.element);
  }

  /** A chart keeps its frame elsewhere than the other views. */
  protected get frame(): Portlet | undefined {
    const { portlet, renderer } = this.widgetObject;
    return portlet ?? renderer?.portlet;
  }

  protected get isChart(): boolean {
    return this.getViewType() === 'CHART';
  }

  private get element(): HTMLElement | JQuery | undefined {
    const { elem, renderer } = this.widgetObject;
    return this.isChart ? renderer?.elem : elem;
  }

  /** Returns the parts of the widget's own frame. Inside a container widget there are others. */
  protected findOwn(selector: string): JQuery {
    const { widgetDOM } = this;
    const [frame = null] = widgetDOM.find(frameParts.frame).addBack(frameParts.frame);
    return widgetDOM
      .find(selector)
      .filter((_, element) => element.closest(frameParts.frame) === frame);
  }
}
