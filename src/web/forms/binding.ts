import { setFieldBinding } from '#kit/fields/binding';
import { showContainer } from './containerWindow';
import { showLookup } from './lookupWindow';
import type { WidgetHost } from './widgetInForm';

setFieldBinding({
  // On a web page the back key leads to the earlier address, even while a window is open.
  closeOnBack: () => () => {},
  chooseMedia: () => false,
  appendsFiles: () => false,
  showLookup,
  exportedList: (frame) => (frame as WidgetHost).exportedList,
  showContainer,
  labelMarks: {
    conditional: 'wux-conditional-mark conditional-mandatory',
    optional: 'non_mandatory',
  },
  marksTextControls: true,
});
