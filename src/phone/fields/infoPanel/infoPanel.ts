import './infoPanel.css';
import './wux-panel.vqtpl';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { contentMarkup } from '#kit/document/markup/cleanMarkup';
import { registerField } from '../base/registerField';
import { DisplayItem } from '../display/displayItem';

/** Shows a heading over markup from outside: its value, or else the item's `html`. */
export class InfoPanel extends DisplayItem {
  html?: string;
  private shownMarkup?: string;

  override getFieldValue(): string {
    return this.shownMarkup ?? this.html ?? '';
  }

  override setFieldValue(value: unknown): void {
    this.shownMarkup = isEmpty(value) ? undefined : String(value);
    this.control.html(contentMarkup(this.getFieldValue()));
  }

  /** The panel is only read, so controls in its markup keep their own state. */
  override showState(): void {}

  /** Unlike a label, the title is plain text. */
  setTitle(title: string): void {
    this.labels.replace(htmlEncode(String(title ?? '')));
  }
}

registerField('vq.lib.InfoPanel', InfoPanel, ['wux-panel']);
