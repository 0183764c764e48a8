import { LOGGER } from '#core/log/logger';
import { frameworkText } from '#core/texts/frameworkText';
import type { FileUpload } from '#forms/uploads/fileProcessor';
import { sizeText } from '#forms/uploads/uploadOptions';
import { element } from '../../document/element';
import { thumbnailOf } from './thumbnail';

/** Returns the ending of a file's name and its size, as far as they are known. */
function factsOf({ name, size }: FileUpload): string {
  const ending = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toLowerCase() : '';
  const bytes = Number(size);
  return [ending, bytes > 0 ? sizeText(bytes) : ''].filter(Boolean).join(' · ');
}

/** Shows the picture itself, or a sign for a file that is none. */
function createPreview({ file, type }: FileUpload): HTMLElement {
  const holder = element('span', { class: 'vq-file__preview' });
  const isPicture = file && type.toLowerCase().split('/')[0]?.includes('image');
  if (isPicture) {
    thumbnailOf(file).then(
      (picture) => holder.replaceChildren(picture),
      (error) => LOGGER.error('Image Preview failed', error),
    );
  }
  return holder;
}

/** Shows how much of a file has been sent. */
const createBar = ({ id, name }: FileUpload): HTMLElement =>
  element('div', {
    class: `vq-file__bar ${id}`,
    'data-item-id': 'vqUpload-progress-bar',
    role: 'progressbar',
    'aria-label': name,
  });

export interface RowSettings {
  /** Stands in the ids and classes of the panel's parts. */
  groupId: string;
  hasPreview: boolean;
  /** Each file has a button that removes it, and not only one that has failed. */
  hasCancel: boolean;
}

/** Draws one file of an upload panel. Each part that belongs to the file has the file's id as a class. */
export class FileRow {
  readonly element: HTMLElement;
  readonly progress = element('div', { class: 'vq-file__progress', hidden: true });
  readonly cancel: HTMLButtonElement;
  private readonly result = element('span', { class: 'vq-file__result' });

  constructor(
    private readonly item: FileUpload,
    private readonly settings: RowSettings,
  ) {
    const { groupId, hasPreview } = settings;
    const { id, name } = item;
    const shownName = element(
      'span',
      { class: `vq-file__name wux-filename-${groupId}`, 'wux-filename': name },
      element('bdi', {}, name),
    );
    const texts = element(
      'div',
      { class: 'vq-file__texts' },
      ...[shownName, element('span', { class: 'vq-file__facts' }, factsOf(item))],
      ...[this.progress, this.result],
    );
    this.cancel = element('button', {
      type: 'button',
      class: `vq-icon-button vq-file__cancel flaticon-close ${id}`,
      'aria-label': `${frameworkText('LBL_REMOVE', 'Remove')} ${name}`,
    });
    this.element = element(
      'li',
      { class: `vq-file statusbar-${groupId} ${id}` },
      ...(hasPreview ? [createPreview(item)] : []),
      ...[texts, this.cancel],
    );
  }

  show(isOnItsWay: boolean): void {
    const { state, error = '' } = this.item;
    const uploaded = frameworkText('LBL_UPLOADED', 'Uploaded');
    this.element.dataset.state = state;
    // A file that is sent again starts with an empty bar.
    if (isOnItsWay && this.progress.hidden) this.progress.replaceChildren(createBar(this.item));
    this.progress.hidden = !isOnItsWay;
    this.cancel.hidden = !this.settings.hasCancel && (state !== 'failed' || isOnItsWay);
    this.result.textContent = { queued: '', done: uploaded, failed: isOnItsWay ? '' : error }[
      state
    ];
  }
}
