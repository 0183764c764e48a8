import { Component } from '#core/components/component';
import { plainText } from '#core/dialogs/plainText';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { element } from '#kit/document/element';
import { DocumentLayer } from '#kit/document/elements/layer';
import { whenRemoved } from '#kit/document/elements/removal';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { frameTitle } from '#kit/widgets/frame/frameFields';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { LoadedFrame, LoadedFrameConfig } from '#workspace/contract/widgetFrame';
import type { Apps } from '#workspace/managers/appLoader';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { MultiWidgetMetadata, WidgetRecord } from '#workspace/widgets/widgetRecords';
import { viewsModel } from '../../menus/viewsModel';
import type { MultiView } from '../multiView/multiView';
import { createToolIcon, createToolsControl } from '../tools/toolsControl';
import { type ToolEntry, type ToolParameters, toolsIn } from '../tools/toolTypes';
import { createFooter } from './footer';
import { registerFrame } from './registerFrame';
import './portlet.css';

/** In milliseconds. */
const slideTime = 600;

/** Draws the frame of a widget: title and tools above, the view, and a bar of buttons below. */
export class Portlet extends Component implements LoadedFrame {
  declare widgetConfig: WidgetEntry;
  declare widgetMD: WidgetRecord & ViewMetadata;
  declare widgetMetadata: WidgetRecord & ViewMetadata;
  declare fullMD: WidgetMetadata;
  /** The metadata of the view, or of the container if the widget holds others. */
  declare viewMD: ViewMetadata & MultiWidgetMetadata;
  declare windowid: string;
  isParentInd?: Flag;
  declare workspaceID: string;
  declare height: string;
  declare contentHeight: string;
  declare width: string;
  declare isCollapsed: boolean;
  /** The widget's multi-view, once the widget has started. */
  mvConf?: MultiView;
  formView?: unknown;
  /** The widget's loader. A refresh starts the view with the loader's settings. */
  declare app: Apps;
  declare content: HTMLElement;
  /** The container widget that shows this one as a child, and folds it away in its own manner. */
  container?: { setFolded(isFolded: boolean): void };
  declare private element: HTMLElement;
  private title?: HTMLElement;
  /** The tools in the header. Those of a child stand in the header of its container. */
  private tools?: HTMLElement;
  private toolEntries?: ToolEntry[];
  /** True if a script wants the tools side by side. Until it chooses, the preferences decide. */
  hasToolBar?: boolean;

  override construct({ widgetConfig, widgetMD, fullMD, viewConf }: LoadedFrameConfig): void {
    super.construct({ widgetConfig, widgetMD, fullMD, app: viewConf });
    this.widgetMetadata = this.widgetMD;
    this.windowid = widgetConfig.WIDGET_ID;
    this.isParentInd = widgetConfig.CONTAINER_FLAG;
    const { MULTI_WIDGET_MD = {} } = this.widgetMD;
    this.viewMD = this.isParentInd === 'Y' ? MULTI_WIDGET_MD : this.widgetMD;
    this.workspaceID = '';
    this.width = '';
    this.isCollapsed = false;
    this.setHeights();
    const layer = this.createLayer();
    this.element = layer.getLayer();
    this.attachListeners(layer);
    this.addItem(layer);
    this.createItems();
    viewsModel.takeMetadata(fullMD);
    registerFrame(this);
  }

  private setHeights(): void {
    const { WIDGET_PXL_HT, CONTAINER_FLAG } = this.widgetConfig;
    // In metadata, a height of 0 also means that nobody has chosen one.
    const given = Number(WIDGET_PXL_HT || 0) === 0 ? '' : String(WIDGET_PXL_HT);
    this.height = given || '100%';
    this.contentHeight = given && !this.isSet(CONTAINER_FLAG) ? '' : '100%';
  }

  private get styleHeight(): string {
    return /^\d+$/.test(this.height) ? `${this.height}px` : this.height;
  }

  private createLayer(): DocumentLayer {
    const { windowid, styleHeight, widgetMD } = this;
    const layout = this.isParentInd === 'Y' && widgetMD.MULTI_WIDGET_MD?.LAYOUT;
    const classes = [`${windowid}_WGT_CONTAINER`, 'app-Container'];
    if (layout === 'TAB') classes.push('defineLayout-TAB');
    return new DocumentLayer({
      eleType: 'div',
      id: windowid,
      class: classes.join(' '),
      style: { height: styleHeight },
    });
  }

  /** The widget ends when its element leaves the page. */
  attachListeners(layer: DocumentLayer): void {
    whenRemoved(layer.getLayer(), () => {
      this.mvConf?.raiseEvent(VWEC.CTAPPONDESTROY, []);
      this.mvConf?.raiseEvent(VWEC.VQAPPONDESTROY, []);
      this.destroy();
    });
  }

  createItems(): void {
    if (this.widgetConfig.WGT_HEADER_IND === 'Y') {
      const header = this.createHeader();
      this.addItem(header);
      this.element.append(header);
    }
    this.content = element('div', { class: 'widget-content' });
    this.addItem(this.content);
    this.element.append(this.content);
    this.addBottomBarButtons();
  }

  private createHeader(): HTMLElement {
    const title = frameTitle(this.fullMD, {
      ...this.widgetConfig,
      rb: VRB.getBundle(this.widgetConfig.WIDGET_BUNDLE_KEY ?? ''),
    });
    this.title = element('h3', { class: 'tConfigTitle' }, title);
    const tools = this.generateTools(toolsIn(this.viewMD.FLD_TOOLS_LIST));
    const bar = element('div', { class: 'app-header-text' }, this.title, ...(tools ? [tools] : []));
    return element('div', { id: `${this.windowid}_HEADER`, 'data-role': 'header' }, bar);
  }

  get shownTitle(): string {
    return this.title?.textContent ?? '';
  }

  setTitle(title: string): void {
    if (this.title) this.title.textContent = plainText(title);
  }

  generateTools(tools: ToolEntry[]): HTMLElement | undefined {
    this.toolEntries = tools;
    this.tools = createToolsControl(tools, this);
    return this.tools;
  }

  /** Shows the tools side by side, or in a menu. */
  setToolBar(hasToolBar: boolean): void {
    this.hasToolBar = hasToolBar;
    const { tools, toolEntries = [], isCollapsed } = this;
    const renewed = this.generateTools(toolEntries);
    if (renewed) tools?.replaceWith(renewed);
    if (isCollapsed) this.setCollapsedState(true);
  }

  /** Scripts add icons of their own to a header with this. */
  createHeaderIconElement(
    iconClass: string,
    handlerName: string,
    viewId?: string,
    parameters?: object,
  ): HTMLElement {
    const qtip = handlerName.replace(/Handler$/, '');
    return createToolIcon({ qtip, scope: parameters }, iconClass, viewId, this);
  }

  attachAdditionalAttributes(tool = ''): { eventParams?: ToolParameters | Portlet } {
    const { widgetMD: md, windowid: widgetID, workspaceID, mvConf } = this;
    switch (tool.toLowerCase()) {
      case 'refresh':
        return { eventParams: { md, widgetID, workspaceID, appEvents: mvConf?.appEventRegistry } };
      case 'help':
        return { eventParams: this };
      case 'pdf':
      case 'excel':
      case 'csv':
      case 'jpgexport':
        return { eventParams: { md, widgetID } };
      case 'collapse':
      case 'expand': {
        const layoutID = this.element.closest('[id="stack-container"]')?.parentElement?.id;
        return { eventParams: { md, widgetID, layoutID } };
      }
      case 'print':
        return { eventParams: { widgetID } };
      default:
        return {};
    }
  }

  addBottomBarButtons(): void {
    const footer = createFooter(this);
    if (!footer) return;
    this.addItem(footer);
    this.element.append(footer);
  }

  /** Passes the button's id to the business code of the widget that the record names. */
  handleBBarButton(button: HTMLElement | JQuery, { id }: { id: string }): void {
    listen(pageOwner, button, 'click', ({ currentTarget }) => {
      const owner = currentTarget.parentElement?.parentElement?.parentCt as Portlet | undefined;
      if (!owner) LOGGER.error('Excpetion while geting viewobj', currentTarget);
      const handler = VWEH.getHandler(id, VWEC.BBAR_BUTTON_CLICK);
      handler?.call(owner ? owner.mvConf : currentTarget, currentTarget.id);
    });
  }

  initiateWidget(app: Apps): void {
    if (this.isParentInd === 'Y') app.requestMultiAppContainer(this.viewMD);
    else app.requestViewMD(this.viewMD);
  }

  /** Slides the content away, or into view again. */
  showContent(isShown: boolean): void {
    const { container, element, content } = this;
    if (container) {
      container.setFolded(!isShown);
      return;
    }
    const setHeight = (height: string) => {
      element.style.height = height;
    };
    const slide = {
      duration: matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : slideTime,
      // Without its content, the frame is only as high as its header.
      start: () => setHeight('auto'),
    };
    const sliding = $(content).stop(true, true);
    if (!isShown) {
      sliding.slideUp(slide);
      return;
    }
    // The content slides to the height that it has in a frame of this height.
    setHeight(this.styleHeight);
    sliding.slideDown({ ...slide, complete: () => setHeight(this.styleHeight) });
  }

  setCollapsedState(isCollapsed: boolean): void {
    this.isCollapsed = isCollapsed;
    const [now, next] = isCollapsed ? ['collapse', 'expand'] : ['expand', 'collapse'];
    this.tools?.querySelector(`.mobi-${now}`)?.classList.replace(`mobi-${now}`, `mobi-${next}`);
  }

  getWidgetObject(): HTMLElement {
    return this.element;
  }

  isSet(flag: unknown): boolean {
    return (
      String(flag ?? '')
        .trim()
        .toUpperCase() === 'Y'
    );
  }

  setViewObject(view: unknown): void {
    this.formView = view;
  }

  getViewObj(): MultiView | null {
    return this.mvConf ?? null;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, Portlet);
publish('vq.lib.portlet', Portlet);
