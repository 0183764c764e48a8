import { Logo as SharedLogo } from '#kit/fields/logo/logo';

/** Shows the picture of its path alone. Without a path it takes no room. */
export class Logo extends SharedLogo {
  protected override build(): void {
    super.build();
    this.wrapper.hidden = !this.defaultPath;
  }

  protected override findPath(): string {
    const { defaultPath = '' } = this;
    return this.isValidImageExtension(defaultPath) ? defaultPath : '';
  }
}
