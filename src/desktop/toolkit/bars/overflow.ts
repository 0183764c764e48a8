import { frameworkText } from '#core/texts/frameworkText';
import type { Component } from '../base/component';
import type { Container, Item } from '../base/container';
import { Button } from '../buttons/button';
import { Menu } from '../menu/menu';
import { Separator } from './separator';

/** A button becomes an entry that presses it. Anything else stands in the menu while that is open. */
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
 * Offers what has no room in a bar in a menu at its end. The styles let these items wrap into a line that is
 * cut off, and the browser tells which ones they are.
 */
export class Overflow {
  private readonly bar: Container;
  private readonly button: Button;
  private readonly menu = new Menu();
  private readonly cutOff = new WeakSet<Element>();
  private readonly observer: IntersectionObserver;

  constructor(bar: Container) {
    this.bar = bar;
    const { menu } = this;
    menu.on('beforeshow', () => this.fill());
    menu.on('hide', () => this.empty());
    this.button = new Button({
      iconCls: 'flaticon-more',
      cls: 'vq-more',
      tip: frameworkText('LBL_MORE', 'More'),
      hidden: true,
      menu,
    });
    bar.element.classList.add('vq-one-line');
    this.button.render(bar.element);
    this.observer = new IntersectionObserver((entries) => this.note(entries), {
      root: bar.element,
      threshold: [0, 0.9],
    });
    bar.own(() => {
      this.observer.disconnect();
      this.button.destroy();
    });
  }

  /** Has to be called when items have come. One that is known already costs nothing. */
  watch(): void {
    for (const { element } of this.bar.items) if (element) this.observer.observe(element);
  }

  private note(entries: IntersectionObserverEntry[]): void {
    for (const { target, rootBounds, intersectionRatio } of entries) {
      // While the bar itself is out of sight, nothing changes.
      if (!rootBounds?.width) continue;
      const isCutOff = intersectionRatio < 0.9;
      target.classList.toggle('vq-cut-off', isCutOff);
      if (isCutOff) this.cutOff.add(target);
      else this.cutOff.delete(target);
    }
    this.button.setVisible(this.rest.length > 0);
  }

  private get rest(): Component[] {
    return this.bar.items.filter(({ element, hidden }) => !hidden && this.cutOff.has(element));
  }

  private fill(): void {
    const { rest } = this;
    const first = rest.findIndex((child) => !(child instanceof Separator));
    this.menu.add(rest.slice(first).map(entryOf));
  }

  /** What was a guest in the menu goes back before its place there ends. */
  private empty(): void {
    this.bar.doLayout();
    this.menu.removeAll();
  }
}
