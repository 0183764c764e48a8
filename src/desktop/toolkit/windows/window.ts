import { holdForAnswer } from '#core/leaving/sentParts';
import { frameworkText } from '#core/texts/frameworkText';
import { float, leaveHost } from '#kit/document/elements/floating';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { registerType } from '../base/component';
import { byId } from '../base/componentTable';
import { type Size, sizeText } from '../base/sizes';
import { controlInUse } from '../masks/mask';
import { closeInside } from '../menu/closeOutside';
import { Panel } from '../panel/panel';
import type { PanelSettings } from '../panel/panelTypes';
import { Resizer } from '../splitting/resizer';
import { pageWindows, type WindowGroup } from './windowGroup';
import { WindowPosition } from './windowPosition';
import './window.css';

export interface WindowSettings extends PanelSettings {
  /** If true, nothing else on the page can be used while the window is open. */
  modal?: boolean;
  /** By default true: the user can close the window by a tool and by Escape. */
  closable?: boolean;
  /** If true, closing only hides the window, which can be shown again. */
  hideOnClose?: boolean;
  resizable?: boolean;
  draggable?: boolean;
  /** The element by which the user drags the window. By default it is the title bar. */
  dragHandle?: HTMLElement;
  /** The item that has the focus at first. */
  defaultFocus?: string;
  manager?: WindowGroup;
}

const takesFocus = (element: HTMLElement): boolean =>
  element.checkVisibility() && !element.matches(':disabled') && !element.closest('[inert]');

/** Returns the first control that the user can reach, or nothing. */
const firstControl = (within: HTMLElement): HTMLElement | undefined =>
  [...within.querySelectorAll<HTMLElement>('*')].find(
    (control) => control.tabIndex >= 0 && takesFocus(control),
  );

/** Gives the focus to the first control, however far down that is. The user still sees the beginning. */
export const focusFirst = (within: HTMLElement, otherwise?: HTMLElement): void =>
  (firstControl(within) ?? otherwise)?.focus({ preventScroll: true });

/** Beyond the edge of the page, nobody could press the window's buttons. */
const withinPage = (least: Size | undefined, page: '100vw' | '100dvh'): Size | undefined =>
  least && `min(${sizeText(least)}, ${page} - 16px)`;

/** A key that opens a window while it goes down would press the button that gets the focus there. */
function dropOpeningKey(element: HTMLElement): void {
  const drop = (event: Event) => event.preventDefault();
  const end = () => element.removeEventListener('keypress', drop);
  element.addEventListener('keypress', drop);
  element.addEventListener('keydown', end, { once: true, capture: true });
}

/** A panel that floats over the page. It is on the page only while it is open. */
export class Window extends Panel {
  modal?: boolean;
  closable?: boolean;
  hideOnClose?: boolean;
  resizable?: boolean;
  draggable?: boolean;
  dragHandle?: HTMLElement;
  defaultFocus?: string;
  declare manager: WindowGroup;
  declare protected position: WindowPosition;
  private opener?: HTMLElement;
  private lastFocused?: HTMLElement;
  private leavePage?: () => void;
  declare protected isClosing: boolean;

  constructor(settings?: WindowSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      hidden: true,
      closable: true,
      draggable: true,
      manager: pageWindows,
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.minWidth = withinPage(this.minWidth, '100vw');
    this.minHeight = withinPage(this.minHeight, '100dvh');
    this.position = new WindowPosition(this);
    if (!this.closable) return;
    const qtip = frameworkText('TOOLTIP_CLOSE', 'Close');
    const handler = () => {
      if (!holdForAnswer(this.element)) this.leave();
    };
    this.addTool({ id: 'close', qtip, handler });
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element ??= document.createElement('dialog');
    const { element, heading } = this;
    element.classList.add('x-window');
    element.tabIndex = -1;
    // Otherwise the browser would give the focus to the first tool.
    element.autofocus = true;
    if (heading) {
      heading.title.id = `${this.id}-title`;
      element.setAttribute('aria-labelledby', heading.title.id);
    }
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    const { element, headerElement } = this;
    this.listen(element, 'keydown', (event) => this.onKeyDown(event));
    this.listen(element, 'pointerdown', () => this.toFront());
    this.listen(element, 'focusin', ({ target }) => {
      if (target !== element) this.lastFocused = target as HTMLElement;
    });
    this.listen(element, 'focusout', ({ target, relatedTarget }) => {
      if (!relatedTarget) this.later(0, () => this.keepFocus(target as HTMLElement));
    });
    const handle = this.dragHandle ?? headerElement;
    if (this.draggable && handle) this.position.dragBy(handle, () => this.fireMove());
    if (this.resizable) {
      const { element: corner } = new Resizer({ target: this, edge: 'corner' });
      for (const event of ['pointerdown', 'keydown']) {
        this.listen(corner, event, () => this.position.hold());
      }
    }
  }

  override show(): void {
    if (this.isDestroyed) return;
    if (!this.hidden) this.toFront();
    else if (this.fireEvent('beforeshow', this)) {
      this.render(document.body);
      if (!this.rendered) return;
      this.hidden = false;
      this.isClosing = false;
      this.onShow();
      this.animShow();
    }
  }

  override hide(): void {
    if (this.hidden || this.isDestroyed || !this.fireEvent('beforehide', this)) return;
    this.hidden = true;
    this.animHide();
  }

  /** Hides the window and destroys it. */
  close(): void {
    if (this.isDestroyed || !this.fireEvent('beforeclose', this)) return;
    this.isClosing = true;
    if (this.hidden) this.finishClosing();
    else this.hide();
    // A listener may have refused to hide the window.
    this.isClosing = Boolean(this.hidden);
  }

  /** Shows the window. A subclass may run an effect before the last step. */
  animShow(): void {
    this.afterShow();
  }

  afterShow(): void {
    if (!this.hidden) this.fireEvent('show', this);
  }

  animHide(): void {
    this.afterHide();
  }

  /** Takes the window off the page, unless it has been shown again meanwhile. */
  afterHide(): void {
    if (!this.hidden || !this.leavePage) return;
    this.onHide();
    this.fireEvent('hide', this);
    if (this.isClosing) this.finishClosing();
  }

  override onShow(): void {
    const { element, modal, manager } = this;
    super.onShow();
    if (!this.leavePage) {
      dropSecondTap();
      dropOpeningKey(element);
      this.opener = controlInUse();
      this.leavePage = modal ? this.openModal() : float(element);
    }
    manager.register(this);
    this.doLayout();
    this.position.restore();
    this.focus();
  }

  override onHide(): void {
    const { element, opener } = this;
    if (!this.leavePage) return;
    dropSecondTap();
    closeInside(element);
    const { activeElement } = document;
    // Outside a modal window, the user may have moved the focus away on purpose.
    const hasFocus = this.modal || element.contains(activeElement);
    this.leavePage();
    this.leavePage = undefined;
    this.manager.release(this);
    if (!hasFocus) return;
    opener?.focus();
    const below = this.manager.getActive();
    // The element that had the focus before may have gone, too.
    if ([document.body, below?.element].includes(document.activeElement as HTMLElement)) {
      below?.resume();
    }
  }

  override beforeDestroy(): void {
    this.onHide();
    super.beforeDestroy();
  }

  /** The content of a closed window is drawn when it opens. */
  override doLayout(): void {
    if (this.leavePage) super.doLayout();
  }

  /** Gives the focus to the chosen item, else to the first control in the body. */
  override focus(): void {
    const { element, body, defaultFocus } = this;
    if (!this.leavePage) return;
    const chosen =
      defaultFocus && element.querySelector(`[data-item-id="${CSS.escape(defaultFocus)}"]`);
    if (chosen) byId(chosen.id)?.focus();
    else focusFirst(body, element);
  }

  /** The title bar doesn't move, so that a click at the same point opens the window again. */
  override collapse(): void {
    if (this.leavePage) this.position.hold();
    super.collapse();
  }

  /** Runs a change after which the content has another height. The title bar moves only if the page has no room below. */
  changeContent(change: () => void): void {
    if (this.leavePage) this.position.holdTop();
    change();
    this.position.restore();
  }

  center(): void {
    this.position.center();
  }

  /** Aligns a point of the window with one of an element or of the page: "tl-bl" hangs it below. */
  placeAt(anchor: Element | Document, pair: string, offsets?: [number, number]): void {
    this.position.align(anchor, pair, offsets);
  }

  toFront(): void {
    this.manager.toFront(this);
  }

  /** Does what the close tool does. A button "Cancel" calls this, too. */
  leave(): void {
    if (this.hideOnClose) this.hide();
    else this.close();
  }

  /** Does what the escape key does. */
  protected escape(): void {
    if (this.closable) this.leave();
  }

  protected fireMove(): void {
    const { left, top } = this.element.getBoundingClientRect();
    this.fireEvent('move', this, left, top);
  }

  private openModal(): () => void {
    const element = this.element as HTMLDialogElement;
    element.setAttribute('closedby', 'none');
    document.body.append(element);
    element.showModal();
    return () => {
      element.close();
      leaveHost(element);
      element.remove();
    };
  }

  private finishClosing(): void {
    this.fireEvent('close', this);
    this.destroy();
  }

  /** Only the innermost window handles the key. While something is being sent from there, it stays. */
  private onKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation();
    if (!holdForAnswer(this.element)) this.escape();
  }

  /**
   * When the focused control has been disabled, hidden or removed, the window itself gets the focus, and so the keys.
   */
  private keepFocus(lost: HTMLElement): void {
    if (document.activeElement === document.body && !takesFocus(lost)) this.element.focus();
  }

  /**
   * Gives the focus back to the window after another one has closed. If a button had opened that by a request, it was
   * disabled meanwhile and so has lost the focus.
   */
  private resume(): void {
    const { element, lastFocused } = this;
    (lastFocused?.isConnected && takesFocus(lastFocused) ? lastFocused : element).focus();
  }
}

registerType('window', Window);
