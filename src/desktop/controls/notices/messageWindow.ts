import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { animate, type EffectSettings } from '../../toolkit/effects/animate';
import { Window, type WindowSettings } from '../../toolkit/windows/window';
import { MessageWindowGroup, MessageWindowMgr } from './messageWindowGroup';
import './messageWindow.css';

export interface Message {
  text: string;
}

/**
 * Hides the notice in its own way. It gets the notice, its element and the settings of the effect, and has to call
 * `afterHide`.
 */
type HideCallback = (notice: MessageWindow, element: HTMLElement, settings: object) => unknown;

export interface HideEffect extends Omit<EffectSettings, 'callback'> {
  /** The milliseconds from the end of the opening effect until the notice hides. */
  delay?: number;
  /** By default the notice fades while it moves down. */
  mode?: 'none' | 'slideIn' | 'custom' | 'standard';
  callback?: HideCallback;
  /** The notice gets half transparent before it hides. */
  useProxy?: boolean;
}

export interface Origin {
  /** The notice opens at this element, or by default at the edge of the page. */
  el?: Element | Document;
  /** If false, notices don't avoid each other. */
  increment?: boolean;
  pos?: string;
  // Scripts may write these distances as texts.
  offX?: number;
  offY?: number;
  /** The gap between two notices. */
  spaY?: number;
}

export interface MessageWindowSettings extends Omit<WindowSettings, 'manager'> {
  /** The milliseconds after which the notice shows again, with its next message. */
  interval?: number;
  autoHide?: boolean;
  pinState?: 'pin' | 'unpin' | '';
  hideFx?: HideEffect;
  showFx?: { startAnimFrom?: string; duration?: number };
  origin?: Origin;
  msgs?: Message[];
  hoverCls?: string;
  help?: boolean;
  /** With "bottom", the lower corners aren't round. */
  clip?: 'bottom';
  textPin?: string;
  textUnpin?: string;
  textHelp?: string;
  /** If true, a hidden notice is destroyed. By default, only one with an interval isn't. */
  autoDestroy?: boolean;
  manager?: MessageWindowGroup;
}

/** A notice that slides into the page, and hides by itself unless the user pins it. */
export class MessageWindow extends Window {
  declare manager: MessageWindowGroup;
  interval?: number;
  declare autoHide: boolean;
  declare pinState: MessageWindowSettings['pinState'];
  declare hideFx: HideEffect;
  declare showFx: NonNullable<MessageWindowSettings['showFx']>;
  declare origin: Origin;
  declare msgs: Message[];
  declare hoverCls: string;
  help?: boolean;
  clip?: MessageWindowSettings['clip'];
  textPin?: string;
  textUnpin?: string;
  textHelp?: string;
  override autoDestroy?: boolean;
  /** The slot of the notice, if it has one. */
  pos?: number;
  /** The distance from where the first notice stands. */
  declare raised: number;
  msgIndex?: number;
  msg?: Message;
  private stopHiding?: () => void;
  private stopRefresh?: () => void;

  constructor(settings?: MessageWindowSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      autoHide: true,
      closable: false,
      pinState: 'unpin',
      hideFx: {},
      showFx: {},
      origin: {},
      msgs: [],
      hoverCls: 'vq-notice-over',
      width: 250,
      manager: MessageWindowMgr,
    };
  }

  override initComponent(): void {
    this.startAutoRefresh();
    const {
      pinState,
      help,
      textPin = frameworkText('LBL_PIN', 'Pin'),
      textUnpin = frameworkText('LBL_UNPIN', 'Unpin'),
      textHelp = frameworkText('TOOL_TIPS_HELP', 'Help'),
    } = this;
    const pin = () => this.setPinState('pin');
    const unpin = () => this.setPinState('unpin');
    const showHelp = () => this.fireEvent('help', this);
    this.tools = [
      { id: 'unpin', qtip: textPin, hidden: pinState !== 'unpin', handler: pin },
      { id: 'pin', qtip: textUnpin, hidden: pinState !== 'pin', handler: unpin },
      ...(help ? [{ id: 'help', qtip: textHelp, handler: showHelp }] : []),
    ];
    Object.assign(this, { collapsible: false, buttons: undefined, minHeight: 20 });
    // Otherwise the user couldn't close it.
    this.closable ||= !this.autoHide;
    super.initComponent();
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    super.onRender(parent, before);
    this.element.classList.add('vq-notice');
    this.element.classList.toggle('vq-cut-below', this.clip === 'bottom');
    this.element.role = 'status';
    this.element.autofocus = false;
  }

  override initEvents(): void {
    super.initEvents();
    const { element, body, hoverCls } = this;
    this.listen(element, 'pointerenter', () => element.classList.add(hoverCls));
    this.listen(element, 'pointerleave', () => element.classList.remove(hoverCls));
    this.listen(body, 'click', () => this.fireEvent('click', this, this.msg));
  }

  /** A notice never takes the focus. */
  override focus(): void {}

  /** Shows the next message after each interval. With `update`, also shows the current one again at once. */
  startAutoRefresh(update = false): void {
    if (update) this.updateMsg(true);
    this.stopRefresh?.();
    if (!this.interval) return;
    this.stopRefresh = this.every(this.interval, () => {
      // The effect with which a closed notice leaves may still run.
      if (!this.rendered || this.isClosing) return;
      if (this.hidden) this.show();
      else this.animShow();
    });
  }

  /** Shows the next message, or the current one again. While the pointer is over the notice, its text stays. */
  updateMsg(keep = false): void {
    if (!this.rendered || this.isPointedAt) return;
    if (!keep) {
      const next = (this.msgIndex ?? -1) + 1;
      this.msgIndex = next < this.msgs.length ? next : 0;
      this.msg = this.msgs[this.msgIndex];
    }
    if (this.msg) this.update(this.msg.text);
  }

  override animShow(): void {
    if (this.isPointedAt) return;
    const { element, origin, showFx } = this;
    element.classList.remove('vq-half-clear');
    const { el = document, pos = 'br-br', increment = true } = origin;
    const { offX = -20, offY = -20, spaY = 5 } = origin;
    if (this.msgs.length > 0) this.updateMsg();
    this.freeSlot();
    if (increment) this.pos = this.manager.takeSlot();
    this.raised = increment ? this.manager.findRoom(this, Number(spaY)) : 0;
    this.placeAt(el, pos, [Number(offX), increment ? offY - this.raised : 0]);
    const { startAnimFrom: anchor, duration = 1 } = showFx;
    animate(element, 'slideIn', { anchor, duration, callback: () => this.afterShow() });
  }

  override afterShow(): void {
    super.afterShow();
    if (!this.hidden) this.startHiding();
  }

  override animHide(): void {
    this.freeSlot();
    this.cancelHiding();
    const { element, hideFx } = this;
    element.classList.toggle('vq-half-clear', Boolean(hideFx.useProxy));
    const { mode, delay: _, ...given } = hideFx;
    const callback: HideCallback = () => this.afterHide();
    const settings = { callback, easing: 'easeOut', remove: true, scope: this, ...given };
    const finish = () => settings.callback.call(settings.scope, this, element, settings);
    // The callback takes the notice off the page, so the effect doesn't.
    const effect = { ...settings, remove: false, callback: finish };
    if (mode === 'custom') finish();
    else if (mode === 'slideIn') animate(element, 'slideIn', effect);
    else if (mode === 'standard') animate(element, 'fadeOut', { duration: 0.25, ...effect });
    else if (mode !== 'none') animate(element, 'ghost', { duration: 1, ...effect });
  }

  override afterHide(): void {
    super.afterHide();
    const { autoDestroy = !this.interval } = this;
    if (this.hidden && autoDestroy) this.close();
  }

  override onHide(): void {
    super.onHide();
    this.element.classList.remove(this.hoverCls);
  }

  override beforeDestroy(): void {
    this.freeSlot();
    super.beforeDestroy();
  }

  cancelHiding(): void {
    this.stopHiding?.();
  }

  /** Moves an element to a point of the page, which is given as a pair or as two numbers. */
  positionPanel(
    element: HTMLElement,
    point: number | [left: number, top: number],
    given?: number,
  ): HTMLElement | undefined {
    const [left, top] = isArray(point) ? point : [point, given];
    if (left === undefined || top === undefined) return undefined;
    $(element).offset({ left, top: top < 0 ? 10 : top });
    return element;
  }

  /** Runs when the user has moved the notice. It then stays, and its slot is free. */
  protected override fireMove(): void {
    this.freeSlot();
    this.cancelHiding();
    super.fireMove();
  }

  private get isPointedAt(): boolean {
    return !this.hidden && this.element.classList.contains(this.hoverCls);
  }

  private setPinState(pinState: 'pin' | 'unpin'): void {
    this.pinState = pinState;
    for (const id of ['unpin', 'pin']) this.tool(id)?.setVisible(id === pinState);
    // The tool that was pressed is hidden now, so the other one gets the focus.
    this.tool(pinState)?.element.focus();
    this.startHiding();
    this.fireEvent(pinState === 'pin' ? 'afterpin' : 'afterunpin', this);
  }

  /** Starts the time again after which the notice hides. A pinned one stays. */
  private startHiding(): void {
    this.cancelHiding();
    if (!this.autoHide || this.pinState !== 'unpin') return;
    this.stopHiding = this.later(this.hideFx.delay ?? 3000, () => {
      // The user may be dragging the notice.
      if (this.element.matches(':active')) this.startHiding();
      else this.hide();
    });
  }

  /** Frees the slot for other notices. */
  private freeSlot(): void {
    if (this.pos !== undefined) this.manager.freeSlot(this.pos);
    this.pos = undefined;
  }
}

declare global {
  interface VqRoot {
    window: {
      MessageWindow: typeof MessageWindow;
      MessageWindowGroup: typeof MessageWindowGroup;
      MessageWindowMgr: MessageWindowGroup;
    };
  }
}

vq.window = { MessageWindow, MessageWindowGroup, MessageWindowMgr };
