import { VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { clearContent } from '../../widgets/clearContent';
import { TouchView } from '../touchView';

type Content = string | Element | JQuery;

/** Application code fills this view. It registers a handler under the view's id. */
export class EmptyView extends TouchView {
  declare emptyLayer: HTMLElement;
  declare viewId: string;

  protected override start(): void {
    this.viewId = this.md.VIEW_ID ?? '';
    this.createEmptyComponent();
  }

  createEmptyComponent(): void {
    this.emptyLayer = document.createElement('div');
    this.emptyLayer.style.backgroundColor = 'var(--surface)';
    this.appendUserContent(this.getUserContent());
  }

  /** The handler returns the content, or fills the element itself. */
  getUserContent(): Content {
    const { appendTO, md, viewId } = this;
    clearContent(appendTO);
    const content = VGH.executeHandler(viewId, [appendTO, md], this);
    return isEmpty(content) ? '' : (content as Content);
  }

  appendUserContent(content: Content): void {
    if (content === '') return;
    clearContent(this.appendTO);
    $(this.emptyLayer).append(content as HTMLElement);
    this.appendTO.append(this.emptyLayer);
  }

  refresh(): void {
    this.createEmptyComponent();
  }
}

VLCR.registerCmp({ COMP_TYPE: 'EMPTY' }, EmptyView);
publish('vq.view.emptyPanel', EmptyView);
