import { Lifetime } from '#core/components/lifetime';
import { isFunction } from '#core/values/kinds';
import { whenRemoved } from '#kit/document/elements/removal';
import { $ } from '#kit/document/jquery';
import { TabStrip } from '#kit/responsive/tabStrip';
import './children.css';

/** Its target is the tab, and its current target the element with all the tabs. */
export type TabsEvent = JQuery.TriggeredEvent<HTMLElement, unknown, HTMLElement, HTMLElement> & {
  scope?: unknown;
};

type TabsCallback = (this: HTMLElement, event: TabsEvent) => void;

interface TabsScope {
  tabActiveById?: (index: number) => void;
  tabScope?: unknown;
}

interface TabsOptions {
  type?: 'default' | 'vertical' | 'accordion';
  width?: string;
  /** False leaves the width to the styles of the page. */
  fit?: boolean;
  /** True opens no tab at first. "accordion" and "tabs" do so in that mode only. */
  closed?: boolean | 'accordion' | 'tabs';
  activate?: TabsCallback;
  deactivate?: TabsCallback;
  /** Goes with each event. It gets the function that activates a tab by its index. */
  scope?: object;
}

declare global {
  interface JQuery {
    tessaline(options?: TabsOptions): this;
  }
}

const activeTab = 'resp-tab-active';

function mark(tabs: HTMLElement[], contents: HTMLElement[]): void {
  for (const [index, tab] of tabs.entries()) {
    tab.classList.add('resp-tab-item');
    tab.setAttribute('aria-controls', `tab_item-${index}`);
  }
  for (const [index, content] of contents.entries()) {
    content.classList.add('resp-tab-content');
    content.role = 'tabpanel';
    // This pairs the content with its tab and is no id, so the content has its name from elsewhere.
    content.setAttribute('aria-labelledby', `tab_item-${index}`);
    content.ariaLabel = tabs[index]?.textContent ?? '';
  }
}

function setUp(element: HTMLElement, options: TabsOptions): void {
  const { type = 'default', width = 'auto', fit = true, closed = false } = options;
  const { activate, deactivate, scope = $(element) } = options;
  const tabs = $(element).find('.resp-tabs-list').first().children().get();
  const contents = $(element).find('.resp-tabs-container').first().children().get();
  const isAccordion = type === 'accordion';
  mark(tabs, contents);
  element.classList.toggle('resp-vtabs', type === 'vertical');
  element.classList.toggle('onlyAccordion', isAccordion);
  $(element).css({ width: fit ? '100%' : width, ...(fit && { margin: 0 }) });

  const lifetime = new Lifetime();
  whenRemoved(element, () => lifetime.end());
  const strip = new TabStrip(lifetime, element, { onChoose: choose });
  let active = -1;

  function open(index: number): void {
    active = index;
    strip.open(index);
    for (const [position, content] of contents.entries()) {
      content.style.display = position === index ? 'block' : '';
    }
  }

  function choose(index: number): void {
    const tab = tabs[index];
    if (!tab || index === active) return;
    const left = tabs[active];
    open(index);
    if (left) $(left).trigger('tabdeactivate');
    $(tab).trigger('tabactivate');
  }

  const callbacks = { tabactivate: activate, tabdeactivate: deactivate };
  for (const [name, callback] of Object.entries(callbacks)) {
    $(element).on(name, (event) => {
      // Tabs may stand inside the content of others.
      event.stopPropagation();
      if (isFunction(callback)) callback.call(event.target, Object.assign(event, { scope }));
    });
  }
  const isClosed = closed === true || closed === (isAccordion ? 'accordion' : 'tabs');
  if (!isClosed) {
    open(
      Math.max(
        tabs.findIndex((tab) => tab.classList.contains(activeTab)),
        0,
      ),
    );
  }
  Object.assign(scope as TabsScope, { tabActiveById: choose, tabScope: scope });
}

/** Makes tabs of a list of heads and the contents below it. */
$.fn.tessaline = function tessaline(options = {}) {
  for (const element of this) setUp(element as HTMLElement, options);
  return this;
};
