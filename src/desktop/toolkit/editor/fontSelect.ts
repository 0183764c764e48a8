import { frameworkText } from '#core/texts/frameworkText';
import { Component } from '../base/component';

const fonts = ['Arial', 'Courier New', 'Tahoma', 'Times New Roman', 'Verdana'];

/** Offers the fonts of an editor. It fires "change" (select, font). */
export class FontSelect extends Component {
  declare element: HTMLSelectElement;

  override onRender(parent: HTMLElement, before: Node | null): void {
    const element = document.createElement('select');
    this.element = element;
    element.className = 'x-font-select';
    element.tabIndex = -1;
    element.ariaLabel = frameworkText('LBL_FONT', 'Font');
    // Selected for the app's own font, and for fonts from other programs.
    const other = new Option(element.ariaLabel, '', true, true);
    other.disabled = true;
    element.append(other, ...fonts.map((font) => new Option(font, font.toLowerCase())));
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'change', () => this.fireEvent('change', this, this.element.value));
  }

  override onEnable(): void {
    this.element.disabled = false;
  }

  override onDisable(): void {
    this.element.disabled = true;
  }

  /** Shows the font of the selected text. */
  showFont(name: string): void {
    const font = name.replaceAll('"', '').toLowerCase();
    this.element.value = fonts.some((known) => known.toLowerCase() === font) ? font : '';
  }
}
