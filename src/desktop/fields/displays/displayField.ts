import { publish } from '#core/registries/publish';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeLines } from '#forms/checks/textChecks';
import type { Count, OptionRow } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { amountParts } from '#forms/values/numbers/amounts';
import {
  chosenTexts,
  keysIn,
  type Option,
  optionsOf,
  optionsOfLists,
  optionsOfRows,
} from '#forms/values/options/optionList';
import { shownText } from '#forms/values/texts/shownText';
import { preferences } from '#metadata/preferences/preferences';
import { numberOf } from '../../forms/items/itemSettings';
import { registerType } from '../../toolkit/base/component';
import { setText } from '../../toolkit/base/setContent';
import { Display } from '../../toolkit/fields/display';
import { getTextAreaHeight } from '../../widgets/building/partHeights';
import { addCode } from '../amount/currencyCode';
import { type CurrencyLink, currencyAt, followLinkedCurrency } from '../base/currencyLink';
import { formField } from '../base/formField';
import { markedLabel } from '../base/markerRules';
import { choiceEntries, isUnknownChoice } from './choiceEntries';
import { ClickToolTip } from './clickToolTip';
import { type DisplayKind, displayKinds, longestText, shownLines } from './displayKinds';
import { fitText, fitTwoLines } from './fitText';
import './displayField.css';

interface DisplayedItem extends ItemConfig {
  customHeight?: Count;
}

/** Shows a value as text in a form that is read. `displayKinds` says how its types differ. */
export abstract class DisplayField extends formField(Display) {
  declare options: readonly Option[];
  /** Holds the options for the form, which restores them with a draft. */
  addData?: OptionRow[];
  linkedCurrComp?: CurrencyLink;
  currMode?: string;
  decimalPrecision?: Count;
  /** The assumed width of a character in pixels. */
  declare charWidth: number;
  lineCount?: number;
  /** The width of a line, which only a new size or currency changes. */
  declare private room: number;
  private parsedKeys?: string[];
  private code?: HTMLElement;
  private wholeText?: ClickToolTip;

  abstract get kind(): DisplayKind;

  protected override derive(settings: object): object {
    const charWidth = Number(preferences.getLabelCharWidth());
    return { ...super.derive(settings), charWidth, room: 0 };
  }

  override settingsOf(item: DisplayedItem) {
    const { label, cls, itemType, refusesBlank, hasLines } = this.kind;
    const settings = super.settingsOf(item);
    return {
      ...settings,
      ...markedLabel(label, item),
      itemType: item.itemType ?? itemType,
      options: optionsOf(item),
      currMode: item.appendCurrMode,
      cls: `vq-form-display ${cls ?? ''} ${item.cls ?? ''}`,
      allowBlank: !refusesBlank || settings.allowBlank,
      minLength: undefined,
      maxLength: hasLines ? longestText(item) : undefined,
      lineCount: hasLines ? shownLines(item) : undefined,
      minHeight: numberOf(item.customHeight),
      triggerField: true,
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.value = this.knownChoice(this.value);
    this.own(() => this.wholeText?.destroy());
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { input, lineCount } = this;
    input.tabIndex = -1;
    if (lineCount) {
      input.style.height = `${getTextAreaHeight(lineCount)}px`;
      input.style.lineHeight = `${getTextAreaHeight(1)}px`;
    }
    this.updateSignDigits();
  }

  override initEvents(): void {
    super.initEvents();
    followLinkedCurrency(this, () => {
      this.updateSignDigits();
      this.measure();
      this.setValue(this.value);
      this.updateScreenViewData();
    });
  }

  override onResize(width: number, height: number): void {
    super.onResize(width, height);
    this.measure();
    this.updateformattedVal();
  }

  /** Returns the text on show, and the plain number where that is one. */
  override getValue(): unknown {
    return this.kind.read?.(this.value, currencyAt(this)) ?? this.getText();
  }

  override get plainValue(): unknown {
    return this.value;
  }

  /** A script may set another amount on the display itself, and the form has to go out with it. */
  override setValue(value: unknown, updatesModel?: boolean): this {
    const isOwn = updatesModel === undefined && this.rendered && value !== this.value;
    super.setValue(value, updatesModel);
    if (isOwn && this.kind.hasCurrencyCode) this.fieldValue.follow(this.getValue());
    return this;
  }

  override showValue(value: unknown): void {
    this.parsedKeys = undefined;
    super.showValue(value);
    this.updateformattedVal();
  }

  /** Line breaks do not count, as in the field in which the text was written. */
  override judgeValue(value: unknown, { elemLabel, allowBlank, maxLength }: CheckRules): Verdict {
    return judgeLines(value, { elemLabel, allowBlank, maxLength });
  }

  override getScreenViewData(): unknown {
    return this.kind.choice?.reportsList ? this.getItemValue(this.value) : this.getText();
  }

  /** Notes the keys in a value without showing it. Server scripts read them with the next method. */
  parseRawData(value: unknown): string[] {
    this.parsedKeys = keysIn(this.options, value);
    return this.parsedKeys;
  }

  /** Returns the keys in the value that was shown or parsed last. */
  getValuesArray(): string[] {
    return this.parsedKeys ?? keysIn(this.options, this.value);
  }

  /** Returns the text of an option, or a list of texts where the screen view gets one, too. */
  getItemValue(value: unknown = this.getValuesArray()): string | string[] {
    const { options, kind } = this;
    const entries = choiceEntries(value, options, kind.choice ?? {});
    const texts = chosenTexts(options, entries);
    return kind.choice?.reportsList ? texts : texts.join(',');
  }

  updateComboRawStore(keys?: unknown[] | null, texts?: unknown[] | null): void {
    if (keys?.length && texts?.length) this.offer(optionsOfLists(keys, texts));
  }

  rePopulateAdditionaldata(rows?: OptionRow[]): void {
    if (rows?.length) this.offer(optionsOfRows(rows));
  }

  /** Shows the code of the currency beside an amount. */
  updateSignDigits(): void {
    const { kind, element, currMode } = this;
    if (!kind.hasCurrencyCode || !element) return;
    const { code } = amountParts('', { currency: currencyAt(this), appendCurrMode: currMode });
    this.code?.remove();
    this.code = code && addCode(this, code, 'linkedCCyStatic-SUF');
    element.classList.toggle('staticAmtField', code?.side === 'after');
  }

  /** Fits the text into the present width. One that is not whole there can be read in a tip. */
  updateformattedVal(): void {
    const { input, kind, room, lineCount } = this;
    if (room <= 0) return;
    // The keyboard can scroll only what it reaches.
    if (lineCount) input.tabIndex = input.scrollHeight > input.clientHeight ? 0 : -1;
    if (!kind.fitting) return;
    const text = this.getText();
    if (kind.fitting === 'cut') {
      const fitting = this.formatDisplayValue(text);
      setText(input, fitting);
      this.applyToolTip(fitting === text ? '' : text);
    } else {
      const count = Math.floor(room / Number(preferences.getAverageFontWidth()));
      this.applyToolTip(text.length + 2 > count ? String(this.getValue()) : '');
    }
  }

  formatDisplayValue(value: unknown): string {
    return fitTwoLines(String(value), this.room, this.charWidth);
  }

  getStringForWidthEl(text: string, width: number): string {
    return fitText(text, width, this.charWidth);
  }

  /** The keyboard reaches the display as long as it has a tip. */
  applyToolTip(text: string): void {
    const { input, wholeText } = this;
    if (text === (wholeText?.text ?? '')) return;
    wholeText?.destroy();
    this.wholeText = text
      ? new ClickToolTip({ target: input, text, cls: 'x-tip-body' })
      : undefined;
    input.tabIndex = text ? 0 : -1;
  }

  protected override writeValue(value: unknown): string {
    const { kind, options, itemType, vType, bundleKey, decimalPrecision } = this;
    const own = kind.write?.(value);
    if (own !== undefined) return own;
    const entries = kind.choice && choiceEntries(value, options, kind.choice);
    if (entries && isUnknownChoice(entries, options)) return entries.join();
    return shownText(entries ?? value, {
      itemType,
      vType,
      bundleKey,
      options,
      decimalPrecision,
      mode: 'view',
      currency: currencyAt(this),
      hasPercentSign: true,
      separator: ',',
      colourPrefix: '',
      listsOnlyChosen: true,
    });
  }

  private measure(): void {
    const { element, code } = this;
    const { paddingInlineEnd } = getComputedStyle(element);
    const beside = Number.parseFloat(paddingInlineEnd) + (code?.offsetWidth ?? 0);
    this.room = element.clientWidth - beside;
  }

  private offer(options: Option[]): void {
    const { kind } = this;
    if (!kind.choice || kind.choice.isFixed) return;
    this.options = options;
    this.addData = options;
    this.setFieldValue(this.knownChoice(this.fieldValue.stored));
  }

  /**
   * Returns a stored value, or none if no option has that key. Only what code sets later shows without an option. An
   * auto-suggest box stores no key, but the text itself.
   */
  private knownChoice(value: unknown): unknown {
    const { options, kind, itemType } = this;
    if (!kind.choice || kind.choice.isFixed || itemType === 'AUTO_SUGGEST') return value;
    return isUnknownChoice(choiceEntries(value, options, kind.choice), options) ? '' : value;
  }
}

for (const kind of displayKinds) {
  class Kind extends DisplayField {
    override get kind(): DisplayKind {
      return kind;
    }
  }
  for (const type of kind.types ?? []) registerType(type, Kind);
  publish(`varnel.formElement.${kind.name}`, Kind);
}
