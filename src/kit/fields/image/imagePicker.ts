import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { elementNamed } from '../../document/markup/controls';
import { encodeFile } from '../../files/encodeFile';
import { pictureAddress } from '../../files/pictureAddress';
import { Field, type FieldTraits } from '../base/field';
import './imagePicker.css';

const refuseFile = () =>
  showDialog({
    dialogType: 'ERROR',
    title: frameworkText('LBL_ERROR', 'Error'),
    message: frameworkText('ERR_NO_PICTURE', 'Please upload image file'),
  });

/** Returns the picture as an address, or an empty text for a file that is none or can't be read. */
const readPicture = async (file: File): Promise<string> =>
  pictureAddress((await encodeFile(file).catch(() => undefined))?.FILE_CONTENT);

/** Shows a file in an element of a script. A later one takes its place, however long this one takes to load. */
async function showElsewhere(place: Element | null, file?: File): Promise<void> {
  const picture = element('img', { class: 'imgPickerCls' });
  place?.replaceChildren(...(file ? [picture] : []));
  if (!place || !file) return;
  const src = await readPicture(file);
  if (src) Object.assign(picture, { src, alt: file.name });
  else if (picture.parentNode === place) {
    picture.remove();
    refuseFile();
  }
}

/** Takes a picture from the camera or from a file. Its value is the picture's address, or the picture itself. */
export class ImagePicker extends Field {
  declare private preview: HTMLElement;
  /** Only the picture that was picked last is shown, however long another one takes to load. */
  private pickedFile?: File;

  protected override get traits(): Partial<FieldTraits> {
    const isViewed = this.mode === 'view';
    return { isFormField: false, canValidate: false, eleType: isViewed ? 'S' : 'N' };
  }

  protected override build(): void {
    this.createImagePicker();
  }

  createImagePicker(): void {
    const id = this.pageIds.of(this.previewId);
    this.preview = element('div', { id, class: 'ImagePickerPreview' });
    this.wrapper.classList.add('wux-imagepicker');
    this.wrapper.append(this.createLabel());
    if (this.mode !== 'view') this.wrapper.append(this.createInput());
    this.wrapper.append(this.preview);
  }

  /**
   * Shows a picked picture once it has been read, and stores it then. In an element that a script names by its id, it is
   * only shown.
   */
  async displayAsImage(file?: File, placeId = this.previewId): Promise<void> {
    if (![this.previewId, this.preview.id].includes(placeId))
      return showElsewhere(elementNamed(placeId), file);
    this.pickedFile = file;
    this.preview.replaceChildren();
    const content = file && (await readPicture(file));
    if (this.hasEnded || file !== this.pickedFile) return;
    // A file that is no picture, or can't be read, leaves the stored picture as it is.
    if (file && !content) refuseFile();
    else {
      this.showPicture(content);
      this.syncModelData();
    }
    // The field takes no mark, so a picture that the form has refused must not stay on show.
    this.showValue(this.value);
  }

  override getValue(): string {
    return this.preview.querySelector('img')?.getAttribute('src') ?? '';
  }

  protected override showValue(value: unknown): void {
    this.pickedFile = undefined;
    // The same file can then be picked again.
    this.getFormField().val('');
    this.showPicture(value);
  }

  private get previewId(): string {
    return `${this.itemId}_ImagePickerPreview`;
  }

  private createInput(): HTMLElement {
    const input = this.createControl('input', {
      type: 'file',
      class: 'wux-ImagePicker',
      accept: 'image/*',
      capture: 'capture',
    });
    listen(this, input, 'change', () => void this.displayAsImage(input.files?.[0]));
    return input;
  }

  private showPicture(address: unknown): void {
    const src = pictureAddress(address);
    const pictures = src
      ? [element('img', { src, class: 'imgPickerCls', alt: this.labelText })]
      : [];
    this.preview.replaceChildren(...pictures);
  }
}
