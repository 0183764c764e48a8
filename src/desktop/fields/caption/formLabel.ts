/*
 * Draws the text of a `Caption` through `writeLabel`, with the marker that `markedLabel` derives
 * from the item. The flag `isOwnText` decides whether that marker is drawn: it starts as true, and
 * `showGiven` updates it for each value.
 */
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { registerType } from '../../toolkit/base/component';
import { writeLabel } from '../../toolkit/fields/fieldLabel';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import { markedLabel } from '../base/markerRules';
import { Caption } from './caption';

/** Shows a line of text. Its marker goes as soon as code sets another text. */
export class FormLabel extends Caption {
  declare marker: FieldSettings['marker'];
  declare private isOwnText: boolean;

  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), marker: markedLabel('label', item).marker };
  }

  override initComponent(): void {
    this.isOwnText = true;
    super.initComponent();
    this.addClass('wux-formfw-label');
  }

  override showGiven(value: unknown): void {
    // Must precede the call to super, which redraws and so reads the flag. An empty value brings
    // back the label and its marker.
    this.isOwnText = isEmpty(value);
    super.showGiven(value);
  }

  getPrintData(): object {
    return {};
  }

  /**
   * A text of blanks only gets no marker, which would otherwise stand alone.
   */
  protected override writeContent(): void {
    const { text, element, isOwnText, marker } = this;
    writeLabel(element, {
      fieldLabel: text,
      marker: isOwnText && text.trim() !== '' ? marker : 'none',
    });
  }
}

registerType('wux-label', FormLabel);
publish('varnel.formElement.Label', FormLabel);
