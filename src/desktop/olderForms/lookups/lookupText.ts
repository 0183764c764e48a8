import { OlderTextField } from '../text/olderTextField';

/**
 * The text of a lookup. Screens write a chosen value into it themselves, find its input by the id of the component,
 * and style it by classes. "fill" tells that code has set the value.
 */
export class LookupText extends OlderTextField {
  protected override derive(settings: object): object {
    // Below such a narrow text there is no room for a message.
    return { ...super.derive(settings), lookup: true, width: 115, messagePlace: 'side' };
  }

  override initComponent(): void {
    super.initComponent();
    for (const event of ['valid', 'invalid']) this.on(event, () => this.showState());
  }

  override afterRender(): void {
    super.afterRender();
    this.element.removeAttribute('id');
    this.input.id = this.id;
    this.showState();
  }

  override setValue(value: unknown): this {
    super.setValue(value);
    this.fireEvent('fill', this);
    return this;
  }

  private showState(): void {
    const isMarked = this.getMessage() !== '';
    this.input?.classList.toggle('errorBg', isMarked);
    this.input?.classList.toggle('normalBg', !isMarked);
  }
}
