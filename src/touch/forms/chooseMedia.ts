import { needs } from '#core/needs';
import { frameworkText } from '#core/texts/frameworkText';
import type { MediaChoice } from '#kit/fields/binding';
import { fileUploadContent, offeredSources } from '../session/mediaSelection/choices';
import { chooseFile } from '../session/mediaSelection/chooseFile';

/** Offers the phone's own sources. Returns false if there are none, as in a browser. */
export function chooseMedia({ sourceType, errorLog, take }: MediaChoice): boolean {
  if (!needs.isHybrid) return false;
  const options = {
    sourceType,
    errorClass: 'vq-upload__error',
    sourceTypeErrorLabel: frameworkText('ERR_NO_FILES', "can't be chosen on this phone."),
  };
  const content = fileUploadContent(options, { errorLog });
  // The field has already shown why there is no choice.
  if (content === false) return true;
  if (offeredSources(options.sourceType).length === 0) return false;
  chooseFile(content, take);
  return true;
}
