import { $ } from '#kit/document/jquery';
import { frameParts } from '#kit/widgets/frame/frameParts';
import type { ChangedStore } from '#kit/widgets/wrapper/storeChange';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { Portlet } from '../widgets/portlet';
import type { ColumnChoice } from './columns';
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
 * The view of a widget. For a container widget, it is the app. Each kind has some of these members.
 */
interface WrappedWidget extends Partial<Operations>, ListParts {
  widgetId?: string;
  CONTAINER_FLAG?: string;
  elem?: HTMLElement | JQuery;
  md?: WidgetMetadata;
  portlet?: Portlet;
  parentPortlet?: Portlet;
  listData?: ListParts['listData'] & { selectedData?: unknown; actualTotalCount?: unknown };
  renderer?: ListParts['renderer'] & {
    md?: WidgetMetadata;
    recordsCount?: unknown;
    compactView?: boolean;
    viewType?: string;
    columnAt?(index: number | string): string | undefined;
    showInCards?(column: ColumnChoice, isShown: boolean): void;
    updateListAppCellValue?(...change: unknown[]): void;
    updateCellValueByColData?(...change: unknown[]): void;
    /** Charts have their element and their frame here. */
    elem?: HTMLElement | JQuery;
    portlet?: Portlet;
  };
}

/** A widget on the screen, as business code finds it. */
export class WrappedElement {
  readonly widgetObject: WrappedWidget;
  readonly widgetId: string;
  readonly isContainerWidget: boolean;
  /** The widget's element. */
  readonly widgetDOM: JQuery;

  constructor(widgetObject: WrappedWidget) {
    const { widgetId = '', CONTAINER_FLAG = '' } = widgetObject;
    this.widgetObject = widgetObject;
    this.widgetId = widgetId;
    this.isContainerWidget = CONTAINER_FLAG.toUpperCase() === 'Y';
    const element = $(this.element as HTMLElement);
    const container = element.closest(`[data-widgetid="${CSS.escape(widgetId)}"]`);
    if (this.isContainerWidget) this.widgetDOM = element;
    // In a window, no element with the widget's id is around the frame.
    else this.widgetDOM = container.length > 0 ? container : element.closest(frameParts.frame);
  }

  getViewType(): string {
    const { portlet, renderer, parentPortlet } = this.widgetObject;
    const source = portlet ?? renderer?.md ?? parentPortlet;
    return source?.getViewType() || 'Unknown';
  }

  /** Callers may keep a wrapper after its widget has ended. */
  protected isAPIValid(): boolean {
    return Boolean(this.element);
  }

  /** Charts have their frame in another member than other views. */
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

  /**
   * Returns the parts of the widget's own frame. A container widget also contains those of its
   * children, and may have no frame itself.
   */
  protected findOwn(selector: string): JQuery {
    const { widgetDOM } = this;
    const ownFrame = `[data-frame-of="${CSS.escape(this.widgetId)}"]`;
    const [frame = null] = widgetDOM.find(ownFrame).addBack(ownFrame);
    return widgetDOM
      .find(selector)
      .filter((_, element) => element.closest(frameParts.frame) === frame);
  }
}
