import { VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { askAboutRows } from '#kit/leaving/askAboutRows';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { clearContent } from '../../widgets/clearContent';
import { entriesInContent } from '../template/templateEntries';
import { TouchView } from '../touchView';

type Content = string | Element | JQuery;

/** A view that business code fills. The handler is registered under the view's id, and gets the view as `this`. */
export class EmptyView extends TouchView {
  declare viewMd: ViewMetadata;
  declare parentElem: HTMLElement;
  declare elem: HTMLElement;
  declare emptyLayer: HTMLElement;
  declare viewId: string;

  protected override start(): void {
    this.viewMd = this.md;
    this.viewId = this.md.VIEW_ID ?? '';
    this.parentElem = this.appendTO;
    this.elem = this.appendTO;
    askAboutRows(this, entriesInContent(this.elem));
    this.createEmptyComponent();
  }

  createEmptyComponent(): void {
    this.emptyLayer = element('div');
    this.emptyLayer.style.backgroundColor = 'var(--surface)';
    this.appendUserContent(this.getUserContent());
  }

  /** The handler returns the content, or fills the element itself. */
  getUserContent(): Content {
    const { elem, viewMd, viewId } = this;
    clearContent(elem);
    const content = VGH.executeHandler(viewId, [elem, viewMd], this);
    return isEmpty(content) ? '' : (content as Content);
  }

  appendUserContent(content: Content): void {
    if (content === '') return;
    clearContent(this.elem);
    $(this.emptyLayer).append(content as HTMLElement);
    this.elem.append(this.emptyLayer);
  }

  refresh(): void {
    this.createEmptyComponent();
  }
}

VLCR.registerCmp({ COMP_TYPE: 'EMPTY' }, EmptyView);
publish('vq.view.emptyPanel', EmptyView);
