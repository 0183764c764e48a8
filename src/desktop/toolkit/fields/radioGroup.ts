import { registerType } from '../base/component';
import { CheckGroup } from './checkGroup';
import './radio';

/** Radios under one label. The value is that of the chosen radio. */
export class RadioGroup extends CheckGroup {
  protected override derive(settings: object): object {
    return { ...super.derive(settings), holdsList: false };
  }

  /**
   * Makes the element a `form`, since the browser allows one chosen radio for each name in a form, and the rows of a
   * sub-form may share names.
   */
  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('form');
    super.onRender(parent, before);
    this.input.role = 'radiogroup';
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'submit', (event) => event.preventDefault());
  }

  override getValue(): unknown {
    return this.getChecked()[0]?.inputValue ?? '';
  }

  /** An empty value changes nothing. */
  override setValue(value: unknown): this {
    return value === undefined || value === null ? this : super.setValue(value);
  }

  /** Only the text before the first comma counts. */
  protected override keysIn(value: unknown): string[] {
    return super.keysIn(value).slice(0, 1);
  }

  protected override get boxType(): string {
    return 'radio';
  }
}

registerType('radiogroup', RadioGroup);
