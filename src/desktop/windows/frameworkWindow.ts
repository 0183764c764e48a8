import { raiseErrorWin } from '#core/dialogs/errorWindow';
import type { Listener } from '#core/events/observable';
import { leaving } from '#core/leaving/leaving';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { holdsFields } from '#kit/document/forms/holdsFields';
import { noteWindow } from '#kit/document/workspaces/windowAround';
import { windowButtons } from '#kit/windows/dialogButtons';
import type { DialogWindowConfig } from '#workspace/contract/dialog';
import { registerType } from '../toolkit/base/component';
import { BaseWindow, type BaseWindowSettings } from './baseWindow';
import { buttonBar } from './buttonBar';
import { contentOf } from './contentOf';
import { windowTitle } from './windowTitle';

export interface FrameworkWindowSettings extends BaseWindowSettings {
  /** The title as a text. Without it, `title` is a key of the window's bundle. */
  rawTitle?: string;
  /** True if the user can drag the window by its upper toolbar. */
  tbarDraggable?: boolean;
}

/** Shows a form, a list or a panel. All screens use this class, by its short name. */
export class FrameworkWindow extends BaseWindow {
  rawTitle?: string;
  tbarDraggable?: boolean;
  hideDefaultButton?: boolean;
  closeInd?: boolean;
  /** Runs when the user cancels. Only code for all bindings sets it, and relies on a Cancel button. */
  cancelHandler?: Listener;
  /** True if the window stays open when another one opens. */
  declare private staysOpen: boolean;

  constructor(settings?: FrameworkWindowSettings | DialogWindowConfig) {
    super(settings as BaseWindowSettings);
  }

  override initComponent(): void {
    this.content = contentOf(this.items);
    // On the phone, windows stay open below others, and code for all bindings relies on that.
    this.staysOpen = Boolean(this.modal || this.content);
    if (!this.staysOpen) this.closeOthers();
    if (this.content || this.cancelHandler) this.serveAllBindings();
    this.title = this.rawTitle || windowTitle(this.title, this.bundleKey || VRB.getFWBundleKey());
    super.initComponent();
  }

  override initEvents(): void {
    if (this.tbarDraggable && this.topBar) this.dragHandle = this.topBar.element;
    super.initEvents();
    noteWindow(this.element, () => this.close());
  }

  override show(callback?: () => void): void {
    super.show(() => {
      raiseErrorWin();
      callback?.call(this);
    });
  }

  /** An element without a class isn't one of the app's controls. */
  protected override leavesEnter(target: Element): boolean {
    return !target.classList.length || super.leavesEnter(target);
  }

  /** With a form, Escape does nothing, since the user's entries would be lost. */
  protected override escape(): void {
    if (!this.content || !holdsFields(this.body)) super.escape();
  }

  /** This window may open late, over another one in which the user has entered something since. That one stays. */
  private closeOthers(): void {
    for (const other of this.manager.windows) {
      const isReplaced = other instanceof FrameworkWindow ? !other.staysOpen : !other.modal;
      if (!isReplaced || leaving.holdsEntries(other.element)) continue;
      if (other instanceof FrameworkWindow) other.finish();
      else other.close();
    }
  }

  /** Gives the window the buttons that it has in all bindings. Without a Cancel button it needs a close tool. */
  private serveAllBindings(): void {
    const { hideDefaultButton, closeInd = hideDefaultButton } = this;
    const window = this as unknown as Parameters<typeof windowButtons>[0];
    const bar = buttonBar(windowButtons(window), window.buttons?.indexOf('->'));
    Object.assign(this, { bbar: undefined }, bar);
    if (closeInd) this.toolButtons ??= ['close'];
  }
}

// Panels search for the window around them by this type.
registerType('quorvel-window', FrameworkWindow);
vq.Window = FrameworkWindow;
