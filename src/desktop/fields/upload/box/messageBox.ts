/*
 * Shows messages, questions, prompts and progress in one window that is built at the first need
 * and then reused. The shorthand methods such as `alert` and `prompt` only gather options for
 * `show`, which hides the last showing, keeps the new options and sets up icon, fields, buttons
 * and bar from them. Buttons, the close tool, Escape and Enter in the single-line field all end in
 * `press`, which hides the window and then calls the `fn` of the showing. The options stay in
 * place until the next `show`, because `hide` and `press` still read them.
 */
import { runSafely } from '#core/log/runSafely';
import { isString } from '#core/values/kinds';
import '../../../toolkit/bars/toolbar';
import { Component } from '../../../toolkit/base/component';
import { createPicture } from '../../../toolkit/base/picture';
import { Button } from '../../../toolkit/buttons/button';
import { growFrom } from '../../../toolkit/effects/growFrom';
import { TextArea } from '../../../toolkit/fields/textArea';
import { TextField } from '../../../toolkit/fields/textField';
import { ProgressBar } from '../../../toolkit/progress/progressBar';
import { Window } from '../../../toolkit/windows/window';
import { ux } from '../../../ux';
import {
  type BoxOptions,
  type ButtonName,
  type ButtonTexts,
  type ShownButtons,
  usualTexts,
} from './boxOptions';
import './messageBox.css';

const noBreak = '\u00a0';

/** The close tool and Escape answer the question, too. */
class BoxWindow extends Window {
  /**
   * Only reports the wish to leave. The listener in `createParts` turns it into a press, and that
   * hides the window.
   */
  override leave(): void {
    this.fireEvent('leave');
  }
}

/**
 * The order counts: Enter and the first focus both take the first shown button that suits them, so
 * 'ok' and 'yes' come before 'no' and 'cancel'.
 */
const buttonNames: ButtonName[] = ['ok', 'yes', 'no', 'cancel'];

/** The one dialog of the page that shows how an upload goes on. It can also tell or ask something. */
export class MessageBox {
  readonly OK: ShownButtons = { ok: true };
  readonly CANCEL: ShownButtons = { cancel: true };
  readonly OKCANCEL: ShownButtons = { ok: true, cancel: true };
  readonly YESNO: ShownButtons = { yes: true, no: true };
  readonly YESNOCANCEL: ShownButtons = { yes: true, no: true, cancel: true };
  readonly INFO = 'ext-mb-info';
  readonly WARNING = 'ext-mb-warning';
  readonly QUESTION = 'ext-mb-question';
  readonly ERROR = 'ext-mb-error';

  defaultTextHeight = 75;
  maxWidth = 600;
  minWidth = 100;
  minProgressWidth = 250;
  minPromptWidth = 250;

  private texts?: ButtonTexts;
  /**
   * Belongs to the latest showing, even after it is hidden.
   */
  private options: BoxOptions = {};
  private parts?: ReturnType<MessageBox['createParts']>;
  private headerIcon?: HTMLElement;
  /** Was asked for before there was a window. */
  private firstIcon?: string;
  private renderer?: unknown;

  /** Read for the first time when the server's texts have come. Scripts may replace them. */
  get buttonText(): ButtonTexts {
    this.texts ??= usualTexts();
    return this.texts;
  }

  set buttonText(texts: ButtonTexts) {
    this.texts = texts;
  }

  /** Returns the window, which gets this title when it is built. */
  getDialog(title?: string): Window {
    // The title matters only to the call that builds the window. Later calls get the same window,
    // and `show` sets the title itself.
    this.parts ??= this.createParts(title);
    return this.parts.window;
  }

  show(options: BoxOptions): this {
    // Must come before the new options are stored, since `hide` takes the old showing's class off
    // the window. The old `fn` is not called, so a replaced question stays unanswered.
    this.hide();
    const { title, iconCls, cls = '', modal, animEl, msg, progressText = '' } = options;
    const window = this.getDialog(title);
    // The steps below read the showing from this field, not from the parameter.
    this.options = options;
    window.setTitle(title || noBreak);
    window.modal = modal !== false;
    window.addClass(cls);
    this.headerIcon?.remove();
    this.headerIcon = iconCls ? createPicture(iconCls) : undefined;
    if (this.headerIcon) window.headerElement?.prepend(this.headerIcon);
    // An icon set before the window existed serves every showing that names none of its own.
    this.setIcon(options.icon ?? this.firstIcon);
    this.showFields();
    this.showButtons();
    this.showProgress();
    // An empty text is passed instead of undefined, because undefined would skip `updateText` and
    // leave the message and width of the last showing.
    this.updateProgress(0, progressText, msg ?? '');
    window.show();
    this.focusFirst();
    if (animEl) growFrom(window.element, animEl);
    return this;
  }

  hide(): this {
    const { parts, options } = this;
    // Makes a repeated call harmless, and one before the first showing too.
    if (!parts?.window.isVisible()) return this;
    parts.window.hide();
    parts.window.removeClass(options.cls ?? '');
    // Ends what the bar was doing, so the next showing does not start with it.
    parts.bar.reset();
    return this;
  }

  isVisible(): boolean {
    return this.parts?.window.isVisible() ?? false;
  }

  /** The value lies between 0 and 1. */
  updateProgress(value?: number, text?: string, msg?: string): this {
    this.parts?.bar.updateProgress(value, text);
    if (msg !== undefined) this.updateText(msg);
    return this;
  }

  /** The window is as wide as its text needs, within the bounds of the showing. */
  updateText(msg?: string): this {
    const { width, minWidth, maxWidth } = this.options;
    this.parts?.message.update(msg || noBreak);
    // The showing's own bounds go before the defaults. An alert without a width fits its text
    // between 100 and 600 pixels, while a fixed width of 300 stays 300 for any text.
    const bounds = { minWidth: minWidth ?? this.minWidth, maxWidth: maxWidth ?? this.maxWidth };
    if (this.parts) Object.assign(this.parts.window, bounds).setSize(width ?? 'fit-content');
    return this;
  }

  progress(title: string, msg: string, progressText?: string): this {
    const { minProgressWidth: minWidth } = this;
    return this.show({ title, msg, progressText, progress: true, closable: false, minWidth });
  }

  wait(msg: string, title?: string, waitConfig?: BoxOptions['waitConfig']): this {
    const { minProgressWidth: minWidth } = this;
    return this.show({
      title,
      msg,
      waitConfig,
      wait: true,
      closable: false,
      modal: true,
      minWidth,
    });
  }

  alert(title: string, msg: string, fn?: BoxOptions['fn'], scope?: unknown): this {
    return this.show({ title, msg, fn, scope, buttons: this.OK, minWidth: this.minWidth });
  }

  confirm(title: string, msg: string, fn?: BoxOptions['fn'], scope?: unknown): this {
    const { YESNO: buttons, QUESTION: icon, minWidth } = this;
    return this.show({ title, msg, fn, scope, buttons, icon, minWidth });
  }

  prompt(
    title: string,
    msg: string,
    fn?: BoxOptions['fn'],
    scope?: unknown,
    multiline?: BoxOptions['multiline'],
    value?: string,
  ): this {
    const { OKCANCEL: buttons, minPromptWidth: minWidth } = this;
    // `multiline` decides which field appears: missing or false gives the single line, true or a
    // height gives the text area.
    const asked = { prompt: true, multiline, value };
    return this.show({ title, msg, fn, scope, buttons, minWidth, ...asked });
  }

  setIcon(iconCls?: string): this {
    // Without a window there is nothing to draw on, so the icon waits for `show`.
    if (!this.parts) this.firstIcon = iconCls;
    this.parts?.icon.update(iconCls ? createPicture(iconCls) : '');
    this.parts?.icon.setVisible(Boolean(iconCls));
    return this;
  }

  setRenderer(renderer: unknown): void {
    this.renderer = renderer;
  }

  getRenderer(): unknown {
    return this.renderer;
  }

  private createParts(title?: string) {
    const icon = new Component({ cls: 'vq-box-icon', hidden: true });
    const message = new Component({ cls: 'vq-box-text' });
    const line = new TextField({ hidden: true });
    const area = new TextArea({ hidden: true });
    const bar = new ProgressBar({ hidden: true });
    // Each button carries its name as `itemId`, by which `showButtons` and the Enter key find out
    // what it answers.
    const buttons = buttonNames.map(
      (itemId) => new Button({ itemId, hidden: true, handler: () => this.press(itemId) }),
    );
    const window = new BoxWindow({
      title,
      cls: 'fileuploadprogress',
      draggable: false,
      hideOnClose: true,
      minHeight: 80,
      items: [icon, message, line, area, bar],
      buttons,
      buttonAlign: 'center',
      listeners: { leave: () => this.press(this.wayOut) },
    });
    // Enter presses the first shown button other than 'no': 'ok' for OKCANCEL, 'yes' for YESNO. If
    // 'no' is the only one shown, nothing happens. The text area has no such listener, since Enter
    // breaks the line there.
    line.on('keydown', (_field, { key }: KeyboardEvent) => {
      const button = buttons.find(({ itemId, hidden }) => !hidden && itemId !== 'no');
      if (key === 'Enter' && button) this.press(button.itemId as ButtonName);
    });
    return { icon, message, line, area, bar, buttons, window };
  }

  private get isPrompt(): boolean {
    // A showing with `multiline` alone is a prompt as well.
    return Boolean(this.options.prompt || this.options.multiline);
  }

  /** Takes what the user types in this showing. */
  private get field(): TextField | undefined {
    if (!this.isPrompt) return undefined;
    return this.options.multiline ? this.parts?.area : this.parts?.line;
  }

  /** The button that the close tool and Escape stand for. */
  private get wayOut(): ButtonName {
    // YESNO gives 'no' and YESNOCANCEL gives 'cancel'. A plain alert gives 'cancel' too, although
    // it shows no such button, so its `fn` must expect that name.
    const { no, cancel } = this.options.buttons ?? {};
    return no && !cancel ? 'no' : 'cancel';
  }

  private press(name: ButtonName): void {
    // A showing that is already hidden takes no further answer, so `fn` runs at most once for it.
    if (!this.isVisible()) return;
    const { options, field } = this;
    // Hiding comes before `fn`, which may therefore open the next message without having it hidden
    // again. The text is read before `fn` as well, since a new showing would overwrite the field.
    this.hide();
    const text = String(field?.getValue() ?? '');
    runSafely(() => options.fn?.call(options.scope ?? globalThis, name, text, options));
  }

  private showFields(): void {
    const { multiline, value } = this.options;
    const { field } = this;
    // Without a prompt `field` is undefined, so both fields are hidden.
    for (const one of [this.parts?.line, this.parts?.area]) one?.setVisible(one === field);
    field?.setValue(value ?? '');
    // True gives the default height of 75, and a number such as 90 is used as it is.
    if (multiline) field?.setHeight(multiline === true ? this.defaultTextHeight : multiline);
  }

  private showButtons(): void {
    for (const button of this.parts?.buttons ?? []) {
      const name = button.itemId as ButtonName;
      // A string is both label and consent: `{ yes: 'Keep', no: true }` shows "Keep" and the usual
      // text for no, and hides the other two.
      const shown = this.options.buttons?.[name];
      button.setText(isString(shown) ? shown : this.buttonText[name]);
      button.setVisible(Boolean(shown));
    }
  }

  /** Nobody can leave while something is on its way. */
  private showProgress(): void {
    const { progress, wait, waitConfig, closable } = this.options;
    const { window, bar } = this.parts ?? {};
    const isProgress = Boolean(progress || wait);
    bar?.setVisible(isProgress);
    if (wait) bar?.wait(waitConfig?.interval);
    if (!window) return;
    // A running `progress` or `wait` overrules `closable: true`.
    window.closable = closable !== false && !isProgress;
    window.tool('close')?.element.classList.toggle('x-hidden', !window.closable);
  }

  /** What is on its way must not end by a key that was meant for the control that has sent it. */
  private focusFirst(): void {
    if (this.options.wait) return;
    const button = this.parts?.buttons.find(({ hidden }) => !hidden);
    // A prompt's field goes before the buttons, so the user can type at once.
    (this.field ?? button)?.focus();
  }
}

declare global {
  interface VqUx {
    UploadMessageBox: MessageBox;
  }
}

/** The page has one, so a new message replaces the last one. */
export const messageBox = new MessageBox();

// Scripts that go through `ux` reach the same instance as importing modules, and so the same
// window.
ux.UploadMessageBox = messageBox;
