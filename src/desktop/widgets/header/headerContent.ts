/*
 * Connects the header of a widget with the component that shows the selected view. The lookups
 * start from the renderer of the selected panel and keep nothing, so their answers change with the
 * view and are undefined while there is no renderer. On them rest the division of the height and
 * the handling of the bottom buttons.
 */
import type { ComponentClass } from '#core/registries/componentRegistry';
import { VWSBHF } from '#core/registries/handlerRegistries';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import type { FormManager } from '#forms/manager/formManager';
import { MultiViewRenderer } from '../../views/renderer/renderer';
import type { DesktopView } from '../../views/view';
import { getBBarHeight } from '../building/partHeights';
import { QMM } from '../multiView/multiViewModel';
import type { BottomBarButton } from '../owner';
import { bottomButtons } from './bottomButtons';
import { gridIdOf, widgetOfHeader } from './headerId';
import type { HeaderContent, MultiViewHeader } from './headerTypes';

/** The height of the title bar that a view has inside some widgets. */
export const titleBar = 27;

/** Finds the component of the view, sets its height, and handles the buttons below it. */
export class ContentPart implements HeaderContent {
  constructor(private readonly header: MultiViewHeader) {}

  removeIdSuffix(): string {
    return widgetOfHeader(this.header.id);
  }

  getPanelCmp(): DesktopView | undefined {
    return this.renderer?.view;
  }

  /** A window may show the same widget, so the id alone could lead to the wrong grid. */
  getGridCmp(): DesktopView | undefined {
    const gridId = gridIdOf(this.header.mvConf.itemId);
    return this.renderer?.find('id', gridId)[0] as DesktopView | undefined;
  }

  getTreeCmp(): DesktopView | undefined {
    return QMM.isTreeView(this.header.vmd) ? this.getPanelCmp() : undefined;
  }

  /**
   * The cast checks nothing, so a view without a form manager simply gives undefined.
   */
  getFormPanel(): FormManager | undefined {
    return (this.getPanelCmp() as { fm?: FormManager } | undefined)?.fm;
  }

  getIframeCmp(): DesktopView | undefined {
    return QMM.isIFrameView(this.header.vmd) ? this.getPanelCmp() : undefined;
  }

  /**
   * Takes the height of the whole content and leaves each kind of view its share. With 400 and the
   * tools inside, 373 remain, of which a chart gets 346. An ads view is left as it is.
   */
  updateHeight(height: number): void {
    const { mvConf, vmd, bottomBar } = this.header;
    const view = this.getPanelCmp();
    // A height that comes before the view is dropped, not kept for later.
    if (!view) return;
    const room = mvConf.isLoadingToolsInside ? height - titleBar : height;
    if (QMM.isChartView(vmd) || QMM.isCalendarView(vmd)) view.updateHeight?.(room - titleBar);
    else if (QMM.isFormView(vmd)) {
      // With a bar of 40, a room of 400 leaves the form 355. Without a bar, it gets the whole
      // room.
      const bar = getBBarHeight(bottomBar);
      view.setHeight(bar ? Math.trunc(room - bar - 5) : room);
    } else if (QMM.isIFrameView(vmd)) view.updateHeight?.(room);
    else if (!QMM.isAdsView(vmd)) this.renderer?.updateHeight(room);
  }

  /**
   * Changes the given object and returns the same one, so a caller passes a copy if its own fields
   * have to stay. On equal names the pending filters win over the date filters, and both over what
   * was there.
   */
  alterReqParams<Fields extends RequestParams>(fields: Fields): Fields {
    const { header } = this;
    return Object.assign(fields, header.dateFilters, header.getPendingFilters());
  }

  createBBarButtons(): BottomBarButton[] {
    const { vmd } = this.header;
    return vmd ? bottomButtons(vmd, (button) => this.raiseBBarClickEvent(button)) : [];
  }

  raiseBBarClickEvent({
    buttonId,
    isSystemButton,
  }: Pick<BottomBarButton, 'buttonId' | 'isSystemButton'>): void {
    const { header } = this;
    const view = QMM.isChartView(header.vmd) ? this.getPanelCmp() : this.getGridCmp();
    // A view that can't tell its selection is handed over itself. Without a view, the receiver
    // gets undefined.
    const selection = view?.getSelectedData ? view.getSelectedData() : view;
    // A button that isn't marked "Y", or not marked at all, is left to the listeners of the
    // widget.
    if (isSystemButton !== 'Y') {
      header.mvConf.fireEvent(VWEC.BBAR_BUTTON_CLICK, buttonId, selection);
      return;
    }
    const Handler = VWSBHF.getHandler(buttonId) as ComponentClass | undefined;
    // Creating the handler is the whole call, so its constructor has to do the work. A system
    // button without a registered handler does nothing.
    if (Handler) new Handler(header, selection);
  }

  /** Missing until the view is there, and while a text says why there is none. */
  private get renderer(): MultiViewRenderer | undefined {
    const renderer = this.header.getSelectedPanel()?.renderer;
    return renderer instanceof MultiViewRenderer ? renderer : undefined;
  }
}
