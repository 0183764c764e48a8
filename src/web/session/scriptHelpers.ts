import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { formUtil } from '#kit/widgets/formWidgets';
import { convertStringToDateObject } from '#workspace/utilities/dates';

declare global {
  /** Says whether the browser reads JSON itself. */
  var isNative: () => boolean;
  var doDecode: (text?: string) => unknown;
}

globalThis.isNative = () => true;

globalThis.doDecode = (text) => {
  if (!text) return '';
  try {
    return JSON.parse(text);
  } catch (error) {
    LOGGER.error(error);
    return undefined;
  }
};

/** Forms keep their dates as day, month and year here, whatever the user's format is. */
publish('vq.form.util', { ...formUtil, convertStringToDateObject });
publish('vq.core.objectDecode', (text: string): unknown => JSON.parse(text));
