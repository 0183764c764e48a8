import type { Wait } from '#core/masks/loadMaskManager';
import { options } from '#core/options';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import type { RequestConfig } from '#core/server/requestConfig';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { createLoadBar } from '#kit/document/notices/loadBar';
import { maskStack } from './maskStack';
import { maskTemplates } from './maskTemplates';
import './loadMasks.css';

declare global {
  interface VqLib {
    loadmaskinit: typeof LoadMaskStart;
  }
}

/** The phone's views give their elements as jQuery sets, and business code often gives the element itself. */
const elementsOf = ({ elementConfig }: Wait) =>
  elementConfig ? $(elementConfig as HTMLElement | JQuery) : undefined;

const maskSelector = '[data-item-id="load-mask"]';

/** The configuration may be a jQuery set, which inherits a method `data`. Only an own member means a request. */
const asksForPageMask = (config: RequestConfig = {}) =>
  Object.hasOwn(config, 'data') && config.isGlobalMaskReq !== false;

/** Covers the page, unless a part of its content is already covered. */
function maskPage(): void {
  const content = partWithId('CONTENT_DIV');
  if (maskStack.GLOBALMASKON || content.length === 0 || content.find(maskSelector).length > 0)
    return;
  const markup = maskTemplates.getGlobalLoadTemplate();
  content.append(createLoadBar({ 'data-item-id': 'load-mask' }, markup));
  maskStack.GLOBALMASKON = true;
}

/** Its constructor covers the element or the page that waits for the server. */
class LoadMaskStart {
  constructor(readonly scope: Wait) {
    if (scope.elementConfig) this.createMask();
    else if (asksForPageMask(scope.config)) maskPage();
  }

  createMask(): void {
    const element = elementsOf(this.scope);
    if (element) this.addMask(element);
  }

  addMask(element: JQuery): void {
    const item = maskStack.findMaskItem(element);
    if (item) {
      item.count += 1;
      return;
    }
    maskStack.addMaskItem({ element, count: 0 });
    if (!options.loadMask.showWidgetLoadMask) return;
    const id = Math.floor(Math.random() * 10_000);
    const mask = `<div data-item-id="load-mask" data-mask-id="mask-${id}" class="overlay-container show">
<div class="overlay-loader">${maskTemplates.getWidgetLoadTemplate()}</div></div>`;
    // This runs for each page of a list, where parsing the mask in parts would take twice as long.
    for (const waiting of element) waiting.insertAdjacentHTML('afterbegin', mask);
    element.attr('aria-busy', 'true');
  }
}

/** Ends one wait of an element. The end of its last wait uncovers it. */
class LoadMaskRelease {
  constructor(wait: Wait) {
    const element = elementsOf(wait);
    const item = element && maskStack.findMaskItem(element);
    if (!item) return;
    if (item.count > 0) {
      item.count -= 1;
      return;
    }
    maskStack.removeMaskItem(element);
    element.removeAttr('aria-busy').children(maskSelector).remove();
  }
}

/** Uncovers the page, since nothing waits any longer. */
class LoadMaskEnd {
  constructor() {
    partWithId('CONTENT_DIV').children('.sidebar-load-bar').remove();
    maskStack.GLOBALMASKON = false;
  }
}

const listeners = { INIT: LoadMaskStart, RELEASE: LoadMaskRelease, COMPLETE: LoadMaskEnd };
for (const SEQUENCE of ['INIT', 'RELEASE', 'COMPLETE'] as const) {
  VLCR.registerCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE }, listeners[SEQUENCE]);
}

vq.lib.loadmaskinit = LoadMaskStart;
