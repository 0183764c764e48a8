import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { isFunction } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { borrowContent } from '#kit/document/borrowContent';
import { $ } from '#kit/document/jquery';
import { Window, type WindowSettings } from '../toolkit/windows/window';
import { openElementPage } from './elementPage';
import { headerTools, type ToolName } from './headerTools';
import './windows.css';

export interface BaseWindowSettings extends WindowSettings {
  toolButtons?: ToolName[] | null;
  /** Runs before the user's close tool closes the window. */
  closeHandler?: Listener;
  refreshHandler?: Listener;
  pprintHandler?: Listener;
  helpHandler?: Listener;
  /** Names the bundle with the window's texts. Without it they stand in that of the framework. */
  bundleKey?: string;
}

/** These need Enter themselves. Elsewhere it would press a button or send a form. */
const usesEnter = [
  'textarea',
  '[contenteditable]',
  'a[href]',
  // Such an icon opens something, as a link does.
  '.vq-place-icon',
  // A menu may hold buttons in place of entries.
  '.vq-menu',
  ...['tablist', 'listbox', 'tree', 'grid'].map((role) => `[role="${role}"]`),
].join();

/** Holds what dialogs and windows have in common: tools by their names, the caller's handlers and the keys. */
export class BaseWindow extends Window {
  declare toolButtons?: ToolName[] | null;
  declare closeHandler?: Listener;
  declare refreshHandler?: Listener;
  declare bundleKey?: string;
  /** Stands in the window in place of components. */
  declare protected content?: JQuery;
  declare private giveBackContent?: () => void;
  declare private isFinishing?: boolean;

  constructor(settings?: BaseWindowSettings) {
    super(settings);
  }

  override initComponent(): void {
    const { toolButtons, title } = this;
    // Whatever the caller says, the page behind waits, and the toolkit's own close tool is not shown.
    Object.assign(this, { modal: true, closable: false, title: title && htmlDecode(title) });
    if (this.content) Object.assign(this, { items: undefined });
    if (toolButtons) {
      this.tools = headerTools(toolButtons, {
        refresh: () => this.tell(this.refreshHandler),
        pprint: () => this.tell(this.pprintHandler),
        help: () => this.tell(this.helpHandler),
        close: () => this.leave(),
      });
    }
    super.initComponent();
    // From here on this speaks for the escape key alone.
    this.closable = toolButtons?.includes('close');
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'keydown', (event) => this.handleKeyDown(event));
  }

  /** Elements that stood on the page return there in the end. */
  override beforeDestroy(): void {
    super.beforeDestroy();
    this.giveBackContent?.();
  }

  /** The callback runs when the window is there. */
  override show(callback?: () => void): void {
    super.show();
    if (isFunction(callback) && !this.hidden) callback.call(this);
  }

  /** The last button at the foot has the focus at first. */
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

  /** Serves until a caller has a help page of its own. */
  helpHandler(): void {
    openElementPage({
      page: 'UnderConstruction.jsp',
      elementId: 'globalPreferencesFormPanelId',
      windowName: 'helpwin',
      bounds: 'top=60,left=100,width=450,height=450',
    });
  }

  /** Lets the caller finish, and closes the window. */
  finish(): void {
    // The handler may open another window, which closes this one in its turn.
    if (this.isFinishing || this.isDestroyed) return;
    this.isFinishing = true;
    this.tell(this.closeHandler);
    this.isFinishing = false;
    this.close();
  }

  protected override leave(): void {
    if (this.hideOnClose) this.hide();
    else this.finish();
  }

  protected override writeContent(): void {
    super.writeContent();
    if (!this.content) return;
    this.body.classList.add('vq-window-content');
    this.giveBackContent = borrowContent(this.content, $(this.body));
  }

  /** Says whether Enter does there what it usually does. */
  protected leavesEnter(target: Element): boolean {
    return target.closest('.x-window') !== this.element || target.closest(usesEnter) !== null;
  }

  private tell(handler?: Listener): void {
    runSafely(() => handler?.call(this.scope ?? this, this));
  }
}
