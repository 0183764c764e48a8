import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { type ButtonSettings, windowButtons } from '#kit/windows/dialogButtons';
import type { DialogWindow, DialogWindowConfig } from '#workspace/contract/dialog';
import type { WindowContent } from '#workspace/contract/window';
import { Frame, type FrameSettings, frameButton } from '../frame/frame';

interface FloatingSettings {
  title?: string;
  html: WindowContent;
  /** Only true itself counts, here and below. */
  modal?: unknown;
  resizable?: unknown;
  scrollable?: unknown;
  width?: number | string;
  height?: number | string;
}

/** Leaves the page in use unless it is told otherwise, so the user can move it aside. */
function floatingFrame(settings: FloatingSettings): FrameSettings {
  const { html, title, modal, resizable, scrollable, width = 400, height = 300 } = settings;
  return {
    title,
    content: html,
    modal: modal === true,
    draggable: true,
    resizable: resizable === true,
    scrollable: scrollable === true,
    width,
    height,
  };
}

/** Code for all bindings shows its forms and lists so, with the buttons that they have everywhere. */
function formFrame(window: PageWindow): FrameSettings {
  const { title, items, width, minWidth, modalClass = '' }: DialogWindowConfig = window;
  return {
    cls: `web-form-window ${modalClass}`,
    title,
    content: items,
    width: width ?? minWidth,
    keepsEntries: true,
    closesWithPage: true,
    buttons: windowButtons(window as ButtonSettings & PageWindow).map(frameButton),
  };
}

/** A window over the page. It shows at once what it gets as `html`, and all else when it is told to. */
export class PageWindow implements DialogWindow {
  declare html?: WindowContent;
  declare closeInd?: boolean;
  declare hideDefaultButton?: boolean;
  windowObj!: Frame;
  windowConfig!: FrameSettings;

  /** All settings become members, also those that only the caller's handlers know. */
  constructor(settings: FloatingSettings | DialogWindowConfig) {
    Object.assign(this, settings);
    this.initialize();
  }

  initialize(): void {
    const { html, hideDefaultButton } = this;
    // The button Cancel may have to ask, or end a form, and a close button would pass it by.
    const { closeInd = html !== undefined || hideDefaultButton } = this;
    this.windowConfig = {
      ...(html === undefined ? formFrame(this) : floatingFrame({ ...this, html })),
      ...(closeInd && { close: () => this.close() }),
    };
    this.windowObj = new Frame(this.windowConfig);
    if (html !== undefined) this.show();
  }

  /** The callback runs when everything is in place. */
  show(callback?: () => void): void {
    this.windowObj.open();
    callback?.call(this);
  }

  close(): void {
    this.windowObj.close();
  }

  setTitle(title: string): void {
    this.windowObj.setTitle(title);
  }

  setContent(content: WindowContent): void {
    this.windowObj.setContent(content);
  }
}

publish('vq.lib.window', PageWindow);
vq.Window = PageWindow;
