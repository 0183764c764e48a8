import { publish } from '#core/registries/publish';
import { id } from '#core/values/ids';
import { acceptedEndings } from '#kit/files/fileChooser';
import { registerType } from '../../toolkit/base/component';
import { Button, type ButtonSettings } from '../../toolkit/buttons/button';

interface BrowseSettings extends ButtonSettings {
  /** The name of the file input. */
  inputFileName?: string;
  tooltip?: string;
  /** Has the extensions that the file chooser offers, separated by ",". */
  formats?: string;
}

/** Opens the system's file chooser. Its handler runs once the user has chosen a file. */
export class BrowseButton extends Button {
  inputFileName?: string;
  formats?: string;
  declare private input: HTMLInputElement;
  declare private onChoice: ButtonSettings['handler'];

  constructor(settings?: BrowseSettings) {
    super(settings);
  }

  protected override derive({ tooltip }: BrowseSettings): object {
    return { tip: tooltip };
  }

  override initComponent(): void {
    super.initComponent();
    this.onChoice = this.handler;
    this.handler = () => this.openChooser();
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.createInputFile();
  }

  override onDestroy(): void {
    this.input?.remove();
    super.onDestroy();
  }

  getInputFile(): HTMLInputElement {
    return this.input;
  }

  /** Hands out the input with the chosen file, and replaces it by a fresh one. */
  detachInputFile(isLast = false): HTMLInputElement {
    const { input } = this;
    input.remove();
    if (!isLast) this.createInputFile();
    return input;
  }

  private createInputFile(): void {
    const input = document.createElement('input');
    input.type = 'file';
    input.id = id();
    input.name = this.inputFileName ?? this.id;
    input.className = 'btn-fileupload';
    input.hidden = true;
    input.accept = acceptedEndings(this.formats ?? '');
    this.listen(input, 'change', (event) => {
      const isCurrent = input === this.input && !this.disabled;
      if (isCurrent && input.files?.length) this.onChoice?.call(this.scope ?? this, this, event);
    });
    this.element.after(input);
    this.input = input;
  }

  private openChooser(): void {
    // An input that kept its file would not report the same choice again.
    this.input.value = '';
    this.input.click();
  }
}

registerType('wux-browsebutton', BrowseButton);
publish('varnel.formElement.BrowseButton', BrowseButton);
