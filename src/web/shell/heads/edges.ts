/*
 * Puts the registered contents of the header and footer on the page. Both classes only keep their
 * parent element when they are created; the drawing happens in fill once their DOM is asked for.
 * They are found through the component registry or by their published names.
 */
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { VLHFR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { isFunction } from '#core/values/kinds';
import { DocumentLayer } from '#kit/document/elements/layer';

interface EdgeConfig {
  parentElem?: JQuery;
}

declare global {
  interface VqComponents {
    webHeader: Registration<
      { COMPONENT: 'APPLICATION_HEADER'; LAYOUT: 'STACK' },
      EdgeConfig,
      PageHeader
    >;
    webFooter: Registration<
      { COMPONENT: 'APPLICATION_FOOTER'; LAYOUT: 'STACK' },
      EdgeConfig,
      PageFooter
    >;
  }
}

type Content = string | HTMLElement;

/** Adds the registered header or footer to the page, and returns a detached element that holds it. */
function fill(position: 'header' | 'footer', parent?: JQuery): HTMLElement {
  const registered = VLHFR.getContent('jqui', position) as Content | (() => Content);
  // A function draws anew at each call, while a registered string or element is used as it is.
  const content = isFunction(registered) ? registered() : registered;
  const layer = new DocumentLayer({ eleType: 'div', html: content }).getLayer();
  // This comes after the layer, because jQuery moves an element into a single target: so it ends
  // up in the parent. Nothing is emptied before, so a second call adds to the first.
  parent?.append(content);
  return layer;
}

class PageHeader {
  readonly parentElem?: JQuery;

  constructor({ parentElem }: EdgeConfig) {
    this.parentElem = parentElem;
  }

  getHeaderDOM(): HTMLElement {
    return fill('header', this.parentElem);
  }
}

class PageFooter {
  readonly parentElem?: JQuery;

  constructor({ parentElem }: EdgeConfig) {
    this.parentElem = parentElem;
  }

  getFooterDOM(): HTMLElement {
    return fill('footer', this.parentElem);
  }
}

VLCR.registerCmp({ COMPONENT: 'APPLICATION_HEADER', LAYOUT: 'STACK' }, PageHeader);
VLCR.registerCmp({ COMPONENT: 'APPLICATION_FOOTER', LAYOUT: 'STACK' }, PageFooter);
publish('vq.applnlayout.stack.header', PageHeader);
publish('vq.applnlayout.stack.footer', PageFooter);
