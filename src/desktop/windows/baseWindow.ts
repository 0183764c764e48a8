import { describeDialog } from '#core/dialogs/describeDialog';
import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { isFunction } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { borrowContent } from '#kit/document/elements/borrowContent';
import { $ } from '#kit/document/jquery';
import { controlAt } from '#kit/document/markup/controls';
import { leave } from '#kit/leaving/leave';
import { Window, type WindowSettings } from '../toolkit/windows/window';
import { openElementPage } from './elementPage';
import { type ToolName, titleBarTools } from './titleBarTools';
import './windows.css';

export interface BaseWindowSettings extends WindowSettings {
  toolButtons?: ToolName[] | null;
  /** Runs when the user presses the close tool, before the window closes. */
  closeHandler?: Listener;
  refreshHandler?: Listener;
  pprintHandler?: Listener;
  helpHandler?: Listener;
  /** The key of the bundle with the window's texts, by default that of the framework. */
  bundleKey?: string;
}

/** These elements handle Enter themselves. Elsewhere it would press a button or send a form. */
const usesEnter = [
  'textarea',
  '[contenteditable]',
  'a[href]',
  // This icon opens something, as a link does.
  '.vq-place-icon',
  // A menu may contain buttons in place of entries.
  '.vq-menu',
  ...['tablist', 'listbox', 'tree', 'grid'].map((role) => `[role="${role}"]`),
].join();

/** The base of dialogs and windows: it handles the tools by their names, the caller's handlers and the keys. */
export class BaseWindow extends Window {
  toolButtons?: ToolName[] | null;
  closeHandler?: Listener;
  refreshHandler?: Listener;
  bundleKey?: string;
  /** The content, if the window shows no components. */
  protected content?: JQuery;
  private giveBackContent?: () => void;
  private isFinishing?: boolean;

  constructor(settings?: BaseWindowSettings) {
    super(settings);
  }

  override initComponent(): void {
    const { toolButtons, title } = this;
    // All callers get a modal window without the toolkit's own close tool.
    Object.assign(this, { modal: true, closable: false, title: title && htmlDecode(title) });
    if (this.content) Object.assign(this, { items: undefined });
    if (toolButtons) {
      this.tools = titleBarTools(toolButtons, {
        refresh: () => this.tell(this.refreshHandler),
        pprint: () => this.tell(this.pprintHandler),
        help: () => this.tell(this.helpHandler),
        close: () => this.leave(),
      });
    }
    super.initComponent();
    // From here on, this setting only concerns Escape.
    this.closable = toolButtons?.includes('close');
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'keydown', (event) => this.handleKeyDown(event));
  }

  /** Elements that came from the page are moved back there. */
  override beforeDestroy(): void {
    super.beforeDestroy();
    this.giveBackContent?.();
  }

  /** Shows the window, and then runs the callback. */
  override show(callback?: () => void): void {
    super.show();
    if (isFunction(callback) && !this.hidden) callback.call(this);
  }

  /** Gives the focus to the last button at the foot. */
  override focus(): void {
    const bar = (this.buttonBar ?? this.bottomBar)?.element;
    const buttons = bar?.querySelectorAll<HTMLElement>(':is(button, input):enabled') ?? [];
    const last = [...buttons].findLast((button) => button.checkVisibility());
    if (last) last.focus();
    else super.focus();
  }

  override setTitle(title: string): void {
    super.setTitle(htmlDecode(title));
  }

  handleKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || this.leavesEnter(event.target as Element)) return;
    event.preventDefault();
    event.stopPropagation();
  }

  pprintHandler(): void {}

  /** Opens a help page, unless the caller has its own handler. */
  helpHandler(): void {
    openElementPage({
      page: 'UnderConstruction.jsp',
      elementId: 'globalPreferencesFormPanelId',
      windowName: 'helpwin',
      bounds: 'top=60,left=100,width=450,height=450',
    });
  }

  /** Runs the caller's handler, and closes the window. */
  finish(): void {
    // The handler may open another window, which then closes this one.
    if (this.isFinishing || this.isDestroyed) return;
    this.isFinishing = true;
    this.tell(this.closeHandler);
    this.isFinishing = false;
    this.close();
  }

  leaveBy(step: () => void, isOwnStep: boolean): void {
    leave(step, this.element, isOwnStep);
  }

  /** A hidden window keeps its form. Before any other closes, the user is asked whether to lose what stands in it. */
  override leave(): void {
    if (this.hideOnClose) this.hide();
    else this.leaveBy(() => this.finish(), true);
  }

  protected override writeContent(): void {
    super.writeContent();
    if (!this.content) return;
    this.body.classList.add('vq-window-content');
    this.giveBackContent = borrowContent(this.content, $(this.body));
    if (this.content.is('.vq-window-text')) describeDialog(this.element, this.body);
  }

  /** Says whether Enter keeps its usual meaning for an element. */
  protected leavesEnter(target: Element): boolean {
    return controlAt(target, '.x-window') !== this.element || target.closest(usesEnter) !== null;
  }

  private tell(handler?: Listener): void {
    runSafely(() => handler?.call(this.scope ?? this, this));
  }
}
