import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { registerType } from '../../toolkit/base/component';
import { HtmlEditor } from '../../toolkit/editor/htmlEditor';
import { getTextAreaHeight } from '../../widgets/building/partHeights';
import type { FieldItem } from '../base/fieldSettings';
import { formField } from '../base/formField';

const usualHeight = 300;

/** Takes formatted text, and stores it as cleaned markup at each leaving. */
export class FormHtmlEditor extends formField(HtmlEditor) {
  override settingsOf(item: ItemConfig) {
    const { maxNumLines, editableInd, readOnly } = item as FieldItem;
    const settings = super.settingsOf(item);
    return {
      ...settings,
      enableSourceEdit: false,
      width: 500,
      height: maxNumLines ? getTextAreaHeight(maxNumLines) : usualHeight,
      readOnly: readOnly ?? (editableInd !== 'Y' || settings.readOnly),
    };
  }

  override get isTyped(): boolean {
    return true;
  }

  override get storesOnLeaving(): boolean {
    return true;
  }

  /** The browser writes markup in its own way. A text that nobody has touched stays as it came. */
  override get plainValue(): unknown {
    return this.value ?? this.getValue();
  }

  /** Nobody could correct a text that cannot be edited. */
  override getErrors(value: unknown): string[] {
    return this.readOnly ? [] : super.getErrors(value);
  }

  override syncModelData(tellsAlways?: boolean): void {
    super.syncModelData(tellsAlways);
    if (this.fieldValue.refusal === undefined) return;
    LOGGER.debug(`Invalid data for ${this.name} skip updating the model`);
  }

  override getScreenViewData(): string {
    return String(this.getValue() ?? '').replaceAll('"', "'");
  }
}

registerType('wux-htmleditor', FormHtmlEditor);
publish('varnel.formElement.htmlEditor', FormHtmlEditor);
