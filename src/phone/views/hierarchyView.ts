import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListValue } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import type { PressPosition } from '#kit/document/gestures/longPress';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { openRecordMenu } from '#kit/document/menus/recordMenu';
import type { HierarchySettings } from '#kit/views/hierarchy';
import { findNode, type HierarchyNode, hierarchySettings } from '#kit/views/hierarchy';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { ViewLoads } from '#kit/views/viewLoads';
import { noDataText } from '#kit/views/viewTexts';
import { phoneRequests } from '#kit/widgets/requests/phoneRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { ListContext } from '../lists/shared/listContext';
import { WidgetView } from './widgetView';

/** The base class of trees and org charts, which draw a root with everything below it. */
export abstract class HierarchyView extends WidgetView {
  declare context: ListContext;
  declare private loads: ViewLoads<HierarchyNode>;

  protected override start(): void {
    const { viewMd: viewMD, md } = this;
    this.context = new ListContext({ contextMenu: md.md.CONTEXT_MENU_LIST, viewMD, parent: this });
    this.loads = new ViewLoads(this, this.failedLoad, this.kind);
    this.doAjax();
  }

  /**
   * Business code may still change the metadata when the records arrive, so it is read at each use.
   */
  protected get settings(): HierarchySettings {
    return hierarchySettings(this.md, 'jqtbs');
  }

  /** Handlers of context menus read the widget's id from this member. */
  get widgetID(): string {
    return this.widgetId;
  }

  get listViewMD() {
    return this.viewMd;
  }

  /** The name of the view in the log. */
  protected abstract get kind(): string;

  protected abstract get root(): HierarchyNode | undefined;

  /** Draws the server's answer. */
  protected abstract drawValue(value: ListValue<HierarchyNode>): void;

  prepareInputs(): RequestParams {
    return viewRequest(phoneRequests.records, this);
  }

  doAjax(): void {
    const text = `${frameworkText('LOADING')} ${this.md.getViewTitle() ?? ''}`;
    this.loads.load(this.prepareInputs(), (value) => this.take(value), {
      element: $(this.elem),
      text,
    });
  }

  take(value: ListValue<HierarchyNode>): void {
    this.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, value, this.viewMd);
    this.drawValue(value);
  }

  refresh(): void {
    this.doAjax();
  }

  nodeById(id: string): HierarchyNode | undefined {
    return this.root && findNode(this.root, (node) => String(node.id) === id);
  }

  openMenu(name: HTMLElement, node: HierarchyNode, press: PressPosition): void {
    const { context } = this;
    openRecordMenu(name, press, {
      context,
      subject: $(name).text(),
      action: { record: { data: node }, menuObj: context, scope: this },
    });
  }

  /** Shows a text of a bundle instead of a drawing. */
  showText(text: string): void {
    const message = element('p', { class: 'vq-view-text' });
    message.innerHTML = cleanMarkup(text);
    this.showContent(message);
  }

  /** Takes an element, or the markup of a template. */
  showContent(content: Element | string): void {
    $(this.elem).empty().append(content);
  }

  showNoData(): void {
    this.showText(noDataText(this.viewMd));
    announceDrawing(this);
  }
}
