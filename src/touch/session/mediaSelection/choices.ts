import { frameworkText } from '#core/texts/frameworkText';
import { ownGlobal } from '#core/values/ownGlobal';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { type MediaSource, mediaSources } from '#kit/session/mediaSources';
import { mediaSettings } from './mediaSettings';

interface ChoiceOptions {
  /** The wanted sources, in any letter case. They are changed to lower case. */
  sourceType: string[];
  /** The CSS class of the line that says why there is no choice. */
  errorClass?: string;
  sourceTypeErrorLabel?: string;
}

/** A field shows such a message among its errors. */
interface Asker {
  errorLog: JQuery | Element;
}

const labels: Record<MediaSource | 'cancel', string> = {
  camera: 'LBL_CAMERA',
  gallery: 'LBL_GALLERY',
  files: 'LBL_FILES',
  cancel: 'LBL_CANCEL',
};

const createButton = (
  source: MediaSource | 'cancel',
  className: string,
  ...icon: Element[]
): HTMLButtonElement =>
  element(
    'button',
    { type: 'button', id: `fileupload_${source}`, class: className },
    ...icon,
    frameworkText(labels[source]),
  );

const createEntry = (source: MediaSource): HTMLElement =>
  element('li', {}, createButton(source, source, element('span')));

function showRefusal({ errorLog }: Asker, options: ChoiceOptions): void {
  const { errorClass = '', sourceTypeErrorLabel = '' } = options;
  const word = element('b', {}, 'files ');
  $(errorLog as Element).append(element('div', { class: errorClass }, word, sourceTypeErrorLabel));
}

const inSmallLetters = (words: string[]): string[] => words.map((word) => word.toLowerCase());

/** Returns the wanted sources that this phone offers. */
export const offeredSources = (wanted: string[]): MediaSource[] =>
  mediaSources(
    ownGlobal('deviceManager')?.getPlatform(),
    wanted,
    inSmallLetters(mediaSettings().sourceType),
  );

/**
 * Returns the choice of sources as markup. An iPhone offers no files, so a field that only takes files shows an error
 * and gets false.
 */
export function fileUploadContent(options: ChoiceOptions, parent?: Asker): string | false {
  if (parent) $(parent.errorLog as Element).empty();
  const wanted = inSmallLetters(options.sourceType);
  options.sourceType = wanted;
  if (ownGlobal('deviceManager')?.getPlatform() === 'iOS' && wanted.join() === 'files') {
    if (parent) showRefusal(parent, options);
    return false;
  }
  const entries = offeredSources(wanted).map(createEntry);
  return element(
    'div',
    { class: 'popup-upload' },
    element('ul', { class: 'upload-options' }, ...entries),
    createButton('cancel', 'cancel-upload btn-default'),
  ).outerHTML;
}
