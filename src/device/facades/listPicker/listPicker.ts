import { vq } from '#core/root';
import type { Ok, PickerOptions } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnv {
    listPicker: typeof listPicker;
  }
}

interface ListPickerOperations {
  showPicker(options: PickerOptions, success: Ok<unknown>, cancel: Ok): void;
}

/** Shows the phone's own list, from which the user chooses an entry. */
export const listPicker = createFacade<ListPickerOperations>('listPicker', {
  showPicker: {
    label: 'showPicker',
    pass: (options, successCallback, cancelCallBack) => [
      Object.assign(options, { successCallback, cancelCallBack }),
    ],
  },
});

vq.env.listPicker = listPicker;
