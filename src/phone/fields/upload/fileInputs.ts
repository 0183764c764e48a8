const createInput = (properties: object): HTMLInputElement =>
  Object.assign(document.createElement('input'), { type: 'file', ...properties });

/** Returns the input that opens the phone's own chooser, which offers the files of these endings. */
export function createChooser(formats = ''): HTMLInputElement {
  const endings = formats.split(',').filter(Boolean);
  const accept = formats === '*' ? '' : endings.map((ending) => `.${ending}`).join();
  return createInput({ multiple: true, hidden: true, accept });
}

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
    return createInput({ name, className: 'files_Ready', files: transfer.files });
  }
}
