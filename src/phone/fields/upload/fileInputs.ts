/** Gives each waiting file an input of its own, as business code expects them. Its name is the file's key. */
export class FileInputs {
  private readonly inputs = new WeakMap<File, HTMLInputElement>();
  private count = 0;

  constructor(private readonly itemId: string) {}

  of(file: File): HTMLInputElement {
    const input = this.inputs.get(file) ?? this.create(file);
    this.inputs.set(file, input);
    return input;
  }

  private create(file: File): HTMLInputElement {
    const transfer = new DataTransfer();
    transfer.items.add(file);
    const name = `${this.itemId}_file${++this.count}`;
    const input = document.createElement('input');
    return Object.assign(input, {
      type: 'file',
      name,
      className: 'files_Ready',
      files: transfer.files,
    });
  }
}
