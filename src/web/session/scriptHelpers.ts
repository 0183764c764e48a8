import { publish } from '#core/registries/publish';
import { formUtil } from '#kit/widgets/formWidgets';
import { convertStringToDateObject } from '#workspace/utilities/dates';

/** Forms keep their dates as day, month and year here, whatever the user's format is. */
publish('vq.form.util', { ...formUtil, convertStringToDateObject });
publish('vq.core.objectDecode', (text: string): unknown => JSON.parse(text));
