import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { modulesKeyOf } from '#kit/views/savedViews/viewsList';
import { notEntitledText } from '#kit/views/viewTexts';
import { preferences } from '#metadata/preferences/preferences';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { Component } from '../../toolkit/base/component';
import { Container } from '../../toolkit/base/container';
import { stateStore } from '../../toolkit/state/stateStore';
import { MultiViewRenderer } from '../../views/renderer/renderer';
import { QMM } from '../multiView/multiViewModel';
import type { WidgetOwner } from '../owner';
import { withFiller } from './bottomButtons';
import { forgetArrangement } from './headerPreferences';
import type {
  HeaderViews,
  MultiViewHeader,
  PreferenceChange,
  SearchFormSettings,
  StoredHeader,
  ViewChoices,
} from './headerTypes';
import { ViewSlotPanel } from './viewSlot';

declare global {
  interface VqView {
    SearchForm?: new (settings: SearchFormSettings) => Component;
  }
}

/** Chooses the view of a widget, and shows it. */
export class ViewsPart implements HeaderViews {
  /** The panel in which each view is drawn. Its item id is that of the view. */
  private slot?: ViewSlotPanel;
  private isOpen = false;
  /** Counts the choices and the drawings, so that an answer for an earlier one can be ignored. */
  private choices = 0;
  private drawings = 0;

  constructor(private readonly header: MultiViewHeader) {}

  createViewItems(): ViewSlotPanel[] {
    const { header } = this;
    const [ids] = header.getViewSelectorVals();
    this.slot = new ViewSlotPanel(header, ids[1]);
    return [this.slot];
  }

  /** Opens the view of the last visit, else the one from the owner, else the widget's default. */
  openFirst(): void {
    const { header } = this;
    const launchId = header.defaultLaunchViewId;
    header.defaultLaunchViewId = undefined;
    const savedId = this.isLastSateValid() ? this.getLastState()?._mvhOpt?.sel_vw : undefined;
    const viewId = savedId ?? launchId ?? QMM.getDefaultView(this.widgetId);
    if (viewId) this.setViewToViewSelector(viewId);
  }

  setViewToViewSelector(viewId: string): void {
    if (!this.slot) return;
    this.isOpen = true;
    this.slot.itemId = viewId;
    this.viewSelectionHandler(this.slot);
  }

  viewSelectionHandler(slot = this.slot): void {
    const { header } = this;
    const viewId = slot?.itemId;
    if (!viewId) return;
    header.selectedView = viewId;
    if (viewId === header.getSelectViewId()) return;
    this.choices += 1;
    if (viewId === header.preView && !slot.changeView) return;
    const view = QMM.getView(viewId);
    if (view) this.show(viewId, view);
    else this.fetchViewMetaData(viewId);
  }

  fetchViewMetaData(viewId: string): void {
    const { header, widgetId } = this;
    const params: RequestParams = {
      WIDGET_ID: widgetId,
      VIEW_ID: viewId,
      INPUT_ACTION: 'INIT_VIEW',
    };
    if (QMM.isSearchMode(widgetId)) {
      const entry = header.allViews.find(({ VIEW_ID }) => VIEW_ID === viewId);
      params.PAGE_CODE_TYPE = 'WGT_INQUIRY';
      if (entry?.INQUIRY_SUPPORT_CLASS) params.INQUIRY_SUPPORT_CLASS = entry.INQUIRY_SUPPORT_CLASS;
    }
    QMM.initAjaxReq({
      params,
      successhandler: this.whileNewest('choices', () => {
        const view = QMM.getView(viewId);
        if (view) this.show(viewId, view);
        else this.setDefaultValueToViewer();
      }),
      failurehandler: this.whileNewest('choices', () => this.setDefaultValueToViewer()),
    });
  }

  renderView(): void {
    const { header, widgetId } = this;
    const { mvConf, vmd } = header;
    if (!vmd || !this.slot) return;
    const systemViewId = this.findSystemViewId(vmd);
    header.updateOwnerTitle();
    this.showToolsAndButtons();
    header.setCurrency();
    header.showCurrencyInd();
    header.showHighlightInd();
    mvConf.fireEvent(VWEC.HIGHLIGHT, systemViewId, vmd);
    mvConf.fireEvent('viewchange', systemViewId, vmd);
    if (QMM.isSearchMode(widgetId)) this.showSearchForm(vmd);
    else this.drawView();
  }

  drawView(): void {
    const { header, slot, widgetId } = this;
    const { mvConf, vmd } = header;
    if (!vmd || !slot) return;
    const key = `${widgetId}_${vmd.VIEW_MD?.VIEW_ID}`;
    const usual = preferences.getEquivalentCurrency() ?? '';
    this.ccySelectHandler(key, usual);
    this.drawings += 1;
    if (!QMM.isViewEntitled(widgetId, vmd)) {
      slot.showText(notEntitledText(vmd.VIEW_MD ?? {}));
      return;
    }
    const draw = this.whileNewest('drawings', () =>
      slot.showView(
        new MultiViewRenderer({
          viewConf: vmd,
          ccySelectHandler: (choiceKey, currency) => {
            this.ccySelectHandler(choiceKey, currency ?? usual);
            header.setCurrency(currency);
          },
          mvh: header,
          mvConf,
          itemId: widgetId,
        }),
      ),
    );
    const modules = vq.downloadProvider.getConstant(modulesKeyOf(vmd.VIEW_MD));
    WUXDOWNLOADMGR.requestScripts(modules, draw, 'js');
  }

  setDefaultView(viewId: string): void {
    this.header.defaultLaunchViewId = viewId;
  }

  getSelectedPanel(): ViewSlotPanel | undefined {
    return this.isOpen ? this.slot : undefined;
  }

  getSelectedViewMd(): WidgetRecord | undefined {
    return this.header.vmd;
  }

  setSelectedViewMd(view?: WidgetRecord): void {
    this.header.vmd = view;
  }

  getSelectedViewId(): string | undefined {
    return this.header.preView;
  }

  findSystemViewId(view?: WidgetRecord): string | undefined {
    return view?.VIEW_MD?.SYSTEM_VIEW_ID || view?.VIEW_MD?.VIEW_ID;
  }

  isCustomizedView(view?: WidgetRecord): boolean {
    return /gear/i.test(view?.VIEW_MD?.FLD_TOOLS_LIST ?? '');
  }

  doAfterPrefChange(change: PreferenceChange): void {
    const { mvConf } = this.header;
    const isDrawnAnew = change.RENDER_FLG === 'Y';
    if (isDrawnAnew && change.VIEW_ID === this.getSelectedViewId()) {
      this.removeViewIdFromState();
      forgetArrangement(this.header.getGridCmp());
      mvConf.reRenderWidget(change.WIDGET_ID ?? this.widgetId);
    } else {
      change.VIEW_RENDER = isDrawnAnew ? 'N' : 'Y';
      this.updateViewSelector(this.header.getViewSelectorVals(), change);
    }
    mvConf.fireEvent(VWEC.PREF_CHNG, change);
  }

  /** Marks the changed view if it is on show. The menu of views needs no update, since it is made when it opens. */
  updateViewSelector(_choices: ViewChoices, { VIEW_ID, VIEW_RENDER }: PreferenceChange): void {
    const isShown = VIEW_ID === this.getSelectedViewId();
    if (this.slot && isShown && VIEW_RENDER === 'Y') this.slot.changeView = true;
  }

  removeViewIdFromState(): void {
    const { _mvhOpt, ...rest } = this.getLastState() ?? {};
    stateStore.set(this.header.id, rest);
  }

  getLastState(): StoredHeader | undefined {
    return stateStore.get<StoredHeader>(this.header.id);
  }

  /** Says whether the last view still exists. The user, or somebody else, may have removed it. */
  isLastSateValid(): boolean {
    const { allViews, stateful } = this.header;
    const viewId = this.getLastState()?._mvhOpt?.sel_vw;
    return stateful === true && allViews.some(({ VIEW_ID }) => VIEW_ID === viewId);
  }

  ccySelectHandler(key: string, currency: string): void {
    this.header.ccyViewMap[key] = currency;
  }

  destroyCCYSelector(): void {
    this.slot?.ccySelector?.destroy();
  }

  private get widgetId(): string {
    return this.header.mvConf.itemId;
  }

  private get owner(): WidgetOwner | undefined {
    return this.header.mvConf.owner as WidgetOwner | undefined;
  }

  /** Returns a callback that does nothing after a newer choice or drawing, or when the widget has ended. */
  private whileNewest(counter: 'choices' | 'drawings', callback: () => void): () => void {
    const count = this[counter];
    return () => {
      if (count === this[counter] && !this.header.isDestroyed) callback();
    };
  }

  /** Shows a view whose metadata has loaded. Only now it becomes the one to which a failure returns. */
  private show(viewId: string, view: WidgetRecord, isChosen = true): void {
    const { header, slot, widgetId } = this;
    header.preView = viewId;
    if (slot) slot.changeView = false;
    this.setSelectedViewMd(view);
    if (isChosen && !QMM.isSearchMode(widgetId)) header.fireEvent('statechange', header);
    this.renderView();
  }

  /**
   * Returns to the view before, since the chosen one can't be loaded. If that was the first, the widget's default
   * view opens, and the next start tries the chosen one again.
   */
  setDefaultValueToViewer(): void {
    const { header, slot, widgetId } = this;
    const returnId = header.preView ?? QMM.getDefaultView(widgetId) ?? '';
    header.selectedView = returnId;
    if (slot) slot.itemId = returnId;
    const view = QMM.getView(returnId);
    if (!header.preView && view) this.show(returnId, view, false);
  }

  /** Shows the tools and the buttons here, or lets the owner show them as its own. */
  private showToolsAndButtons(): void {
    const { header, slot } = this;
    const { mvConf, bottomBar } = header;
    const isLeftToOwner = header.ownerAcceptBBar || mvConf.ownerAcceptBBar;
    if (mvConf.isLoadingToolsInside) slot?.showTools(isLeftToOwner ? [] : header.getTools(header));
    const buttons = header.createBBarButtons();
    if (isLeftToOwner) this.owner?.showBottomBarButtons?.(buttons);
    if (!(bottomBar instanceof Container)) return;
    bottomBar.removeAll();
    const isShown = !isLeftToOwner && buttons.length > 0;
    if (isShown) bottomBar.add(withFiller(buttons));
    bottomBar.setVisible(isShown);
    bottomBar.doLayout();
  }

  private showSearchForm(vmd: WidgetRecord): void {
    const { header } = this;
    const { mvConf } = header;
    const id = `${mvConf.id}_SEARCHFORM`;
    header.find('id', id)[0]?.destroy();
    // Without this, records of the view before could still appear below the form.
    this.drawings += 1;
    this.slot?.clear();
    const { SearchForm } = vq.view ?? {};
    if (!SearchForm) return;
    const form = new SearchForm({ id, mvConf, vmd, name: header.getSystemViewTitle() });
    header.insert(0, form);
    header.doLayout();
  }
}
