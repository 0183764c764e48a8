const dangerLook = 'progress-bar-danger';

/** Shows that the files of a panel are on their way. */
export class UploadProgress {
  readonly block: Element;
  private readonly bar: HTMLElement;
  private readonly loading: Element;

  constructor(cell: HTMLElement) {
    this.block = cell.querySelector('.progress') as Element;
    this.bar = this.block.firstElementChild as HTMLElement;
    this.loading = cell.querySelector('.vq-upload__loading') as Element;
  }

  /** A sealed request does not report how far it has come, so it gets no bar. */
  start(isSealed: boolean): void {
    this.rewind(false);
    this.show(isSealed ? this.loading : this.block);
  }

  /** A bar that is shown stays, in the look of a failure. */
  showRefusal(): void {
    this.rewind(true);
    this.loading.classList.add('hidden');
  }

  hide(): void {
    this.show(undefined);
  }

  hideRefusal(): void {
    if (this.bar.classList.contains(dangerLook)) this.block.classList.add('hidden');
  }

  private show(shown?: Element): void {
    for (const one of [this.block, this.loading]) one.classList.toggle('hidden', one !== shown);
  }

  private rewind(isRefused: boolean): void {
    Object.assign(this.bar, { textContent: '0%', ariaValueNow: '0' });
    this.bar.style.width = '0%';
    this.bar.classList.toggle(dangerLook, isRefused);
  }
}
