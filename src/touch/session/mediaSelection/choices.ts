import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { type MediaSource, mediaSources } from '#kit/session/mediaSources';
import { mediaSettings } from './mediaSettings';

interface ChoiceOptions {
  /** Lists the wanted sources, in any letter case. It gets back in small letters. */
  sourceType: string[];
  /** Is the style class of the line that says why there is no choice. */
  errorClass?: string;
  sourceTypeErrorLabel?: string;
}

/** A field shows its errors in a place of its own. */
interface Asker {
  errorLog: JQuery | Element;
}

const labels: Record<MediaSource | 'cancel', string> = {
  camera: 'LBL_CAMERA',
  gallery: 'LBL_GALLERY',
  files: 'LBL_FILES',
  cancel: 'LBL_CANCEL',
};

function createButton(source: MediaSource | 'cancel'): HTMLButtonElement {
  const button = document.createElement('button');
  Object.assign(button, { type: 'button', id: `fileupload_${source}` });
  button.textContent = frameworkText(labels[source]);
  return button;
}

function createEntry(source: MediaSource): HTMLElement {
  const entry = document.createElement('li');
  const button = createButton(source);
  button.className = source;
  button.prepend(document.createElement('span'));
  entry.append(button);
  return entry;
}

function showRefusal({ errorLog }: Asker, options: ChoiceOptions): void {
  const { errorClass = '', sourceTypeErrorLabel = '' } = options;
  const line = document.createElement('div');
  const word = document.createElement('b');
  line.className = errorClass;
  word.textContent = 'files ';
  line.append(word, sourceTypeErrorLabel);
  $(errorLog as Element).append(line);
}

const inSmallLetters = (words: string[]): string[] => words.map((word) => word.toLowerCase());

/** Returns the wanted sources that this phone offers. */
export const offeredSources = (wanted: string[]): MediaSource[] =>
  mediaSources(
    globalThis.deviceManager?.getPlatform(),
    wanted,
    inSmallLetters(mediaSettings().sourceType),
  );

/**
 * Returns the choice of sources as markup. An iPhone offers no files: a field that takes nothing
 * else says so, and gets false.
 */
export function fileUploadContent(options: ChoiceOptions, parent?: Asker): string | false {
  if (parent) $(parent.errorLog as Element).empty();
  const wanted = inSmallLetters(options.sourceType);
  options.sourceType = wanted;
  if (globalThis.deviceManager?.getPlatform() === 'iOS' && wanted.join() === 'files') {
    if (parent) showRefusal(parent, options);
    return false;
  }
  const list = document.createElement('ul');
  list.className = 'upload-options';
  list.append(...offeredSources(wanted).map(createEntry));
  const cancel = createButton('cancel');
  cancel.className = 'cancel-upload btn-default';
  const content = document.createElement('div');
  content.className = 'popup-upload';
  content.append(list, cancel);
  return content.outerHTML;
}
