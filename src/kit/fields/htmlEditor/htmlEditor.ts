import { frameworkText } from '#core/texts/frameworkText';
import { addRichText, type RichText } from '../../document/controls/richText';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { Field, type FieldTraits } from '../base/field';
import './htmlEditor.css';

/** Holds what each handler's button runs, and how that button looks: as a letter, or with an icon. */
const buttons = {
  boldClickHandler: { command: 'bold', caption: 'Bold', letter: 'b' },
  italicClickHandler: { command: 'italic', caption: 'Italic', letter: 'i' },
  underlineClickHandler: { command: 'underline', caption: 'Underline', letter: 'u' },
  unorderedClickHandler: { command: 'insertUnorderedList', caption: 'Bullet list', letter: '' },
  orderedClickHandler: { command: 'insertOrderedList', caption: 'Number list', letter: '' },
  strikeClickHandler: { command: 'strikeThrough', caption: 'Strikethrough', letter: 's' },
  leftAlignClickHandler: { command: 'justifyLeft', caption: 'Align left', letter: '' },
  centerAlignClickHandler: { command: 'justifyCenter', caption: 'Align center', letter: '' },
  rightAlignClickHandler: { command: 'justifyRight', caption: 'Align right', letter: '' },
} as const;

type Handlers = Record<keyof typeof buttons, () => void>;

function createButton({ command, caption, letter }: (typeof buttons)[keyof Handlers]): HTMLElement {
  const sign = letter
    ? element(letter, {}, letter.toUpperCase())
    : element('i', { class: 'vq-editor__icon' });
  const title = frameworkText(`LBL_${command.toUpperCase()}`, caption);
  return element(
    'button',
    { type: 'button', 'data-edit': command, title, 'aria-label': title },
    sign,
  );
}

const pauseTime = 200;

export interface HtmlEditor extends Handlers {}

/** Takes formatted text. Its value is markup, which is cleaned on the way in and out. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the handlers below.
export class HtmlEditor extends Field {
  declare private area: HTMLElement;
  declare private editor: RichText;

  protected override get traits(): Partial<FieldTraits> {
    return this.isViewed ? { canValidate: false, eleType: 'S' } : {};
  }

  protected override build(): void {
    this.createHtmlEditor();
  }

  createHtmlEditor(): void {
    const label = this.createLabel();
    label.id = this.pageIds.of(`${this.itemId}_label`);
    this.area = this.createControl('div', {
      class: 'html-editor',
      role: 'textbox',
      'aria-multiline': 'true',
      'aria-labelledby': label.id,
      contenteditable: String(!this.isViewed),
    });
    const toolbar = this.isViewed
      ? undefined
      : element('div', { class: 'vq-editor__tools', role: 'toolbar' });
    toolbar?.append(...Object.values(buttons).map(createButton));
    this.wrapper.append(label, element('div', { class: 'vq-editor' }, toolbar ?? '', this.area));
    this.editor = addRichText(this, this.area, { toolbar, onEdit: () => this.syncModelData() });
    this.followEdits();
    listen(this, this.area, 'focus', () => this.findLastFocussedField());
    listen(this, this.area, 'blur', () => {
      globalThis.focusEle = null;
    });
    // A label cannot be for an element that is no form control.
    listen(this, label, 'click', () => this.area.focus());
  }

  run(command: string): void {
    this.editor.run(command);
  }

  /** Returns the area with its own tag, and not only the text. */
  retrieveFormattedText(): string {
    return this.area.outerHTML;
  }

  /** The area stays empty until the cleaner has loaded, so the value stands in for it. */
  override getValue(): unknown {
    return this.editor.markup() ?? this.value ?? '';
  }

  override isBeingEdited(): boolean {
    return this.editor.isEdited();
  }

  override takeEdit(): void {
    this.editor.settle();
  }

  override showState(): void {
    super.showState();
    const isLocked = this.isViewed || this.isDisabled();
    this.area.contentEditable = String(!isLocked);
    this.area.ariaDisabled = isLocked ? 'true' : null;
  }

  protected override showValue(value: unknown): void {
    this.editor.show(String(value ?? ''));
  }

  /** Stores the text whenever the user pauses. To clean a long one after each key would hold up the typing. */
  private followEdits(): void {
    let pause: ReturnType<typeof setTimeout> | undefined;
    const store = this.whileAlive(() => this.editor.settle());
    listen(this, this.area, 'input', () => {
      clearTimeout(pause);
      pause = setTimeout(store, pauseTime);
    });
  }

  private get isViewed(): boolean {
    return this.mode === 'view';
  }
}

for (const [name, { command }] of Object.entries(buttons)) {
  Object.assign(HtmlEditor.prototype, {
    [name](this: HtmlEditor) {
      this.run(command);
    },
  });
}
