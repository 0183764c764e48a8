import { runSafely } from '#core/log/runSafely';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { Component, type ComponentSettings, registerType } from '../base/component';
import { type GroupMember, othersInGroup } from '../base/group';
import { createPicture } from '../base/picture';
import { type Content, setText } from '../base/setContent';
import type { GivenMenu, MenuLike } from '../menu/menuTypes';
import { announceMenu, ownMenu } from '../menu/ownMenu';
import { setTip } from '../tips/setTip';
import './button.css';

export interface ButtonSettings extends ComponentSettings {
  text?: string;
  iconCls?: string;
  tabIndex?: number;
  /** The name of the button in the overflow menu of a bar. */
  overflowText?: string;
  /** The menu that a click opens. */
  menu?: GivenMenu;
  /** Runs with the button as `this`, unless there is a scope. */
  handler?(button: Button, event: Event): unknown;
  /** If true, each click presses or releases the button. */
  isToggle?: boolean;
  pressed?: boolean;
  /** The name of a group of toggles, of which only one is pressed. */
  group?: string;
  /** If true, a click doesn't release the button. */
  staysPressed?: boolean;
}

/** The classes of confirming and cancelling buttons, each with the class that it gets under the pointer. */
const hoverClasses = {
  portal_pos_btn: 'portal_pos_btn_hover',
  portal_neg_btn: 'portal_neg_btn_hover',
};

export class Button extends Component implements GroupMember {
  declare element: HTMLButtonElement;
  text?: Content;
  iconCls?: string;
  tabIndex?: number;
  overflowText?: string;
  menu?: MenuLike;
  handler?: ButtonSettings['handler'];
  isToggle?: boolean;
  pressed?: boolean;
  group?: string;
  staysPressed?: boolean;
  declare private label: HTMLElement;
  private picture?: HTMLElement;
  declare private isRunning: boolean;

  constructor(settings?: ButtonSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    if (this.menu) this.menu = ownMenu(this, this.menu);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const { iconCls, tabIndex, menu } = this;
    const element = document.createElement('button');
    this.element = element;
    element.type = 'button';
    element.className = 'vq-button';
    if (tabIndex !== undefined) element.tabIndex = tabIndex;
    this.label = document.createElement('span');
    this.label.className = 'vq-button-text';
    this.picture = iconCls ? createPicture(iconCls) : undefined;
    element.append(...(this.picture ? [this.picture] : []), this.label);
    this.showText();
    if (this.isToggle) this.showPressed();
    if (menu) announceMenu(this, menu);
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    const { element } = this;
    // Scripts have buttons that count the clicks.
    this.listen(
      element,
      'click',
      everyTap((event) => this.press(event)),
    );
    this.listen(element, 'focus', () => this.onFocus());
    this.listen(element, 'blur', () => this.onBlur());
    this.listen(element, 'pointerenter', (event) => this.onPointerEnter(event));
    this.listen(element, 'pointerleave', (event) => this.onPointerLeave(event));
  }

  override onEnable(): void {
    this.element.disabled = false;
  }

  /** The browser takes the focus away from a disabled button without an event. */
  override onDisable(): void {
    this.element.disabled = true;
    this.element.classList.remove('x-btn-focus');
  }

  setText(text: Content): void {
    this.text = text;
    if (this.rendered) this.showText();
  }

  /** Shows another icon, and says what the button does now. */
  setIcon(iconCls: string, tip: string): void {
    Object.assign(this, { iconCls, tip });
    if (!this.rendered) return;
    const picture = createPicture(iconCls);
    this.picture?.replaceWith(picture);
    this.picture = picture;
    setTip(this.element, tip);
    this.showText();
  }

  /** Presses the button or releases it, and then the others of its group. */
  toggle(isPressed = !this.pressed, isQuiet = false): void {
    if (isPressed === Boolean(this.pressed)) return;
    this.pressed = isPressed;
    if (this.rendered) this.showPressed();
    if (isPressed) for (const other of othersInGroup<Button>(this)) other.toggle(false, isQuiet);
    if (!isQuiet) this.fireEvent('toggle', this, isPressed);
  }

  /** Does what a click does. A second press has to wait until the handler is through. */
  press(event: Event): void {
    event.preventDefault();
    if (this.disabled || this.isRunning) return;
    this.isRunning = true;
    if (this.isToggle && !(this.pressed && this.staysPressed)) this.toggle();
    this.toggleMenu();
    this.fireEvent('click', this, event);
    runSafely(() => this.handler?.call(this.scope ?? this, this, event));
    this.isRunning = false;
  }

  protected toggleMenu(): void {
    if (this.menu?.hidden) this.menu.showAt(this.element);
    else this.menu?.hide();
  }

  onFocus(): void {
    this.element.classList.add('x-btn-focus');
    this.fireEvent('focus', this);
  }

  onBlur(): void {
    if (this.fireEvent('blur', this)) this.element.classList.remove('x-btn-focus');
  }

  private onPointerEnter(event: Event): void {
    const { classList } = this.element;
    if (!this.disabled) {
      classList.add('x-btn-over');
      for (const [name, hover] of Object.entries(hoverClasses)) {
        if (classList.contains(name)) classList.add(hover);
      }
      this.fireEvent('mouseover', this, event);
    }
    if (this.menu) this.fireEvent('menutriggerover', this, this.menu, event);
  }

  private onPointerLeave(event: Event): void {
    const { classList } = this.element;
    const wasOver = classList.contains('x-btn-over');
    classList.remove('x-btn-over', ...Object.values(hoverClasses));
    if (wasOver) this.fireEvent('mouseout', this, event);
    if (this.menu) this.fireEvent('menutriggerout', this, this.menu, event);
  }

  private showText(): void {
    setText(this.label, this.text);
    // An icon without a text needs a name for screen readers.
    this.element.ariaLabel = (!this.text && this.tip) || null;
  }

  private showPressed(): void {
    this.element.ariaPressed = String(Boolean(this.pressed));
    this.element.classList.toggle('x-btn-pressed', Boolean(this.pressed));
  }
}

registerType('button', Button);
