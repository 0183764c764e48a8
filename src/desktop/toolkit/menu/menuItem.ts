/*
 * A menu entry is a button that either runs a handler or opens a sub-menu. A given menu is made
 * and linked to the entry before drawing, and through that link a sub-menu finds its outer menus.
 * Clicks go through `press`, while the pointer is reported to the owning menu, which calls
 * `openMenu` after a delay.
 */
import { runSafely } from '#core/log/runSafely';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { Component, registerType } from '../base/component';
import { createPicture } from '../base/picture';
import { setText } from '../base/setContent';
import type { Menu } from './menu';
import type { MenuItemSettings, MenuLike } from './menuTypes';
import { announceMenu, ownMenu } from './ownMenu';

export class MenuItem extends Component {
  text?: string;
  iconCls?: string;
  /**
   * Holds what the settings gave, perhaps only a list of entries, until `initComponent` replaces
   * it with the menu made from it.
   */
  menu?: MenuLike;
  staysOpen?: boolean;
  handler?: MenuItemSettings['handler'];
  declare private label: HTMLElement;

  constructor(settings?: MenuItemSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    const menu = this.menu && ownMenu(this, this.menu);
    this.menu = menu;
    if (!menu) return;
    menu.parentItem = this;
    // A menu is destroyed with its first holder only, so it may outlive this entry and must not
    // keep leading to it.
    this.own(() => {
      menu.parentItem = undefined;
    });
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const element = document.createElement('button');
    // Set before `announceMenu`, which writes to the holder's element.
    this.element = element;
    element.type = 'button';
    element.className = 'vq-menu-item';
    element.role = this.role;
    element.tabIndex = -1;
    this.label = document.createElement('span');
    element.append(...(this.iconCls ? [createPicture(this.iconCls)] : []), this.label);
    setText(this.label, this.text);
    // An icon without a text needs a name for screen readers.
    if (!this.text && this.tip) element.ariaLabel = this.tip;
    if (this.menu) announceMenu(this, this.menu);
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(
      this.element,
      'click',
      everyTap((event) => {
        if (!this.disabled) this.press(event);
      }),
    );
    // Entries without a sub-menu report this too, so that pointing at them closes the one open
    // beside another entry.
    this.listen(this.element, 'pointerenter', () => this.ownerMenu?.pointAt(this));
  }

  setText(text: string): void {
    this.text = text;
    // This calls the imported function, not the method. Before drawing, the stored text is enough,
    // since `onRender` reads it.
    if (this.rendered) setText(this.label, text);
  }

  openMenu(takesFocus = false): void {
    if (!this.menu || this.disabled) return;
    // A sub-menu already opened by pointing isn't shown again, but a key can still move the focus
    // into it.
    if (this.menu.hidden) this.menu.showAt(this.element, 'tl-tr');
    if (takesFocus) this.menu.focus();
  }

  get ownerMenu(): Menu | undefined {
    return this.findOwner('menu') as Menu | undefined;
  }

  protected get role(): string {
    return 'menuitem';
  }

  /** Runs the entry's handler. If it has a sub-menu, it only opens that. */
  protected press(event: MouseEvent): void {
    // A click by a key has the detail 0.
    if (this.menu) this.openMenu(event.detail === 0);
    else this.run(event);
  }

  /** Gives the focus back first, so that a window opened here later returns it to the right element. */
  private run(event: Event): void {
    // The outermost menu is looked up before any listener or handler can change the chain. It
    // hides last, so the handler still finds the entry alive, and `runSafely` lets the hiding
    // follow even if the handler throws.
    const menu = this.ownerMenu;
    const closing = this.staysOpen ? undefined : menu?.outermost;
    closing?.leaveFocus();
    this.fireEvent('click', this, event);
    menu?.fireEvent('itemclick', this, event);
    runSafely(() => this.handler?.call(this.scope ?? this, this, event));
    closing?.hide();
  }
}

registerType('menuitem', MenuItem);
