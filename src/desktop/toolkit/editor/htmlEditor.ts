import { htmlEncode } from '#core/values/texts';
import { addRichText, isBlankText, type RichText } from '#kit/document/controls/richText';
import { Toolbar } from '../bars/toolbar';
import { registerType } from '../base/component';
import { Button } from '../buttons/button';
import { Field } from '../fields/field';
import type { FieldSettings } from '../fields/fieldTypes';
import { createTools } from './editorTools';
import type { FontSelect } from './fontSelect';
import './htmlEditor.css';

/** Settings that hide a group of tools if they are false. */
interface ToolSettings {
  enableFont: boolean;
  enableFormatting: boolean;
  enableFontSize: boolean;
  enableColours: boolean;
  enableAlignment: boolean;
  enableLinks: boolean;
  enableLists: boolean;
  enableSourceEdit: boolean;
}

export interface HtmlEditorSettings extends FieldSettings, Partial<ToolSettings> {
  /** The next mark goes when the text changes, whatever the new text is. */
  addClearInvalidListener?: boolean;
}

/** The browser knows seven sizes of text. */
const largestText = 7;
const usualText = 3;

/** Takes formatted text. Its value is markup, which is cleaned on the way in and out. */
export class HtmlEditor extends Field implements ToolSettings {
  declare enableFont: boolean;
  declare enableFormatting: boolean;
  declare enableFontSize: boolean;
  declare enableColours: boolean;
  declare enableAlignment: boolean;
  declare enableLinks: boolean;
  declare enableLists: boolean;
  declare enableSourceEdit: boolean;
  addClearInvalidListener?: boolean;

  declare toolbar: Toolbar;
  declare private text: RichText;
  declare private source: HTMLTextAreaElement;
  /** The last selection in the text. */
  private selected?: Range;

  constructor(settings?: HtmlEditorSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      validateOnKey: true,
      enableFont: true,
      enableFormatting: true,
      enableFontSize: true,
      enableColours: true,
      enableAlignment: true,
      enableLinks: true,
      enableLists: true,
      enableSourceEdit: true,
    };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    const wrapper = document.createElement('div');
    wrapper.className = 'x-html-editor-wrap';
    const bar = document.createElement('div');
    bar.className = 'x-html-editor-tb';
    this.input = document.createElement('div');
    this.input.className = 'vq-editor-text';
    this.input.role = 'textbox';
    this.input.ariaMultiLine = 'true';
    this.source = document.createElement('textarea');
    this.source.className = 'vq-editor-source';
    this.source.hidden = true;
    wrapper.append(bar, this.input, this.source);
    this.element.append(wrapper);
    this.text = addRichText(this, this.input, {});
    this.toolbar = new Toolbar({ hasOverflowMenu: true, items: createTools(this) });
    super.onRender(parent, before);
    this.toolbar.render(bar);
  }

  override initEvents(): void {
    super.initEvents();
    const { input, source, toolbar } = this;
    // Otherwise Enter would make `div` elements, which have no distance between them.
    document.execCommand('defaultParagraphSeparator', false, 'p');
    this.listen(document, 'selectionchange', () => this.noteSelection());
    this.listen(input, 'focus', () => this.restoreSelection());
    // A press into the text begins a new selection. With the old one, the browser would begin to drag it.
    this.listen(input, 'mousedown', () => {
      if (document.activeElement !== input) this.selected = undefined;
    });
    this.listen(input, 'input', () => this.noteText());
    // Keys such as Control and B only change the style of the next letters, for which there is no event.
    this.listen(input, 'keydown', ({ ctrlKey, metaKey }) => {
      if (ctrlKey || metaKey) this.noteSelection();
    });
    this.listen(source, 'input', () => {
      this.text.show(source.value);
      this.noteText();
    });
    this.listen(toolbar.element, 'mousedown', (event) => {
      if (!(event.target instanceof HTMLSelectElement)) event.preventDefault();
    });
    for (const tool of toolbar.items) {
      const menu = tool instanceof Button ? tool.menu : undefined;
      menu?.on('render', () => this.watchFocus(menu.element));
    }
  }

  override afterRender(): void {
    super.afterRender();
    this.fireEvent('initialize', this);
  }

  /** The browser links labels to form controls only, so a click on this one has to move the focus. */
  override useLabel(label: HTMLLabelElement): void {
    super.useLabel(label);
    this.listen(label, 'click', () => this.focus());
  }

  /** Until the cleaner has loaded, the editor hands out its plain text only. */
  override getValue(): unknown {
    return this.text?.markup() ?? this.value ?? htmlEncode(this.input?.textContent);
  }

  override getErrors(value: unknown): string[] {
    return this.readOnly ? [] : super.getErrors(value);
  }

  override markInvalid(message?: string): void {
    super.markInvalid(message);
    // A check whose result isn't shown sets no mark.
    if (!this.addClearInvalidListener || !this.getMessage()) return;
    this.addClearInvalidListener = false;
    this.on('sync', this.clearInvalid, this, { single: true });
  }

  /** Runs one of the browser's editing commands on what is selected. */
  run(command: string, argument?: string): void {
    if (!this.takesInput()) return;
    this.text.run(command, argument);
    this.showTools();
  }

  resizeText(step: number): void {
    this.input.focus();
    const size = Number(document.queryCommandValue('fontSize')) || usualText;
    this.run('fontSize', String(Math.min(Math.max(size + step, 1), largestText)));
  }

  /** Without a selection, the address itself becomes the text of the link. */
  link(address: string): void {
    this.input.focus();
    if (!getSelection()?.isCollapsed) {
      this.run('createLink', address);
      return;
    }
    const link = document.createElement('a');
    link.href = address;
    link.textContent = address;
    this.run('insertHTML', link.outerHTML);
  }

  /** Shows the markup in place of the text, or the text again. */
  toggleSource(): void {
    const { source, input } = this;
    const showsSource = source.hidden;
    if (showsSource) source.value = String(this.getValue());
    source.ariaLabel = input.ariaLabel;
    source.hidden = !showsSource;
    input.hidden = showsSource;
    this.showReadOnly();
    if (showsSource) source.focus();
    else input.focus();
  }

  protected override drawValue(value: unknown): void {
    const markup = String(value ?? '');
    this.text?.show(markup);
    if (this.source) this.source.value = markup;
  }

  /** The plain text is enough to tell whether there is a value. Cleaning all of it at each key would take long. */
  protected override getCheckedValue(): unknown {
    return this.input?.textContent?.trim() || this.getValue();
  }

  protected override isBlank(value: unknown): boolean {
    return isBlankText(new DOMParser().parseFromString(String(value ?? ''), 'text/html').body);
  }

  protected override showReadOnly(): void {
    super.showReadOnly();
    const { input, source, toolbar } = this;
    const takesInput = this.takesInput();
    input.contentEditable = String(takesInput);
    input.ariaDisabled = this.disabled ? 'true' : null;
    source.readOnly = !takesInput;
    for (const tool of toolbar.items) {
      tool.setDisabled(!takesInput || (!source.hidden && tool.itemId !== 'sourceedit'));
    }
  }

  protected override destroyChildren(): void {
    this.toolbar?.destroy();
  }

  protected override noteEdit(): void {
    this.value = undefined;
    super.noteEdit();
  }

  private noteText(): void {
    this.noteEdit();
    this.fireEvent('sync', this);
  }

  private noteSelection(): void {
    const selection = getSelection();
    if (!selection?.rangeCount || !this.input.contains(selection.anchorNode)) return;
    this.selected = selection.getRangeAt(0).cloneRange();
    if (this.takesInput()) this.showTools();
  }

  /** A field in a menu of the toolbar takes over the selection, of which a page has only one. */
  private restoreSelection(): void {
    if (!this.selected) return;
    const selection = getSelection();
    selection?.removeAllRanges();
    selection?.addRange(this.selected);
  }

  /** Shows in the tools how the selected text is formatted. */
  private showTools(): void {
    for (const tool of this.toolbar.items) {
      const { itemId = '' } = tool;
      if (itemId === 'fontname') {
        (tool as FontSelect).showFont(document.queryCommandValue('fontName'));
      } else if (tool instanceof Button && tool.isToggle && itemId !== 'sourceedit') {
        tool.toggle(document.queryCommandState(itemId), true);
      }
    }
  }
}

registerType('htmleditor', HtmlEditor);
