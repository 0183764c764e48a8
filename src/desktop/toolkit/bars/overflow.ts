import { frameworkText } from '#core/texts/frameworkText';
import type { Component } from '../base/component';
import type { Container, Item } from '../base/container';
import { Button } from '../buttons/button';
import { Menu } from '../menu/menu';
import { Separator } from './separator';

/**
 * Makes the menu entry for an item of the bar. For a button, it is an entry that presses it. Any other item itself
 * stands in the menu while that is open.
 */
function entryOf(child: Component): Item {
  if (child instanceof Separator) return { xtype: 'separator' };
  if (!(child instanceof Button))
    return { xtype: 'component', html: child.element, cls: 'vq-guest' };
  const { overflowText, element, tip, iconCls, disabled, menu, isToggle, pressed } = child;
  return {
    xtype: isToggle ? 'checkitem' : 'menuitem',
    text: overflowText ?? (element.textContent || tip),
    iconCls,
    disabled,
    menu,
    checked: pressed,
    handler: (_: unknown, event: Event) => child.press(event),
  };
}

/**
 * Shows items that don't fit into a bar in a menu at its end. The styles wrap these items into a line that is cut
 * off, and an observer reports which ones they are.
 */
export class Overflow {
  private readonly bar: Container;
  private readonly menu = new Menu();
  private readonly observer: IntersectionObserver;

  constructor(bar: Container) {
    this.bar = bar;
    const { menu } = this;
    menu.on('beforeshow', () => this.fill());
    menu.on('hide', () => this.empty());
    // The styles show the button only while there are such items.
    const button = new Button({
      iconCls: 'flaticon-more',
      cls: 'vq-more',
      tip: frameworkText('LBL_MORE', 'More'),
      menu,
    });
    bar.element.classList.add('vq-one-line');
    button.render(bar.element);
    this.observer = new IntersectionObserver((entries) => this.note(entries), {
      root: bar.element,
      threshold: [0, 0.9],
    });
    const resizing = new ResizeObserver(() => this.watch());
    resizing.observe(bar.element);
    bar.own(() => {
      resizing.disconnect();
      this.observer.disconnect();
      button.destroy();
    });
  }

  /**
   * Checks again which items have room. The observer only reports changes, and it can't tell an item of a hidden bar
   * from one that is cut off.
   */
  watch(): void {
    this.observer.disconnect();
    for (const { element } of this.bar.items) if (element) this.observer.observe(element);
  }

  private note(entries: IntersectionObserverEntry[]): void {
    // While the bar is hidden, the observer reports all items as cut off.
    if (!this.bar.element.checkVisibility()) return;
    for (const { target, intersectionRatio } of entries) {
      target.classList.toggle('vq-cut-off', intersectionRatio < 0.9);
    }
  }

  private fill(): void {
    const rest = this.bar.items.filter(
      ({ element, hidden }) => !hidden && element?.classList.contains('vq-cut-off'),
    );
    const first = rest.findIndex((child) => !(child instanceof Separator));
    this.menu.add(rest.slice(first).map(entryOf));
  }

  /** Items that stood in the menu themselves go back into the bar before the menu is emptied. */
  private empty(): void {
    this.bar.doLayout();
    this.menu.removeAll();
  }
}
