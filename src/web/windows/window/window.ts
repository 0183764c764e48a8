import { raiseErrorWin } from '#core/dialogs/errorWindow';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { callWhenInPlace } from '#kit/document/markup/callWhenInPlace';
import { noteWindow } from '#kit/document/workspaces/windowAround';
import { type ButtonSettings, windowButtons } from '#kit/windows/dialogButtons';
import type { DialogWindow, DialogWindowConfig } from '#workspace/contract/dialog';
import type { WindowContent } from '#workspace/contract/window';
import { Frame, type FrameSettings, frameButton } from '../frame/frame';

interface FloatingSettings {
  title?: string;
  html: WindowContent;
  /** Only true itself counts, here and in the next two. */
  modal?: unknown;
  resizable?: unknown;
  scrollable?: unknown;
  width?: number | string;
  height?: number | string;
}

/** Without a mode the page stays usable, so the user can move the window aside. */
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

/** Code for all bindings opens its forms and lists in such a window, which has the same buttons in each binding. */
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

/** A window over the page. It opens at once if it has `html`, and otherwise when `show` is called. */
export class PageWindow implements DialogWindow {
  html?: WindowContent;
  closeInd?: boolean;
  hideDefaultButton?: boolean;
  windowObj!: Frame;
  windowConfig!: FrameSettings;

  /** All settings become members, also those that only the caller's handlers use. */
  constructor(settings: FloatingSettings | DialogWindowConfig) {
    Object.assign(this, settings);
    this.initialize();
  }

  initialize(): void {
    const { html, hideDefaultButton } = this;
    // Cancel may have to ask the user or end a form. A close button would bypass it.
    const { closeInd = html !== undefined || hideDefaultButton } = this;
    this.windowConfig = {
      ...(html === undefined ? formFrame(this) : floatingFrame({ ...this, html })),
      ...(closeInd && { close: () => this.close() }),
    };
    this.windowObj = new Frame(this.windowConfig);
    noteWindow(this.windowObj.element, () => this.close());
    if (html !== undefined) this.show();
  }

  /** The callback runs when the window is complete. */
  show(callback?: () => void): void {
    this.windowObj.open();
    raiseErrorWin();
    callWhenInPlace(this, callback);
  }

  close(): void {
    this.windowObj.close();
  }

  isOpen(): boolean {
    return this.windowObj.element.isConnected;
  }

  leaveBy(step: () => void, isOwnStep: boolean): void {
    this.windowObj.leaveBy(step, isOwnStep);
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
