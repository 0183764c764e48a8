import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListValue } from '#core/store/listAnswer';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { findNode, type HierarchyNode } from '#kit/views/hierarchy';
import { ViewLoads } from '#kit/views/viewLoads';
import { noDataText } from '#kit/views/viewTexts';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { clearContent } from '../../widgets/clearContent';
import type { MultiView } from '../../widgets/multiView/multiView';
import { UtilityDrawing } from '../utilityDrawing';

/** The base class of the drawings of trees and org charts, which show one root with all that is below it. */
export abstract class HierarchyWidget extends UtilityDrawing {
  declare widgetID: string;
  declare listViewMD: ViewMetadata;
  /** Business code also knows the widget by this name. */
  parentElem?: MultiView;
  declare protected loads: ViewLoads<HierarchyNode>;

  protected override _init(): void {
    const { utilityScope } = this.options;
    this.widgetID = utilityScope.widgetID;
    this.listViewMD = utilityScope.listViewMD;
    this.parentElem = this.multiView;
    this.loads = new ViewLoads(this, utilityScope.config.failedLoad, this.kind);
    utilityScope.config.drawing = this;
    this.doAjax();
  }

  /** The view's name in the log. */
  protected abstract get kind(): string;

  protected abstract get root(): HierarchyNode | undefined;

  /** Draws the server's answer. */
  protected abstract drawValue(value: ListValue<HierarchyNode>): void;

  prepareInputs(): RequestParams {
    const { widgetID: widgetId, listViewMD: viewMd, multiView } = this;
    return viewRequest(touchRequests.hierarchy, { widgetId, viewMd, multiView });
  }

  doAjax(): void {
    this.loads.load(this.prepareInputs(), (value) => this.take(value));
  }

  refresh(): void {
    this.doAjax();
  }

  take(value: ListValue<HierarchyNode>): void {
    this.raise(VWEC.BEFORE_TEMPLATE_LOAD, value, this.listViewMD);
    this.drawValue(value);
  }

  /** Finds a node by its id, since several may have the same label. */
  nodeById(id: string): HierarchyNode | undefined {
    return this.root && findNode(this.root, (node) => String(node.id) === id);
  }

  /** Opens the menu of a node. */
  openMenu(_name: HTMLElement, node: HierarchyNode, press: object): void {
    const { listViewMD, widgetID: widgetId } = this;
    vq.contextMenuRenderer?.getContextMenu(listViewMD.VIEW_ID ?? '', node, press, { widgetId });
  }

  /** Shows a text of a bundle in place of the drawing. */
  showText(text: string): void {
    const message = element('p', { class: 'vq-view-text' });
    message.innerHTML = cleanMarkup(text);
    this.showContent(message);
  }

  /** Takes an element, or the markup of a template. */
  showContent(content: Element | string): void {
    const { parent } = this.options;
    clearContent(parent);
    $(parent).append(content);
  }

  showNoData(): void {
    this.showText(noDataText(this.listViewMD));
  }
}
