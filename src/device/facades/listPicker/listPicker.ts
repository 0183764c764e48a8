import { vq } from '../../../core/root';
import type { Ok } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnv {
    listPicker: typeof listPicker;
  }
}

export interface PickerConfig {
  title: string;
  items: { text: string; value: string }[];
  selectedValue?: string;
  doneButtonLabel?: string;
  cancelButtonLabel?: string;
}

interface ListPickerOperations {
  showPicker(config: PickerConfig, success: Ok<unknown>, cancel: Ok): void;
}

/** Shows the phone's own list to choose one entry from. */
export const listPicker = createFacade<ListPickerOperations>('listPicker', {
  showPicker: {
    label: 'showPicker',
    pass: (config, successCallback, cancelCallBack) => [
      Object.assign(config, { successCallback, cancelCallBack }),
    ],
  },
});

vq.env.listPicker = listPicker;
