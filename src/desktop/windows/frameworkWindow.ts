import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { holdsFields } from '#kit/document/holdsFields';
import { windowButtons } from '#kit/windows/dialogButtons';
import type { DialogWindowConfig } from '#workspace/contract/dialog';
import { registerType } from '../toolkit/base/component';
import { BaseWindow, type BaseWindowSettings } from './baseWindow';
import { buttonBar } from './buttonBar';
import { contentOf } from './contentOf';
import { windowTitle } from './windowTitle';

export interface FrameworkWindowSettings extends BaseWindowSettings {
  /** Is a ready title. Else `title` is a key of the window's bundle. */
  rawTitle?: string;
  /** The user drags the window by its upper toolbar. */
  tbarDraggable?: boolean;
}

/** Shows a form, a list or a panel. All screens ask for this class by its short name. */
export class FrameworkWindow extends BaseWindow {
  declare rawTitle?: string;
  declare tbarDraggable?: boolean;
  declare hideDefaultButton?: boolean;
  declare closeInd?: boolean;
  /** Other windows may open over this one. */
  declare private staysOpen: boolean;

  constructor(settings?: FrameworkWindowSettings | DialogWindowConfig) {
    super(settings as BaseWindowSettings);
  }

  override initComponent(): void {
    this.content = contentOf(this.items);
    // Windows of the phone lie upon each other, and code that serves it, too, counts on that.
    this.staysOpen = Boolean(this.modal || this.content);
    if (!this.staysOpen) this.closeOthers();
    if (this.content) this.serveAllBindings();
    this.title = this.rawTitle || windowTitle(this.title, this.bundleKey || VRB.getFWBundleKey());
    super.initComponent();
  }

  override initEvents(): void {
    if (this.tbarDraggable && this.topBar) this.dragHandle = this.topBar.element;
    super.initEvents();
  }

  /** What has no class of its own is no control of ours. */
  protected override leavesEnter(target: Element): boolean {
    return !target.classList.length || super.leavesEnter(target);
  }

  /** The escape key would lose what the user has typed into a form. */
  protected override escape(): void {
    if (!this.content || !holdsFields(this.body)) super.escape();
  }

  private closeOthers(): void {
    for (const other of this.manager.windows) {
      if (!(other instanceof FrameworkWindow)) {
        if (!other.modal) other.close();
      } else if (!other.staysOpen) other.finish();
    }
  }

  /** Such a window has the buttons that it has in all bindings. Without Cancel it needs a close tool. */
  private serveAllBindings(): void {
    const { hideDefaultButton, closeInd = hideDefaultButton } = this;
    const window = this as unknown as Parameters<typeof windowButtons>[0];
    const bar = buttonBar(windowButtons(window), window.buttons?.indexOf('->'));
    Object.assign(this, { bbar: undefined }, bar);
    if (closeInd) this.toolButtons ??= ['close'];
  }
}

// Panels look for the window around them by this name.
registerType('quorvel-window', FrameworkWindow);
vq.Window = FrameworkWindow;
