/*
 * Draws a button for each colour of a fixed table and keeps one colour as the chosen one. A click
 * stores the colour, redraws the pressed state of the buttons and then tells the listeners, so a
 * listener finds the palette up to date.
 */
import { Component, type ComponentSettings } from '../base/component';

/** Eight greys, and below them four shades of eight colours. */
const colours = [
  ['000000', '333F4C', '5B6775', '8794A3', 'B4BDC8', 'CFD5DD', 'F5F6F8', 'FFFFFF'],
  ['7A1A14', '7A3E00', '6B5900', '145C36', '0E5C63', '123F6D', '43307A', '701F57'],
  ['B3261E', 'C26100', 'A88B00', '1A7F4B', '148792', '14508C', '6445B5', 'A32E7F'],
  ['E57A73', 'F0A020', 'E3C93F', '6CC295', '69C0C9', '6FA3D6', 'A792DF', 'DB86C0'],
  ['FBE3E1', 'FDF3DF', 'FBF5CF', 'DDF2E6', 'DBF1F3', 'DCE9F6', 'E9E3F8', 'F8E2F1'],
].flat();

export interface ColourPaletteSettings extends ComponentSettings {
  /**
   * Six upper-case digits without "#", as in the table. With "b3261e", no button would show as
   * pressed.
   */
  colour: string;
}

/** Offers colours. It fires "select" (palette, colour), also for the colour that was chosen before. */
export class ColourPalette extends Component {
  declare colour: string;

  constructor(settings: ColourPaletteSettings) {
    super(settings);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.element.classList.add('vq-colours');
    for (const colour of colours) {
      const button = document.createElement('button');
      button.type = 'button';
      button.style.background = `#${colour}`;
      button.ariaLabel = `#${colour}`;
      this.listen(button, 'click', () => this.select(colour));
      this.element.append(button);
    }
    this.showColour();
  }

  private select(colour: string): void {
    this.colour = colour;
    this.showColour();
    this.fireEvent('select', this, colour);
  }

  private showColour(): void {
    // Child n belongs to colour n, so the buttons must be the first children of the element, in
    // the order of the table.
    colours.forEach((colour, index) => {
      const button = this.element.children[index] as HTMLElement;
      button.ariaPressed = String(colour === this.colour);
    });
  }
}
