import { frameworkText } from '#core/texts/frameworkText';
import './wux-itemselector.vqtpl';
import { showDialog } from '#core/dialogs/dialog';
import { VRB } from '#core/texts/resourceBundle';
import { checkMessage } from '#forms/checks/judge';
import {
  chosenOptions,
  optionOfLabel,
  suggestionsFor,
  withTyped,
} from '#forms/values/options/optionList';
import { addSuggestions, type Suggestions } from '#kit/document/controls/suggestions';
import { listen } from '#kit/document/listen';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';
import { TagList } from './tagList';

const openClass = 'suggestions-open';

function sayAlreadyChosen(): void {
  showDialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK',
    title: frameworkText('LBL_MESSAGE'),
    message: VRB.getFWBundleValue('LBL_SELECTED_OPTION'),
  });
}

/** Lets the user choose several suggestions, and stores the list of their keys in the tags' order. */
export class ItemSelector extends ChoiceField {
  private tags?: TagList;
  declare private suggestions: Suggestions;

  override generateFieldSpecificEvents(): void {
    const { drawing, control } = this;
    const input = control[0] as HTMLInputElement;
    this.tags = new TagList(this);
    this.keyFilter.watch(input);
    this.suggestions = addSuggestions(drawing, input, {
      minLength: 0,
      find: (term) => suggestionsFor(this.options, term),
      choose: (label) => this.createLabel(label) && this.updateValue(this.getFieldValue()),
    });
    this.activateClick(input, this.suggestions);
    listen(drawing, input, 'focus', () => this.hideMark());
    listen(drawing, input, 'blur', () => {
      control.removeClass(openClass);
      this.takeText();
      if (!this.values.isRefusing && !this.validateValue(this.getValue())) this.markInvalid();
    });
  }

  override getFieldValue(): string[] {
    return this.tags?.keys() ?? [];
  }

  override setFieldValue(value: unknown): void {
    this.tags?.show(chosenOptions(this.options, value));
    // Beside another value, an earlier text would look like a choice.
    if (this.control[0] !== document.activeElement) this.control.val('');
  }

  /** Some browsers leave the focus in the input when the user presses a button. */
  override validate(): boolean {
    this.takeText();
    return super.validate();
  }

  getKey(label: string): string | undefined {
    return optionOfLabel(this.options, label)?.rawKey;
  }

  /** Adds the tag of a label without storing it. Returns false if no tag was added. */
  createLabel(label: string): boolean {
    const rawKey = this.getKey(label);
    this.control.removeClass(openClass);
    if (rawKey === undefined) {
      if (this.requiredInd === 'Y') this.markInvalid();
      return false;
    }
    this.control.val('');
    const isNew = !this.getFieldValue().includes(rawKey);
    if (isNew) this.tags?.add({ rawKey, rawValue: label });
    else sayAlreadyChosen();
    return isNew;
  }

  /** Options often arrive while the user types, and a new drawing would lose the typed text. */
  override showOptions(): void {
    const [input] = this.control as JQuery<HTMLInputElement>;
    if (input?.value && input === document.activeElement) {
      this.values.showAgain();
      this.suggestions.open();
    } else super.showOptions();
  }

  override showState(): void {
    this.tags?.showState();
    super.showState();
  }

  /** Chooses the label that the user has typed, or refuses the text. */
  private takeText(): void {
    const { control, options, values } = this;
    const keys = this.getFieldValue();
    const chosen = withTyped(keys, String(control.val() ?? ''), options, 'rawKey');
    if (!chosen) {
      this.refuse(checkMessage('ERR_VALID_SELECT', this.elemLabel));
      return;
    }
    control.val('');
    if (chosen !== keys) this.updateValue(chosen);
    else if (values.isRefusing) values.show(this.getValue());
  }

  private activateClick(input: HTMLInputElement, suggestions: Suggestions): void {
    const icon = this.compRef.find('[data-item-id="vq-itemselector"]');
    // The input keeps the focus, or its list would close before the tap arrives.
    listen(this.drawing, icon, 'mousedown', (event) => event.preventDefault());
    listen(this.drawing, icon, 'click', () => {
      if (!this.takesInput()) return;
      if (suggestions.isOpen()) return input.blur();
      suggestions.open();
      input.classList.add(openClass);
    });
  }
}

registerField('vq.lib.ItemSelector', ItemSelector, ['wux-itemselector']);
