/*
 * Builds the panel of a widget that holds other widgets, loads its record and puts the fitting
 * layout into the panel. The constructor starts the load, and the record then passes through
 * `setMetadata`, which fills the fields that the later steps and the layout settings read. A
 * record that is missing, or that comes while business code is lacking, leads to a notice in the
 * panel instead. Both outcomes report the widget as loaded. A height from outside should be set
 * before the record arrives, since the layout gets its settings once, when it is built.
 */
import { CommManager } from '#core/bus/commManager';
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { plainText } from '#core/dialogs/plainText';
import { publish } from '#core/registries/publish';
import { VRB } from '#core/texts/resourceBundle';
import { htmlDecode } from '#core/values/texts';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { lacksBusinessCode } from '#workspace/managers/workspaceModule';
import { getWidgetheight } from '#workspace/utilities/widgetHeights';
import type { ChildWidget, WidgetRecord } from '#workspace/widgets/widgetRecords';
import { Panel } from '../toolkit/panel/panel';
import { registerPanel } from '../widgets/building/registerPanel';
import { registerWidgetClass, widgetFactory } from '../widgets/building/widgetFactory';
import { noticeInPanel } from '../widgets/noticeInPanel';
import type { WidgetOwner } from '../widgets/owner';
import type { Widget } from '../widgets/widget';
import { chooseChildren, hasEntitledChild, listsOnlyEntitled } from './chooseChildren';
import { findWidgetLayout, type LayoutSettings, type MultiWidgetLayout } from './layouts';
import { loadMultiWidget } from './loadMultiWidget';
import { MultiWidgetPanel } from './multiWidgetPanel';

/** Settings for the indexed layout, which business code may set. */
const indexSettings = [
  'selectedIndex',
  'mergeWidgetActions',
  'loadDefaultActions',
  'indexPosition',
  'loadDefaultPositiveButtons',
  'loadDefaultNegativeButtons',
] as const;

const createText = (html: string): Panel =>
  new Panel({ header: false, bodyCls: 'vq-view-text', html });

/** A widget that shows others. Its metadata names the layout. */
export class MultiWidget implements Widget {
  declare compId: string;
  declare mv: MultiWidgetPanel;
  /**
   * Undefined until the parent gives a height. The layout then gets the general widget height
   * instead.
   */
  height?: number;
  additionalConfig?: object;
  selectedIndex?: number;
  mergeWidgetActions?: boolean;
  loadDefaultActions?: boolean;
  indexPosition?: 'left' | 'right';
  loadDefaultPositiveButtons?: () => object[] | undefined;
  loadDefaultNegativeButtons?: () => object[] | undefined;
  isContainer = true;
  applyParentHeight = false;
  layout = '';
  titleText = '';
  childWidgets: ChildWidget[] = [];
  private failedLoad?: FailedLoad;

  constructor(configuration: { compId: string }) {
    // This runs after the field defaults, so the configuration wins over them. `init` is still
    // part of construction, so a subclass that overrides `createMv` can't rely on its own field
    // values there.
    Object.assign(this, configuration);
    this.init();
  }

  init(): void {
    this.mv = this.createMv();
    const { mv, compId } = this;
    registerPanel(compId, mv);
    // This must exist before the load starts: the calls on it are optional, so an early failure
    // would otherwise show no notice.
    this.failedLoad = new FailedLoad(mv, noticeInPanel(mv), () => this.load());
    this.load();
  }

  private load(): void {
    const { mv, compId } = this;
    loadMultiWidget(compId, {
      handle: mv.whileAlive((record) => {
        // Checked when the record arrives, not when the load starts. The record is dropped, and a
        // new load has to fetch it again.
        if (lacksBusinessCode()) {
          this.showFailure();
          return;
        }
        this.failedLoad?.end();
        this.setMetadata(record);
      }),
      handleMissing: mv.whileAlive(() => this.showFailure()),
      // Once the panel is destroyed, each child counts as loading, so the loader sends no more
      // requests for a widget that has gone.
      isLoading: (childId) => mv.isDestroyed || this.directory?.getWidget(childId) !== undefined,
    });
  }

  createMv(): MultiWidgetPanel {
    return new MultiWidgetPanel({ itemId: this.compId });
  }

  /**
   * The order matters: the collapsed state reads the children, and the layout takes both the
   * children and the title. The widget counts as loaded after its layout is in place.
   */
  setMetadata(record: WidgetRecord): void {
    this.setChildWidgets(record);
    this.setWidgetTitle(record);
    this.setInitiCollapsedState();
    this.initiateMultiWidgetContainer();
    widgetFactory.setLoadedWidget(this.compId);
  }

  setChildWidgets(record: WidgetRecord): void {
    // Sets `layout` and `childWidgets` from the record. The layout can come out as `EMPTY`, which
    // stands for a note instead of children.
    Object.assign(this, chooseChildren(record));
    const { layout, childWidgets } = this;
    if (layout === 'EMPTY' || listsOnlyEntitled(layout)) return;
    workspaceMetadata.setContainerChildWgtMD(childWidgets);
  }

  isHavEntiltedChilds(record: WidgetRecord): boolean {
    return hasEntitledChild(record);
  }

  /** Sets the title. With an empty text in the bundle, the widget has none. */
  setWidgetTitle({ MULTI_WIDGET_MD }: WidgetRecord): void {
    const { WIDGET_BUNDLE_KEY = '', WGT_DISPLAY_NM = '' } = MULTI_WIDGET_MD ?? {};
    const text = VRB.getBundle(WIDGET_BUNDLE_KEY)?.[WGT_DISPLAY_NM];
    // Only a missing text falls back to the name, so an empty one stays empty. "Sales &amp; bids"
    // without a text becomes "Sales & bids".
    this.titleText = text === undefined ? htmlDecode(WGT_DISPLAY_NM) : plainText(text);
    this.mv.titleText = this.titleText;
    this.mv.setTitle(this.titleText);
  }

  /** Collapses the frame at the start if the first child asks for that. */
  setInitiCollapsedState(): void {
    // Without a first child this is false, and the frame is still told so.
    const isCollapsed = this.childWidgets[0]?.INIT_COLLAPSED === 'Y';
    const frame = this.mv.owner as WidgetOwner | undefined;
    frame?.showToolIcon?.({ INIT_COLLAPSED: isCollapsed, COLLAPSE_IND: isCollapsed });
  }

  initiateMultiWidgetContainer(): void {
    const { mv, compId, layout, directory } = this;
    // The widget registers before its layout is built, so its children can already find it while
    // they are created.
    directory?.registerWidget(compId, mv as object);
    const Layout = findWidgetLayout(layout);
    if (Layout) mv.mwc = new Layout(this.layoutSettings);
    else if (layout === 'EMPTY') mv.mwc = this.createNote() as MultiWidgetLayout;
    // A layout name that nobody registered leaves the panel empty, without an error.
    if (!mv.mwc) return;
    mv.add(mv.mwc);
    mv.doLayout();
  }

  setParentHeight(height: number): void {
    // The fields serve a layout that is built later, while the panel takes the height at once.
    this.height = height;
    this.applyParentHeight = true;
    this.mv.setHeight(height);
    this.mv.applyParentHeight = true;
  }

  private get directory(): AppMVRegistry | undefined {
    // Looked up at each use, because the workspace can change. It is undefined as long as one of
    // the steps is missing.
    return workspaceMetadata.getCurrentWorkspace()?.getWidgetContainer?.()?.appMVRegistry;
  }

  private get layoutSettings(): LayoutSettings {
    const { compId, height, applyParentHeight, additionalConfig, childWidgets, titleText } = this;
    const texts = VRB.getFWBundle();
    // Settings that nobody set are left out, so that the layout doesn't receive them as undefined.
    // A value of false or 0 is kept.
    const given = indexSettings.filter((name) => this[name] !== undefined);
    return {
      itemId: compId,
      cls: 'multiapp',
      border: true,
      height: height ?? getWidgetheight(),
      applyParentHeight,
      additionalConfig,
      childWidgets,
      titleText,
      parentWidget: this,
      mymv: this.mv,
      isContainerWidget: true,
      commManager: CommManager,
      appMVRegistry: this.directory,
      rbCommon: texts,
      errorbundle: texts,
      showErrWin: showErrorWin,
      ...(this.layout === 'INDEXED' && Object.fromEntries(given.map((name) => [name, this[name]]))),
    };
  }

  /** Makes a panel that says why there is no child to show. */
  private createNote(): Panel {
    // The id of the placeholder child is singular, the key of its text plural. Anything else in
    // first place gives the text about entitlement.
    const isMissing = this.childWidgets[0]?.WIDGET_ID === 'NO_CHILD_WIDGET';
    const key = isMissing ? 'NO_CHILD_WIDGETS' : 'NOT_ENTITLED_WIDGETS';
    return createText(VRB.getFWBundleValue(key));
  }

  /** Tells the workspace that the widget has loaded, so that it doesn't wait for it. */
  private showFailure(): void {
    this.failedLoad?.tell();
    // If a later load succeeds, `setMetadata` reports the widget a second time.
    widgetFactory.setLoadedWidget(this.compId);
  }
}

// Runs on import, so the factory can build containers only after this module has been loaded.
registerWidgetClass('container', MultiWidget);
publish('vq.widget.MultiWidget', MultiWidget);
