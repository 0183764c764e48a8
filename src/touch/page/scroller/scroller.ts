import { Lifetime } from '#core/components/lifetime';
import { listen } from '#kit/document/listen';
import { elementNamed } from '#kit/document/markup/controls';
import { utility } from '../utility';
import './scroller.css';

export interface ScrollSettings {
  /** Scrolls sideways. */
  scrollX?: boolean;
  /** False keeps the element from scrolling up and down. */
  scrollY?: boolean;
  scrollbars?: boolean;
  /** The entries ignore taps for this many milliseconds after a scroll. */
  tapRest?: number;
  /** True skips the step `doOnBeforeScroll`. */
  preventBeforeScroll?: boolean;
  /** True replaces an earlier scroller by a new one. */
  forceadd?: boolean;
  /** This element scrolls into view, in `duration` milliseconds. */
  ele?: Element | JQuery | string;
  duration?: number;
}

/** Any other mode removes the scroller. */
type Mode = 'add' | 'refresh' | 'enable' | 'disable' | 'remove';

declare global {
  var doIScroll: typeof scroll;
}

/** The tap that ends a swipe must not press the entry below the finger. */
const tapGuard = 'preventClickOnScroll';
const usualRest = 500;

/** Only newer web views raise an event at the end of a scroll. */
const tellsEnd = 'onscrollend' in window;
const restEnd = 150;

/** Lets the web view scroll an element, and marks the element while the user scrolls. */
export class Scroller {
  private readonly lifetime = new Lifetime();
  private isByUser = false;
  private isScrolling = false;
  private waiting?: ReturnType<typeof setTimeout>;

  constructor(
    readonly element: HTMLElement,
    private readonly settings: ScrollSettings,
  ) {
    const { scrollX = false, scrollY = true, scrollbars = true } = settings;
    const { classList } = element;
    classList.add('page-scroller');
    classList.toggle('scrolls-x', scrollX);
    classList.toggle('scrolls-y', scrollY);
    classList.toggle('has-no-bars', !scrollbars);
    classList.toggle('side-scroller', scrollX && !scrollbars);
    this.listen();
  }

  enable(): void {
    this.element.classList.remove('is-still');
  }

  disable(): void {
    this.element.classList.add('is-still');
  }

  /** Scrolls an element of the content to the start of the box. */
  scrollToElement(target: Element, duration = 0): void {
    const box = this.element.getBoundingClientRect();
    const targetBox = target.getBoundingClientRect();
    const isRightToLeft = getComputedStyle(this.element).direction === 'rtl';
    this.element.scrollBy({
      left: isRightToLeft ? targetBox.right - box.right : targetBox.left - box.left,
      top: targetBox.top - box.top,
      behavior: duration > 0 ? 'smooth' : 'auto',
    });
  }

  destroy(): void {
    clearTimeout(this.waiting);
    this.lifetime.end();
    this.element.classList.remove(
      'page-scroller',
      'scrolls-x',
      'scrolls-y',
      'has-no-bars',
      'side-scroller',
      'is-still',
      tapGuard,
    );
  }

  /** The keyboard also scrolls a field into view, and must not take the focus from it. */
  private listen(): void {
    const { lifetime, element } = this;
    const listening = new AbortController();
    lifetime.own(() => listening.abort());
    const noteUser = ({ type }: Event) => {
      this.isByUser = type === 'touchmove' || type === 'wheel';
    };
    // The web view would wait for any other kind of listener before it scrolls.
    const options = { passive: true, signal: listening.signal };
    for (const type of ['touchstart', 'touchmove', 'wheel', 'focusin']) {
      element.addEventListener(type, noteUser, options);
    }
    listen(lifetime, element, 'scroll', ({ target }) => {
      if (target === element) this.follow();
    });
    listen(lifetime, element, 'scrollend', ({ target }) => {
      if (target === element) this.finish();
    });
  }

  private follow(): void {
    if (!this.isScrolling && this.isByUser) this.start();
    if (this.isScrolling && !tellsEnd) this.after(restEnd, () => this.finish());
  }

  private start(): void {
    this.isScrolling = true;
    clearTimeout(this.waiting);
    if (!this.settings.preventBeforeScroll) utility.doOnBeforeScroll(this);
    this.element.classList.add(tapGuard);
    utility.focusActiveElement();
  }

  private finish(): void {
    if (!this.isScrolling) return;
    this.isScrolling = false;
    this.isByUser = false;
    const { tapRest = usualRest } = this.settings;
    this.after(tapRest, () => this.element.classList.remove(tapGuard));
  }

  private after(delay: number, step: () => void): void {
    clearTimeout(this.waiting);
    this.waiting = setTimeout(step, delay);
  }
}

const scrollers = new WeakMap<Element, Scroller>();

function remove(element: HTMLElement): void {
  scrollers.get(element)?.destroy();
  scrollers.delete(element);
}

function add(element: HTMLElement, settings: ScrollSettings): void {
  remove(element);
  const scroller = new Scroller(element, settings);
  scrollers.set(element, scroller);
  utility.scrollToElement(settings, scroller);
}

/** The caller may still be filling the element, so this waits until the caller has finished. */
function refresh(scroller: Scroller, settings?: ScrollSettings): void {
  setTimeout(() => {
    if (scrollers.get(scroller.element) !== scroller) return;
    scroller.enable();
    utility.scrollToElement(settings, scroller);
  });
}

/** Adds, refreshes, enables, disables or removes the scroller of an element. The page itself has none. */
export function scroll(
  target: string | HTMLElement,
  mode: Mode,
  settings: ScrollSettings = {},
): false | undefined {
  const element = typeof target === 'string' ? elementNamed(target) : target;
  if (target === 'CONTENT_DIV' || element?.id === 'CONTENT_DIV') return false;
  if (!element?.isConnected) return undefined;
  const scroller = scrollers.get(element);
  if (mode === 'add' && (!scroller || settings.forceadd)) add(element, settings);
  else if (!scroller) return undefined;
  else if (mode === 'add' || mode === 'refresh') refresh(scroller, settings);
  else if (mode === 'disable') scroller.disable();
  else if (mode === 'enable') {
    scroller.enable();
    refresh(scroller);
  } else remove(element);
  return undefined;
}

globalThis.doIScroll = scroll;
